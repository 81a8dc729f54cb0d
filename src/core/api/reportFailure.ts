import axios from 'axios';

import { errorReporter } from '@/platform/errorReporter';

import { getRefusal } from './requestFailure';

/** What the engine throws is a fault of the app's own code, neither of the line nor of the server. */
export const isOwnFault = (failure: unknown): failure is Error =>
  failure instanceof Error && /^(Type|Reference|Range)Error$/.test(failure.name);

/** For a request that has failed. The server's own "no" is no failure, and what was sent stays out of the report. */
export function reportFailure(failure: unknown): void {
  const status = getRefusal(failure)?.status;
  if (status !== undefined && status < 500) return;
  if (!axios.isAxiosError(failure)) return errorReporter.captureException(failure);
  const { method = 'get', url = '' } = failure.config ?? {};
  const request = `${method.toUpperCase()} ${url.replace(/\?.*/, '')}`;
  errorReporter.captureException(new Error(`${request}: ${failure.message}`), { extras: { status } });
}
