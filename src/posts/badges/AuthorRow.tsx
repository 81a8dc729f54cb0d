/*
 * Chooses one of three looks for an author's name. Recall posts and admins get the official icon
 * with a red name, experts get the partner's badge, and everybody else gets brand badges, a name
 * and a level. The checks run in that order and the first match wins, so brands and level are
 * ignored for the first two looks.
 */
import { StyleSheet, View } from 'react-native';

import { AUTH_TYPE, DEFAULT_IMAGE_URL } from '@/core/config/constants';
import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import type { YesNo } from '../types';
import { BrandBadgeList, type BrandBadgeItem } from './BrandBadge';

const PARTNER_BADGE = { uri: `${DEFAULT_IMAGE_URL}v7/badge/partners/ridarazadi.png` };

type NicknameProps = { nickname?: string | null };

const OfficialAuthorRow = ({ nickname }: NicknameProps) => (
  <View style={[styles.row, styles.official]}>
    <Icon name="official" size={16} accessibilityLabel="공식 계정" />
    <Typography.L10 color={Colors.primary.red_kavrin}>{nickname}</Typography.L10>
  </View>
);

/** The badge of the media partner, followed by the author's name. */
const PartnerAuthorRow = ({ nickname, isRed }: NicknameProps & { isRed?: boolean }) => (
  <View style={styles.row}>
    <CachedImage
      source={PARTNER_BADGE}
      resizeMode="contain"
      accessibilityLabel="zerur"
      style={styles.partnerBadge}
    />
    <Typography.L10 color={isRed ? Colors.primary.red_kavrin : undefined}>{nickname}</Typography.L10>
  </View>
);

/**
 * The fields accept null as well as undefined, so default values in the parameter list wouldn't be
 * enough: they replace only undefined.
 */
type Props = NicknameProps & {
  isRecall?: boolean;
  auth?: string | null;
  lv?: number | null;
  userBrand?: readonly BrandBadgeItem[] | null;
  notice?: YesNo | null;
};

/** Shows the author of a post: the service, its media partner or a member. */
export function AuthorRow({ isRecall, auth, lv, nickname, userBrand, notice }: Props) {
  // This check comes before `auth`, so a recall post shows the fixed name even if an admin with
  // another nickname wrote it.
  if (isRecall) return <OfficialAuthorRow nickname="리콜 알리미" />;
  if (auth === AUTH_TYPE.ADMIN) return <OfficialAuthorRow nickname={nickname} />;
  // `notice` matters only here: 'Y' turns the expert's name red.
  if (auth === AUTH_TYPE.EXPERT) return <PartnerAuthorRow nickname={nickname} isRed={notice === 'Y'} />;
  // A missing level leaves "Lv." without a number, while level 0 reads "Lv.0".
  return (
    <View style={[styles.row, styles.member]}>
      <BrandBadgeList badgeImages={userBrand ?? []} />
      <Typography.L12 color={Colors.base.grey800} numberOfLines={1} style={styles.nickname}>
        {nickname}
      </Typography.L12>
      <Typography.L12 color={Colors.base.grey800}>{`Lv.${lv ?? ''}`}</Typography.L12>
    </View>
  );
}

/**
 * Only the nickname may shrink, so a long one is cut off on its single line and the level keeps
 * its place.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  official: { gap: 6 },
  member: { gap: 4 },
  nickname: { flexShrink: 1 },
  partnerBadge: { width: 69, height: 16, marginRight: 3 },
});
