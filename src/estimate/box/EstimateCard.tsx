import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { CarPicture } from '@/cars/cards/CarPicture';
import { joinTexts, removeYearHead } from '@/core/format';
import { navigate } from '@/core/navigation/navigation';
import { GUEST, GUEST_SIGN_UP_FIRST } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { FullWidthButton } from '@/ui/buttons/FullWidthButton';
import { Icon } from '@/ui/icons/Icon';
import { Typography } from '@/ui/text/Typography';

import { DealerMatchList, EstimateOptions } from './cardSections';
import type { EstimateCarEntry } from './types';

type Props = { car: EstimateCarEntry; date: string; isGuest: boolean; startsExpanded: boolean };

/** The app shows the matched dealers only for requests from this day on. */
const FIRST_DAY_WITH_DEALERS = '2022-02-01';
/** Guests can see a request for three days. After that, they have to sign up. */
const DAYS_VISIBLE_TO_GUESTS = 3;

/** A car that the user has requested a consultation about. A tap on the header shows or hides the details. */
export function EstimateCard({ car, date, isGuest, startsExpanded }: Props) {
  const [isOpened, setIsOpened] = useState(startsExpanded);
  // If there are several requests for this car, only the first one is shown.
  const request = car.list?.[0];
  if (!request) return null;

  const isMasked = isGuest && Number(car.elapsed_days) >= DAYS_VISIBLE_TO_GUESTS;
  const isExpanded = isOpened && !isMasked;
  const hasDealerData = (date ?? '') >= FIRST_DAY_WITH_DEALERS;
  const dealers = hasDealerData ? (request.dealer_list ?? []) : undefined;
  return (
    <View style={styles.card}>
      <EstimateCardHeader
        car={car}
        matchCount={dealers?.length ?? 0}
        isExpanded={isExpanded}
        onToggle={isMasked ? undefined : () => setIsOpened(!isOpened)}
      />
      {isExpanded && <EstimateOptions car={car} request={request} />}
      {isExpanded && <DealerMatchList request={request} dealers={dealers} />}
      {isMasked && <GuestRequestCover />}
    </View>
  );
}

type HeaderProps = {
  car: EstimateCarEntry;
  /** The number of matched dealers. */
  matchCount: number;
  isExpanded: boolean;
  /** Undefined if `GuestRequestCover` covers the header. */
  onToggle?: () => void;
};

/** The car, and a button that shows the number of matched dealers and expands the card. */
function EstimateCardHeader({ car, matchCount, isExpanded, onToggle }: HeaderProps) {
  const { brand, model, year, grade, image } = car;
  const color = isExpanded ? Colors.primary.red_kavrin : Colors.base.grey600;
  // `GuestRequestCover` then covers the header. Keyboards and screen readers must not reach it either.
  const isCovered = !onToggle;
  return (
    <View aria-hidden={isCovered} style={styles.header}>
      <View style={styles.car}>
        <View style={styles.names}>
          <Typography.L13 color={Colors.base.grey600}>
            {joinTexts(brand, model, `${removeYearHead(year || new Date().getFullYear())}년식`)}
          </Typography.L13>
          <Typography.H16>{grade}</Typography.H16>
        </View>
        {!!image && <CarPicture uri={image} />}
      </View>
      <Pressable
        role="button"
        aria-expanded={isExpanded}
        disabled={isCovered}
        hitSlop={8}
        style={[styles.toggle, isExpanded && { borderColor: color }]}
        onPress={onToggle}
      >
        <Typography.L13 color={color}>{`매칭 ${matchCount}건`}</Typography.L13>
        <Icon name={isExpanded ? 'arrow_up' : 'arrow_down'} size={14} color={color} />
      </Pressable>
    </View>
  );
}

const signUp = () =>
  navigate(GUEST, { screen: GUEST_SIGN_UP_FIRST, params: { isGuest: true, from: 'mypage_estimate' } });

/** Covers the card of a request that guests can no longer see. The button opens the form to sign up. */
const GuestRequestCover = () => (
  <View style={styles.mask}>
    <Typography.H14 style={styles.maskText}>회원가입 후, 해당 견적을 다시 볼 수 있습니다.</Typography.H14>
    <View style={styles.maskButton}>
      <FullWidthButton text="회원가입" height={38} onPress={signUp} />
    </View>
  </View>
);

const styles = StyleSheet.create({
  card: { padding: 20, gap: 16, borderRadius: 8, overflow: 'hidden', backgroundColor: Colors.base.white },
  header: { alignItems: 'flex-start', gap: 6 },
  car: { width: '100%', flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  names: { flexGrow: 1, flexShrink: 1, flexBasis: 120, gap: 6 },
  toggle: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    height: 32,
    paddingLeft: 14,
    paddingRight: 10,
    borderWidth: 1,
    borderRadius: 16,
    borderColor: Colors.base.grey300,
  },
  mask: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 14,
    backgroundColor: Colors.base.white,
  },
  maskText: { textAlign: 'center' },
  maskButton: { width: 120 },
});
