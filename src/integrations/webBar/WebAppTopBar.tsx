import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, View, type GestureResponderEvent } from 'react-native';

import { navigate } from '@/core/navigation/navigation';
import { openTab } from '@/core/navigation/openTab';
import * as routes from '@/core/navigation/routeNames';
import { CONDITION_SEARCH_TAB_INDEX } from '@/core/navigation/searchTabs';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { useIsFirstInPopupQueue } from '@/integrations/messages/useIsFirstInPopupQueue';
import { EventButton } from '@/ui/buttons/EventButton';
import { Logo } from '@/ui/icons/Logo';
import { useWebDevice } from '@/ui/layout/useWebDevice';
import { BottomPopup } from '@/ui/modals/BottomPopup';
import { PageMeta } from '@/ui/screens/PageMeta';
import { Typography } from '@/ui/text/Typography';

import {
  chooseInstallPrompt,
  hideInstallPrompt,
  writeInstallPromptStatus,
  type DriveAppInstallPopupStatus,
} from './installPromptStorage';
import { WebInstallPrompt } from './WebInstallPrompt';

const openHome = () => openTab({ screen: routes.TAB_RECOMMEND, params: { screen: routes.RECOMMEND } });

const openSearch = () =>
  openTab({
    screen: routes.TAB_SEARCH,
    params: { screen: routes.SEARCH, params: { initIdx: CONDITION_SEARCH_TAB_INDEX, from: 'web' } },
  });

type Props = {
  isBorderBottom?: boolean;
  /**
   * A hidden bar renders nothing. But it already finds out whether to show the install banner, so that the banner later
   * appears together with the bar, and doesn't move the screen.
   */
  isHidden?: boolean;
};

/** The bar above the screens of the app in browsers. It may also ask the user to install the app. */
export function WebAppTopBar({ isBorderBottom = true, isHidden = false }: Props) {
  const { isMobileWeb } = useWebDevice();
  // On the page for invited friends, nothing should distract from the invitation.
  const isInvitation = useAppSelector((state) => state.user.currentRoute === routes.INVITED_GUEST);
  /**
   * How the bar asks the user to install the app: first with a sheet, at a later visit with a banner, or not at all.
   */
  const [stage, setStage] = useState<DriveAppInstallPopupStatus>('type1');
  const [isSheetShown, setIsSheetShown] = useState(false);

  const isSheetVisible = useIsFirstInPopupQueue(
    isMobileWeb && isSheetShown && stage === 'type1' && !isInvitation,
  );

  useEffect(() => {
    void chooseInstallPrompt().then((initialStage) => {
      setStage(initialStage);
      setIsSheetShown(initialStage !== 'hidden');
    });
  }, []);

  /** Closes the sheet or the banner that asks the user to install the app. */
  function dismissInstallPrompt(): void {
    setIsSheetShown(false);
    const isSheet = stage === 'type1';
    const isBanner = stage === 'type2';
    if (isSheet) void writeInstallPromptStatus('type2'); // The next visit shows the banner.
    if (isBanner) {
      setStage('hidden');
      void hideInstallPrompt();
    }
  }

  if (isHidden) return null;
  return (
    <>
      <PageMeta />
      {isMobileWeb && stage === 'type2' && (
        <WebInstallPrompt type={stage} position="top" handleBottomPress={dismissInstallPrompt} />
      )}
      {!isInvitation && (
        <View role="banner" style={[styles.bar, isBorderBottom && styles.border]}>
          <HomeLink />
          <View style={styles.shortcuts}>
            <EventButton style={[styles.shortcut, styles.outlined]} onPress={openSearch}>
              <Typography.L12 isBold>차량검색</Typography.L12>
            </EventButton>
            <EventButton
              style={[styles.shortcut, styles.filled]}
              onPress={() => navigate(routes.CONSULTING, { from: 'web' })}
            >
              <Typography.L12 isBold color={Colors.base.white}>
                구매상담
              </Typography.L12>
            </EventButton>
          </View>
        </View>
      )}
      {isMobileWeb && (
        <BottomPopup
          isHeightAuto
          isShow={isSheetVisible}
          handleClose={() => undefined}
          onRequestClose={dismissInstallPrompt}
          accessibilityLabel="카브린 앱 안내"
        >
          <WebInstallPrompt type={stage} handleBottomPress={dismissInstallPrompt} />
        </BottomPopup>
      )}
    </>
  );
}

/**
 * The logo, which leads to the home. It is a real link, so that the user can also open the home in a new browser tab.
 */
function HomeLink() {
  function handlePress(event: GestureResponderEvent): void {
    const { metaKey, ctrlKey, shiftKey, altKey } = event as unknown as MouseEvent;
    // With one of these keys, the browser opens a new tab or window by itself.
    if (metaKey || ctrlKey || shiftKey || altKey) return;
    event.preventDefault();
    openHome();
  }
  const link = { href: '/home', role: 'link' } as const;
  return (
    <Pressable {...link} onPress={handlePress} accessibilityLabel="카브린 홈">
      <Logo width={84} height={30} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bar: {
    width: '100%',
    minHeight: 46,
    flexDirection: 'row',
    flexWrap: 'wrap', // If the user has enlarged the page, the buttons move to a second line.
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingVertical: 7,
    paddingHorizontal: 16,
    backgroundColor: Colors.base.white,
  },
  border: { borderBottomWidth: 1, borderBottomColor: Colors.base.grey200 },
  shortcuts: { flexDirection: 'row', gap: 6 },
  shortcut: {
    height: 28,
    justifyContent: 'center',
    paddingHorizontal: 10,
    borderRadius: 4,
    borderWidth: 1,
  },
  outlined: { borderColor: Colors.base.grey300, backgroundColor: Colors.base.white },
  filled: { borderColor: Colors.primary.red_kavrin, backgroundColor: Colors.primary.red_kavrin },
});
