import { useEffect, useEffectEvent, useRef } from 'react';

import { useAppSelector } from '@/core/state/store';

/** Calls back once each time a number becomes verified. One that another form had verified does not count. */
export function useOnPhoneVerified(onVerified: (phone: string) => void): void {
  const phone = useAppSelector((state) => state.authenticatePhone.phoneAuth.phone);
  const isVerified = useAppSelector((state) => state.authenticatePhone.phoneAuth.authenticated);
  const wasVerified = useRef(isVerified);
  const report = useEffectEvent(() => onVerified(phone));

  useEffect(() => {
    if (isVerified && !wasVerified.current) report();
    wasVerified.current = isVerified;
  }, [isVerified]);
}
