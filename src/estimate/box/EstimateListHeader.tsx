import { getHost } from '@/core/config/environment';
import { isWeb } from '@/core/config/platformFlags';
import { navigate } from '@/core/navigation/navigation';
import { WEB } from '@/core/navigation/routeNames';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';

import { GuestEstimateListHeader } from './GuestEstimateListHeader';
import { useEstimateListParams } from './useEstimateListParams';

const CUSTOMER_SERVICE = '고객센터';

const openCustomerService = () =>
  navigate(WEB, { title: CUSTOMER_SERVICE, url: `${getHost()}/customer-service`, from: 'mypage_estimate' });

/** The header of the estimate box. For members, it has a button for the customer service. */
export function EstimateListHeader() {
  const { isGuest } = useEstimateListParams();
  if (isGuest) return <GuestEstimateListHeader />;
  return (
    <ScreenHeader
      title="견적함"
      isBorderBottom
      rightButtonText={isWeb ? '' : CUSTOMER_SERVICE}
      handleRightClick={openCustomerService}
    />
  );
}
