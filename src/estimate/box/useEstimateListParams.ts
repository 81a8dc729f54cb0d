import { useRouteParams } from '@/core/navigation/useRouteParams';

/** The box's parameters. A link brings its flags as texts. */
export function useEstimateListParams() {
  const { isGuest, isJustComplete, ...rest } = useRouteParams<'EstimateList'>();
  return { ...rest, isGuest: String(isGuest) === 'true', isJustComplete: String(isJustComplete) === 'true' };
}
