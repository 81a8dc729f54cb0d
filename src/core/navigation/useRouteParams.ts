import { useNavigation, useRoute } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';

import type { From, RouteParams, ScreenName } from './routeParams';

type ParamsOf<Name extends ScreenName> = [Name] extends [never]
  ? From
  : Partial<NonNullable<RouteParams[Name]>>;

const NONE = {};

/**
 * The parameters of the screen's route: `useRouteParams<'CarDetail'>()`. Links and pages open screens too, so
 * any of them may be missing. A component that stands on several screens names no route and gets `from`.
 */
export const useRouteParams = <Name extends ScreenName = never>() =>
  (useRoute().params ?? NONE) as ParamsOf<Name>;

/** The screen's own navigation, for `setParams`, `replace` and the stack's events. */
export const useScreenNavigation = <Name extends ScreenName>() =>
  useNavigation<StackNavigationProp<RouteParams, Name>>();
