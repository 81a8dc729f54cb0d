/*
 * Turns the name of a platform into a logo and a line that identifies the account. The date below
 * it appears only if `createdAt` is not empty.
 */
import { StyleSheet, View } from 'react-native';

import { KAVRIN } from '@/core/config/constants';
import { getFormattedDate } from '@/core/format';
import { Colors } from '@/core/theme';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { getPlatformImageUrl, isSocialPlatform, SOCIAL_PLATFORMS } from '../social/socialPlatforms';

type Props = { platform: string; email?: string | null; createdAt?: string };

/** Shows an existing account: the social platform or the e-mail address, and the date of the sign-up. */
export function AccountRow({ platform, email, createdAt }: Props) {
  const isEmailAccount = platform === KAVRIN;
  const emailAddress = isEmailAccount ? email : undefined;
  // The text of a social platform wins, and an `email` passed with it is not shown. For `KAVRIN`
  // the line is the e-mail address. With any other platform it stays undefined, while the logo is
  // still requested.
  const description = isSocialPlatform(platform) ? SOCIAL_PLATFORMS[platform].account : emailAddress;
  // `!!createdAt` turns an empty string into false, because React Native allows strings only
  // inside text components.
  return (
    <View style={styles.row}>
      <CachedImage source={{ uri: getPlatformImageUrl(platform) }} style={styles.logo} />
      <View style={styles.lines}>
        <Typography.L14 isBold>{description}</Typography.L14>
        {!!createdAt && (
          <Typography.L12
            color={Colors.base.grey600}
          >{`가입일 : ${getFormattedDate(createdAt)}`}</Typography.L12>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { paddingVertical: 16, flexDirection: 'row', alignItems: 'center', columnGap: 12 },
  logo: { width: 32, height: 32 },
  lines: { flex: 1, rowGap: 4 },
});
