/*
 * Shows a brand's logo beside two texts, which all come from the caller. A fixed pair of texts
 * replaces them if the brand has no notice. On a narrow layout the texts may take as many lines as
 * they need.
 */
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { useIsNarrow } from '@/ui/layout/useIsNarrow';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

type Props = { brandLogoUrl?: string; brandMessage?: string; estimateCount?: string };

/**
 * Without a `brandLogoUrl`, the card leaves out the logo too.
 */
const NO_NOTICE: Props = {
  brandMessage: '브랜드 공지 메시지가 없습니다.',
  estimateCount: '견적 요청 메시지가 없습니다.',
};

/** The monthly message of a brand. The card is blank until the message has loaded. */
export function BrandNoticeCard(notice: Props) {
  const isNarrow = useIsNarrow();
  // If a brand has no notice, the server sends empty texts.
  const hasNoNotice = Object.values(notice).includes('');
  // One empty value, even the logo's address, replaces all three. Undefined values do not count,
  // which keeps the card blank during loading.
  const { brandLogoUrl, brandMessage, estimateCount } = hasNoNotice ? NO_NOTICE : notice;
  return (
    <View style={styles.card}>
      {Boolean(brandLogoUrl) && (
        <CachedImage source={{ uri: brandLogoUrl }} resizeMode="contain" style={styles.logo} />
      )}
      <View style={styles.texts}>
        <Typography.L13 isBold numberOfLines={isNarrow ? undefined : 2}>
          {brandMessage}
        </Typography.L13>
        <Typography.L11 numberOfLines={isNarrow ? undefined : 1} color={Colors.base.grey600}>
          {estimateCount}
        </Typography.L11>
      </View>
    </View>
  );
}

/**
 * `minHeight` lets the card grow when the line limits are lifted.
 */
const styles = StyleSheet.create({
  card: {
    minHeight: 66,
    paddingVertical: 7,
    paddingHorizontal: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    borderRadius: 8,
    backgroundColor: Colors.base.white,
    boxShadow: '0 2px 10px rgba(0, 0, 0, 0.1)',
  },
  logo: { width: 40, height: 26 },
  texts: { flex: 1, gap: 3 },
});
