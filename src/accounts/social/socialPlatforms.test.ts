/*
 * Checks that social platforms get their own logo, and other values the user picture.
 */
import { getPlatformImageUrl } from './socialPlatforms';

test.each([
  ['KAKAO', 'kakao'],
  ['APPLE', 'apple'],
  ['KAVRIN', 'user'],
  [undefined, 'user'],
])('the logo of %s is the one of %s', (platform, logo) => {
  expect(getPlatformImageUrl(platform)).toMatch(new RegExp(`/login/${logo}_logo_circle\\.png$`));
});
