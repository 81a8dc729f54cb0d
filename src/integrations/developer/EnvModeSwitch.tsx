import { CommonActions } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';

import { toggleEnv } from '@/core/config/environment';
import { navigationDispatch } from '@/core/navigation/navigation';
import { SPLASH } from '@/core/navigation/routeNames';
import { useOnFocusOrForeground } from '@/core/navigation/useOnFocusOrForeground';
import { successLogoutAction } from '@/core/session/authSlice';
import { useAppDispatch } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { restartHelper } from '@/integrations/updates/restartHelper';
import { EventButton } from '@/ui/buttons/EventButton';
import { Toast } from '@/ui/overlays/Toast';
import { Typography } from '@/ui/text/Typography';

/** After this number of taps, the button is still hidden. The next tap shows it. */
const HIDDEN_TAPS = 7;
/** One emoji for each second of the countdown. The first emoji is for the last second. */
const EMOJI = ['😇', '🤮', '🤢', '🤓', '😆'];

const HIDDEN = { taps: 0, countdown: EMOJI.length };

/**
 * An invisible area for developers. After eight taps, a button appears for five seconds. It switches between the
 * servers for production and for development.
 */
export function EnvModeSwitch() {
  const dispatch = useAppDispatch();
  const [{ taps, countdown }, setState] = useState(HIDDEN);
  const isShown = taps > HIDDEN_TAPS;

  useOnFocusOrForeground(() => setState(HIDDEN));

  // Counts down the seconds until the button disappears.
  useEffect(() => {
    if (!isShown) return;
    const timer = setTimeout(
      () => setState(countdown > 1 ? { taps, countdown: countdown - 1 } : HIDDEN),
      1000,
    );
    return () => clearTimeout(timer);
  }, [isShown, taps, countdown]);

  /** Signs the user out, switches to the other servers, and shows the splash screen, as if the app had just started. */
  async function switchEnvironment() {
    dispatch(successLogoutAction());
    const environment = await toggleEnv();
    restartHelper.clearUpdate();
    if (environment === 'dev') Toast.show('개발 모드', 'check');
    else Toast.show('운영 모드', 'caution');
    navigationDispatch(CommonActions.reset({ index: 0, routes: [{ name: SPLASH }] }));
  }

  return (
    <Pressable
      onPress={() => setState({ taps: taps + 1, countdown })}
      accessible={false}
      tabIndex={-1}
      style={styles.area}
      testID="env-mode-area"
    >
      {isShown && (
        <EventButton
          accessibilityLabel="개발 - 운영 모드 전환"
          onPress={switchEnvironment}
          style={styles.button}
        >
          <Typography.L14 color={Colors.base.white} style={styles.countdown}>
            {`${countdown}초 뒤 사라집니다 ${EMOJI[countdown - 1]}`}
          </Typography.L14>
          <Typography.H16 color={Colors.base.white}>개발 - 운영 모드 전환</Typography.H16>
        </EventButton>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  area: { flexGrow: 1, alignSelf: 'stretch' },
  button: {
    alignItems: 'center',
    marginHorizontal: 20,
    paddingVertical: 15,
    borderRadius: 8,
    backgroundColor: Colors.primary.red_kavrin,
  },
  countdown: { marginBottom: 10 },
});
