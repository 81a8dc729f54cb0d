import { once } from 'node:events';
import { request, type IncomingHttpHeaders, type IncomingMessage } from 'node:http';
import { buffer } from 'node:stream/consumers';

import type { Device, Emit, NativeModule } from './device';

type Headers = Record<string, string>;
type HeaderPairs = [string, string][];
type FormPart = { headers: Headers | HeaderPairs; string?: string; uri?: string };
type Payload = { string?: string; base64?: string; uri?: string; formData?: FormPart[] };

export type Outgoing = {
  method: string;
  url: string;
  headers: Headers;
  body?: Buffer;
  /** True if a web view requests a page. Pages on other hosts than the stand-in service are always empty. */
  isPage?: boolean;
};
export type Reply = { status: number; headers: IncomingHttpHeaders; body: Buffer };
type XhrRequest = Omit<Outgoing, 'body' | 'isPage'> & {
  data: Payload;
  responseType: string;
  timeout: number;
};

const EMPTY_PAGE: Reply = { status: 200, headers: {}, body: Buffer.alloc(0) };

/** Milliseconds that each request takes on the phone's clock. */
const LATENCY = 20;
/** Milliseconds of real time after which the test fails if the service doesn't answer. */
const TIMEOUT = 60_000;
/** Separates the parts of a form in a request. */
const BOUNDARY = 'boundary-of-the-phone';

/** Connects the phone with the stand-in service. The app can't reach other hosts. */
export class Network {
  /** The paths whose replies a test holds back, with functions that deliver these replies. */
  private readonly holds = new Set<{ path: string; waiting: (() => void)[] }>();

  constructor(
    private readonly device: Device,
    private readonly port: number,
  ) {}

  /** Sends a request, and calls `done` with the reply. If the host can't be reached, there is no reply. */
  send(outgoing: Outgoing, done: (reply?: Reply) => void): void {
    this.device.clock.after(LATENCY, async () => {
      const url = new URL(outgoing.url);
      const isReachable =
        this.device.isOnline && url.protocol === 'http:' && /\.localhost$/.test(url.hostname);
      const foreignPage = outgoing.isPage && this.device.isOnline ? EMPTY_PAGE : undefined;
      const reply = isReachable ? await this.exchange(url, outgoing) : foreignPage;
      const hold = [...this.holds].find(({ path }) => url.pathname.includes(path));
      if (hold) hold.waiting.push(() => done(reply));
      else done(reply);
    });
  }

  /** Holds back all replies to requests whose path contains `path`. Returns a function that delivers them. */
  holdReplies(path: string): () => void {
    const hold = { path, waiting: [] as (() => void)[] };
    this.holds.add(hold);
    return () => {
      this.holds.delete(hold);
      for (const deliver of hold.waiting.splice(0)) this.device.clock.after(0, deliver);
    };
  }

  /** Sends a request to the stand-in service. Returns undefined if the service breaks the connection. */
  private async exchange(url: URL, { method, headers, body }: Outgoing): Promise<Reply | undefined> {
    const sent = request({
      host: '127.0.0.1',
      port: this.port,
      path: url.pathname + url.search,
      method,
      headers: { ...headers, host: url.host, 'content-length': body?.length ?? 0 },
      agent: false,
      timeout: TIMEOUT,
    });
    sent.on('timeout', () => sent.destroy(new Error(`No answer to ${url}. For a slow one use holdReplies.`)));
    try {
      const [reply] = (await once(sent.end(body), 'response')) as [IncomingMessage];
      return { status: reply.statusCode ?? 0, headers: reply.headers, body: await buffer(reply) };
    } catch (failure) {
      // The service has broken the connection.
      if ((failure as NodeJS.ErrnoException).code === 'ECONNRESET') return undefined;
      throw failure;
    }
  }
}

const toHeaders = (headers: Headers | HeaderPairs): Headers =>
  Array.isArray(headers) ? Object.fromEntries(headers) : headers;

/** Returns the body of a request. The app passes it as text, as a file, or as a form with several parts. */
function encodeRequestBody(
  { files }: Device,
  { string, base64, uri, formData }: Payload,
): Buffer | undefined {
  const readFile = (address: string) => {
    const content = files.get(address);
    if (!content) throw new Error(`The app uploads a file that does not exist: ${address}`);
    return content;
  };
  if (string !== undefined) return Buffer.from(string);
  if (base64 !== undefined) return Buffer.from(base64, 'base64');
  if (uri !== undefined) return readFile(uri);
  if (!formData) return undefined;
  const parts = formData.flatMap((part) => {
    const lines = Object.entries(toHeaders(part.headers)).map(([name, value]) => `${name}: ${value}\r\n`);
    const content = part.uri === undefined ? Buffer.from(part.string ?? '') : readFile(part.uri);
    return [Buffer.from(`--${BOUNDARY}\r\n${lines.join('')}\r\n`), content, Buffer.from('\r\n')];
  });
  return Buffer.concat([...parts, Buffer.from(`--${BOUNDARY}--\r\n`)]);
}

/** The native module behind `XMLHttpRequest`. */
export function createNetworkingModule(device: Device, network: Network, emit: Emit): NativeModule {
  const pendingIds = new Set<number>();
  let lastId = 0;

  /** Sends a request, and reports its answer to the app as events. After a timeout or `abortRequest`, no event follows. */
  function send(id: number, { method, url, headers, data, responseType, timeout }: XhrRequest): void {
    const finish = (failure: string | null, isTimeout = false) => {
      const wasPending = pendingIds.delete(id);
      if (wasPending) emit('didCompleteNetworkResponse', [id, failure, isTimeout]);
    };
    const formType = data.formData && { 'content-type': `multipart/form-data; boundary=${BOUNDARY}` };
    pendingIds.add(id);
    if (timeout > 0) device.clock.after(timeout, () => finish('The request timed out.', true));
    network.send(
      { method, url, headers: { ...headers, ...formType }, body: encodeRequestBody(device, data) },
      (reply) => {
        if (reply && pendingIds.has(id)) {
          emit('didReceiveNetworkResponse', [id, reply.status, reply.headers, url]);
          emit('didReceiveNetworkData', [
            id,
            reply.body.toString(responseType === 'base64' ? 'base64' : 'utf8'),
          ]);
        }
        finish(reply ? null : 'The host cannot be reached.');
      },
    );
  }

  const sendOnAndroid = (
    method: string,
    url: string,
    id: number,
    headers: HeaderPairs,
    data: Payload,
    responseType: string,
    _isIncremental: boolean,
    timeout: number,
  ) => send(id, { method, url, headers: toHeaders(headers), data, responseType, timeout });

  function sendOnIos(request: XhrRequest, returnId: (id: number) => void): void {
    lastId += 1;
    returnId(lastId);
    send(lastId, request);
  }

  return {
    sendRequest: device.system === 'android' ? sendOnAndroid : sendOnIos,
    abortRequest: (id: number) => pendingIds.delete(id),
  };
}
