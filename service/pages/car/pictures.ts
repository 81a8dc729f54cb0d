/*
 * Renders the visual parts of a car's page: the large picture with its choice of colours, the
 * heading with name and tags, and the dialog with all photos. The first and the last take their
 * photo addresses from the same helper, so the number on the photo button agrees with the pictures
 * in the dialog. The markup only carries attributes such as `data-open` and `data-painted`, for a
 * script in the browser to act on.
 */
import { getFullCarName, getModelName, getSaleState, formatNumber } from './carTexts';
import { icon, messageAttribute, ratingBadge, subPage } from './parts';
import type { Visit } from './visit';
import { getCarColors } from '../../cars/equipment';
import { carInteriorUrls, carPhotoUrls, carPictureUrl, logoUrl } from '../../pictures/urls';
import { markup } from '../markup';

/**
 * Photos are looked up by model year, not by grade, so all grades of a model year share them.
 */
const getPhotoUrls = ({ request, car }: Visit) => ({
  outside: carPhotoUrls(request, car.modelYear.id),
  inside: carInteriorUrls(request, car.modelYear.id),
});

/** The large picture of the car, with the colours to choose from. A new colour changes all pictures with `data-painted`. */
export function renderCarWithColors(visit: Visit) {
  const { request, car } = visit;
  const { outside, inside } = getPhotoUrls(visit);
  const paints = getCarColors(visit.car, 'exterior');
  // This is undefined if the exterior colours don't include the colour of the picture. Then no
  // radio button is checked and there is no colour name to show.
  const shown = paints.find(({ id }) => id === car.model.pictureColorId);
  const gradeId = car.grade.id;
  // Opening the gallery is reported to Braze alone, and choosing a colour to Airbridge alone.
  // Hence one message has `brazeData` and the other `eventData`.
  const galleryClickReport = {
    target: 'braze',
    eventTitle: 'car_detail_gallery_click',
    brazeData: { gradeId },
  };
  const createColorClickReport = (color: string) => ({
    target: 'airbridge',
    eventTitle: 'car_detail_color_click',
    eventData: { action: '색상 선택', gradeId, color },
  });
  // `data-open` must match the name that `renderGallery` gives its dialog. `shown` is itself an
  // element of `paints`, so comparing the objects is enough to find the button to check.
  return markup`
<div class="stage">
  <img data-painted src="${carPictureUrl(request, car.modelYear.id)}" alt="${getFullCarName(car)}">
  <button class="photos" data-open="gallery" ${messageAttribute(galleryClickReport)}>
    ${icon('images')} 사진 ${outside.length + inside.length}
  </button>
  <div class="paints" role="radiogroup" aria-label="외장 색상">
    ${paints.map(
      (paint) => markup`
    <input type="radio" name="paint" value="${paint.hex}" aria-label="${paint.name}" style="--paint: ${paint.hex}"
      ${messageAttribute(createColorClickReport(paint.name))} ${paint === shown && 'checked'}>`,
    )}
  </div>
  <p id="paint-name" aria-hidden="true">${shown?.name}</p>
</div>`;
}

export function renderNameAndTags({ request, car }: Visit) {
  const { brand, model, modelYear, design, grade } = car;
  const { label, tone } = getSaleState(car);
  // One entry of `model.tags` can hold several tags, so "a,b" becomes two. The filter drops empty
  // texts, which splitting an empty entry would leave behind. The `Set` below removes repeated
  // tags and keeps the first place of each, with the body style in front.
  const tags = [design.bodyStyle, ...model.tags.flatMap((tag) => tag.split(','))].filter(Boolean);
  return markup`
<div class="heading">
  <p class="maker">
    ${brand.logo && markup`<img src="${logoUrl(request, brand)}" alt="">`}
    ${modelYear.year}년식 <span class="chip ${tone}">${label}</span>
  </p>
  <h1>${getModelName(car)} <span>${grade.name}</span></h1>
  ${
    grade.rating > 0 &&
    markup`<button class="reviews" data-jump="reviews">${ratingBadge(grade.rating)} 평가 ${formatNumber(grade.reviewCount)}개</button>`
  }
  <ul class="tags">${[...new Set(tags)].map((tag) => markup`<li>${tag}</li>`)}</ul>
</div>`;
}

export function renderGallery(visit: Visit) {
  const { outside, inside } = getPhotoUrls(visit);
  const leathers = getCarColors(visit.car, 'interior');
  // The interior heading and its colours appear only if there are interior photos. Those photos
  // lack `data-painted`, because the exterior colour doesn't change them.
  return subPage(
    'gallery',
    `${visit.car.model.name} 사진`,
    markup`
<div class="gallery">
  <h2>외관</h2>
  ${outside.map((url, index) => markup`<img data-painted loading="lazy" src="${url}" alt="외관 ${index + 1}">`)}
  ${
    inside.length > 0 &&
    markup`
  <h2>실내</h2>
  <ul class="tags">${leathers.map(({ name, hex }) => markup`<li><i style="--paint: ${hex}"></i>${name}</li>`)}</ul>
  ${inside.map((url, index) => markup`<img loading="lazy" src="${url}" alt="실내 ${index + 1}">`)}`
  }
</div>`,
  );
}
