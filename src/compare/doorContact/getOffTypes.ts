/*
 * Holds the fixed texts, colours and icons that the door contact section looks up. The figures
 * index the two risk tables with a risk level, so the order of the entries matters. The guidance
 * is looked up by the kind of parking lot.
 */
import { Colors, colorTheme } from '@/core/theme';
import { compareShapes } from '@/ui/icons/compareShapes';
import type { IconShape } from '@/ui/icons/iconShapes';

import type { ParkingLotType } from '../compareValues';

type Risk = { title: string; color: string; icon: IconShape };

const LOW: Risk = {
  title: '문콕확률 낮음',
  color: Colors.primary.green_kavrin,
  icon: compareShapes.risk_low,
};
const MIDDLE: Risk = {
  title: '문콕확률 보통',
  color: colorTheme.extendedOrange.orange400,
  icon: compareShapes.risk_middle,
};
/**
 * Levels 2 and 3 both use this entry, so only their subtitles and speech bubbles tell them apart.
 */
const HIGH: Risk = {
  title: '문콕확률 높음',
  color: Colors.primary.red_kavrin,
  icon: compareShapes.risk_high,
};

/**
 * Without `speechBubble`, the parked car is drawn without a bubble, as in the pictures for
 * separate cars.
 */
export type GetOffType = Risk & { subTitle: string; speechBubble?: string };

/** The texts for the risk levels 0 to 3, if each car has its own picture. */
export const GET_OFF_TYPES_MULTIPLE = [
  { ...LOW, subTitle: '여유있게 하차' },
  { ...MIDDLE, subTitle: '조심스럽게 하차' },
  { ...HIGH, subTitle: '문을 잡고 먼지 묻으며 하차' },
  { ...HIGH, subTitle: '남다른 주차 실력 필요' },
] as const satisfies GetOffType[];

/** The texts for the risk levels 0 to 3, if both cars are equally wide and share one picture. */
export const GET_OFF_TYPES_SINGLE = [
  { ...LOW, subTitle: '여유있게 문을 열고 하차', speechBubble: '하차 쉬움' },
  { ...MIDDLE, subTitle: '조심스럽고 유연하게 문을 열고 하차', speechBubble: '하차 가능' },
  { ...HIGH, subTitle: '차 문을 붙잡고 먼지 묻으며 하차', speechBubble: '하차 주의' },
  { ...HIGH, subTitle: '하차를 위한 남다른 주차 실력 필요', speechBubble: '하차 어려움' },
] as const satisfies GetOffType[];

/**
 * `satisfies` makes the compiler reject a missing kind of parking lot, but keeps the exact text
 * properties for the code that spreads them.
 */
export const PARKING_LOT_GUIDANCE = {
  new: {
    guidanceTitle: '신형 주차장',
    subTitle: '백화점, 신축 빌딩에서 주로 볼 수 있습니다.',
    guidance: '너비2.5m,길이 5.0m (2018년 일반형 주차장 개정안 기준)',
  },
  old: {
    guidanceTitle: '구형 주차장',
    subTitle: '일반주택, 구형 아파트에서 주로 볼 수 있습니다.',
    guidance: '너비2.3m,길이 5.0m (2018년 일반형 주차장 개정 전 기준)',
  },
} satisfies Record<ParkingLotType, object>;
