/*
 * Renders the technical side of a car's page: key facts, dimensions, performance and options.
 * Facts are built as rows of name and value, and rows whose value is missing drop out, so one list
 * serves combustion, hybrid and electric cars alike. For options, each feature is classed as
 * standard, extra or none by comparing the grade's features with the extras on offer. The short
 * overview and the full dialog share this classification and can't disagree.
 */
import { formatDuration, getFuelName, formatManwon, formatNumber } from './carTexts';
import { factList, icon, section, subPage } from './parts';
import type { Visit } from './visit';
import { isElectric, type Car } from '../../cars/catalogue';
import { getAvailableExtras } from '../../cars/equipment';
import optionData from '../../data/options.json';
import { carPictureUrl } from '../../pictures/urls';
import { markup } from '../markup';

function formatFuelEconomy({ powertrain: { fuel, economy, electricEconomy } }: Car): string {
  // Without a fuel economy the electric one is used. A car that has both shows only the fuel
  // figure.
  if (!economy) return `${electricEconomy?.toFixed(1)}km/kWh`;
  // Hydrogen is sold by weight, so its unit is the kilogram; every other fuel is counted in
  // litres.
  return `${economy.toFixed(1)}km/${fuel === '수소' ? 'kg' : 'L'}`;
}

/** The four most important facts about a car: fuel, range or economy, power and seats. */
export function renderKeyFacts({ car }: Visit) {
  // If a car has both an engine and a motor, the engine's power is shown, and the label says so.
  // An engine with 180 and a motor with 60 give "엔진 출력 180마력", not a sum. With only one of them,
  // the plain label is enough.
  const { engine, motor, range } = car.powertrain;
  return factList(
    [
      ['연료', getFuelName(car)],
      isElectric(car) ? ['주행거리', range && `${range.combined}km`] : ['연비', formatFuelEconomy(car)],
      [engine && motor ? '엔진 출력' : '출력', `${(engine ?? motor)?.power}마력`],
      ['정원', `${car.grade.seats}인승`],
    ],
    'key-facts',
  );
}

export function renderDimensions({ request, car }: Visit) {
  // With a length of 4,700, a width of 1,850 and a height of 1,450, a row of 655 pixels is split
  // into 470 and 185, gaps aside. The aspect ratios 4700/1450 and 1850/1450 then make both
  // pictures 145 pixels high. The height must stay the same in both ratios for this to work.
  const { length, width, height, wheelbase } = car.design;
  // The widths of the two pictures are in proportion to the car's length and width, so both have the same scale.
  const renderOutline = (view: 'side' | 'front', name: string, millimetres: number) => markup`
<figure style="flex: ${millimetres}">
  <img data-painted loading="lazy" alt="" style="aspect-ratio: ${millimetres} / ${height}"
    src="${carPictureUrl(request, car.modelYear.id, view).replace('.png', '_crop.png')}">
  <figcaption>${name} <b>${formatNumber(millimetres)}</b></figcaption>
</figure>`;
  return section(
    '크기',
    markup`
<div class="outlines">${renderOutline('side', '전장', length)} ${renderOutline('front', '전폭', width)}</div>
${factList([
  ['전장', `${formatNumber(length)}mm`],
  ['전폭', `${formatNumber(width)}mm`],
  ['전고', `${formatNumber(height)}mm`],
  ['축간거리', `${formatNumber(wheelbase)}mm`],
  ['공차중량', `${formatNumber(car.powertrain.weight)}kg`],
])}`,
  );
}

export function renderPerformance({ car }: Visit) {
  const { engine, motor, battery, range, transmission, drive, zeroToHundred, topSpeed, tyre } =
    car.powertrain;
  // Rows for parts that the car lacks become undefined and are left out by `factList`: an electric
  // car without an engine loses the first two rows. A charging time of 0 also drops its row.
  return section(
    '성능',
    factList([
      ['엔진', engine && `${engine.layout} ${engine.cylinders}기통 ${formatNumber(engine.size)}cc`],
      ['엔진 출력', engine && `${engine.power}마력 · ${engine.torque.toFixed(1)}kg·m`],
      ['모터 출력', motor && `${motor.power}마력 · ${motor.torque.toFixed(1)}kg·m`],
      ['배터리', battery && `${battery.capacity}kWh`],
      ['1회 충전 주행거리', range && `${range.combined}km`],
      ['급속 충전 (80%)', battery?.fastMinutes && formatDuration(battery.fastMinutes)],
      ['완속 충전', battery?.slowMinutes && formatDuration(battery.slowMinutes)],
      [isElectric(car) ? '복합 전비' : '복합 연비', formatFuelEconomy(car)],
      ['변속기', transmission],
      ['구동 방식', drive],
      ['0→100km/h', `${zeroToHundred.toFixed(1)}초`],
      ['최고 속도', `${topSpeed}km/h`],
      ['타이어', tyre],
    ]),
  );
}

