import { useNavigation, useRoute } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';

import type { From, RouteParams, ScreenName } from './routeParams';

type ParamsOf<Name extends ScreenName> = [Name] extends [never]
  ? From
  : Partial<NonNullable<RouteParams[Name]>>;

const NO_PARAMS = {};

/**
 * Returns the parameters of the screen's route: `useRouteParams<'CarDetail'>()`. Any of them may be missing, because
 * links open screens as well. Without a route name, only `from` can be read.
 */
export const useRouteParams = <Name extends ScreenName = never>() =>
  (useRoute().params ?? NO_PARAMS) as ParamsOf<Name>;

/** React Navigation's object for the screen, with `setParams`, `replace` and the events of its stack. */
export const useScreenNavigation = <Name extends ScreenName>() =>
  useNavigation<StackNavigationProp<RouteParams, Name>>();
