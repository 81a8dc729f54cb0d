import { brands, cars, type Car } from '../../cars/catalogue';
import type { ServiceRequest } from '../../http';
import { carPictureUrl, logoUrl } from '../../pictures/urls';
import { icon } from '../car/parts';
import { fuelName, isPriced, priceText, saleStateOf } from '../car/words';
import { markup, type Content } from '../markup';

/** Dealers consult on the cars that they can sell. */
export const isOffered = (car: Car) => !saleStateOf(car).closedBecause;

/** Whoever asks for a car before its price is out hears from them once it is. No list has it yet. */
export const takesRequests = (car: Car) => isOffered(car) || !isPriced(car);

const offered = cars.filter(isOffered);

/** `up` is the query of the list above this one. */
const level = (title: string, content: Content, up?: string) => markup`
<header>
  ${up !== undefined && markup`<button class="round" aria-label="이전 목록" data-list="${up}">${icon('chevron-left')}</button>`}
  <h2 tabindex="-1">${title}</h2>
  <button class="round" aria-label="닫기" data-close-sheet>${icon('x')}</button>
</header>
<div class="list">${content}</div>`;

function brandGrid(request: ServiceRequest, title: string, imported: boolean) {
  const shown = brands.filter(
    (brand) => brand.imported === imported && offered.some((car) => car.brand === brand),
  );
  return markup`
<h3>${title}</h3>
<div class="brands">
  ${shown.map((brand) => markup`<button data-list="brand=${brand.id}"><img src="${logoUrl(request, brand)}" alt="">${brand.name}</button>`)}
</div>`;
}

function modelList(request: ServiceRequest, grades: Car[]) {
  const cheapestFirst = [...grades].sort((one, other) => one.grade.price - other.grade.price);
  return [...new Set(grades.map(({ model }) => model))].map((model) => {
    const car = cheapestFirst.find((one) => one.model === model)!;
    return markup`
<button class="row" data-list="model=${model.id}">
  <img src="${carPictureUrl(request, car.modelYear.id)}" alt="">
  <span class="text"><b>${model.name}</b> <small>${priceText(car)}부터</small></span>
  ${icon('chevron-right')}
</button>`;
  });
}

const gradeRow = (car: Car) => markup`
<button class="row" data-grade="${car.grade.id}">
  <span class="text"><b>${car.grade.name}</b> <small>${car.modelYear.year}년식 · ${fuelName(car)}</small></span>
  <b>${priceText(car)}</b> ${icon('chevron-right')}
</button>`;

/** One list of the walk from brand to grade: that of the `model` or the `brand` in the query, else the brands. */
export function carSheet(request: ServiceRequest, notice?: string) {
  const ofModel = offered.filter(({ model }) => String(model.id) === request.query.get('model'));
  const ofBrand = offered.filter(({ brand }) => String(brand.id) === request.query.get('brand'));
  if (ofModel[0]) return level(ofModel[0].model.name, ofModel.map(gradeRow), `brand=${ofModel[0].brand.id}`);
  if (ofBrand[0]) return level(ofBrand[0].brand.name, modelList(request, ofBrand), '');
  return level('어떤 차를 상담할까요?', [
    notice && markup`<p class="notice">${notice}</p>`,
    brandGrid(request, '국산', false),
    brandGrid(request, '수입', true),
  ]);
}
