/*
 * Shows the looked-up car as a card with its picture, name, plate and mileage, and with four more
 * details after it is unfolded. The car and its grades come from `MyCarPriceContext`, so a new
 * price or another grade reaches the card through a new render. Pressing the name or the edit
 * button stores which sheet is open in `sheet`, and the two sheets at the end of the card read
 * their visibility from it. The formatters return an empty result for a missing value, and
 * `CarDetail` turns that into a dash. A separate hook watches the same context and logs when a car
 * was found.
 */
import dayjs from 'dayjs';
import { use, useEffect, useEffectEvent, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { settings } from '@/core/config/settings';
import { addComma } from '@/core/format';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { GradeSelectSheet } from './GradeSelectSheet';
import { MileageEditSheet } from './MileageEditSheet';
import { click_events } from '../eventDescriptors';
import { MyCarPriceContext } from '../MyCarPriceContext';

/** Formats "12가3456" as "12가 3456". */
const formatPlate = (plate?: string) => plate && `${plate.slice(0, -4)} ${plate.slice(-4)}`;

/**
 * The check comes first, so the unit is never added to a missing number: `NaN` gives `false`, and
 * the card shows a dash instead of "NaNkm". Zero is finite and so keeps its unit.
 */
const formatWithUnit = (value: number, unit: string) => Number.isFinite(value) && addComma(value) + unit;

/**
 * The validity check is needed because dayjs formats an unreadable date as the text "Invalid
 * Date". A missing, empty or invalid date gives `false` instead, and "2021-03-05" gives "2021년 03월
 * 05일".
 */
const formatDate = (date?: string) =>
  !!date && dayjs(date).isValid() && dayjs(date).format('YYYY년 MM월 DD일');

/** The details of the looked-up car. The user can correct its grade and its mileage here. */
export function MyCarInfoCard() {
  // An empty `carGrades` disables the button that opens the grade sheet, but the mileage can still
  // be edited.
  const { currentCar: car, carGrades } = use(MyCarPriceContext);
  const [isFolded, setIsFolded] = useState(true);
  // A placeholder picture is loaded first, and then replaced by the picture of the car.
  const [hasFirstPicture, setHasFirstPicture] = useState(false);
  // One value serves both sheets, so they can't be open at the same time. `null` means that both
  // are closed.
  const [sheet, setSheet] = useState<'grade' | 'mileage' | null>(null);
  const closeSheet = () => setSheet(null);
  useLogFirstLookup();

  // Both sheets stay mounted and only get another `isShow`. `MileageEditSheet` depends on this: it
  // keeps its text and its count of closings in its own state, which would be lost if it were
  // mounted only while open.
  return (
    <View style={styles.card}>
      <View style={styles.top}>
        <CachedImage
          source={{ uri: (hasFirstPicture && car.imageUrl) || settings.myCarPrice.firstPicture }}
          resizeMode="contain"
          style={styles.picture}
          onLoadEnd={() => setHasFirstPicture(true)}
        />
        <EventButton
          accessibilityHint="등급을 바꿉니다"
          disabled={carGrades.length === 0}
          events={[click_events['mycarPriceResultModelchangeClick등급 변경 버튼']]}
          style={styles.title}
          onPress={() => setSheet('grade')}
        >
          <Typography.H18>
            {car.brand} {car.model}
          </Typography.H18>
          {car.grade !== '' && (
            <View style={styles.line}>
              <Typography.D14 color={Colors.base.grey600} style={styles.grade}>
                {car.grade}
              </Typography.D14>
              <Icon name="arrow_down" size={16} color={Colors.base.grey500} />
            </View>
          )}
        </EventButton>
      </View>
      <View style={styles.details}>
        <CarDetail label="차량번호" value={formatPlate(car.licensePlate)} />
        <CarDetail label="주행 거리" value={formatWithUnit(car.driveDistance, 'km')}>
          <EventButton
            events={[click_events['mycarPriceResultDistanceClick주행거리 수정 버튼']]}
            hitSlop={hitSlop10}
            onPress={() => setSheet('mileage')}
          >
            <Typography.L12 color={Colors.primary.blue_kavrin}>수정</Typography.L12>
          </EventButton>
        </CarDetail>
        {!isFolded && (
          <>
            <CarDetail label="최초등록" value={formatDate(car.firstRegisterFull)} />
            <CarDetail label="소유자명" value={car.userName} />
            <CarDetail label="연료" value={car.fuelCodeKR} />
            <CarDetail label="배기량" value={formatWithUnit(car.displacement, 'cc')} />
          </>
        )}
      </View>
      <EventButton aria-expanded={!isFolded} style={styles.fold} onPress={() => setIsFolded(!isFolded)}>
        <Typography.L13 color={Colors.base.grey600}>{isFolded ? '전체보기' : '접어두기'}</Typography.L13>
      </EventButton>
      <GradeSelectSheet isShow={sheet === 'grade'} onClose={closeSheet} />
      <MileageEditSheet isShow={sheet === 'mileage'} onClose={closeSheet} />
    </View>
  );
}

/** Logs the first successful lookup of this screen, and no later one. */
function useLogFirstLookup(): void {
  const { carGrades } = use(MyCarPriceContext);
  // The list is empty until a lookup has succeeded, and then `foundCar` is undefined.
  const foundCar = carGrades[0];
  // As an effect event, this reads the brand and model of the latest render, without making them
  // dependencies of the effect below.
  const logLookup = useEffectEvent(() => {
    const eventData = { action: '내 차 시세 조회 성공', brand: foundCar?.brand, model: foundCar?.model };
    sendLogEvent({ braze: 'mycar_price_complete' }, { braze: eventData });
  });
  // The effect depends on this boolean and not on the car. When another lookup replaces one filled
  // list by another, the value stays `true` and nothing is logged again. With `foundCar` as the
  // dependency, each new object would send an event.
  const hasFoundCar = foundCar !== undefined;
  useEffect(() => {
    if (hasFoundCar) logLookup();
  }, [hasFoundCar]);
}

/**
 * `value` accepts `false` so that the results of the formatters above can be passed on directly.
 */
type DetailProps = {
  label: string;
  /** Without a value, a dash is shown. */
  value?: string | false;
  /** Content beside the label, such as a button. */
  children?: ReactNode;
};

/** A detail of the car: its label, and the value below. */
function CarDetail({ label, value, children }: DetailProps) {
  // The dash replaces every falsy value: `undefined`, `false` and also an empty string.
  return (
    <View style={styles.detail}>
      <View style={styles.line}>
        <Typography.L12 color={Colors.base.grey600}>{label}</Typography.L12>
        {children}
      </View>
      <Typography.D14 isBold>{value || '-'}</Typography.D14>
    </View>
  );
}

/**
 * Details are half as wide as the card's content, so they wrap into two columns. The title needs
 * at least 120 beside the picture: with 102 for the picture and a gap of 14, it moves below the
 * picture when the row is narrower than 236.
 */
const styles = StyleSheet.create({
  card: { paddingTop: 16, paddingHorizontal: 20 },
  top: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 14 },
  picture: { width: 102, height: 60 },
  title: { flexGrow: 1, flexShrink: 1, flexBasis: 120, gap: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  grade: { flexShrink: 1, minWidth: 0 },
  details: { marginTop: 20, flexDirection: 'row', flexWrap: 'wrap', rowGap: 18 },
  detail: { width: '50%', gap: 4, paddingRight: 8 },
  fold: {
    height: 46,
    marginTop: 18,
    alignItems: 'center',
    justifyContent: 'center',
    borderTopWidth: 1,
    borderTopColor: Colors.base.grey200,
  },
});
