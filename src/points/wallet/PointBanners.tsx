import { StyleSheet, useWindowDimensions } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { WEB_MAX_WIDTH } from '@/core/config/constants';
import { navigate } from '@/core/navigation/navigation';
import { INVITE, KAVRIN_RUN } from '@/core/navigation/routeNames';
import { useAppSelector } from '@/core/state/store';
import { EventButton } from '@/ui/buttons/EventButton';
import { CachedImage } from '@/ui/pictures/images';

import { hostPicture } from '../hostPicture';

const INVITE_BANNER = { route: INVITE, label: '친구 초대하고 포인트 받기', action: '레퍼럴' } as const;
const ROULETTE_BANNER = {
  route: KAVRIN_RUN,
  label: '룰렛 돌리고 포인트 받기',
  action: '카브린런',
  source: hostPicture('point/banner/roulette_banner.png'),
} as const;

export function useBannerHeight(): number {
  const { width } = useWindowDimensions();
  return width > WEB_MAX_WIDTH ? 161 : width * 0.23;
}

export function useBanners() {
  const point = useAppSelector((state) => state.orvik.variable.myPage?.point);
  if (!point?.invite?.enabled) return [ROULETTE_BANNER];
  const source = point.inviteImg ? { uri: point.inviteImg } : hostPicture('point/invite-banner.jpg');
  return [{ ...INVITE_BANNER, source }, ROULETTE_BANNER];
}

type Props = {
  bannerHeight: number;
  /** Runs after the banner's own action. */
  pressBanner?: () => void;
};

/** The ways to more points. */
export function PointBanners({ bannerHeight, pressBanner }: Props) {
  return useBanners().map(({ route, label, action, source }) => (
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
