import { Linking, StyleSheet, TouchableOpacity } from 'react-native';

import { settings } from '@/core/config/settings';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { errorReporter } from '@/platform/errorReporter';
import { Typography } from '@/ui/text/Typography';

const links = settings.insuranceLinks;

type InsuranceLinkProps = { label: string; height: number; link: string };

/** A button that opens a page of the insurance partner outside the app. */
function InsuranceLinkButton({ label, height, link }: InsuranceLinkProps) {
  return (
    <TouchableOpacity
      accessibilityRole="link"
      style={[styles.button, { height }]}
      onPress={() => {
        Linking.openURL(link).catch((failure: unknown) => errorReporter.captureException(failure));
      }}
    >
      <Typography.L12 isBold color={Colors.base.white} style={styles.label}>
        {label}
      </Typography.L12>
    </TouchableOpacity>
  );
}

type InsuranceBtnProps = { height: number } & (
  { isCompare: true; estimateUrl?: string } | { isCompare?: false; estimateUrl: string }
);

/**
 * A button that opens prices of car insurances. With `isCompare` this is a general comparison, otherwise the page
 * `estimateUrl`.
 */
export function InsuranceBtn({ height, isCompare, estimateUrl }: InsuranceBtnProps) {
  const label = `다이렉트라 저렴한 보험료 ${isCompare ? '비교' : '조회'}하기`;
  return (
    <InsuranceLinkButton label={label} height={height} link={isCompare ? links.comparison : estimateUrl} />
  );
}

/** A button below a community post that opens the prices of car insurances. Only the author of the post sees it. */
export function CommunityInsuranceBtn({ isCarTag }: { isCarTag?: boolean }) {
  const isAuthor = useAppSelector(
    ({ auth, communityDetail }) =>
      Boolean(auth.accessToken) && auth.userId === communityDetail.communityDetailData.id_user,
  );
  if (!isAuthor) return null;
  return (
    <InsuranceLinkButton
      label={'회원님! 결정하기 전, 보험료 확인해보세요 \u001c'}
      height={40}
      link={isCarTag ? links.carTag : links.post}
    />
  );
}

const styles = StyleSheet.create({
  button: {
    alignItems: 'center',
    justifyContent: 'center',
    marginVertical: 24,
    borderRadius: 4,
    backgroundColor: Colors.ads.green,
  },
  label: { textAlign: 'center' },
});
