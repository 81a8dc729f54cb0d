import { useRouteParams } from '@/core/navigation/useRouteParams';

/** Returns the route parameters of the estimate box. A link contains texts: "false" becomes `false`. */
export function useEstimateListParams() {
  const { isGuest, isJustComplete, ...rest } = useRouteParams<'EstimateList'>();
  return { ...rest, isGuest: String(isGuest) === 'true', isJustComplete: String(isJustComplete) === 'true' };
}
