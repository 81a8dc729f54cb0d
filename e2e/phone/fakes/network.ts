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
  /** A page for a web view. Those of other companies are there too, and empty: the walk plays them. */
  isPage?: boolean;
};
export type Reply = { status: number; headers: IncomingHttpHeaders; body: Buffer };
type XhrRequest = Omit<Outgoing, 'body' | 'isPage'> & {
  data: Payload;
  responseType: string;
  timeout: number;
};

const EMPTY_PAGE: Reply = { status: 200, headers: {}, body: Buffer.alloc(0) };

/** How long a request is under way, on the phone's clock. */
const LATENCY = 20;
/** How long the service may really take before the walk gives up. */
const PATIENCE = 60_000;
const BOUNDARY = 'boundary-of-the-phone';

/** The way from the phone to the stand-in service. No other host can be reached. */
export class Network {
  private readonly holds = new Set<{ path: string; waiting: (() => void)[] }>();

  constructor(
    private readonly device: Device,
    private readonly port: number,
  ) {}

  /** Calls `done` with the reply, or with nothing if there is no connection. */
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

  hold(path: string): () => void {
    const hold = { path, waiting: [] as (() => void)[] };
    this.holds.add(hold);
    return () => {
      this.holds.delete(hold);
      for (const deliver of hold.waiting.splice(0)) this.device.clock.after(0, deliver);
    };
  }

  private async exchange(url: URL, { method, headers, body }: Outgoing): Promise<Reply | undefined> {
    const sent = request({
      host: '127.0.0.1',
      port: this.port,
      path: url.pathname + url.search,
      method,
      headers: { ...headers, host: url.host, 'content-length': body?.length ?? 0 },
      agent: false,
      timeout: PATIENCE,
    });
    sent.on('timeout', () => sent.destroy(new Error(`No answer to ${url}. For a slow one use holdReplies.`)));
    try {
      const [reply] = (await once(sent.end(body), 'response')) as [IncomingMessage];
      return { status: reply.statusCode ?? 0, headers: reply.headers, body: await buffer(reply) };
    } catch (failure) {
      // The service has cut the connection.
      if ((failure as NodeJS.ErrnoException).code === 'ECONNRESET') return undefined;
      throw failure;
    }
  }
}

const toHeaders = (headers: Headers | HeaderPairs): Headers =>
  Array.isArray(headers) ? Object.fromEntries(headers) : headers;

function encode({ files }: Device, { string, base64, uri, formData }: Payload): Buffer | undefined {
  const read = (address: string) => {
    const content = files.get(address);
    if (!content) throw new Error(`The app uploads a file that does not exist: ${address}`);
    return content;
  };
  if (string !== undefined) return Buffer.from(string);
  if (base64 !== undefined) return Buffer.from(base64, 'base64');
  if (uri !== undefined) return read(uri);
  if (!formData) return undefined;
  const parts = formData.flatMap((part) => {
    const lines = Object.entries(toHeaders(part.headers)).map(([name, value]) => `${name}: ${value}\r\n`);
    const content = part.uri === undefined ? Buffer.from(part.string ?? '') : read(part.uri);
    return [Buffer.from(`--${BOUNDARY}\r\n${lines.join('')}\r\n`), content, Buffer.from('\r\n')];
  });
  return Buffer.concat([...parts, Buffer.from(`--${BOUNDARY}--\r\n`)]);
}

/** The native module behind `XMLHttpRequest`. */
export function networkingModule(device: Device, network: Network, emit: Emit): NativeModule {
  const open = new Set<number>();
  let lastId = 0;

  function send(id: number, { method, url, headers, data, responseType, timeout }: XhrRequest): void {
    const end = (failure: string | null, isTimeout = false) =>
      open.delete(id) && emit('didCompleteNetworkResponse', [id, failure, isTimeout]);
    const formType = data.formData && { 'content-type': `multipart/form-data; boundary=${BOUNDARY}` };
    open.add(id);
    if (timeout > 0) device.clock.after(timeout, () => end('The request timed out.', true));
    network.send(
      { method, url, headers: { ...headers, ...formType }, body: encode(device, data) },
      (reply) => {
        if (reply && open.has(id)) {
          emit('didReceiveNetworkResponse', [id, reply.status, reply.headers, url]);
          emit('didReceiveNetworkData', [
            id,
            reply.body.toString(responseType === 'base64' ? 'base64' : 'utf8'),
          ]);
        }
        end(reply ? null : 'The host cannot be reached.');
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

  function sendOnIos(xhr: XhrRequest, tellId: (id: number) => void): void {
    lastId += 1;
    tellId(lastId);
    send(lastId, xhr);
  }

  return {
    sendRequest: device.system === 'android' ? sendOnAndroid : sendOnIos,
    abortRequest: (id: number) => open.delete(id),
  };
}
