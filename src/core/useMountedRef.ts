import { useEffect, useRef } from 'react';

/**
 * A ref that is true while the component is mounted. Check it after a request: the screen may have closed meanwhile.
 */
export function useMountedRef() {
  const isMounted = useRef(false);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);
  return isMounted;
}
