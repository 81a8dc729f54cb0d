import { useRouteParams } from '@/core/navigation/useRouteParams';

/** Returns the route parameters of the estimate box. In a link, they are texts, so "false" must become `false`. */
export function useEstimateListParams() {
  const { isGuest, isJustComplete, ...rest } = useRouteParams<'EstimateList'>();
  return { ...rest, isGuest: String(isGuest) === 'true', isJustComplete: String(isJustComplete) === 'true' };
}
