import { accounts } from './features/accounts';
import { ads } from './features/ads';
import { attribution } from './features/attribution';
import { comparison } from './features/comparison';
import { device } from './features/device';
import { errors } from './features/errors';
import { images } from './features/images';
import { messages } from './features/messages';
import { pages } from './features/pages';
import { shortLinks } from './features/shortLinks';
import { version } from './features/version';
import type { Route } from './http';

/** What the service answers: one file for each feature, in any order. */
export const features: Route[] = [
  ...accounts,
  ...ads,
  ...attribution,
  ...comparison,
  ...device,
  ...errors,
  ...images,
  ...messages,
  ...pages,
  ...shortLinks,
  ...version,
];
