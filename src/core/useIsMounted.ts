import { useEffect, useRef } from 'react';

/** For what an answer does later: a link may have taken the screen away by then. */
export function useIsMounted() {
  const isMounted = useRef(false);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);
  return isMounted;
}
