import { useEffect, useState } from 'react';

/** Timers by name, which all end with the component. Setting a name again replaces its timer. */
export function useTimers<Name extends string>(delays: Readonly<Record<Name, number>>) {
  const [timers] = useState(() => {
    const running = new Map<Name, ReturnType<typeof setTimeout>>();
    const cancel = (name: Name) => clearTimeout(running.get(name));
    return {
      cancel,
      cancelAll: () => running.forEach((timer) => clearTimeout(timer)),
      set(name: Name, action: () => void): void {
        cancel(name);
        running.set(name, setTimeout(action, delays[name]));
      },
    };
  });
  useEffect(() => timers.cancelAll, [timers]);
  return timers;
}
