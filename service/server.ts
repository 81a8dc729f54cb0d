import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as sleep } from 'node:timers/promises';
import { gzipSync } from 'node:zlib';

import { features } from './features';
import { findRoute } from './findRoute';
import { ROLE_OF_HOST, type Role, type Route, type ServiceReply, type ServiceRequest } from './http';
import type { Memory } from './memory';
import { createWebAppHandler } from './webApp';

export type LoggedRequest = ServiceRequest & { role: Role; status: number };

export type Service = {
  port: number;
  /** Every request to one of the servers, oldest first. Tests look here. */
  requests: LoggedRequest[];
  /** Those for which it has no route. One of them fails a browser test or a walk. */
  unknownRequests: string[];
  /** What it has been told so far: `codeSentTo(service, phone)` reads there. */
  memory: Memory;
  /** Resolves with the first request that fits; waits for it if it has not come yet. */
  waitFor(fits: (request: LoggedRequest) => boolean): Promise<LoggedRequest>;
  close(): Promise<void>;
};

type Options = {
  port?: number;
  /** Folder of the built web app; without it only the servers answer. */
  webRoot?: string;
  /** Routes that win over the usual ones, for tests: a failing server, a slow one. */
  overrides?: Route[];
};

export async function startService({ port = 0, webRoot, overrides = [] }: Options = {}): Promise<Service> {
  const requests: LoggedRequest[] = [];
  const unknownRequests: string[] = [];
  const memory: Memory = new Map();
  const serveWebApp = webRoot ? createWebAppHandler(webRoot) : null;

  async function handleRequest(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const url = new URL(`http://${request.headers.host ?? 'localhost'}${request.url}`);
    // Node does not find names under ".localhost", so scripts name the server in a header.
    const label = String(request.headers['x-stand-in-host'] ?? url.hostname).split('.')[0]!;
    const role = (ROLE_OF_HOST as Record<string, Role | undefined>)[label.replace(/^dev-/, '')];
    if (!role) {
      if (serveWebApp) serveWebApp(request, response, url);
      else sendReply(response, { status: 404, body: 'No web app is built.' });
      return;
    }
    setCorsHeaders(request, response);
    if (request.method === 'OPTIONS') {
      sendReply(response, { status: 204 });
      return;
    }
    const asked: ServiceRequest = {
      environment: label.startsWith('dev-') ? 'dev' : 'pro',
      method: request.method ?? 'GET',
      url,
      params: {},
      query: url.searchParams,
      headers: request.headers,
      body: await readBody(request),
      memory,
    };
    const found = findRoute(overrides, role, asked) ?? findRoute(features, role, asked);
    asked.params = found?.params ?? {};
    const reply = found ? await found.route.handle(asked) : createNotFoundReply(asked);
    requests.push({ ...asked, role, status: reply.status ?? 200 });
    if (!found) unknownRequests.push(`${asked.method} ${url}`);
    if (reply.isCutOff) breakConnection(request, response);
    else sendReply(response, reply);
  }

  // After a stall of the machine, the usual limit would close a connection on which a request has just come.
  const server = createServer({ keepAliveTimeout: 0 }, (request, response) => {
    handleRequest(request, response).catch((failure: unknown) => {
      // A path or a body that cannot be decoded is the client's mistake.
      const isUnreadable = failure instanceof URIError || failure instanceof SyntaxError;
      if (!isUnreadable) console.error(failure);
      if (response.headersSent) response.destroy();
      else sendReply(response, { status: isUnreadable ? 400 : 500, body: { message: String(failure) } });
    });
  });
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, resolve);
  });
  return {
    port: (server.address() as AddressInfo).port,
    requests,
    unknownRequests,
    memory,
    waitFor: async (fits) => {
      for (let tries = 0; tries < 200; tries += 1) {
        const request = requests.find(fits);
        if (request) return request;
        await sleep(100);
      }
      throw new Error(
        `No such request has come, only: ${requests.map(({ url }) => url.pathname).join(', ')}`,
      );
    },
    close: () =>
      new Promise((resolve) => {
        server.close(() => resolve());
        server.closeAllConnections();
      }),
  };
}

/**
 * In the middle of the answer: if there were none at all, browsers would send the request again by themselves. But of a
 * page they would show the beginning.
 */
function breakConnection({ headers }: IncomingMessage, response: ServerResponse): void {
  if (/^(iframe|object)$/.test(String(headers['sec-fetch-dest']))) return void response.destroy();
  response.writeHead(200, { 'content-length': 1000 });
  response.write('{', () => response.destroy());
}

const createNotFoundReply = ({ method, url }: ServiceRequest): ServiceReply => ({
  status: 404,
  body: { message: `Nothing answers ${method} ${url}` },
});

/** What the app sends in a browser. The servers' own rules have the same list. */
const ALLOWED_HEADERS = [
  'authorization',
  'content-type',
  'phone',
  'x-kvr-app-version',
  'x-kvr-os',
  'x-orvik-device-code',
  'x-orvik-device-id',
  'x-orvik-request-nonce',
  'x-orvik-session-id',
  // The error reporter adds these, once it has been loaded.
  'baggage',
  'sentry-trace',
].join(', ');

function setCorsHeaders(request: IncomingMessage, response: ServerResponse): void {
  response.setHeader('access-control-allow-origin', request.headers.origin ?? '*');
  response.setHeader('access-control-allow-methods', 'GET, POST, PUT, PATCH, DELETE');
  response.setHeader('access-control-allow-headers', ALLOWED_HEADERS);
  response.setHeader('access-control-max-age', '7200');
  response.setHeader('vary', 'origin');
}

async function readBody(request: IncomingMessage): Promise<unknown> {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk as Buffer);
  const bytes = Buffer.concat(chunks);
  if (!request.headers['content-type']?.includes('json')) return bytes.length ? bytes : undefined;
  return bytes.length ? JSON.parse(bytes.toString()) : undefined;
}

function sendReply(response: ServerResponse, { status = 200, headers = {}, body }: ServiceReply): void {
  const isRaw = typeof body === 'string' || Buffer.isBuffer(body) || body === undefined;
  const type = isRaw ? 'text/plain; charset=utf-8' : 'application/json; charset=utf-8';
  const content = isRaw ? body : JSON.stringify(body);
  // Long texts travel compressed, as from a production server. Pictures are compressed already.
  const isLongText = typeof content === 'string' && content.length > 1024;
  const isPacked = isLongText && /gzip/.test(String(response.req.headers['accept-encoding']));
  response.writeHead(status, {
    'content-type': type,
    ...(isPacked && { 'content-encoding': 'gzip' }),
    ...headers,
  });
  response.end(isPacked ? gzipSync(content) : content);
}
