/*
 * Lays live amounts over two remote pictures that have gaps for them. One factor, the available
 * width divided by the design width, sets the heights of the boxes and the sizes of the fonts,
 * while the positions are percentages of the boxes. Text and picture thus grow together. A
 * replaced picture must keep the same proportions and gaps, or the texts will miss them.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { PADDING_X, WEB_MAX_WIDTH } from '@/core/config/constants';
import { Colors } from '@/core/theme';
import { useRemoteVariables } from '@/integrations/device/useRemoteVariables';
import { CachedImage } from '@/ui/pictures/images';
import { TypographyBase } from '@/ui/text/Typography';

import { formatPoints } from '../pointVariables';
import type { RefereeLookup } from '../types';

/** The width for which both pictures were designed. At another width, the texts are scaled like the pictures. */
const DESIGN_WIDTH = 320;

/**
 * `point` may be undefined while the lookup is running or after it has failed.
 */
type Props = { nickname: string; point: NonNullable<RefereeLookup['data']>['point'] };

/** Shows the gifts of an invitation: two pictures, with the amounts as texts over blank spaces in the pictures. */
export function InvitedGifts({ nickname, point }: Props) {
  const { gift_image, benefit_image } = useRemoteVariables().variables.invited;
  const window = useWindowDimensions();
  const width = Math.min(window.width, WEB_MAX_WIDTH) - PADDING_X;
  // At a width of 400 the factor is 1.25: the first box is 355 high, and the text of size 32
  // becomes 40 with a line height of 46.
  const scale = width / DESIGN_WIDTH;
  // Compares the window itself, since `width` is already capped and could not tell a wide window.
  const isWide = window.width > WEB_MAX_WIDTH;
  const sideOffset = isWide ? '20%' : '15%';
  const getFontStyle = (size: number) => ({ fontSize: size * scale, lineHeight: size * 1.15 * scale });
  // In a wide window, there is less room for the amounts at the left and at the right.
  const sideFont = getFontStyle(isWide ? 11 : 18);
  // Without `point`, the amounts are undefined and go to `formatPoints` as such.
  const { referee_point, sign_up_point, referrer_point } = point ?? {};
  const accent = Colors.primary.red_kavrin;

  // The total in the second picture is calculated only if `point` exists, so a missing lookup does
  // not appear as a sum of 0. `Number` comes before the addition because "3000" + "2000" as
  // strings would give "30002000" instead of 5000.
  return (
    <>
      <View style={{ width, height: 284 * scale }}>
        {!!gift_image && (
          <CachedImage source={{ uri: gift_image }} resizeMode="contain" style={styles.picture} />
        )}
        <TypographyBase numberOfLines={1} style={[styles.centered, getFontStyle(15), { top: '62%' }]}>
          {!!nickname && `${nickname}님이 보낸`}
        </TypographyBase>
        <TypographyBase isBold color={accent} style={[styles.centered, getFontStyle(32), { top: '72%' }]}>
          {formatPoints(referee_point)}
        </TypographyBase>
      </View>
      <View style={[styles.benefits, { width, height: 552 * scale }]}>
        <CachedImage source={{ uri: benefit_image }} resizeMode="contain" style={styles.picture} />
        <TypographyBase isBold style={[styles.side, sideFont, { left: sideOffset }]}>
          {formatPoints(referee_point)}
        </TypographyBase>
        <TypographyBase isBold style={[styles.side, sideFont, { right: sideOffset }]}>
          {formatPoints(sign_up_point)}
        </TypographyBase>
        <TypographyBase isBold color={accent} style={[styles.centered, getFontStyle(24), { top: '41%' }]}>
          {formatPoints(point && Number(referee_point ?? 0) + Number(sign_up_point ?? 0))}
        </TypographyBase>
        <TypographyBase isBold style={[styles.centered, getFontStyle(18), { top: '90%' }]}>
          {formatPoints(referrer_point)} 지급
        </TypographyBase>
      </View>
    </>
  );
}

/**
 * `centered` leaves 76% of the width for the text. `side` has no horizontal position of its own;
 * the left or right offset is added where it is used.
 */
const styles = StyleSheet.create({
  picture: { width: '100%', height: '100%' },
  benefits: { marginTop: 24, marginBottom: 32 },
  centered: { position: 'absolute', left: '12%', right: '12%', textAlign: 'center' },
  side: { position: 'absolute', top: '20%' },
});
