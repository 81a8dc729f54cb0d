import { useMutation, useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { Toast } from '@/ui/overlays/Toast';
import { Typography } from '@/ui/text/Typography';

import { click_events } from '../eventDescriptors';
import { fetchIsSubscribeCarValueChange, toggleCarValueChangeSubscription } from '../myCarPriceApi';

const OFF = {
  text: ' 다음달 시세 알림 받기',
  icon: 'bell',
  color: Colors.base.white,
  backgroundColor: Colors.base.black,
  event: click_events['mycarPriceResultAlarmClick내 차 시세 알림 받기 버튼'],
} as const;

const ON = {
  text: ' 시세 알림 해지하기',
  icon: 'bell_active',
  color: Colors.base.grey800,
  backgroundColor: Colors.base.grey100,
  event: click_events['mycarPriceResultAlarmClick내 차 시세 알림 해지 버튼'],
} as const;

/** Switches the monthly push with the car's new price. */
export function PriceAlertBar() {
  const { isSubscribed, toggle } = usePriceAlert();
  const { text, icon, color, backgroundColor, event } = isSubscribed ? ON : OFF;

  return (
    <View style={styles.bar}>
      <EventButton
        events={[event]}
        preventSerialClicksThrottle={300}
        style={[styles.button, { backgroundColor }]}
        onPress={toggle}
      >
        <Icon name={icon} size={20} color={color} />
        <Typography.L14 isBold color={color}>
          {text}
        </Typography.L14>
      </EventButton>
    </View>
  );
}

async function storeSubscription(on: boolean): Promise<boolean> {
  const stored = (await toggleCarValueChangeSubscription(on)).data?.result?.usedCarMarketPricePush;
  if (typeof stored !== 'boolean') throw new Error('The reply has no setting.');
  return stored;
}

/** The setting as the server has last told it, in answer to a read or to a switch. */
function usePriceAlert() {
  const { data: read = false } = useQuery({
    queryKey: ['myCarPricePush'],
    queryFn: async () =>
      (await fetchIsSubscribeCarValueChange()).data?.result?.usedCarMarketPricePush === true,
  });
  const [lastRead, setLastRead] = useState(read);
  const [isSubscribed, setIsSubscribed] = useState(read);
  if (read !== lastRead) {
    setLastRead(read);
    setIsSubscribed(read);
  }

  const { mutate } = useMutation({
    mutationFn: storeSubscription,
    networkMode: 'always', // Offline a press fails at once, and does not take effect later.
    onSuccess: (isOn) => {
      setIsSubscribed(isOn);
      Toast.show(isOn ? '다음달 시세 알림이 설정되었습니다' : '다음달 시세 알림이 해제되었습니다');
    },
    onError: () => Toast.show('에러가 발생했어요'),
  });

  return { isSubscribed, toggle: () => mutate(!isSubscribed) };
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
});
