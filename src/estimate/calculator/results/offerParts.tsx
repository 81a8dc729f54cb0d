/*
 * Holds the two building blocks that the cards of the instalment, lease and rent offers share: the
 * company's logo with its name, and the block of detail rows with its fixed notes. Neither keeps
 * data of its own; the callers decide on labels, signs and whether a rate is shown.
 */
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { CachedImage } from '@/ui/pictures/images';
import { useImageSize } from '@/ui/pictures/imageSize';
import { Typography } from '@/ui/text/Typography';

import { formatWon } from '../formatEstimate';
import { AmountRow, Divider, Notes } from './resultParts';

const LOGO_HEIGHT = 20;

/** The logo of a finance company, with its name below. */
export function FinanceCompany({ logoUrl, name }: { logoUrl?: string; name?: string }) {
  // The logo gets a fixed height and a width in proportion: an image of 300 by 60 becomes 300 * 20
  // / 60 = 100 wide. Checking the width first also avoids 0 / 0, which would be NaN.
  const [width, height] = useImageSize(logoUrl);
  // The width is 0 until the image has loaded.
  const logoWidth = width ? (width * LOGO_HEIGHT) / height : 0;
  // On a narrow screen the block takes a whole line, so in a row that wraps, its neighbours move
  // below it.
  return (
    <View style={[styles.lender, useIsNarrow() && styles.wholeLine]}>
      <CachedImage
        source={{ uri: logoUrl }}
        resizeMode="contain"
        style={[styles.logo, { width: logoWidth }]}
      />
      <Typography.L12 color={Colors.base.grey700} numberOfLines={2}>
        {name}
      </Typography.L12>
    </View>
  );
}

type DetailsProps = {
  discountLabel?: string;
  /**
   * Already formatted, including the minus sign, whereas `monthlyPay` is a plain number that is
   * formatted here and reads "-" if undefined.
   */
  discount: string;
  /**
   * Also a finished text. The row is left out if it is missing or empty.
   */
  rate?: string;
  monthlyPay: number | undefined;
};

/** The details of a finance company's offer: the discount, the interest rate and the monthly payment. */
export const OfferDetails = ({ discountLabel = '차량 할인가', discount, rate, monthlyPay }: DetailsProps) => (
  <>
    <View style={styles.heading}>
      <Icon name="arrow_right" size={14} color={Colors.primary.red_kavrin} />
      <Typography.H14>상세 내용</Typography.H14>
    </View>
    <AmountRow label={discountLabel} value={discount} />
    {!!rate && <AmountRow label="금리" value={rate} />}
    <AmountRow label="예상 월납입금" value={formatWon(monthlyPay)} isBold />
    <Divider />
    <Notes
      lines={[
        '- 금리는 사용자의 신용도에 따라 달라질 수 있습니다.',
        '- 정확한 금리와 납입금은 카브린 구매상담을 통해 확인하세요.',
        '- 월납입금은 최저금리로 계산된 것으로 달라질 수 있습니다.',
      ]}
    />
  </>
);

/**
 * `maxWidth` limits a very wide logo to its column, and `resizeMode="contain"` then shrinks the
 * image without distorting it.
 */
const styles = StyleSheet.create({
  lender: { flexGrow: 1, flexShrink: 1, gap: 6 },
  wholeLine: { flexBasis: '100%' },
  logo: { height: LOGO_HEIGHT, maxWidth: '100%' },
  heading: { flexDirection: 'row', alignItems: 'center', gap: 2, marginTop: 4, marginLeft: -4 },
});
