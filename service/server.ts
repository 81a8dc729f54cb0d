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
  /** All requests to the servers so far, the oldest first. Tests read them. */
  requests: LoggedRequest[];
  /** The requests for which the service has no route. A test fails if there are any. */
  unknownRequests: string[];
  /** The state of the service. Helpers such as `codeSentTo(service, phone)` read it. */
  memory: Memory;
  /** Resolves with the first request that `fits` accepts, and waits up to 20 seconds for such a request. */
  waitFor(fits: (request: LoggedRequest) => boolean): Promise<LoggedRequest>;
  close(): Promise<void>;
};

type Options = {
  port?: number;
  /** The folder of the built web app, which the service then serves, too. Without it, the service only plays the servers. */
  webRoot?: string;
  /** Routes that replace the usual ones. Tests use them for failing or slow servers. */
  overrides?: Route[];
};

/** Starts the stand-in service. Without a `port` it gets any free one. */
export async function startService({ port = 0, webRoot, overrides = [] }: Options = {}): Promise<Service> {
  const requests: LoggedRequest[] = [];
  const unknownRequests: string[] = [];
  const memory: Memory = new Map();
  const serveWebApp = webRoot ? createWebAppHandler(webRoot) : null;

  async function handleRequest(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const url = new URL(`http://${request.headers.host ?? 'localhost'}${request.url}`);
    // Node can't resolve host names under ".localhost". Scripts send the host name in this header instead.
    const serverLabel = String(request.headers['x-stand-in-host'] ?? url.hostname).split('.')[0]!;
    const role = (ROLE_OF_HOST as Record<string, Role | undefined>)[serverLabel.replace(/^dev-/, '')];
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
    const serviceRequest: ServiceRequest = {
      environment: serverLabel.startsWith('dev-') ? 'dev' : 'pro',
      method: request.method ?? 'GET',
      url,
      params: {},
      query: url.searchParams,
      headers: request.headers,
      body: await readBody(request),
      memory,
    };
    const found = findRoute(overrides, role, serviceRequest) ?? findRoute(features, role, serviceRequest);
    serviceRequest.params = found?.params ?? {};
    const reply = found ? await found.route.handle(serviceRequest) : createNotFoundReply(serviceRequest);
    requests.push({ ...serviceRequest, role, status: reply.status ?? 200 });
    if (!found) unknownRequests.push(`${serviceRequest.method} ${url}`);
    if (reply.isCutOff) breakConnection(request, response);
    else sendReply(response, reply);
  }

  // Node closes idle connections after a few seconds. On a slow machine this could hit a connection on which a new
  // request is just arriving, so connections stay open here.
  const server = createServer({ keepAliveTimeout: 0 }, (request, response) => {
    handleRequest(request, response).catch((failure: unknown) => {
      // These errors mean that the client has sent a path or a body that can't be decoded. All others are faults of the
      // service.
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
 * Breaks the connection in the middle of the answer. If it broke before the answer, browsers would repeat the request.
 * Pages in a frame get no answer at all, because browsers would show the part that they have received.
 */
function breakConnection({ headers }: IncomingMessage, response: ServerResponse): void {
  const isForFrame = /^(iframe|object)$/.test(String(headers['sec-fetch-dest']));
  if (isForFrame) {
    response.destroy();
    return;
  }
  response.writeHead(200, { 'content-length': 1000 });
  response.write('{', () => response.destroy());
}

const createNotFoundReply = ({ method, url }: ServiceRequest): ServiceReply => ({
  status: 404,
  body: { message: `Nothing answers ${method} ${url}` },
});

/** The headers that the app can send from a browser. The real servers allow the same headers. */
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
  // The error reporter adds these headers to all requests once it is loaded.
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
  // Long texts are compressed, as on a production server. Pictures are compressed already.
  const isLongText = typeof content === 'string' && content.length > 1024;
  const isCompressed = isLongText && /gzip/.test(String(response.req.headers['accept-encoding']));
  response.writeHead(status, {
    'content-type': type,
    ...(isCompressed && { 'content-encoding': 'gzip' }),
    ...headers,
  });
  response.end(isCompressed ? gzipSync(content) : content);
}
