import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { PADDING_X, WEB_MAX_WIDTH } from '@/core/config/constants';
import { Colors } from '@/core/theme';
import { useRemoteVariables } from '@/integrations/device/useRemoteVariables';
import { CachedImage } from '@/ui/pictures/images';
import { TypographyBase } from '@/ui/text/Typography';

import { inPoints } from '../pointVariables';
import type { RefereeLookup } from '../types';

/** The width at which both pictures are designed. The texts in their slots grow with them. */
const DESIGN_WIDTH = 320;

type Props = { nickname: string; point: NonNullable<RefereeLookup['data']>['point'] };

/** Two pictures with empty slots, and the amounts laid into them. */
export function InvitedGifts({ nickname, point }: Props) {
  const { gift_image, benefit_image } = useRemoteVariables().variables.invited;
  const window = useWindowDimensions();
  const width = Math.min(window.width, WEB_MAX_WIDTH) - PADDING_X;
  const scale = width / DESIGN_WIDTH;
  const isWide = window.width > WEB_MAX_WIDTH;
  const side = isWide ? '20%' : '15%';
  const font = (size: number) => ({ fontSize: size * scale, lineHeight: size * 1.15 * scale });
  // Anchored that far in, larger amounts would reach beyond the middle of their slots.
  const sideFont = font(isWide ? 11 : 18);
  const { referee_point, sign_up_point, referrer_point } = point ?? {};
  const accent = Colors.primary.red_kavrin;

  return (
    <>
      <View style={{ width, height: 284 * scale }}>
        {!!gift_image && (
          <CachedImage source={{ uri: gift_image }} resizeMode="contain" style={styles.picture} />
        )}
        <TypographyBase numberOfLines={1} style={[styles.centered, font(15), { top: '62%' }]}>
          {!!nickname && `${nickname}님이 보낸`}
        </TypographyBase>
        <TypographyBase isBold color={accent} style={[styles.centered, font(32), { top: '72%' }]}>
          {inPoints(referee_point)}
        </TypographyBase>
      </View>
      <View style={[styles.benefits, { width, height: 552 * scale }]}>
        <CachedImage source={{ uri: benefit_image }} resizeMode="contain" style={styles.picture} />
        <TypographyBase isBold style={[styles.side, sideFont, { left: side }]}>
          {inPoints(referee_point)}
        </TypographyBase>
        <TypographyBase isBold style={[styles.side, sideFont, { right: side }]}>
          {inPoints(sign_up_point)}
        </TypographyBase>
        <TypographyBase isBold color={accent} style={[styles.centered, font(24), { top: '41%' }]}>
          {inPoints(point && Number(referee_point ?? 0) + Number(sign_up_point ?? 0))}
        </TypographyBase>
        <TypographyBase isBold style={[styles.centered, font(18), { top: '90%' }]}>
          {inPoints(referrer_point)} 지급
        </TypographyBase>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  picture: { width: '100%', height: '100%' },
  benefits: { marginTop: 24, marginBottom: 32 },
  centered: { position: 'absolute', left: '12%', right: '12%', textAlign: 'center' },
  side: { position: 'absolute', top: '20%' },
});
