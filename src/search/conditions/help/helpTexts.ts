/*
 * Holds the explanations of the filter conditions as static data, with pieces of text marked bold
 * where needed. `FILTER_HELP` is keyed first by filter and then by condition, and its `satisfies`
 * clause makes the compiler demand an entry for every explained condition. A condition without
 * help must therefore say `undefined` explicitly instead of being left out. The body styles are
 * written once as a record, turned into a list, and narrowed for electric cars by the list of
 * their car types.
 */
import type { ImageSourcePropType } from 'react-native';

import { ELECTRIC_CAR_TYPE_LIST, type CarTypeName } from '../choices';
import type { ExplainedTarget, FilterKey } from '../types';

/** A text in several pieces. Some of them are bold. */
export type RichText = readonly (string | { bold: string })[];

type BodyStyle = { name: string; description: RichText; picture: ImageSourcePropType };

/** The explanation of a condition. `FilterHelpSheet` shows these parts from top to bottom. */
export type FilterHelp = {
  /**
   * The pieces are joined without a separator, so spaces between words have to be inside the
   * strings.
   */
  sentence?: RichText;
  /**
   * Each string becomes a line of its own, without bold pieces.
   */
  note?: readonly string[];
  /**
   * The order within a pair matters, because both halves are strings and the compiler would not
   * notice a swap. The term goes into a narrow column of fixed width and the meaning takes the
   * rest of the row.
   */
  terms?: readonly (readonly [term: string, meaning: string])[];
  bodyStyles?: readonly BodyStyle[];
  /** Shows the terms, or the names of the body styles, in a smaller type. */
  isCompact?: boolean;
};

/**
 * The object form is what sets a bold piece apart from a plain one: the renderer tests `typeof
 * piece === 'string'`.
 */
const bold = (text: string) => ({ bold: text });

/**
 * The record form lets `satisfies` reject a missing or misspelled car type, and the `map` then
 * puts each key back as `name`: the entry 세단 becomes `{ name: '세단', description, picture }`. The
 * order of the keys is the order on the sheet. The electric sheet filters this list, so it keeps
 * this order and not that of `ELECTRIC_CAR_TYPE_LIST`. The image paths must stay literal strings,
 * because the React Native bundler resolves `require` at build time.
 */
const BODY_STYLES = Object.entries({
  경차: {
    description: ['경제성을 목적으로 ', bold('엔진을 작게 만든 가성비 좋은 차')],
    picture: require('@/Assets/Images/CarType/compact.png'),
  },
  세단: {
    description: [bold('탑승공간과 트렁크의 구분'), '이 확실한 대중적인 차'],
    picture: require('@/Assets/Images/CarType/sedan.png'),
  },
  SUV: {
    description: [bold('차체를 높여 험한 길'), '도 잘 다니는 ', bold('다목적 차')],
    picture: require('@/Assets/Images/CarType/suv.png'),
  },
  왜건: {
    description: ['지붕을 뒤로 길게 이어 ', bold('트렁크를 확장한 차')],
    picture: require('@/Assets/Images/CarType/wagon.png'),
  },
  해치백: {
    description: ['트렁크가 줄어든 ', bold('소형 왜건')],
    picture: require('@/Assets/Images/CarType/hatchback.png'),
  },
  미니밴: {
    description: ['여럿이 함께 탈 수 있는 ', bold('승합차')],
    picture: require('@/Assets/Images/CarType/minivan.png'),
  },
  화물밴: {
    description: [bold('화물칸'), '을 비노출 형태로 만든 차'],
    picture: require('@/Assets/Images/CarType/cargovan.png'),
  },
  트럭: {
    description: [bold('화물 운송'), '을 목적으로 만든 자동차'],
    picture: require('@/Assets/Images/CarType/truck.png'),
  },
  쿠페: {
    description: ['문이 2개이고, 뒷 좌석이 좁은 스포츠카'],
    picture: require('@/Assets/Images/CarType/coupe.png'),
  },
  컨버터블: {
    description: [bold('지붕'), '을 열 수 있는 ', bold('쿠페')],
    picture: require('@/Assets/Images/CarType/convertible.png'),
  },
} satisfies Record<CarTypeName, object>).map(([name, style]) => ({ name, ...style }));

/**
 * This stands outside `FILTER_HELP`, so the check for completeness there does not cover it.
 */
export const REGION_HELP: FilterHelp = {
  sentence: [
    '차주의 ',
    bold('주민등록상 거주지'),
    '를 기준으로 하는 지역으로, ',
    bold('각 지자체별 보조금이 상이'),
    '하여 정확한 설정이 필요합니다.',
  ],
};

