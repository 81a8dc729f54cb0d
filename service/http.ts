import type { IncomingHttpHeaders } from 'node:http';

import type { MainApiEnvelope, NewApiEnvelope } from '@/core/api/http';
import type { YesNo } from '@/posts/types';

import type { BodyFor, PartFor } from './clientTypes';
import type { Memory } from './memory';

/**
 * The server for each host name. "api.kavrin.localhost" is the main server, for example, and "dev-api.kavrin.localhost"
 * its development version.
 */
export const ROLE_OF_HOST = {
  api: 'main',
  api2: 'newer',
  device: 'device',
  autocomplete: 'autocomplete',
  calculator: 'calculator',
  lambda: 'serverless',
  consultation: 'consultation',
  ads: 'adNetwork',
  image: 'images',
  www: 'web',
  service: 'serviceWeb',
  errors: 'errors',
  ab: 'attribution',
  s: 'shortLinks',
} as const;

export type Host = keyof typeof ROLE_OF_HOST;
export type Role = (typeof ROLE_OF_HOST)[Host];

export type ServiceRequest = {
  /** The production or the development servers. Both give the same answers. */
  environment: 'pro' | 'dev';
  method: string;
  url: URL;
  /** The values of the route's parameters: `{ id: '7' }` if the route is "car/:id" and the path "car/7". */
  params: Record<string, string>;
  query: URLSearchParams;
  headers: IncomingHttpHeaders;
  body: unknown;
  memory: Memory;
};

export type ServiceReply = {
  status?: number;
  headers?: Record<string, string>;
  /** Objects are sent as JSON, texts and bytes as they are. */
  body?: unknown;
  /** True if the connection breaks before the client has received the whole answer. Tests use this. */
  isCutOff?: boolean;
};

declare const checkedJson: unique symbol;
/** JSON that the compiler has compared with the type that the app reads. Only the `answerWith…` functions create it. */
type CheckedJson = { [checkedJson]: true };

/** The answer of a feature. Tests can also send a `ServiceReply`, whose body the compiler doesn't check. */
export type Answer = Omit<ServiceReply, 'body'> & { body?: string | Buffer | CheckedJson };

export type Route<Reply = ServiceReply> = {
  role: Role;
  method: string;
  path: string;
  handle: (request: ServiceRequest) => Reply | Promise<Reply>;
};

/** All routes of a feature. */
export type Feature = Route<Answer>[];

/**
 * Creates a route of the service:
 * `createRoute('main', 'GET', 'v7/car/grade/:id', ({ params }) => answerWithData<typeof fetchGrade>(…))`.
 */
export const createRoute = <Handle extends Route['handle']>(
  role: Role,
  method: string,
  path: string,
  handle: Handle,
) => ({ role, method, path, handle });

/** An answer whose body is the data alone, without an object around it: `answerWithBody<typeof fetchBrands>([…])`. */
export const answerWithBody = <Client = never>(body: BodyFor<NoInfer<Client>>, status = 200) =>
  ({ status, body }) as Answer;

type FieldsBesideData<Client> = Partial<Omit<BodyFor<Client>, 'data'>>;

/**
 * A successful answer of the main API server. `answerWithData<typeof fetchCafe>(…)` names the request function of the
 * app that reads the answer, and the compiler checks the data against its type. Only tests leave the name out.
 * `otherFields` are sent beside `data`.
 */
export function answerWithData<Client = never>(
  data: PartFor<NoInfer<Client>, 'data'>,
  otherFields?: FieldsBesideData<Client>,
): Answer;
export function answerWithData(data: unknown, otherFields?: object): ServiceReply;
export function answerWithData(data: unknown, otherFields: object = {}): Answer {
  return answerWithBody<MainApiEnvelope>({ data, message: 'OK', error_code: null, ...otherFields });
}

/** A successful answer without data, for requests of which the app reads only the status. */
export const DONE = answerWithData<object>({});

/** The answer of the main API server when it refuses a request. The app chooses its message by the `errorCode`. */
export const refuse = (status: number, message: string, errorCode: number | null = null) =>
  answerWithBody<MainApiEnvelope>({ message, error_code: errorCode }, status);

/** A successful answer of the newer API server or of the device service. Use it in the same way as `answerWithData`. */
export function answerWithResult<Client = never>(value: PartFor<NoInfer<Client>, 'result'>): Answer;
export function answerWithResult(value: unknown): ServiceReply;
export function answerWithResult(value: unknown): Answer {
  return answerWithBody<NewApiEnvelope>({ result: value, status: 200, error: null });
}

/** The answer of the newer API server when it refuses a request. */
export const refuseInNewApi = (status: number, code: number, message: string) =>
  answerWithBody<NewApiEnvelope>({ status, error: { code, message } }, status);

/** The servers write most flags as "Y" or "N". */
export const toYesNo = (flag: unknown): YesNo => (flag ? 'Y' : 'N');

export const answerWithHtml = (body: string, headers: ServiceReply['headers'] = {}): Answer => ({
  headers: { 'content-type': 'text/html; charset=utf-8', ...headers },
  body,
});
