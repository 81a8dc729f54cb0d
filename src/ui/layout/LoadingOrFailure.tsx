import type { ReactNode } from 'react';

import { LoadFailure } from './LoadFailure';

type Props = {
  /** The result of `useQuery`. For data in a slice, an object with the same two fields. */
  query: { isError: boolean; refetch: () => unknown };
  failureText: string;
  /** Shown while the data load: normally grey blocks in the shape of the content. */
  placeholder?: ReactNode;
};

/**
 * For a screen that has no data yet: `if (!data) return <LoadingOrFailure … />`. Shows the placeholder while the data
 * load, or the failure with a button to try again.
 */
export const LoadingOrFailure = ({ query: { isError, refetch }, failureText, placeholder = null }: Props) =>
  isError ? <LoadFailure text={failureText} onRetry={() => void refetch()} /> : placeholder;
