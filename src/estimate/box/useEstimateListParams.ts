import { useRouteParams } from '@/core/navigation/useRouteParams';

/** Returns the route parameters of the estimate box. Links contain texts, so this turns the text "false" into `false`. */
export function useEstimateListParams() {
  const { isGuest, isJustComplete, ...rest } = useRouteParams<'EstimateList'>();
  return { ...rest, isGuest: String(isGuest) === 'true', isJustComplete: String(isJustComplete) === 'true' };
}
