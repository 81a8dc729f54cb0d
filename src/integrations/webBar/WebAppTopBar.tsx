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
  enterInstallPromptStage,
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
  /** It still finds out whether its banner is due, which then does not push the next screen down. */
  isHidden?: boolean;
};

/** Stands above every screen of the web build except the splash. */
export function WebAppTopBar({ isBorderBottom = true, isHidden = false }: Props) {
  const { isMobileWeb } = useWebDevice();
  // An invited friend's page is to hold nothing but the invitation.
  const isInvitation = useAppSelector((state) => state.user.currentRoute === routes.INVITED_GUEST);
  const [stage, setStage] = useState<DriveAppInstallPopupStatus>('type1');
  const [isSheetShown, setIsSheetShown] = useState(false);

  const isSheetVisible = useIsFirstInPopupQueue(isMobileWeb && isSheetShown && stage === 'type1' && !isInvitation);

  useEffect(() => {
    void enterInstallPromptStage().then((entered) => {
      setStage(entered);
      setIsSheetShown(entered !== 'hidden');
    });
  }, []);

  function dismiss(): void {
    setIsSheetShown(false);
    if (stage === 'type1') void writeInstallPromptStatus('type2'); // The banner is for the next visit.
    if (stage !== 'type2') return;
    setStage('hidden');
    void hideInstallPrompt();
  }

  if (isHidden) return null;
  return (
    <>
      <PageMeta />
      {isMobileWeb && stage === 'type2' && (
        <WebInstallPrompt type={stage} position="top" handleBottomPress={dismiss} />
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
          onRequestClose={dismiss}
          accessibilityLabel="카브린 앱 안내"
        >
          <WebInstallPrompt type={stage} handleBottomPress={dismiss} />
        </BottomPopup>
      )}
    </>
  );
}

/** A link of the page: it opens in a tab of its own when the user wants that. */
function HomeLink() {
  function press(event: GestureResponderEvent): void {
    const { metaKey, ctrlKey, shiftKey, altKey } = event as unknown as MouseEvent;
    if (metaKey || ctrlKey || shiftKey || altKey) return;
    event.preventDefault();
    openHome();
  }
  const link = { href: '/home', role: 'link' } as const;
  return (
    <Pressable {...link} onPress={press} accessibilityLabel="카브린 홈">
      <Logo width={84} height={30} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bar: {
    width: '100%',
    minHeight: 46,
    flexDirection: 'row',
    flexWrap: 'wrap', // For a page that its reader has enlarged.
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
