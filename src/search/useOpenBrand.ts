import { useEffect, useRef } from 'react';

import { useFetchBrand } from '@/cars/brands/brandQueries';
import { requestSetRecentlyBrandViewAction } from '@/cars/brands/recentlyViewBrandSlice';
import { navigate } from '@/core/navigation/navigation';
import { BRAND_PRICE_MAIN } from '@/core/navigation/routeNames';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { useAppDispatch } from '@/core/state/store';

/** Returns a function that opens the prices of a brand. For members, it also remembers the brand as recently viewed. */
export function useOpenBrand(from: string): (idCarBrand: number) => void {
  const dispatch = useAppDispatch();
  const isLoggedIn = useIsLoggedIn();
  const brands = useFetchBrand();

  // `BrandGrid` may call the function from an earlier render. The ref gives that function the current values.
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
