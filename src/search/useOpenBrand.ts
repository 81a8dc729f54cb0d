import { useEffect, useRef } from 'react';

import { useFetchBrand } from '@/cars/brands/brandQueries';
import { requestSetRecentlyBrandViewAction } from '@/cars/brands/recentlyViewBrandSlice';
import { navigate } from '@/core/navigation/navigation';
import { BRAND_PRICE_MAIN } from '@/core/navigation/routeNames';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { useAppDispatch } from '@/core/state/store';

/** Returns a function that opens the prices of a brand. If the user is a member, it also records the visit. */
export function useOpenBrand(from: string): (idCarBrand: number) => void {
  const dispatch = useAppDispatch();
  const isLoggedIn = useIsLoggedIn();
  const brands = useFetchBrand();

  // `BrandGrid` doesn't render again for a new handler, so it may call a handler from an earlier render. The ref gives
  // the current values to such a handler, too.
  const latest = useRef({ brands, isLoggedIn });
  useEffect(() => {
    latest.current = { brands, isLoggedIn };
  });

  return (idCarBrand) => {
    const brand = latest.current.brands.find(({ id_carbrand }) => id_carbrand === idCarBrand);
    if (latest.current.isLoggedIn) dispatch(requestSetRecentlyBrandViewAction(idCarBrand));
    navigate(BRAND_PRICE_MAIN, { idCarBrand, headerName: brand?.brand ?? '', isEv: false, from });
  };
}
