import { useEffect, useRef } from 'react';

/** For what an answer does later: a link may have taken the screen away by then. */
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
