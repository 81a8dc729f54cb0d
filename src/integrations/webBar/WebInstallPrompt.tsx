/*
 * Shows the invitation to install the app in one of two layouts, a slim banner or the content of a
 * sheet. `WebInstallPrompt` picks the layout and passes the closing handler on. Both layouts open
 * a download link from the settings, each its own, and neither stores anything: remembering that
 * the prompt was closed is up to the caller.
 */
import { Linking, ScrollView, StyleSheet, View } from 'react-native';

import { settings } from '@/core/config/settings';
import { Colors } from '@/core/theme';
import { CloseIconButton } from '@/ui/buttons/CloseIconButton';
import { EventButton } from '@/ui/buttons/EventButton';
import { StarRating } from '@/ui/cards/StarRating';
import { autoHeight, useIsNarrow, useMaxLines, wrapped } from '@/ui/layout/useIsNarrow';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { InstallPromptButtons } from './InstallPromptButtons';
import type { DriveAppInstallPopupStatus } from './installPromptStorage';

type Props = {
  /**
   * Matters only for the sheet, where "type1" shows the rating and any other value the voucher
   * offer. The banner looks the same for each type.
   */
  type: DriveAppInstallPopupStatus;
  /** Called when the user closes the prompt and stays in the browser. */
  handleBottomPress: () => void;
  /**
   * Selects the layout, but doesn't place it: the caller has to render the prompt at the right
   * spot.
   */
  position?: 'top' | 'bottom';
};

/**
 * Doesn't call the closing handler, so the prompt stays open after a press on the download button.
 */
const openDownloadLink = (link: string) => void Linking.openURL(link);

/** Asks the user to install the app. It is a banner at the top of the page, or the content of a sheet at the bottom. */
export function WebInstallPrompt({ type, handleBottomPress, position = 'bottom' }: Props) {
  // The position decides here, not the type: "type2" without a position gives the sheet content,
  // not the banner.
  return position === 'top' ? (
    <InstallBanner handleClose={handleBottomPress} />
  ) : (
    <InstallSheetContent isFirst={type === 'type1'} handleClose={handleBottomPress} />
  );
}

/**
 * The text takes the width that the icons and the button leave free.
 */
function InstallBanner({ handleClose }: { handleClose: () => void }) {
  const isNarrow = useIsNarrow();
  // On a narrow page, the later styles replace the fixed height of 60 and let the row wrap. The
  // text then claims half of the width instead of shrinking to fit, so that items without enough
  // room move to the next line.
  return (
    <View style={[styles.banner, isNarrow && [wrapped, autoHeight]]}>
      <CloseIconButton width="20px" height="20px" color={Colors.base.grey500} handleClick={handleClose} />
      <AppIcon size={36} />
      <View style={[styles.bannerText, isNarrow && styles.firstLine]}>
        <Typography.L11 isBold>실시간 실거래와 관심차량 정보를</Typography.L11>
        <Typography.L11>카브린 앱에서 가장 빨리 확인하세요!</Typography.L11>
      </View>
      <EventButton style={styles.download} onPress={() => openDownloadLink(settings.appDownloadLinks.banner)}>
        <Typography.L11 isBold color={Colors.base.white}>
          앱 다운받기
        </Typography.L11>
      </EventButton>
    </View>
  );
}

/**
 * `isFirst` switches the line under the icon, the title and the text of the upper button together,
 * so the three have to stay consistent. Links, colours and the lower button are the same in both
 * cases.
 */
function InstallSheetContent({ isFirst, handleClose }: { isFirst: boolean; handleClose: () => void }) {
  // `useMaxLines` is a hook, although it is called inside the markup. It has to run at every
  // render, so don't move the title into a condition.
  return (
    // Only the buttons close the sheet. In a low window the user can scroll to them.
    <ScrollView alwaysBounceVertical={false} contentContainerStyle={styles.sheet}>
      <AppIcon size={64} />
      {isFirst ? (
        <View style={styles.rating}>
          <Typography.P14 color={Colors.base.grey700}>앱스토어 평점</Typography.P14>
          <StarRating rating={4} />
        </View>
      ) : (
        <Typography.P14 color={Colors.base.grey700}>자동차 이야기하면 앱에서</Typography.P14>
      )}
      <Typography.H18 numberOfLines={useMaxLines(2)} style={styles.invitation}>
        {isFirst
          ? '실시간 실거래가와 관심 차량 정보를 가장 빨리 확인하세요!'
          : '매주 월요일, 최대 50,000 상품권 증정 !'}
      </Typography.H18>
      <View style={styles.buttons}>
        <InstallPromptButtons
          topText={isFirst ? '카브린 앱으로 보기' : '앱으로 상품권 받기'}
          bottomText="웹으로 볼래요"
          handleTopPress={() => openDownloadLink(settings.appDownloadLinks.sheet)}
          handleBottomPress={handleClose}
          topBtnColor={Colors.base.grey200}
          bottomBtnColor={Colors.base.white}
          topTextColor={Colors.base.black}
          bottomTextColor={Colors.base.black}
          isBottomTextBold={false}
        />
      </View>
    </ScrollView>
  );
}

/**
 * The corners grow with the icon: a size of 64 gives a radius of about 14, and 36 gives about 8.
 * The path starts at the root of the website, so it works on every page.
 */
const AppIcon = ({ size }: { size: number }) => (
  <CachedImage
    source={{ uri: '/app-icon.png' }}
    style={{ width: size, height: size, borderRadius: size * 0.22 }}
  />
);

const styles = StyleSheet.create({
  banner: {
    width: '100%',
    height: 60,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 8,
    paddingHorizontal: 12,
    backgroundColor: Colors.base.grey100,
  },
  bannerText: { flex: 1 },
  firstLine: { flexBasis: '50%' },
  download: {
    height: 32,
    justifyContent: 'center',
    paddingHorizontal: 10,
    borderRadius: 16,
    backgroundColor: Colors.primary.red_kavrin,
  },
  sheet: { alignItems: 'center', gap: 12, paddingTop: 28, paddingHorizontal: 20, paddingBottom: 12 },
  rating: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'center', gap: 8 },
  invitation: { textAlign: 'center' },
  buttons: { width: '100%', marginTop: 12 },
});
