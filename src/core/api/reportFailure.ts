import axios from 'axios';

import { errorReporter } from '@/platform/errorReporter';

import { getRefusal, toRequestFailure } from './requestFailure';

/** What the engine throws is a fault of the app's own code, neither of the line nor of the server. */
export const isProgrammingError = (failure: unknown): failure is Error =>
  failure instanceof Error && /^(Type|Reference|Range)Error$/.test(failure.name);

/** For a request that has failed. The server's own "no" is no failure, and what was sent stays out of the report. */
export function reportFailure(failure: unknown): void {
  const status = getRefusal(failure)?.status;
  if (status !== undefined && status < 500) return;
  if (isProgrammingError(failure)) return errorReporter.captureException(failure);
  const { method = '', url = '' } = (axios.isAxiosError(failure) && failure.config) || {};
  const message = `${method.toUpperCase()} ${url.replace(/\?.*/, '')} ${toRequestFailure(failure).message}`;
  const report = Object.assign(new Error(message.trim()), { name: 'FailedRequest' });
  errorReporter.captureException(report, { extras: { status } });
}
