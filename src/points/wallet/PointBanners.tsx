import { StyleSheet, useWindowDimensions } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { WEB_MAX_WIDTH } from '@/core/config/constants';
import { navigate } from '@/core/navigation/navigation';
import { INVITE, KAVRIN_RUN } from '@/core/navigation/routeNames';
import { useRemoteVariables } from '@/integrations/device/useRemoteVariables';
import { EventButton } from '@/ui/buttons/EventButton';
import { CachedImage } from '@/ui/pictures/images';

import { getPictureSource } from '../pictureSource';

const INVITE_BANNER = { route: INVITE, label: '친구 초대하고 포인트 받기', action: '레퍼럴' } as const;
const ROULETTE_BANNER = {
  route: KAVRIN_RUN,
  label: '룰렛 돌리고 포인트 받기',
  action: '카브린런',
  source: getPictureSource('point/banner/roulette_banner.png'),
} as const;

export function useBannerHeight(): number {
  const { width } = useWindowDimensions();
  return width > WEB_MAX_WIDTH ? 161 : width * 0.23;
}

/** Returns the banners for the invitation and the roulette. A remote variable can switch the invitation off. */
export function usePointBanners() {
  const { invite, inviteImg } = useRemoteVariables().variables.myPage.point;
  return invite.enabled
    ? [{ ...INVITE_BANNER, source: { uri: inviteImg } }, ROULETTE_BANNER]
    : [ROULETTE_BANNER];
}

type Props = {
  bannerHeight: number;
  /** Runs after the banner's own action. */
  pressBanner?: () => void;
};

/** Shows banners that open the invitation and the roulette, where members can earn more points. */
export function PointBanners({ bannerHeight, pressBanner }: Props) {
  return usePointBanners().map(({ route, label, action, source }) => (
    <EventButton
      key={route}
      aria-label={label}
      style={styles.banner}
      onPress={() => {
        navigate(route, { from: 'point_banner' });
        logAction('mypoint_banner_click', action);
        pressBanner?.();
      }}
    >
      <CachedImage source={source} resizeMode="contain" style={{ width: '100%', height: bannerHeight }} />
    </EventButton>
  ));
}

const styles = StyleSheet.create({ banner: { width: '100%', marginBottom: 10 } });
