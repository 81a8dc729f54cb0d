import { useNavigation } from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';

import { getHost } from '@/core/config/environment';
import { isWeb } from '@/core/config/platformFlags';
import { navigate } from '@/core/navigation/navigation';
import {
  CAR_PLATE_FORM,
  ESTIMATE_LIST,
  MY_CAR_PRICE,
  SETTING,
  USER,
  WEB,
} from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { click_events } from '@/my-car-price/eventDescriptors';
import { fetchMyCarPriceInCache, getLastLookupForm } from '@/my-car-price/myCarPriceApi';
import { Icon } from '@/ui/icons/Icon';
import { SectionDivider } from '@/ui/layout/SectionDivider';
import { useLoadingOverlay } from '@/ui/overlays/useLoadingOverlay';
import { useSending } from '@/ui/overlays/useSending';

import { FROM_MY_PAGE, logMemberClick } from './myPageEvents';
import { MyPageIconButton } from './MyPageIconButton';
import { useFetchBuyRequestCount } from './myPageQueries';

const EstimateIcon = () => <Icon name="my_estimate" size={30} />;
const CarPriceIcon = () => <Icon name="my_car_price" size={30} />;
const CustomerCenterIcon = () => <Icon name="customer_center" size={30} />;
const SettingsIcon = () => <Icon name="settings" size={30} />;

function openMyEstimates(): void {
  logMemberClick('견적함');
  navigate(USER, { screen: ESTIMATE_LIST, params: { isGuest: false, ...FROM_MY_PAGE } });
}

/** Returns a function that opens the price of the member's own car, or the form to look up the price. */
function useOpenMyCarPrice(): () => void {
  const navigation = useNavigation();
  const { isSending, send } = useSending(async () => {
    logMemberClick('내차시세');
    // Undefined if the member has never looked up a price, or if the request fails.
    const lastLookup = await fetchMyCarPriceInCache().then(getLastLookupForm, () => undefined);
    const hasLeftScreen = !navigation.isFocused();
    if (hasLeftScreen) return;
    if (lastLookup) navigate(MY_CAR_PRICE, { form: lastLookup });
    else navigate(CAR_PLATE_FORM);
  });
  useLoadingOverlay(isSending);
  return send;
}

function openCustomerCenter(): void {
  logMemberClick('고객센터');
  navigate(WEB, { title: '고객센터', url: `${getHost()}/customer-service`, ...FROM_MY_PAGE });
}

function openSettings(): void {
  logMemberClick('설정');
  navigate(SETTING, FROM_MY_PAGE);
}

/**
 * The icons below the member's profile. They open the member's estimates and the settings, and in the installed app
 * also the price of the member's car and the customer centre.
 */
export function MyPageIconRow({ hasPhoneEntries = !isWeb }) {
  const { buy_request_notification: estimates, chat_notification: chats } = useFetchBuyRequestCount().data;
  const openMyCarPrice = useOpenMyCarPrice();
  return (
    <View>
      <View style={styles.row}>
        <MyPageIconButton
          title="견적함"
          IconComponent={EstimateIcon}
          noticeDotEnabled={!!estimates}
          dotInnerText={estimates}
          handleIconPress={openMyEstimates}
        />
        {hasPhoneEntries ? (
          <>
            <MyPageIconButton
              title="내차시세"
              IconComponent={CarPriceIcon}
              events={[click_events['mypageMycarClick로그인 유저 내 차 시세 클릭']]}
              handleIconPress={openMyCarPrice}
            />
            <MyPageIconButton
              title="고객센터"
              IconComponent={CustomerCenterIcon}
              noticeDotEnabled={!!chats}
              dotSize="small"
              handleIconPress={openCustomerCenter}
            />
          </>
        ) : (
          <View style={styles.separator} />
        )}
        <MyPageIconButton title="설정" IconComponent={SettingsIcon} handleIconPress={openSettings} />
      </View>
      <SectionDivider />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { height: 116, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 8 },
  separator: { width: 1, height: 56, backgroundColor: Colors.base.grey200 },
});
