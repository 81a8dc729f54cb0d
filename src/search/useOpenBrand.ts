import { useEffect, useRef } from 'react';

import { useFetchBrand } from '@/cars/brands/brandQueries';
import { requestSetRecentlyBrandViewAction } from '@/cars/brands/recentlyViewBrandSlice';
import { navigate } from '@/core/navigation/navigation';
import { BRAND_PRICE_MAIN } from '@/core/navigation/routeNames';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { useAppDispatch } from '@/core/state/store';

/** What a tap in a brand grid does: opens the brand's prices and, for a member, records the visit. */
export function useOpenBrand(from: string): (idCarBrand: number) => void {
  const dispatch = useAppDispatch();
  const isLoggedIn = useIsLoggedIn();
  const brands = useFetchBrand();

  // A grid keeps its first handler, which may be older than the list of brands or the sign-in.
  const latest = useRef({ brands, isLoggedIn });
  useEffect(() => {
    latest.current = { brands, isLoggedIn };
  });

  return (idCarBrand) => {
    const known = latest.current.brands.find(({ id_carbrand }) => id_carbrand === idCarBrand);
    if (latest.current.isLoggedIn) dispatch(requestSetRecentlyBrandViewAction(idCarBrand));
    navigate(BRAND_PRICE_MAIN, { idCarBrand, headerName: known?.brand ?? '', isEv: false, from });
  };
}
