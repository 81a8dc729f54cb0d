import { getRootState, type LoginParams } from '@/core/navigation';
import { AUTH, GUEST } from '@/core/routeNames';

const SIGN_IN_STACKS: readonly string[] = [AUTH, GUEST];

/** The root stack in two parts: the sign-in screens in front, and what lies behind them. */
export function splitRootStack() {
  const stack = getRootState()?.routes ?? [];
  const border = stack.findLastIndex(({ name }) => !SIGN_IN_STACKS.includes(name)) + 1;
  return { behind: stack.slice(0, border), signIn: stack.slice(border) };
}

/** The gate's parameters stay with the screen that it opened, whatever has been opened over that since. */
export function getGateParams(): LoginParams {
  const opened = splitRootStack().signIn.flatMap(
    ({ state }) => state?.routes.map(({ params }) => (params ?? {}) as LoginParams) ?? [],
  );
  return opened.find(({ routeName }) => routeName) ?? {};
}
