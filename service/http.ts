import type { IncomingHttpHeaders } from 'node:http';

import type { MainApiEnvelope, NewApiEnvelope } from '@/core/api/http';

import type { BodyFor, PartFor } from './askers';
import type { Memory } from './memory';

/** The server behind each host name: "api.kavrin.localhost", and "dev-api…" for its development twin. */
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
  /** Which set of servers was asked. Both give the same answers. */
  environment: 'pro' | 'dev';
  method: string;
  url: URL;
  /** Values of the ":name" segments of the route's path. */
  params: Record<string, string>;
  query: URLSearchParams;
  headers: IncomingHttpHeaders;
  body: unknown;
  memory: Memory;
};

export type ServiceReply = {
  status?: number;
  headers?: Record<string, string>;
  /** Objects leave as JSON, texts and bytes as they are. */
  body?: unknown;
  /** The connection is cut before the answer has come. */
  isCutOff?: boolean;
};

declare const checkedJson: unique symbol;
/** JSON that the compiler has compared with what the client reads. It comes from `ok`, `result` or `bare`. */
type CheckedJson = { [checkedJson]: true };

/** What this service replies. A test may reply anything. */
export type Answer = Omit<ServiceReply, 'body'> & { body?: string | Buffer | CheckedJson };

export type Route<Reply = ServiceReply> = {
  role: Role;
  method: string;
  path: string;
  handle: (request: ServiceRequest) => Reply | Promise<Reply>;
};

/** The table of a feature. */
export type Feature = Route<Answer>[];

/** One line of it: `on('main', 'GET', 'v7/car/grade/:id', ({ params }) => ok<typeof fetchGrade>(…))`. */
export const on = <Handle extends Route['handle']>(
  role: Role,
  method: string,
  path: string,
  handle: Handle,
) => ({ role, method, path, handle });

/** A body without an envelope: `bare<typeof fetchBrands>([…])`. */
export const bare = <Asker = never>(body: BodyFor<NoInfer<Asker>>, status = 200) =>
  ({ status, body }) as Answer;

type FieldsBesideData<Asker> = Partial<Omit<BodyFor<Asker>, 'data'>>;

/**
 * Reply of the main API server: `ok<typeof fetchCafe>(…)` names the client's request function, whose type says
 * what the data must be. Only tests leave the name out.
 */
export function ok<Asker = never>(
  data: PartFor<NoInfer<Asker>, 'data'>,
  beside?: FieldsBesideData<Asker>,
): Answer;
export function ok(data: unknown, beside?: object): ServiceReply;
export function ok(data: unknown, beside: object = {}): Answer {
  return bare<MainApiEnvelope>({ data, message: 'OK', error_code: null, ...beside });
}

/** For a request of which the client reads only that it was taken. */
export const DONE = ok<object>({});

/** Refusal of the main API server. The app chooses its text by `error_code`. */
export const refuse = (status: number, message: string, errorCode: number | null = null) =>
  bare<MainApiEnvelope>({ message, error_code: errorCode }, status);

/** Reply of the newer API server and of the device service. */
export function result<Asker = never>(value: PartFor<NoInfer<Asker>, 'result'>): Answer;
export function result(value: unknown): ServiceReply;
export function result(value: unknown): Answer {
  return bare<NewApiEnvelope>({ result: value, status: 200, error: null });
}

/** Refusal of the newer API server. */
export const refuseNewer = (status: number, code: number, message: string) =>
  bare<NewApiEnvelope>({ status, error: { code, message } }, status);

export const html = (body: string, headers: ServiceReply['headers'] = {}): Answer => ({
  headers: { 'content-type': 'text/html; charset=utf-8', ...headers },
  body,
});
