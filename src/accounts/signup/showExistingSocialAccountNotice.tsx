import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { Popup } from '@/ui/overlays/Popup';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import type { SocialAccount } from './signupSlice';
import { getPlatformImageUrl } from '../social/socialPlatforms';

/** Says that the typed phone number belongs to an existing member, who should sign in with this social account. */
export function showExistingSocialAccountNotice({ email, platform }: SocialAccount): void {
  Popup.show({
    title: '가입 안내',
    rightButtonTitle: '확인',
    contents: () => (
      <View style={styles.notice}>
        <MessageLine text="입력하신 번호로 가입된 회원정보가 있습니다." />
        <View style={styles.account}>
          <CachedImage source={{ uri: getPlatformImageUrl(platform) }} style={styles.logo} />
          <Typography.P14 isBold style={styles.email}>
            {email}
          </Typography.P14>
        </View>
        <MessageLine text="해당 소셜 계정으로 로그인해 주세요." />
      </View>
    ),
  });
}

const MessageLine = ({ text }: { text: string }) => (
  <Typography.P13 color={Colors.base.grey800} style={styles.line}>
    {text}
  </Typography.P13>
);

const styles = StyleSheet.create({
  // Negative margins make the text wider than in other popups, so that each sentence fits on one line.
  notice: { marginHorizontal: -14, marginTop: 4, marginBottom: 20, rowGap: 12 },
  line: { textAlign: 'center' },
  account: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', columnGap: 8 },
  logo: { width: 24, height: 24 },
  email: { flexShrink: 1, minWidth: 0 },
});
