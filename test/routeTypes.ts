import type { Navigate } from '@/core/navigation/navigation';
import * as routes from '@/core/navigation/routeNames';
import type { useRouteParams } from '@/core/navigation/useRouteParams';

/** Never called: it is the type check that fails when one of these mistakes compiles. */
export function mistakes(navigate: Navigate, params: ReturnType<typeof useRouteParams<'CarDetail'>>) {
  // @ts-expect-error -- No such route.
  navigate('CarDetial');
  // @ts-expect-error -- The parameter is called "id".
  navigate(routes.CAR_DETAIL, { gradeId: 3 });
  // @ts-expect-error -- A car's page needs a car.
  navigate(routes.CAR_DETAIL);
  // @ts-expect-error -- That screen stands in another stack.
  navigate(routes.AUTH, { screen: routes.ESTIMATE_LIST });
  // @ts-expect-error -- The nested screen's parameters are checked too.
  navigate(routes.CAFE, { screen: routes.CAFE_DETAIL, params: { id: 3 } });
  // @ts-expect-error -- The route has no such parameter.
  return params.nonsense;
}
