import { activity } from './features/activity';
import { ads } from './features/ads';
import { attendance } from './features/attendance';
import { attribution } from './features/attribution';
import { autocomplete } from './features/autocomplete';
import { brandGrids } from './features/brandGrids';
import { brandPrices } from './features/brandPrices';
import { cafeLists } from './features/cafeLists';
import { cafes } from './features/cafes';
import { calculator } from './features/calculator';
import { carPage } from './features/carPage';
import { cashback } from './features/cashback';
import { catalogue } from './features/catalogue';
import { certification } from './features/certification';
import { communityPage } from './features/communityPage';
import { comparison } from './features/comparison';
import { conditionSearch } from './features/conditionSearch';
import { consultingPage } from './features/consultingPage';
import { customerService } from './features/customerService';
import { device } from './features/device';
import { draws } from './features/draws';
import { errors } from './features/errors';
import { estimateBox } from './features/estimateBox';
import { gradePosts } from './features/gradePosts';
import { guests } from './features/guests';
import { home } from './features/home';
import { homePreviews } from './features/homePreviews';
import { images } from './features/images';
import { interestCars } from './features/interestCars';
import { messages } from './features/messages';
import { myCarPrice } from './features/myCarPrice';
import { news } from './features/news';
import { notifications } from './features/notifications';
import { pages } from './features/pages';
import { phoneCodes } from './features/phoneCodes';
import { places } from './features/places';
import { points } from './features/points';
import { policies } from './features/policies';
import { popularCars } from './features/popularCars';
import { postComments } from './features/postComments';
import { postLists } from './features/postLists';
import { postReading } from './features/postReading';
import { postWriting } from './features/postWriting';
import { profile } from './features/profile';
import { pushSettings } from './features/pushSettings';
import { recovery } from './features/recovery';
import { referrals } from './features/referrals';
import { shortLinks } from './features/shortLinks';
import { signIn } from './features/signIn';
import { signUp } from './features/signUp';
import { socialSignIn } from './features/socialSignIn';
import { uploads } from './features/uploads';
import { version } from './features/version';
import type { Route } from './http';

/** What the service answers: one file for each feature, in any order. */
export const features: Route[] = [
  ...activity,
  ...ads,
  ...attendance,
  ...attribution,
  ...autocomplete,
  ...brandGrids,
  ...brandPrices,
  ...cafeLists,
  ...cafes,
  ...calculator,
  ...carPage,
  ...cashback,
  ...catalogue,
  ...certification,
  ...communityPage,
  ...comparison,
  ...conditionSearch,
  ...consultingPage,
  ...customerService,
  ...device,
  ...draws,
  ...errors,
  ...estimateBox,
  ...gradePosts,
  ...guests,
  ...homePreviews,
  ...home,
  ...images,
  ...interestCars,
  ...messages,
  ...myCarPrice,
  ...news,
  ...notifications,
  ...pages,
  ...phoneCodes,
  ...points,
  ...policies,
  ...places,
  ...popularCars,
  ...postComments,
  ...postLists,
  ...postReading,
  ...postWriting,
  ...profile,
  ...pushSettings,
  ...recovery,
  ...referrals,
  ...shortLinks,
  ...signIn,
  ...signUp,
  ...socialSignIn,
  ...uploads,
  ...version,
];
