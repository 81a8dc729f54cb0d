import axios from 'axios';

/** The answers that name the home's pictures, from the top of the page down, and then the community's. */
const HOME_ANSWERS = [
  'v7.1/events',
  'v7.1/community/home/review',
  'v7/car/popular-rank/body-style/preview',
  'v7/car/popular-rank/price/preview',
  'v7.1/car/new-release',
  'v7.2/community/home/contents?is_hot=Y',
  'v7.2/community/home/contents',
];

/**
 * Has a running service draw the home's pictures, which takes seconds, before the first visitor asks for them.
 * One at a time, so that a visitor who comes meanwhile does not wait behind them all.
 */
export async function warmHomePictures(port: number): Promise<void> {
  const get = (host: string, path: string) =>
    axios.get<string>(`http://127.0.0.1:${port}/${path}`, {
      headers: { 'x-stand-in-host': host, accept: 'image/webp,*/*' },
      responseType: 'text',
      proxy: false,
    });

  for (const answer of HOME_ANSWERS) {
    const { data: text } = await get('api', answer);
    for (const [, path] of text.matchAll(/"http:\/\/[^/"]+\/([^"]+\.(?:png|jpg)[^"]*)"/g)) {
      await get('image', path!);
    }
  }
}
