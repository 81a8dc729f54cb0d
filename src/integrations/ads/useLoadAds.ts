import { useEffect, useEffectEvent } from 'react';
import { Platform } from 'react-native';

import { useAppDispatch } from '@/core/state/store';

import { requestAdsMeasureDataLoadAction } from './adsSlice';
import { getUserIdfa } from './getUserIdfa';
import type { AdsMeasureRequest } from './types';

/** Loads the ads for one position in the app, once. While `request` is null, this does nothing. */
export function useLoadAds(request: Omit<AdsMeasureRequest, 'deviceType' | 'scode'> | null): void {
  const dispatch = useAppDispatch();
  const load = useEffectEvent(() => {
    if (!request) return;
    void getUserIdfa(({ idfa }) => {
      dispatch(requestAdsMeasureDataLoadAction({ ...request, deviceType: Platform.OS, scode: idfa }));
    });
  });
  const hasRequest = request !== null;
  useEffect(() => load(), [hasRequest]);
}
