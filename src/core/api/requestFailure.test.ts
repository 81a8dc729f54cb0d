import axios from 'axios';

import { runService } from '@test/service';

import { toRequestFailure } from './requestFailure';

const service = runService();

test("a stored failure contains the server's answer, but not what was sent", async () => {
  const thrown = await axios
    .post(
      `http://api.kavrin.localhost:${service.current.port}/v7/app/auth/login`,
      { email: 'hong@example.com', password: 'secret-word' },
      { headers: { Authorization: 'Bearer secret-token' } },
    )
    .catch((failure: unknown) => failure);
  expect(JSON.stringify(thrown)).toContain('secret');

  const kept = toRequestFailure(thrown);
  expect(kept.response).toMatchObject({ status: 401, data: { message: expect.any(String) } });
  expect(JSON.stringify(kept)).not.toContain('secret');
});
