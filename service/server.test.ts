/*
 * Checks over real HTTP how the service delivers the web app, refuses unreadable input, ranks
 * overrides and picks a page by host. The tests share one service, which delivers a small
 * temporary folder as the web app.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import axios from 'axios';

import { runService } from '@test/service';

import { createRoute } from './http';

const folder = mkdtempSync(join(tmpdir(), 'web-app-'));
const webRoot = join(folder, 'dist');
mkdirSync(webRoot);
writeFileSync(join(webRoot, 'index.html'), 'the app');
writeFileSync(join(webRoot, 'script.js'), 'a script');
// Lies beside `dist`, not in it, so a path that climbs one folder up would reach it.
writeFileSync(join(folder, 'secret.txt'), 'a secret');
afterAll(() => rmSync(folder, { recursive: true }));

runService({
  webRoot,
  overrides: [createRoute('main', 'GET', '*', () => ({ status: 503, body: 'broken' }))],
});

const port = process.env.TEST_SERVICE_PORT;
/**
 * Axios rejects replies outside 2xx by default, but the tests below read a 400 and a 503.
 */
const client = axios.create({ validateStatus: () => true });

// The slashes are encoded as %2f because a URL parser resolves a plain `../` before the request is
// sent.
test.each([
  ['/script.js', 'a script', 'public, max-age=31536000, immutable'],
  ['/community/12/345', 'the app', 'no-cache'],
  ['/index.html', 'the app', 'no-cache'],
  ['/..%2fsecret.txt', 'the app', 'no-cache'],
  ['/%2e%2e%2f%2e%2e%2fsecret.txt', 'the app', 'no-cache'],
])('%s of the web app answers with %s', async (path, text, caching) => {
  const { data, headers } = await client.get(`http://localhost:${port}${path}`);
  expect([data, headers['cache-control']]).toEqual([text, caching]);
});

// The first case fails in `JSON.parse`, the second has a cut-off escape sequence. The service
// answers a SyntaxError and a URIError alike with 400.
test.each([
  ['a body that is no JSON', 'v7/app/auth/login', '{"email":'],
  ['a broken path', 'v7/%E0%A4%A', '{}'],
])('%s is answered with the status 400', async (_, path, body) => {
  const headers = { 'content-type': 'application/json' };
  // A Buffer is sent unchanged, whereas axios can turn a broken string with a JSON content type
  // into valid JSON.
  const reply = await client.post(`http://api.kavrin.localhost:${port}/${path}`, Buffer.from(body), {
    headers,
  });
  expect(reply.status).toBe(400);
});

// The service searches the overrides first, so even `*` beats an exact path.
test('an override of a test wins over a more exact route of the service', async () => {
  const reply = await client.get(`http://api.kavrin.localhost:${port}/v7/app/version`);
  expect(reply.status).toBe(503);
});

test.each([
  ['www.kavrin.localhost', '내 차로 대출받기'],
  ['www.kavrin.192.168.0.5.nip.io', '내 차로 대출받기'],
  ['www.example.com', '내 차로 대출받기'],
  ['www.kavrin.elsewhere.localhost', '다른 회사의 페이지'],
])('%s has a page with the title "%s"', async (host, title) => {
  // The connection goes to localhost and only the header names the host, so these names need no
  // DNS.
  const { data } = await client.get(`http://localhost:${port}/ads/car-loan`, { headers: { host } });
  expect(data).toContain(`<h1>${title}</h1>`);
});
