import type { IncomingHttpHeaders } from 'node:http';

import type { MainApiEnvelope, NewApiEnvelope } from '@/core/api/http';

import type { Memory } from './memory';

/** The servers that the app knows, each under a host name of its own. */
export type Role =
  | 'main'
  | 'newer'
  | 'device'
  | 'autocomplete'
  | 'calculator'
  | 'serverless'
  | 'consultation'
  | 'adNetwork'
  | 'images'
  | 'web'
  | 'serviceWeb'
  | 'errors'
  | 'attribution'
  | 'shortLinks';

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
  /** The connection is cut, and nothing is sent. */
  isCutOff?: boolean;
};

type Handler = (request: ServiceRequest) => ServiceReply | Promise<ServiceReply>;

export type Route = { role: Role; method: string; path: string; handle: Handler };

/** One line of a feature's table: `on('main', 'GET', 'v7/car/grade/:id', ({ params }) => ok(…))`. */
export const on = (role: Role, method: string, path: string, handle: Handler): Route => ({
  role,
  method,
  path,
  handle,
});

/** Reply of the main API server. */
export const ok = (data: unknown, more: object = {}): ServiceReply => ({
  body: { data, message: 'OK', error_code: null, ...more } satisfies MainApiEnvelope,
});

/** Refusal of the main API server. The app chooses its text by `error_code`. */
export const refuse = (status: number, message: string, errorCode: number | null = null): ServiceReply => ({
  status,
  body: { message, error_code: errorCode } satisfies MainApiEnvelope,
});

/** Reply of the newer API server and of the device service. */
export const result = (value: unknown): ServiceReply => ({
  body: { result: value, status: 200, error: null } satisfies NewApiEnvelope,
});

export const html = (body: string, headers: ServiceReply['headers'] = {}): ServiceReply => ({
  headers: { 'content-type': 'text/html; charset=utf-8', ...headers },
  body,
});
