/*
 * Lays out the marketing offer as one scrolling column: a close button, a heading, a row of
 * benefits, a note on changing the choice later, and two answer buttons. It keeps no state and
 * stores nothing itself; each press goes straight to one of the three callbacks from the parent.
 */
import { ScrollView, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { FullWidthButton } from '@/ui/buttons/FullWidthButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { RemoteIcon } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

/**
 * `type` is both the React key and a part of the icon name, so it must stay unique and match an
 * existing icon.
 */
const BENEFITS = [
  { type: 'sale', title: '할인 정보', description: '한정 수량,\n실시간 특가 소식' },
  { type: 'buying', title: '구매 혜택', description: '신차 구매 캐시백,\n프로모션 소식' },
  { type: 'event', title: '이벤트', description: '빠르게 만나는\n다양한 이벤트 소식' },
] as const;

/**
 * Closing is not declining: in the sheet's test, `onClose` leaves the stored rejection date as it
 * was, while `onDecline` replaces it.
 */
type Props = { onClose: () => void; onDecline: () => void; onConsent: () => void };

/** The content of `MarketingConsentSheet`: the benefits of marketing notifications, and the buttons to answer. */
export default function MarketingOffer({ onClose, onDecline, onConsent }: Props) {
  // JSX collapses line breaks in plain text, so texts with a `\n` are strings in braces. The
  // nested Typography elements colour part of a sentence without breaking its flow.
  return (
    <ScrollView bounces={false} contentContainerStyle={styles.sheet}>
      <EventButton accessibilityLabel="닫기" hitSlop={hitSlop10} style={styles.close} onPress={onClose}>
        <RemoteIcon name="pictogram-regular-close_header" />
      </EventButton>
      <Typography.H20 accessibilityRole="header" style={styles.centered}>
        <Typography.H20 color={Colors.primary.red_kavrin}>마케팅 알림 설정</Typography.H20>
        {'하고\n아래의 혜택을 받으세요!'}
      </Typography.H20>
      <Typography.D14 color={Colors.base.grey700} style={[styles.centered, styles.lead]}>
        {'스마트한 카 라이프를 위한\n할인 및 이벤트 정보 알림을 받아보세요.'}
      </Typography.D14>
      <MarketingBenefitRow />
      <Typography.D12 color={Colors.base.grey500} style={styles.centered}>
        {'마케팅 정보 앱 푸시 수신동의 철회여부는\n'}
        <Typography.D12 color={Colors.base.grey800}>{'설정 > 알림'}</Typography.D12>
        에서 변경 가능합니다.
      </Typography.D12>
      <MarketingConsentButtons onPressClose={onDecline} onPressConfirm={onConsent} />
    </ScrollView>
  );
}

const MarketingBenefitRow = () => (
  <View style={styles.benefits}>
    {BENEFITS.map((benefit) => (
      <MarketingBenefitItem key={benefit.type} {...benefit} />
    ))}
  </View>
);

/**
 * The type 'sale', for example, gives the icon `pictogram-large-sale_push`.
 */
const MarketingBenefitItem = ({ type, title, description }: (typeof BENEFITS)[number]) => (
  <View style={styles.benefit}>
    <RemoteIcon name={`pictogram-large-${type}_push`} size={60} style={styles.pictogram} />
    <Typography.H14>{title}</Typography.H14>
    <Typography.D12 color={Colors.base.grey600} style={styles.centered}>
      {description}
    </Typography.D12>
  </View>
);

/**
 * `onPressClose` is the refusing answer: it receives `onDecline`, not the `onClose` of the button
 * at the top.
 */
type ButtonsProps = { onPressClose: () => void; onPressConfirm: () => void };

const MarketingConsentButtons = ({ onPressClose, onPressConfirm }: ButtonsProps) => (
  <View style={styles.buttons}>
    <View style={styles.half}>
      <FullWidthButton
        text="괜찮습니다"
        color={Colors.base.grey800}
        backgroundColor={Colors.base.grey200}
        onPress={onPressClose}
      />
    </View>
    <View style={styles.half}>
      <FullWidthButton text="네, 받을게요" onPress={onPressConfirm} />
    </View>
  </View>
);

/**
 * `paddingBottom` overrides `padding` at the bottom edge only. With `flex: 1`, the three benefits
 * get a third of the row each, and the two buttons share theirs equally.
 */
const styles = StyleSheet.create({
  sheet: { padding: 20, paddingBottom: 34 },
  close: { alignSelf: 'flex-end' },
  centered: { textAlign: 'center' },
  lead: { marginTop: 8 },
  benefits: { flexDirection: 'row', marginVertical: 28 },
  benefit: { flex: 1, alignItems: 'center', gap: 4 },
  pictogram: { marginBottom: 6 },
  buttons: { flexDirection: 'row', gap: 4, marginTop: 36 },
  half: { flex: 1 },
});
