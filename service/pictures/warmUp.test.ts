import { runService } from '@test/service';

import { warmHomePictures } from './warmUp';
import { createRoute } from '../http';

// Drawing them all would take seconds.
const service = runService({ overrides: [createRoute('images', 'GET', '*', () => ({ body: '' }))] });

test('the pictures of events, reviews, rankings and releases are asked for ahead', async () => {
  await warmHomePictures(service.current.port);
  const asked = service.current.requests.map(({ url }) => url.pathname);
  for (const picture of [/^\/art\/.+\.png$/, /^\/cars\/.+\/side\.png$/, /^\/cars\/.+\/studio\.jpg$/]) {
    expect(asked).toContainEqual(expect.stringMatching(picture));
  }
});
