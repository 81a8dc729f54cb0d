import { ads } from './features/ads';
import { attribution } from './features/attribution';
import { catalogue } from './features/catalogue';
import { comparison } from './features/comparison';
import { device } from './features/device';
import { errors } from './features/errors';
import { images } from './features/images';
import { messages } from './features/messages';
import { pages } from './features/pages';
import { places } from './features/places';
import { shortLinks } from './features/shortLinks';
import { signIn } from './features/signIn';
import { socialSignIn } from './features/socialSignIn';
import { version } from './features/version';
import type { Route } from './http';

/** What the service answers: one file for each feature, in any order. */
export const features: Route[] = [
  ...ads,
  ...attribution,
  ...catalogue,
  ...comparison,
  ...device,
  ...errors,
  ...images,
  ...messages,
  ...pages,
  ...places,
  ...shortLinks,
  ...signIn,
  ...socialSignIn,
  ...version,
];