/** The ids of the features that buyers look for most, with their icons. */
const KEY_FEATURES = [
  [5, 'gauge'],
  [6, 'route'],
  [11, 'scan-eye'],
  [15, 'wind'],
  [14, 'flame'],
  [2, 'sun'],
  [12, 'projector'],
  [8, 'battery-charging'],
] as const;

/**
 * The order of the keys matters, because `renderAllOptions` sorts by it. The keys also serve as
 * class names in the markup, so renaming one affects the styles.
 */
const AVAILABILITY = { standard: '기본', extra: '선택', none: '없음' } as const;

function getAvailability(car: Car, featureId: number): keyof typeof AVAILABILITY {
  // Checked first, so a feature that is standard stays standard even if an extra contains it too.
  if (car.grade.features?.includes(featureId)) return 'standard';
  // An extra can bundle several features, so one match in any bundle is enough.
  const isExtra = getAvailableExtras(car).some(({ features }) => (features as number[]).includes(featureId));
  return isExtra ? 'extra' : 'none';
}

/** Returns the feature's name, and whether the car has the feature as standard, as an extra, or not at all. */
function describeFeature(car: Car, featureId: number) {
  // Every id in `KEY_FEATURES` and in the feature groups must exist in `options.json`. An unknown
  // id finds nothing, and taking `name` from it throws.
  const { name } = optionData.features.find(({ id }) => id === featureId)!;
  const kind = getAvailability(car, featureId);
  return { name, kind, label: AVAILABILITY[kind] };
}

export function renderOptions({ car }: Visit) {
  // Only a missing list means that nothing has been published. An empty list passes this check,
  // and the section then reports 0 standard options.
  if (!car.grade.features)
    return section('옵션', markup`<p class="empty">옵션 정보는 아직 공개되지 않았어요.</p>`);
  const extras = getAvailableExtras(car).map(
    ({ name, price, summary }) => markup`
<details>
  <summary><span class="text">${name}</span> <b>+${formatManwon(price)}</b> ${icon('chevron-down')}</summary>
  <p>${summary}</p>
</details>`,
  );
  // The tiles keep the order of `KEY_FEATURES`, whatever their availability, so the same feature
  // has the same place on every car's page.
  const tiles = KEY_FEATURES.map(([id, picture]) => {
    const { name, kind, label } = describeFeature(car, id);
    return markup`<li class="${kind}">${icon(picture)} <span>${name} <small>${label}</small></span></li>`;
  });
  // `data-open` must match the name of the dialog from `renderAllOptions`. Both functions test
  // `features` first, so the button never appears without its dialog.
  return section(
    '옵션',
    markup`
<ul class="features">${tiles}</ul>
<div class="buttons"><button class="outlined" data-open="options">옵션 전체 보기</button></div>
${extras.length > 0 && markup`<h3>추가할 수 있는 옵션</h3>${extras}`}`,
    `기본 옵션 ${car.grade.features.length}개가 들어 있어요.`,
  );
}

export function renderAllOptions({ car }: Visit) {
  if (!car.grade.features) return null;
  // Collecting the features once per kind keeps their order within a kind. If A is none, B
  // standard, C extra and D standard, the rows come out as B, D, C, A. The list is written by hand
  // because each row needs its kind as a class, which `factList` can't give.
  const groups = optionData.featureGroups.map(({ name: group, featureIds }) => {
    const features = featureIds.map((id) => describeFeature(car, id));
    // Standard features come first, then the extras, and last the features that the car can't have.
    const rows = Object.keys(AVAILABILITY)
      .flatMap((wanted) => features.filter(({ kind }) => kind === wanted))
      .map(({ name, kind, label }) => markup`<div class="${kind}"><dt>${name}</dt><dd>${label}</dd></div>`);
    return section(group, markup`<dl class="facts checklist">${rows}</dl>`);
  });
  return subPage('options', '전체 옵션', groups);
}
