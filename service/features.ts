import { ads } from './features/ads';
import { attribution } from './features/attribution';
import { comparison } from './features/comparison';
import { device } from './features/device';
import { errors } from './features/errors';
import { images } from './features/images';
import { messages } from './features/messages';
import { pages } from './features/pages';
import { shortLinks } from './features/shortLinks';
import { signIn } from './features/signIn';
import { version } from './features/version';
import type { Route } from './http';

/** What the service answers: one file for each feature, in any order. */
export const features: Route[] = [
  ...ads,
  ...attribution,
  ...comparison,
  ...device,
  ...errors,
  ...images,
  ...messages,
  ...pages,
  ...shortLinks,
  ...signIn,
  ...version,
];
