import type { ReactNode } from 'react';

import { LoadFailure } from './LoadFailure';

type Props = {
  /** The state of a query, or the like of a slice. */
  query: { isError: boolean; refetch: () => unknown };
  failureText: string;
  /** The shape of what will come. */
  placeholder?: ReactNode;
};

/**
 * For `if (!data) return <LoadingOrFailure …>`: what a screen exists for is there, or on its way, or can be asked for
 * again. That there is nothing may only be said by the data itself. A side section that fails is left out.
 */
export const LoadingOrFailure = ({ query: { isError, refetch }, failureText, placeholder = null }: Props) =>
  isError ? <LoadFailure text={failureText} onRetry={() => void refetch()} /> : placeholder;