/** The explanations of the conditions, for each filter. `undefined` means that the condition needs none. */
export const FILTER_HELP = {
  nonElectricSearchData: {
    priceValueList: {
      sentence: ['판매 정가에 실시간 프로모션을 적용한 실구매가 기준으로 표시됩니다.'],
    },
    carTypeList: { bodyStyles: BODY_STYLES },
    fuelTypeList: {
      terms: [
        ['가솔린', '승용차에 가장 적합한 연료로 부드럽고 고출력을 내기에 좋습니다.'],
        ['디젤', '소음, 진동이 크지만 연비가 좋아 장거리 주행에 좋습니다.'],
        ['LPG', '연료비가 저렴하지만 충전소가 많지 않고 트렁크 공간이 좁아집니다.'],
        ['하이브리드', '가솔린 엔진에 소형 배터리를 더해 출력 보조 및 연비를 개선했습니다.'],
        ['플러그인 하이브리드 (PHEV)', '하이브리드보다 큰 배터리를 달아 전기 충전만으로 주행이 가능합니다.'],
      ],
    },
    capacityList: undefined,
    fuelValueList: {
      sentence: [bold('연료 1리터 당 주행 가능한 거리'), '를 복합연비 기준으로 표시한 것입니다.'],
    },
    drivingSystemList: {
      sentence: ['엔진에 의해 구동되는 바퀴에 따라 구분합니다.'],
      terms: [
        ['전륜', '일반 승용차에 적합'],
        ['후륜', '스포츠카, 고급 차량을 탈 때 적합'],
        ['4륜구동', '다양한 도로 환경에서 달려야 하는 일이 많을 때 적합'],
      ],
      isCompact: true,
    },
    engineTypeList: {
      sentence: [
        '엔진을 구성하는 ',
        bold('실린더(기통)가 많을 수록 더 정숙하고 부드러운 엔진'),
        '이 되지만 ',
        bold('연비와 배출가스에서 불리'),
        '합니다.',
      ],
    },
    intakeSystemList: {
      sentence: ['자연흡기보다 터보엔진이 연비도 좋고 출력도 높지만 관리가 까다로운 편입니다.'],
    },
    ccValueList: {
      sentence: ['엔진 실린더 사이즈를 나타낸 것이며, ', bold('숫자가 클수록 자동차세를 많이 납부합니다.')],
      note: [
        '* 승용차 기준 연 납부 비용 원',
        '- 경차 약 10만원',
        '- 1,600cc급 약 29만원',
        '- 2,000cc급 약 52만원',
      ],
    },
    torqueValueList: {
      sentence: ['순간 가속력을 나타내는 성능 단위이며 ', bold('높을 수록 가속감이 좋고 운전하기 편합니다.')],
    },
    powerValueList: {
      sentence: [
        '엔진이 낼 수 있는 힘의 또 다른 단위이며 ',
        bold('높을 수록 고속에서도 여유있는 주행이 가능합니다.'),
      ],
    },
    transmissionTypeList: {
      sentence: [
        '엔진의 힘을 바퀴에 전달하는 장치로 일반적으로 ',
        bold('단 수가 높을수록 가속성능, 정숙성, 연비에 유리'),
        '하며 수동 변속기는 운전자가 클러치 조작을 통해 주행이 가능합니다.',
      ],
    },
    zeroToHundredValueList: {
      sentence: ['차량이 ', bold('정지상태에서 시속 100㎞까지 도달하는 데 걸리는 시간'), '을 뜻합니다.'],
    },
  },

  electricSearchData: {
    priceValueList: {
      sentence: [
        '판매 정가에 국고 지원, 지자체 지원, 실시간 프로모션을 적용한 실구매가 기준으로 표시됩니다.',
      ],
    },
    carTypeList: {
      bodyStyles: BODY_STYLES.filter(({ name }) => ELECTRIC_CAR_TYPE_LIST.includes(name)),
      isCompact: true,
    },
    capacityList: undefined,
    electricPowerValueList: {
      sentence: ['1kWh당 주행 가능한 거리(km)로 ', bold('전비가 높을수록 효율이 좋은 차'), '입니다.'],
    },
    batteryCapacityValueList: {
      sentence: ['충전 가능한 배터리 용량이며 ', bold('높을수록 1회 충전 후 주행거리가 길어집니다.')],
    },
    distanceToEmptyValueList: {
      sentence: ['1회 완충 시 주행가능거리를 복합기준으로 나타낸 것입니다.'],
    },
    maximumSpeedValueList: {
      sentence: [
        bold('성능과 안전 범위내에서 낼 수 있는'),
        ' 제조사에서 정한 ',
        bold('속도'),
        '를 말합니다.',
      ],
    },
    motorTorqueValueList: {
      sentence: ['순간 가속력을 나타내는 성능 단위이며 ', bold('높을수록 가속감이 좋고 운전하기 편합니다.')],
    },
    motorPowerValueList: {
      sentence: ['모터가 낼 수 있는 힘의 또 다른 단위이며 ', bold('높을수록 여유있는 주행이 가능합니다.')],
    },
  },
} satisfies { [Key in FilterKey]: Record<ExplainedTarget<Key>, FilterHelp | undefined> };
