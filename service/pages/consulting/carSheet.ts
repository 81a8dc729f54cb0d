import { brands, cars, type Car } from '../../cars/catalogue';
import type { ServiceRequest } from '../../http';
import { carPictureUrl, logoUrl } from '../../pictures/urls';
import { getFuelName, hasPrice, formatCurrentPrice, getSaleState } from '../car/carTexts';
import { icon } from '../car/parts';
import { markup, type Content } from '../markup';

/** True if dealers can sell this car now. */
export const isForSale = (car: Car) => !getSaleState(car).notOfferedReason;

/** True if customers can request a consultation. They can also do that for a car that has no price yet. */
export const acceptsConsultations = (car: Car) => isForSale(car) || !hasPrice(car);

const carsForSale = cars.filter(isForSale);

/** One of the lists in which the user chooses a car. The back button requests the previous list with `parentQuery`. */
const renderSheetList = (title: string, content: Content, parentQuery?: string) => markup`
<header>
  ${parentQuery !== undefined && markup`<button class="round" aria-label="이전 목록" data-list="${parentQuery}">${icon('chevron-left')}</button>`}
  <h2 tabindex="-1">${title}</h2>
  <button class="round" aria-label="닫기" data-close-sheet>${icon('x')}</button>
</header>
<div class="list">${content}</div>`;

function renderBrandGrid(request: ServiceRequest, title: string, imported: boolean) {
  const shown = brands.filter(
    (brand) => brand.imported === imported && carsForSale.some((car) => car.brand === brand),
  );
  return markup`
<h3>${title}</h3>
<div class="brands">
  ${shown.map((brand) => markup`<button data-list="brand=${brand.id}"><img src="${logoUrl(request, brand)}" alt="">${brand.name}</button>`)}
</div>`;
}

/** One row for each model of these grades, with the lowest price of the model. */
function renderModelRows(request: ServiceRequest, grades: Car[]) {
  const cheapestFirst = [...grades].sort((one, other) => one.grade.price - other.grade.price);
  return [...new Set(grades.map(({ model }) => model))].map((model) => {
    const car = cheapestFirst.find((one) => one.model === model)!;
    return markup`
<button class="row" data-list="model=${model.id}">
  <img src="${carPictureUrl(request, car.modelYear.id)}" alt="">
  <span class="text"><b>${model.name}</b> <small>${formatCurrentPrice(car)}부터</small></span>
  ${icon('chevron-right')}
</button>`;
  });
}

const renderGradeRow = (car: Car) => markup`
<button class="row" data-grade="${car.grade.id}">
  <span class="text"><b>${car.grade.name}</b> <small>${car.modelYear.year}년식 · ${getFuelName(car)}</small></span>
  <b>${formatCurrentPrice(car)}</b> ${icon('chevron-right')}
</button>`;

/**
 * The list in which the user chooses a car: first a brand, then a model, then a grade. The query of the request has the
 * `brand` or the `model` that the user has chosen last.
 */
export function renderCarSheet(request: ServiceRequest, notice?: string) {
  const ofModel = carsForSale.filter(({ model }) => String(model.id) === request.query.get('model'));
  const ofBrand = carsForSale.filter(({ brand }) => String(brand.id) === request.query.get('brand'));
  if (ofModel[0])
    return renderSheetList(
      ofModel[0].model.name,
      ofModel.map(renderGradeRow),
      `brand=${ofModel[0].brand.id}`,
    );
  if (ofBrand[0]) return renderSheetList(ofBrand[0].brand.name, renderModelRows(request, ofBrand), '');
  return renderSheetList('어떤 차를 상담할까요?', [
    notice && markup`<p class="notice">${notice}</p>`,
    renderBrandGrid(request, '국산', false),
    renderBrandGrid(request, '수입', true),
  ]);
}
