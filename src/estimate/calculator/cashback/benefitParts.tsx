/*
 * Supplies the visual pieces from which the cashback tabs build their results: a banner, a header,
 * a card and the rows inside it. `BenefitCard` sets the frame and the spacing, and the caller
 * passes the rows as children in the order they should appear. The rows for the interest, the
 * amounts and the total all go through `BenefitLine`, so alignment and wrapping are decided in one
 * place. Nothing here holds state or loads data.
 */
import type { ReactNode } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { airbridgeEvent } from '@/core/analytics/eventLog';
import { addComma } from '@/core/format';
import { navigate } from '@/core/navigation/navigation';
import { AUTO_CASHBACK } from '@/core/navigation/routeNames';
import { Colors, colorTheme } from '@/core/theme';
import { isEmpty } from '@/core/utils';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { Skeleton } from '@/ui/layout/Placeholders';
import { autoWidth, useIsNarrow, wrapped } from '@/ui/layout/useIsNarrow';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { formatPercent } from '../formatEstimate';
import { SectionTitle } from '../results/resultParts';

const { red_kavrin } = Colors.primary;
const { grey600, grey700, black } = Colors.base;

/** Says that the car qualifies for the auto-cashback. A tap opens the page that explains it. */
export const AutoCashbackBanner = () => (
  <EventButton
    events={[airbridgeEvent('estimate_autocashback_guide_click', {})]}
    style={styles.banner}
    onPress={() => navigate(AUTO_CASHBACK, { from: 'estimate_banner' })}
  >
    <Image
      alt=""
      source={require('@/Assets/Images/Hotkey/auto_cashback.png')}
      resizeMode="contain"
      style={styles.coins}
    />
    <View style={styles.bannerTexts}>
      <Typography.H14>카브린 오토캐시백 대상 차량입니다.</Typography.H14>
      <View style={styles.line}>
        <Typography.L12 color={grey700} isUnderline>
          자세히 알아보기
        </Typography.L12>
        <Icon name="arrow_right" size={12} color={grey700} />
      </View>
    </View>
  </EventButton>
);

export const BenefitResultHeader = () => (
  <View style={styles.header}>
    <SectionTitle>혜택 계산 결과</SectionTitle>
    <View>
      <Typography.P13 color={grey700}>카브린만의 추가 캐시백 혜택을 통해</Typography.P13>
      <Typography.P13 color={grey700}>국내 최대 금액의 오토캐시백을 받을 수 있습니다.</Typography.P13>
    </View>
  </View>
);

/**
 * The children become direct flex items of the card, so its `gap` separates them. The logo has a
 * fixed box of 117 by 36, the same size as the first placeholder in `BenefitSkeletons`, so the
 * layout hardly moves when the real card replaces it.
 */
export const BenefitCard = ({ logoUrl, children }: { logoUrl: string; children: ReactNode }) => (
  <View style={styles.card}>
    <CachedImage source={{ uri: logoUrl }} resizeMode="contain" style={styles.logo} />
    {children}
  </View>
);

/**
 * Returns null for a missing or empty name, so that the card's `gap` leaves no blank space for it.
 */
export const BenefitName = ({ name }: { name?: string }) =>
  name ? (
    <Typography.L11 color={grey600} style={styles.name}>
      {name}
    </Typography.L11>
  ) : null;

/** Placeholders for the benefit cards while they load. */
export const BenefitSkeletons = () => (
  <View aria-busy>
    {[0, 1, 2].map((index) => (
      <View key={index} style={styles.card}>
        <Skeleton width={117} height={36} />
        <Skeleton width={220} height={16} />
        <Skeleton width={180} height={16} />
      </View>
    ))}
  </View>
);

/** An unknown amount is "-", and not 0. */
const formatAmount = (won: number) => `${isEmpty(won) ? '-' : addComma(won)} 원`;

/**
 * The two rows treat `percentage` differently. `BenefitRow` leaves out the chip if it is undefined
 * or 0, while `BenefitTotalRow` always draws the chip and passes even undefined to
 * `formatPercent`. A `price` that counts as empty is shown as "- 원".
 */
type RowProps = { title: string; percentage?: number; price: number };

