/*
 * Shows a list of makers of special vehicles and a page for each of them. A maker's id leads to
 * the model it converts, and that model supplies the photos and, on the maker's own page, the name
 * in the first point. Both pages read the same list of makers, so the links in the first always
 * find their page in the second.
 */
import { createConsultationAction } from './webPages';
import brandData from '../data/brands.json';
import modelData from '../data/models.json';
import type { Feature } from '../http';
import { webControls } from '../pages/messages';
import { createWebPageRoute } from '../pages/page';
import { modelPhotoUrl } from '../pictures/urls';

/** The model that each maker of special vehicles converts, by the maker's id. */
const BASE_MODEL_IDS: Record<number, number | undefined> = { 2: 118, 3: 121, 4: 136, 5: 142, 6: 121 };
const LIMOUSINE_MODEL_ID = 137;
/**
 * Maker 3 gives model 121. A maker without an entry, such as 1, gets the limousine, model 137.
 */
const getBaseModelId = ({ id }: { id: number }) => BASE_MODEL_IDS[id] ?? LIMOUSINE_MODEL_ID;

export const specialCars: Feature = [
  createWebPageRoute('ads/special-car', (request) => ({
    title: '특장차 브랜드',
    lead: '캠핑카부터 냉동탑차까지, 필요한 차를 찾아보세요.',
    picture: modelPhotoUrl(request, LIMOUSINE_MODEL_ID, 3),
    rows: brandData.specialBrands.map((maker) => ({
      href: `/ads/special-car/brand/${maker.id}`,
      picture: modelPhotoUrl(request, getBaseModelId(maker), 0),
      title: maker.name,
      text: maker.summary,
    })),
    controls: webControls(request.url.origin),
  })),
  createWebPageRoute('ads/special-car/brand/:id', (request) => {
    // The id in the path is text, so the number is converted before the comparison. "3" finds
    // maker 3, but "03" finds none.
    const maker = brandData.specialBrands.find(({ id }) => String(id) === request.params.id);
    if (!maker) return { title: '특장차 브랜드', lead: '브랜드를 찾을 수 없습니다.' };
    // The model must be in `models.json`, because its name is read below without a check.
    const model = getBaseModelId(maker);
    return {
      title: maker.name,
      lead: maker.summary,
      picture: modelPhotoUrl(request, model, 3),
      points: [
        `대표 차종: ${modelData.models.find(({ id }) => id === model)!.name}`,
        '용도에 맞춘 설계 상담',
        '구조 변경 승인까지 대행',
      ],
      action: createConsultationAction(`${maker.name} 상담 신청하기`),
      controls: webControls(request.url.origin),
    };
  }),
];
