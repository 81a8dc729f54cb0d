import { brands, cars, type Car } from '../../cars/catalogue';
import type { ServiceRequest } from '../../http';
import { carPictureUrl, logoUrl } from '../../pictures/urls';
import { icon } from '../car/parts';
import { getFuelName, hasPrice, formatCurrentPrice, getSaleState } from '../car/words';
import { markup, type Content } from '../markup';

/** Dealers consult on the cars that they can sell. */
export const isForSale = (car: Car) => !getSaleState(car).notOfferedReason;

/** Whoever asks for a car before its price is out hears from them once it is. No list has it yet. */
export const acceptsConsultations = (car: Car) => isForSale(car) || !hasPrice(car);

const carsForSale = cars.filter(isForSale);

/** `up` is the query of the list above this one. */
const renderSheetList = (title: string, content: Content, up?: string) => markup`
<header>
  ${up !== undefined && markup`<button class="round" aria-label="이전 목록" data-list="${up}">${icon('chevron-left')}</button>`}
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

/** One list of the walk from brand to grade: that of the `model` or the `brand` in the query, else the brands. */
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
