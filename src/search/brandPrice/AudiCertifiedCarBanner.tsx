/*
 * Renders a picture as a button that logs an analytics event and opens the screen for used cars,
 * or renders nothing.
 */
import { StyleSheet } from 'react-native';

import { airbridgeEvent } from '@/core/analytics/eventLog';
import { DEFAULT_IMAGE_URL } from '@/core/config/constants';
import { navigate } from '@/core/navigation/navigation';
import { NON_USED_AUDI } from '@/core/navigation/routeNames';
import { useAppSelector } from '@/core/state/store';
import { EventButton } from '@/ui/buttons/EventButton';
import { CachedImage } from '@/ui/pictures/images';

import type { BrandIdParam } from './types';

/**
 * Compared strictly with the page's parameter, so a page opened with the text "19" shows no
 * banner.
 */
const AUDI_ID = 19;
const TITLE = '아우디 인증 중고차관';
const PICTURE = { uri: `${DEFAULT_IMAGE_URL}ads/non-used-audi-banner.png` };

/** A link to certified used cars. It appears only on Audi's page, and only if a remote setting enables it. */
export function AudiCertifiedCarBanner({ brandId }: { brandId: BrandIdParam }) {
  // While `search` is missing from the settings, this is undefined and the banner stays hidden.
  const isEnabled = useAppSelector(({ orvik }) => orvik.variable.search?.audiEnabled);
  if (!isEnabled || brandId !== AUDI_ID) return null;
  return (
    <EventButton
      aria-label={TITLE}
      events={[airbridgeEvent('brand_detail_banner_click', { action: TITLE, brandId, brandName: '아우디' })]}
      style={styles.banner}
      onPress={() => navigate(NON_USED_AUDI, { from: '브랜드 상세' })}
    >
      <CachedImage source={PICTURE} style={StyleSheet.absoluteFill} />
    </EventButton>
  );
}

/**
 * The picture is positioned absolutely and adds no height, so the ratio sets it: a width of 381
 * gives about 100.
 */
const styles = StyleSheet.create({ banner: { width: '100%', aspectRatio: 3.809 } });
