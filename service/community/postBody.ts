import type { LinkPreview, MixedContentBlock } from '@/posts/mixedContent';
import type { CommunityWritePayload } from '@/posts/postRequest';

import { TOPIC } from './posts';
import type { Block, PostContent } from './records';
import { findPhoto } from './store';
import { brands, cars, findCar, type Car, type CarRef } from '../cars/catalogue';
import { CENTER_TYPE, centers } from '../cars/centers';
import type { ServiceRequest } from '../http';

/** What the body of a request decides. Who wrote the post, and where, is not part of it. */
export type Said = Omit<PostContent, 'type' | 'cafeId' | 'memberId'>;

/** Nothing when the body lacks what its topic needs. */
type Reader = (body: CommunityWritePayload, request: ServiceRequest) => Said | undefined;

const modelYearRefOf = ({ brand, model, modelYear }: Car): CarRef => ({
  brand: brand.name,
  model: model.name,
  year: modelYear.year,
});
const refOf = (car: Car): CarRef => ({ ...modelYearRefOf(car), grade: car.grade.name });

function photoBlocks(request: ServiceRequest, id: unknown): Block[] {
  const image = findPhoto(request, id);
  return image ? [{ image }] : [];
}

const linkBlocks = ({ title = '', image, link = '' }: LinkPreview = {}): Block[] =>
  /^https?:\/\//i.test(link) ? [{ link: { title, url: link, ...(image && { image: { url: image } }) } }] : [];

const plainBlocks = (
  { contents, images = [], links = [] }: CommunityWritePayload,
  request: ServiceRequest,
) => [
  ...(contents ? [{ text: contents }] : []),
  ...images.flatMap((id) => photoBlocks(request, id)),
  ...links.flatMap((link) => linkBlocks(link)),
];

const mixedBlocks = (extra: string, request: ServiceRequest) =>
  (JSON.parse(extra) as MixedContentBlock[]).flatMap((block): Block[] => {
    if (block.type === 'text') return [{ text: block.content }];
    if (block.type === 'link') return linkBlocks(Object.values(block.payload)[0]?.data);
    return photoBlocks(request, Object.values(block.payload)[0]?.imageId);
  });

const titled: Reader = (body, request) => {
  const { title, extra } = body;
  if (!title) return undefined;
  return extra
    ? { title, bodyKind: 'mixed', blocks: mixedBlocks(extra, request) }
    : { title, bodyKind: 'plain', blocks: plainBlocks(body, request) };
};

const openPost: Reader = (body, request) => {
  const said = titled(body, request);
  const { id_cargrades = [], id_carmodel_years = [], target1, target2, price, tag } = body;
  const [first, second] = [findCar(target1), findCar(target2)];
  return (
    said && {
      ...said,
      budget: price || undefined,
      topicTag: tag?.[0],
      gradeTags: id_cargrades.flatMap((id) => findCar(id) ?? []).map(refOf),
      modelTags: id_carmodel_years
        .flatMap((id) => cars.find(({ modelYear }) => modelYear.id === id) ?? [])
        .map(modelYearRefOf),
      vote: first &&
        second && { first: refOf(first), second: refOf(second), firstCount: 0, secondCount: 0, votedBy: {} },
    }
  );
};

/** A post about one car. Where the form has no title, the car's name and `word` make one. */
const aboutCar =
  (word: string, more: (body: CommunityWritePayload) => Partial<Said> = () => ({})): Reader =>
  (body, request) => {
    const car = findCar(body.id_cargrade);
    const said = car && titled({ title: `${car.brand.name} ${car.model.name} ${word}`, ...body }, request);
    return car && said && { ...said, car: refOf(car), ...more(body) };
  };

/** Members also write a price in words. */
const priceOf = (typed: string) => (Number.isNaN(Number(typed)) ? typed : Number(typed));

const longReview = ({ price = '', review_items, pre_drive_review_details }: CommunityWritePayload) => ({
  price: priceOf(price),
  reviews: (review_items ?? pre_drive_review_details ?? []).map(({ rating, review_detail }) => ({
    rating,
    text: review_detail,
  })),
});

const scored =
  (subjectOf: (body: CommunityWritePayload) => Partial<Said> | undefined): Reader =>
  (body, request) => {
    const [said, subject] = [titled(body, request), subjectOf(body)];
    return said && subject && { ...said, ...subject, rating: body.score, pros: body.pros, cons: body.cons };
  };

function centerOf(kind: 'showroom' | 'serviceCenter', id?: number): Partial<Said> | undefined {
  const center = centers.find((one) => one.id === id && one.type === CENTER_TYPE[kind]);
  const brand = brands.find((one) => one.id === center?.brandId);
  return center && brand && { centerRef: { brand: brand.name, kind, name: center.name } };
}

/** The topics that members can write. */
export const BODY_READERS: Record<number, Reader | undefined> = {
  [TOPIC.freeTopic]: openPost,
  [TOPIC.purchasingQuestion]: openPost,
  [TOPIC.carIssue]: aboutCar('고질병'),
  [TOPIC.ownerReview]: aboutCar('오너리뷰', longReview),
  [TOPIC.testDriveReview]: aboutCar('시승후기', longReview),
  [TOPIC.shortReview]: aboutCar('한줄평', ({ score }) => ({ rating: score })),
  [TOPIC.stockInquiry]: aboutCar('재고문의', (body) => ({
    exteriorColor: body.exterior_color,
    interiorColor: body.interior_color,
  })),
  [TOPIC.productReview]: scored(({ stuff_name: name, id_carstuff_category: categoryId }) =>
    name && categoryId ? { product: { name, categoryId } } : undefined,
  ),
  [TOPIC.showroomReview]: scored((body) => centerOf('showroom', body.id_carbrand_show_room)),
  [TOPIC.serviceCenterReview]: scored((body) => centerOf('serviceCenter', body.id_carbrand_as_center)),
};
