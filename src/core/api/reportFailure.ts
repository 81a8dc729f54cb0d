import axios from 'axios';

import { errorReporter } from '@/platform/errorReporter';

import { getRefusal, toRequestFailure } from './requestFailure';

/**
 * True for the errors that the JavaScript engine throws. The app's own code is at fault, not the network or a server.
 */
export const isProgrammingError = (failure: unknown): failure is Error =>
  failure instanceof Error && /^(Type|Reference|Range)Error$/.test(failure.name);

/** Sends a failed request to the error reporter, without the data that the request contained. */
export function reportFailure(failure: unknown): void {
  const status = getRefusal(failure)?.status;
  const isRefusedOnPurpose = status !== undefined && status < 500;
  if (isRefusedOnPurpose) return;
  if (isProgrammingError(failure)) return errorReporter.captureException(failure);
  const request = axios.isAxiosError(failure) ? failure.config : undefined;
  const { method = '', url = '' } = request ?? {};
  const path = url.replace(/\?.*/, '');
  const message = `${method.toUpperCase()} ${path} ${toRequestFailure(failure).message}`;
  const report = Object.assign(new Error(message.trim()), { name: 'FailedRequest' });
  errorReporter.captureException(report, { extras: { status } });
}
