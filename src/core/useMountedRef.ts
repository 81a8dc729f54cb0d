import { useEffect, useRef } from 'react';

/**
 * Returns a ref that is true while the component is mounted. Check it after a request, because the screen may have
 * closed meanwhile.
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