/** A row of a benefit card: the title, an optional percentage and an amount in won. */
export function BenefitRow({
  title,
  subTitle,
  percentage,
  price,
  isLight,
}: RowProps & { subTitle?: string; isLight?: boolean }) {
  // `isLight` greys the title and the amount, but not the subtitle or the chip. The `!!` before
  // `percentage` below matters: a plain 0 would be rendered as text directly inside a View, which
  // React Native does not allow.
  const color = isLight ? grey600 : black;
  return (
    <BenefitLine
      title={
        <Typography.L13 color={color}>
          {title}
          {!!subTitle && <Typography.L11 color={red_kavrin}>{` (${subTitle})`}</Typography.L11>}
        </Typography.L13>
      }
    >
      {!!percentage && (
        <Typography.L10 color={grey700} style={styles.chip}>
          {`${percentage} %`}
        </Typography.L10>
      )}
      <Typography.L13 color={color}>{formatAmount(price)}</Typography.L13>
    </BenefitLine>
  );
}

/**
 * Uses `BenefitLine` directly, because `BenefitRow` always ends with an amount in won and a rate
 * has none.
 */
export const BenefitInterestRow = ({ rate }: { rate: number }) => (
  <BenefitLine title={<Typography.L13>금리</Typography.L13>}>
    <Typography.H14>{formatPercent(rate)}</Typography.H14>
  </BenefitLine>
);

/** The last row of a card, below a dashed line. */
export const BenefitTotalRow = ({ title, percentage, price }: RowProps) => (
  <>
    <View style={styles.dashedLine}>
      <View style={styles.dashedBorder} />
    </View>
    <BenefitLine title={<Typography.H14 color={red_kavrin}>{title}</Typography.H14>}>
      <Typography.L10 isBold color={red_kavrin} style={[styles.chip, styles.redChip]}>
        {formatPercent(percentage)}
      </Typography.L10>
      <Typography.H16 color={red_kavrin}>{formatAmount(price)}</Typography.H16>
    </BenefitLine>
  </>
);

/** A row of a benefit card, with the title at the left. On a narrow screen, the row wraps. */
function BenefitLine({ title, children }: { title: ReactNode; children: ReactNode }) {
  // On a wide screen, the title's `flex: 1` takes the spare width and pushes the children to the
  // right edge. On a narrow one, `toEnd` aligns them to the right instead. The narrow styles must
  // come last in their arrays, because later styles override earlier ones.
  const isNarrow = useIsNarrow();
  return (
    <View style={[styles.line, isNarrow && [wrapped, styles.toEnd]]}>
      <View style={[styles.title, isNarrow && autoWidth]}>{title}</View>
      {children}
    </View>
  );
}

/**
 * The negative margins of `coins` let the picture reach into the banner's padding: it is 56 high
 * but takes up only 40, and it starts 8 from the left edge instead of 20. `chip` needs `overflow:
 * 'hidden'` because iOS doesn't round the background of a Text without it. `redChip` only changes
 * the colour, so it must follow `chip`.
 */
const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 20,
    paddingVertical: 14,
    backgroundColor: colorTheme.extendedRed.red100,
  },
  coins: { width: 56, height: 56, marginVertical: -8, marginLeft: -12 },
  bannerTexts: { flex: 1, gap: 4 },
  header: { gap: 8, marginBottom: 8 },
  card: {
    marginTop: 14,
    padding: 20,
    gap: 12,
    borderRadius: 12,
    backgroundColor: Colors.base.white,
    boxShadow: '0 1px 10px rgba(0, 0, 0, 0.1)',
  },
  logo: { width: 117, height: 36 },
  name: { textAlign: 'right' },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  toEnd: { justifyContent: 'flex-end' },
  title: { flex: 1 },
  chip: {
    marginRight: 2,
    paddingHorizontal: 5,
    paddingVertical: 2,
    borderRadius: 4,
    overflow: 'hidden',
    backgroundColor: Colors.base.grey150,
  },
  redChip: { backgroundColor: colorTheme.extendedRed.red200 },
  // iOS can draw a dashed border only on all four sides. `dashedLine` clips everything except the top side.
  dashedLine: { height: 1, marginVertical: 2, overflow: 'hidden' },
  dashedBorder: { height: 3, borderWidth: 1, borderStyle: 'dashed', borderColor: Colors.base.grey300 },
});
