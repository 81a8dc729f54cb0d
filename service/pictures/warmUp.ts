/** The answers that name the home's pictures, from the top of the page down. */
const HOME_ANSWERS = [
  'v7.1/events',
  'v7.1/community/home/review',
  'v7/car/popular-rank/body-style/preview',
  'v7/car/popular-rank/price/preview',
  'v7.1/car/new-release',
];

/**
 * Has a running service draw the home's pictures, which takes seconds, before the first visitor asks for them.
 * One at a time, so that a visitor who comes meanwhile does not wait behind them all.
 */
export async function warmHomePictures(port: number): Promise<void> {
  async function get(host: string, path: string): Promise<Response> {
    const reply = await fetch(`http://127.0.0.1:${port}/${path}`, { headers: { 'x-stand-in-host': host } });
    if (!reply.ok) throw new Error(`${path} answers ${reply.status}.`);
    return reply;
  }

  for (const answer of HOME_ANSWERS) {
    const text = await (await get('api', answer)).text();
    for (const [, path] of text.matchAll(/"http:\/\/[^/"]+\/([^"]+\.(?:png|jpg))"/g)) {
      await (await get('image', path!)).arrayBuffer();
    }
  }
}
