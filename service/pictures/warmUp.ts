import axios from 'axios';

/** The requests whose answers contain the addresses of the home tab's pictures, and at the end the community tab's. */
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
 * Requests the pictures of the home tab from a running service, so that it draws them before the first user needs them.
 * Drawing takes seconds. The pictures are requested one after the other: a user who opens the app meanwhile then waits
 * for only one of them.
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
