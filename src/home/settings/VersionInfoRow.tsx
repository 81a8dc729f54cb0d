import { useQuery } from '@tanstack/react-query';
import { Pressable, StyleSheet, View } from 'react-native';

import { logToAirbridgeAndBraze } from '@/core/analytics/logAction';
import { sameForEveryone } from '@/core/api/query';
import { settings } from '@/core/config/settings';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { openExternalLink } from '@/integrations/pages/openOutside';
import { restartHelper } from '@/integrations/updates/restartHelper';
import { codePush } from '@/platform/codePush';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { Toast } from '@/ui/overlays/Toast';
import { Typography } from '@/ui/text/Typography';

import { checkForUpdate, UNKNOWN_VERSION, type UpdateMode, type VersionState } from './checkForUpdate';
import { useDeviceCodeDialog } from './useDeviceCodeDialog';

/** The background of the version after 0, 1, 2 and 3 long presses on it. The third press opens a hidden dialog. */
const LABEL_COLORS = [Colors.base.white, Colors.base.grey100, Colors.base.grey300, Colors.primary.red_kavrin];

/** Opens the app store, or restarts the app if it has downloaded the update already. */
function startUpdate(mode: UpdateMode, isOnGuestPage: boolean): void {
  const name = isOnGuestPage ? 'mypage_click' : 'setting_click';
  const click = { action: '업데이트', ...(isOnGuestPage && { status: '비로그인' }) };
  logToAirbridgeAndBraze(name, click);
  if (mode === 'store') return openExternalLink(settings.appDownloadLinks.update);
  Toast.show('앱을 최신 버전으로 받아오기 위해 재시작됩니다. 잠시만 기다려주세요~');
  restartHelper.allowRestart();
  codePush.restartApp();
}

/** The row with the version of the app. If there is an update, the row has a button to install it. */
export function VersionInfoRow({ withIcon = false }) {
  const announcedVersion = useAppSelector((state) => state.orvik.variable.app?.version);
  const { data: state = UNKNOWN_VERSION } = useQuery({
    queryKey: ['versionState'],
    queryFn: () => checkForUpdate(announcedVersion),
    ...sameForEveryone,
    // Check again whenever the row is mounted, but not while it is shown.
    staleTime: Infinity,
    gcTime: 0,
  });
  return <VersionLine {...state} withIcon={withIcon} />;
}

export function VersionLine({ version, update, withIcon = false }: VersionState & { withIcon?: boolean }) {
  const { longPressCount, handleLongPress } = useDeviceCodeDialog();
  const isOnGuestPage = withIcon; // On the settings screen, this row has no icon.
  return (
    <View style={styles.row}>
      <Pressable
        tabIndex={-1}
        style={[styles.label, { backgroundColor: LABEL_COLORS[longPressCount] }]}
        onLongPress={handleLongPress} // The third long press opens a hidden dialog.
      >
        {withIcon && (
          <View style={styles.icon}>
            <Icon name="version" size={20} />
          </View>
        )}
        <Typography.L14>버전 정보</Typography.L14>
        <Typography.L12 color={Colors.base.grey500} style={styles.version}>{`v.${version}`}</Typography.L12>
      </Pressable>
      {update ? (
        <EventButton
          hitSlop={hitSlop10}
          style={styles.update}
          onPress={() => startUpdate(update, isOnGuestPage)}
        >
          <Typography.L12 isBold color={Colors.base.white}>
            업데이트
          </Typography.L12>
        </EventButton>
      ) : (
        <Typography.L12 color={Colors.primary.red_kavrin}>최신버전입니다.</Typography.L12>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    height: 52,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingRight: 20,
  },
  label: { alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center', paddingHorizontal: 20 },
  icon: { marginRight: 18 },
  version: { marginLeft: 8 },
  update: {
    width: 81,
    height: 30,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    backgroundColor: Colors.base.grey900,
  },
});
