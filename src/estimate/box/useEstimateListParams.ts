import { useRouteParams } from '@/core/navigation/useRouteParams';

/** Returns the route parameters of the estimate box. If a link opens the box, `true` and `false` arrive as texts. */
export function useEstimateListParams() {
  const { isGuest, isJustComplete, ...rest } = useRouteParams<'EstimateList'>();
  return { ...rest, isGuest: String(isGuest) === 'true', isJustComplete: String(isJustComplete) === 'true' };
}
