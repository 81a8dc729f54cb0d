import { leaveWithoutConfirm } from '@/core/navigation/leaveGuard';
import { routeActions } from '@/core/navigation/navigation';
import { MAIN } from '@/core/navigation/routeNames';
import { useScreenNavigation } from '@/core/navigation/useRouteParams';

/**
 * The ways out of a form that stands on a cafe's page. They follow a reply, and do nothing when the user has left
 * the form by then.
 */
export function useLeaveScreen() {
  const navigation = useScreenNavigation<'CafeCreate' | 'CafeReport'>();

  function leave(count: number): void {
    if (!navigation.isFocused()) return;
    const root = navigation.getParent();
    if (navigation.getState().index >= count) navigation.pop(count);
    else if (root?.canGoBack()) root.goBack();
    // A link has opened the cafe, and nothing lies below it.
    else root?.dispatch(routeActions.replace(MAIN));
  }

  return {
    backToCafe: () => leaveWithoutConfirm(() => leave(1)),
    backPastCafe: () => leaveWithoutConfirm(() => leave(2)),
  };
}
