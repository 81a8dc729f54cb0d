import { useEffect, useState } from 'react';

/**
 * Returns functions that start and cancel timers. `delays` has the delay of each timer in milliseconds, by its name.
 * When the component unmounts, all its timers are cancelled.
 */
export function useTimers<Name extends string>(delays: Readonly<Record<Name, number>>) {
  const [timers] = useState(() => {
    const startedTimers = new Map<Name, ReturnType<typeof setTimeout>>();
    const cancel = (name: Name) => clearTimeout(startedTimers.get(name));
    return {
      cancel,
      cancelAll: () => startedTimers.forEach((timer) => clearTimeout(timer)),
      /** Calls the action after the delay. If the timer with this name is still running, it is replaced. */
      set(name: Name, action: () => void): void {
        cancel(name);
        startedTimers.set(name, setTimeout(action, delays[name]));
      },
    };
  });
  useEffect(() => timers.cancelAll, [timers]);
  return timers;
}
