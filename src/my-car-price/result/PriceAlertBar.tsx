import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import { StyleSheet, View } from 'react-native';

import { isYes } from '@/core/api/isYes';
import { refetchAfterChange } from '@/core/api/query';
import { sendChange } from '@/core/api/sending';
import { Colors } from '@/core/theme';
import { isEmpty } from '@/core/utils';
import { usePushPermission } from '@/integrations/notificationSettings/usePushPermission';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { Toast } from '@/ui/overlays/Toast';
import { useSending } from '@/ui/overlays/useSending';
import { Typography } from '@/ui/text/Typography';

import { click_events } from '../eventDescriptors';
import { fetchIsSubscribeCarValueChange, toggleCarValueChangeSubscription } from '../myCarPriceApi';

/** The button while the alert is off. */
const OFF = {
  text: ' 다음달 시세 알림 받기',
  icon: 'bell',
  color: Colors.base.white,
  backgroundColor: Colors.base.black,
  event: click_events['mycarPriceResultAlarmClick내 차 시세 알림 받기 버튼'],
} as const;

/** The button while the alert is on. */
const ON = {
  text: ' 시세 알림 해지하기',
  icon: 'bell_active',
  color: Colors.base.grey800,
  backgroundColor: Colors.base.grey100,
  event: click_events['mycarPriceResultAlarmClick내 차 시세 알림 해지 버튼'],
} as const;

/** A button that switches the price alert on and off. The alert is a monthly push with the new price of the car. */
export function PriceAlertBar() {
  const { isSubscribed, isSending, toggle, permissionPopup } = usePriceAlert();
  const { text, icon, color, backgroundColor, event } = isSubscribed ? ON : OFF;

  return (
    <View style={styles.bar}>
      <EventButton
        events={[event]}
        preventSerialClicksThrottle={300}
        disabled={isSending}
        aria-busy={isSending}
        style={[styles.button, { backgroundColor }, isSending && styles.busy]}
        onPress={toggle}
      >
        <Icon name={icon} size={20} color={color} />
        <Typography.L14 isBold color={color}>
          {text}
        </Typography.L14>
      </EventButton>
      {permissionPopup}
    </View>
  );
}

/** Reads from the server's reply whether the price alert is on. Returns undefined if the reply doesn't say so. */
function readIsAlertOn(
  reply: Awaited<ReturnType<typeof fetchIsSubscribeCarValueChange>>,
): boolean | undefined {
  const setting = reply.data?.result?.usedCarMarketPricePush;
  return isEmpty(setting) ? undefined : isYes(setting);
}

const SETTING_QUERY = queryOptions({
  queryKey: ['myCarPricePush'],
  queryFn: async () => {
    const isOn = readIsAlertOn(await fetchIsSubscribeCarValueChange());
    if (isOn === undefined) throw new Error('The reply has no setting.');
    return isOn;
  },
});

/**
 * Returns whether the price alert is on, and a function that switches it on or off. The component must render
 * `permissionPopup`, the dialog that asks the user to allow push notifications.
 */
function usePriceAlert() {
  const client = useQueryClient();
  const { data: isSubscribed = false } = useQuery(SETTING_QUERY);
  const { ensurePermission, permissionPopup } = usePushPermission();

  const { isSending, send: toggle } = useSending(async () => {
    const shouldSubscribe = !isSubscribed;
    if (shouldSubscribe) {
      const isPushAllowed = await ensurePermission();
      if (!isPushAllowed) return;
    }
    try {
      const isOn = await sendChange(async () => {
        const reply = await toggleCarValueChangeSubscription(shouldSubscribe);
        return readIsAlertOn(reply) ?? shouldSubscribe;
      });
      // A request that is still in flight may return the old setting.
      await client.cancelQueries({ queryKey: SETTING_QUERY.queryKey });
      client.setQueryData(SETTING_QUERY.queryKey, isOn);
      Toast.show(isOn ? '다음달 시세 알림이 설정되었습니다' : '다음달 시세 알림이 해제되었습니다');
    } catch (failure) {
      // If the answer to the change was lost, this shows whether the alert is on. Don't refetch after a success: the
      // server may still return the old setting for a while.
      refetchAfterChange(SETTING_QUERY);
      throw failure;
    }
  }, '에러가 발생했어요');

  return { isSubscribed, isSending, toggle, permissionPopup };
}

const styles = StyleSheet.create({
  bar: {
    paddingVertical: 10,
    paddingHorizontal: 20,
    borderTopWidth: 1,
    borderTopColor: Colors.base.grey200,
    backgroundColor: Colors.base.white,
  },
  button: {
    height: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
  },
  busy: { opacity: 0.5 },
});
