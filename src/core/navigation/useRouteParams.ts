import { useNavigation, useRoute } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';

import type { From, RouteParams, ScreenName } from './routeParams';

type ParamsOf<Name extends ScreenName> = [Name] extends [never]
  ? From
  : Partial<NonNullable<RouteParams[Name]>>;

const NO_PARAMS = {};

/**
 * The parameters of the screen's route: `useRouteParams<'CarDetail'>()`. Links and hosted pages open screens as well,
 * so any parameter may be missing. A component that several screens use calls this without a name, and can read only
 * `from`.
 */
export const useRouteParams = <Name extends ScreenName = never>() =>
  (useRoute().params ?? NO_PARAMS) as ParamsOf<Name>;

/** React Navigation's object for the screen, with `setParams`, `replace` and the events of its stack. */
export const useScreenNavigation = <Name extends ScreenName>() =>
  useNavigation<StackNavigationProp<RouteParams, Name>>();
