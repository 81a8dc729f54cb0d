import type { Navigate } from '@/core/navigation/navigation';
import * as routes from '@/core/navigation/routeNames';
import type { useRouteParams } from '@/core/navigation/useRouteParams';

/**
 * Wrong calls of the navigation functions. Nothing runs them: this file only tests types. If one of these mistakes
 * compiled, its `@ts-expect-error` would fail the type check.
 */
export function makeWrongCalls(navigate: Navigate, params: ReturnType<typeof useRouteParams<'CarDetail'>>) {
  // @ts-expect-error -- There is no such route.
  navigate('CarDetial');
  // @ts-expect-error -- The parameter is called "id".
  navigate(routes.CAR_DETAIL, { gradeId: 3 });
  // @ts-expect-error -- This route needs parameters.
  navigate(routes.CAR_DETAIL);
  // @ts-expect-error -- This screen belongs to another stack.
  navigate(routes.AUTH, { screen: routes.ESTIMATE_LIST });
  // @ts-expect-error -- The nested screen has no parameter "id".
  navigate(routes.CAFE, { screen: routes.CAFE_DETAIL, params: { id: 3 } });
  // @ts-expect-error -- The route has no such parameter.
  return params.nonsense;
}
