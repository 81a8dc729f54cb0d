/*
 * Checks which video id ends up in the thumbnail address for several forms of link; without a
 * match the id is empty.
 */
import { getYoutubeThumbnailUrl } from './imageAddresses';

// In the third link `v` is not the first parameter, so only the second pattern matches, through
// `&v=`.
test.each([
  ['https://www.youtube.com/watch?v=abcdefghijk&t=3', 'abcdefghijk'],
  ['https://www.youtube.com/embed/abcdefghijk', 'abcdefghijk'],
  ['https://www.youtube.com/watch?t=3&v=abcdefghijk', 'abcdefghijk'],
  ['https://youtu.be/abc_def?si=1', 'abc_def'],
  ['https://example.com/', ''],
])('the video of %s is "%s"', (link, id) => {
  expect(getYoutubeThumbnailUrl(link)).toMatch(new RegExp(`/vi/${id}/hqdefault\\.jpg$`));
});
