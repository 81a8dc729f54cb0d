import { useEffect, useEffectEvent } from 'react';
import { Image, Pressable, StyleSheet, View, type ImageSourcePropType } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { Colors } from '@/core/theme';
import { appColumn } from '@/ui/layout/useScreenSize';
import { Typography } from '@/ui/text/Typography';

type ErrorContent = { picture: ImageSourcePropType; lines: [string, string, string]; button: string };

const CONTENTS: Record<'js' | 'network' | 'server', ErrorContent> = {
  js: {
    picture: require('@/Assets/Images/Error/error_system.png'),
    lines: [
      '시스템 오류가 발생했습니다.',
      '문제를 해결하기 위해 열심히 노력하고 있습니다.',
      '잠시 후 다시 확인해주세요.',
    ],
    button: '다음에 접속하기',
  },
  network: {
    picture: require('@/Assets/Images/Error/error_timeout.png'),
    lines: [
      '현재 접속이 원활하지 않아요..',
      '일시적인 오류로 서버와 연결이 끊겼습니다.',
      '잠시 후 다시 시도해 주세요.',
    ],
    button: '다시 시도하기',
  },
  server: {
    picture: require('@/Assets/Images/Error/error_server.png'),
    lines: [
      '서버에 연결할 수 없어요.',
      '문제를 해결하기 위해 열심히 노력하고 있습니다.',
      '잠시 후 다시 이용해 주세요.',
    ],
    button: '다음에 접속하기',
  },
};

type Props = {
  /** "js" for an error of the app itself, "network" or "server". Any other text counts as "js". */
  type: string;
  /** Called when the user presses the button. */
  resetError: () => void;
};

/**
 * An error message that fills the screen, with a button. After a crash it replaces the whole app, so it must not use
 * the navigation or the layout theme, which may have caused the crash.
 */
export function ErrorScreen({ type, resetError }: Props) {
  const { picture, lines, button } = CONTENTS[type as keyof typeof CONTENTS] ?? CONTENTS.js;

  const sendViewEvent = useEffectEvent(() =>
    sendLogEvent({ airbridge: 'view_error' }, { airbridge: { type } }),
  );
  useEffect(() => sendViewEvent(), []);

  return (
    <SafeAreaView style={styles.screen}>
      <View role="alert" style={styles.content}>
        <Image source={picture} style={styles.picture} resizeMode="contain" alt="" />
        <Typography.P16 isBold style={styles.title}>
          {lines[0]}
        </Typography.P16>
        <Typography.P13>{lines[1]}</Typography.P13>
        <Typography.P13>{lines[2]}</Typography.P13>
      </View>
      <Pressable role="button" onPress={resetError} style={styles.button}>
        <Typography.L14 isBold color={Colors.base.white}>
          {button}
        </Typography.L14>
      </Pressable>
    </SafeAreaView>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, ...appColumn, backgroundColor: Colors.base.white },
  content: { flex: 1, alignItems: 'center' },
  picture: { width: 300, height: 300, marginTop: 62 },
  title: { marginBottom: 10 },
  button: {
    height: 42,
    marginHorizontal: 20,
    marginBottom: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    backgroundColor: Colors.primary.red_kavrin,
  },
});
