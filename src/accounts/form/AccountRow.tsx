import { StyleSheet, View } from 'react-native';

import { APPLE, KAKAO, KAVRIN } from '@/core/config/constants';
import { getFormattedDate } from '@/core/format';
import { Colors } from '@/core/theme';
import { getPlatformImageUrl } from '@/ui/pictures/imageAddresses';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

const SOCIAL_ACCOUNTS: Record<string, string | undefined> = {
  [KAKAO]: '카카오 소셜 가입',
  [APPLE]: '애플 소셜 가입',
};

type Props = { platform: string; email?: string | null; createdAt?: string };

/** An account that somebody has already: how it signs in, and since when. */
export function AccountRow({ platform, email, createdAt }: Props) {
  return (
    <View style={styles.row}>
      <CachedImage source={{ uri: getPlatformImageUrl(platform) }} style={styles.logo} />
      <View style={styles.lines}>
        <Typography.L14 isBold>{platform === KAVRIN ? email : SOCIAL_ACCOUNTS[platform]}</Typography.L14>
        <Typography.L12
          color={Colors.base.grey600}
        >{`가입일 : ${getFormattedDate(createdAt ?? new Date())}`}</Typography.L12>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { paddingVertical: 16, flexDirection: 'row', alignItems: 'center', columnGap: 12 },
  logo: { width: 32, height: 32 },
  lines: { flex: 1, rowGap: 4 },
});
