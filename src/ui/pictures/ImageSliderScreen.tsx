import { use, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { Colors } from '@/core/theme';
import { DarkHeader } from '@/ui/headers/DarkHeader';
import { LayoutContext } from '@/ui/layout/LayoutContext';
import { Typography } from '@/ui/text/Typography';

import { PictureViewer } from './PictureViewer';
import { savePicture } from './savePicture';

/** The full-screen viewer: the user can swipe through the pictures, zoom in and save them. */
export default function ImageSliderScreen() {
  const { imageList = [], initialIndex = -1, title } = useRouteParams<'ImageSlider'>();
  const [index, setIndex] = useState(Math.max(initialIndex, 0));
  // A single picture, such as the photo of a comment, is opened without an index.
  const hasCounter = initialIndex >= 0;
  const { changeTheme } = use(LayoutContext);
  const isFocused = useIsScreenFocused();
  // While this screen is open, the area around it, such as the status bar, is dark, too.
  useEffect(() => {
    if (!isFocused) return undefined;
    changeTheme('dark');
    return () => changeTheme('light');
  }, [isFocused, changeTheme]);

  return (
    <View style={styles.screen}>
      <View style={styles.header}>
        <DarkHeader title="이미지" isSave onPressSave={() => void savePicture(imageList[index]!)} />
      </View>
      {Boolean(title) && (
        <View style={styles.title}>
          <Typography.D11 color={Colors.base.white}>{title}</Typography.D11>
        </View>
      )}
      <PictureViewer pictures={imageList} index={index} onIndexChange={setIndex} />
      <View style={styles.footer}>
        {hasCounter && (
          <Typography.L16 isBold color={Colors.base.white} aria-live="polite">
            {`${index + 1}/${imageList.length}`}
          </Typography.L16>
        )}
      </View>
    </View>
  );
}

const BAR_COLOR = '#232323';

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: '#000' },
  header: { height: 52, backgroundColor: BAR_COLOR, zIndex: 1 },
  title: {
    alignItems: 'center',
    justifyContent: 'center',
    height: 30,
    backgroundColor: BAR_COLOR,
    zIndex: 1,
  },
  footer: {
    alignItems: 'center',
    justifyContent: 'center',
    height: 42,
    padding: 10,
    backgroundColor: BAR_COLOR,
  },
});
