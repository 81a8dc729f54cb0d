import { useRouteParams } from '@/core/navigation/useRouteParams';

/**
 * Returns the route parameters of the estimate box. Parameters from a link are strings, so "false" is converted to
 * `false`.
 */
export function useEstimateListParams() {
  const { isGuest, isJustComplete, ...rest } = useRouteParams<'EstimateList'>();
  return { ...rest, isGuest: String(isGuest) === 'true', isJustComplete: String(isJustComplete) === 'true' };
}
