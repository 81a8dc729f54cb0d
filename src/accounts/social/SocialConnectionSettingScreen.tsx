/*
 * Shows which social platforms are linked to the signed-in member's account. The user ID from the
 * store drives a query, and its result is narrowed to the platforms in `SOCIAL_PLATFORMS`. The
 * screen then shows one of three views: loading or failure, a notice that nothing is linked, or
 * the list. Without a user ID, no request is sent and the notice appears.
 */
import { useQuery } from '@tanstack/react-query';
import { StyleSheet, View } from 'react-native';

import { SSO_SYNC_STATE } from '@/core/api/apiPaths';
import { isYes } from '@/core/api/isYes';
import { requireList } from '@/core/api/requests';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { LoadingOrFailure } from '@/ui/layout/LoadingOrFailure';
import { LoadingSpinner } from '@/ui/overlays/LoadingSpinner';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { useLogScreenView } from '../accountEvents';
import { fetchSocialSyncState } from '../authApi';
import type { LinkedPlatform } from '../types';
import { getPlatformImageUrl, SOCIAL_PLATFORMS } from './socialPlatforms';

/**
 * Used as the list when nobody is signed in. The disabled query has no data then, and the screen
 * would stay in the loading view.
 */
const NO_PLATFORMS: LinkedPlatform[] = [];

/** Loads the platforms with which the member can sign in. */
const useLinkedPlatforms = (userId: number | null) =>
  useQuery({
    queryKey: [SSO_SYNC_STATE, userId],
    // The user ID in the key above gives each member a separate cache entry.
    queryFn: async () => {
      const reply = await fetchSocialSyncState(userId);
      return requireList(reply.data.result?.platformList);
    },
    // A link can open this screen for a user who is not signed in. Then there is nothing to load.
    enabled: !!userId,
  });

/** Lists the social platforms that are linked to the member's account. They can't be changed here. */
export default function SocialConnectionSettingScreen() {
  const userId = useAppSelector((state) => state.auth.userId);
  const query = useLinkedPlatforms(userId);
  const platformList = userId ? query.data : NO_PLATFORMS;

  // This hook must stay above the early returns, because React needs the same hooks in every
  // render.
  useLogScreenView('view_social_setting', { action: '소셜로그인 연결 설정 화면' });

  // An empty array is truthy, so it passes this check and leads to the notice below. If a later
  // refetch fails, the query keeps its earlier data, and the list stays visible.
  if (!platformList) {
    return (
      <LoadingOrFailure
        query={query}
        failureText="연결 정보를 불러오지 못했습니다."
        placeholder={<LoadingSpinner size="large" style={styles.screen} />}
      />
    );
  }
  // Goes through the table and not the reply, so the table sets the order, and platforms outside
  // it are dropped. For example, a reply with KAVRIN, APPLE and KAKAO gives two rows: 카카오, then
  // Apple.
  const linkedPlatforms = Object.entries(SOCIAL_PLATFORMS).flatMap(([platform, { name }]) => {
    // If the reply names a platform twice, the last entry wins. One row per platform also keeps
    // the `key` of the rows unique.
    const linked = platformList.findLast((entry) => entry.platform === platform);
    return linked ? [{ ...linked, name }] : [];
  });

  // Also true for a member who has only an e-mail account, because KAVRIN is not in the table.
  if (linkedPlatforms.length === 0) {
    return (
      <View style={styles.empty}>
        <CachedImage
          source={require('@/Assets/Images/Account/no_linked_account.png')}
          resizeMode="contain"
          style={styles.drawing}
        />
        <Typography.H16 color={Colors.base.grey500}>연결된 계정이 없습니다.</Typography.H16>
      </View>
    );
  }
  return (
    <View role="list" style={styles.screen}>
      {linkedPlatforms.map(({ platform, name, isSocialOnly }) => (
        <View key={platform} role="listitem" style={styles.row}>
          <CachedImage source={{ uri: getPlatformImageUrl(platform) }} style={styles.logo} />
          <Typography.L14>{name}</Typography.L14>
          {isYes(isSocialOnly) && (
            <View style={styles.badge}>
              <Typography.L10 color={Colors.base.grey600}>대표</Typography.L10>
            </View>
          )}
          <Typography.L14 color={Colors.base.grey500} style={styles.state}>
            연결 계정
          </Typography.L14>
        </View>
      ))}
    </View>
  );
}

/**
 * The automatic margin in `state` takes up the free width of the row, so that text sits at the
 * right edge with or without the badge.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.base.white },
  empty: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: Colors.base.grey100 },
  drawing: { width: 120, height: 96, marginBottom: 16 },
  row: {
    height: 54,
    paddingHorizontal: 30,
    flexDirection: 'row',
    alignItems: 'center',
    borderTopWidth: 1,
    borderTopColor: Colors.base.grey200,
  },
  logo: { width: 24, height: 24, marginRight: 10 },
  badge: {
    width: 28,
    marginLeft: 6,
    paddingVertical: 2,
    alignItems: 'center',
    borderRadius: 4,
    backgroundColor: Colors.base.grey100,
  },
  state: { marginLeft: 'auto' },
});
