import { runService } from '@test/service';

import { warmHomePictures } from './warmUp';
import { createRoute } from '../http';

// The images are empty here, because the service would need seconds to draw them all.
const service = runService({ overrides: [createRoute('images', 'GET', '*', () => ({ body: '' }))] });

test('the service requests the pictures of events, reviews, rankings and new cars in advance', async () => {
  await warmHomePictures(service.current.port);
  const asked = service.current.requests.map(({ url }) => url.pathname);
  for (const picture of [/^\/art\/.+\.png$/, /^\/cars\/.+\/side\.png$/, /^\/cars\/.+\/studio\.jpg$/]) {
    expect(asked).toContainEqual(expect.stringMatching(picture));
  }
});
