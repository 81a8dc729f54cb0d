import { useEffect, useState } from 'react';
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { settings } from '@/core/config/settings';
import { Colors } from '@/core/theme';
import { Logo } from '@/ui/icons/Logo';
import { Typography } from '@/ui/text/Typography';

const PHOTO_COUNT = 4;
/** If the size of the photo is still unknown after this time, the logo is shown instead. In milliseconds. */
const PHOTO_TIMEOUT = 1000;

const chooseRandomPhoto = () =>
  `${settings.imageHost}new_splash/bestshot_${1 + Math.floor(Math.random() * PHOTO_COUNT)}.jpg`;

/** Shown while the app starts: on phones a photo of a member's car, in a browser the logo. */
export function SplashView() {
  const window = useWindowDimensions();
  const [photo] = useState(chooseRandomPhoto);
  const [heightToWidth, setHeightToWidth] = useState<number>();
  const [isLogoShown, setIsLogoShown] = useState(isWeb);

  useEffect(() => {
    if (isWeb) return;
    const logoTimer = setTimeout(() => setIsLogoShown(true), PHOTO_TIMEOUT);
    Image.getSize(
      photo,
      (width, height) => {
        if (width <= 0) return;
        clearTimeout(logoTimer);
        setHeightToWidth(height / width);
      },
      () => undefined, // If the photo can't be loaded, the timer shows the logo.
    );
    return () => clearTimeout(logoTimer);
  }, [photo]);

  if (isLogoShown) return <LogoScreen />;
  // The photo is as wide as the window, and at least as high.
  const height = Math.max(window.width * (heightToWidth ?? 0), window.height);
  return <Image source={{ uri: photo }} style={{ width: window.width, height }} alt="" />;
}

/** The splash with the logo. `public/index.html` has the same one for browsers. */
function LogoScreen() {
  const { height } = useWindowDimensions();
  return (
    <View style={[styles.screen, { height }]}>
      <View style={styles.middle}>
        <Typography.H16 color={Colors.base.grey800} style={styles.line}>
          자동차, 고민하고 있다면
        </Typography.H16>
        <Logo width={196} height={74} />
      </View>
      <Typography.L10 color={Colors.base.grey800} style={styles.footer}>
        © 카브린. 신차 구매의 모든 것
      </Typography.L10>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    alignItems: 'center',
    backgroundColor: Colors.base.white,
  },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  line: { marginBottom: 12 },
  footer: { marginBottom: 24 },
});
