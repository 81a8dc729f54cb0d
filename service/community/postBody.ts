import type { LinkPreview, MixedContentBlock } from '@/posts/mixedContent';
import type { CommunityWritePayload } from '@/posts/postRequest';

import { TOPIC } from './posts';
import type { Block, PostContent } from './records';
import { findPhoto } from './store';
import { brands, cars, findCar, type Car, type CarRef } from '../cars/catalogue';
import { CENTER_TYPE, centers } from '../cars/centers';
import type { ServiceRequest } from '../http';

/** What the author has written in the editor: a post without its topic, cafe and author, which the caller adds. */
export type WrittenContent = Omit<PostContent, 'type' | 'cafeId' | 'memberId'>;

/** Reads the body of a request. Returns undefined if the body lacks something that the post's topic needs. */
type BodyReader = (body: CommunityWritePayload, request: ServiceRequest) => WrittenContent | undefined;

const toModelYearRef = ({ brand, model, modelYear }: Car): CarRef => ({
  brand: brand.name,
  model: model.name,
  year: modelYear.year,
});
const toCarRef = (car: Car): CarRef => ({ ...toModelYearRef(car), grade: car.grade.name });

function toPhotoBlocks(request: ServiceRequest, id: unknown): Block[] {
  const image = findPhoto(request, id);
  return image ? [{ image }] : [];
}

const toLinkBlocks = ({ title = '', image, link = '' }: LinkPreview = {}): Block[] =>
  /^https?:\/\//i.test(link) ? [{ link: { title, url: link, ...(image && { image: { url: image } }) } }] : [];

/** Reads a body of the kind "plain", which the editor sends in separate fields for text, photos and links. */
const toPlainBlocks = (
  { contents, images = [], links = [] }: CommunityWritePayload,
  request: ServiceRequest,
) => [
  ...(contents ? [{ text: contents }] : []),
  ...images.flatMap((id) => toPhotoBlocks(request, id)),
  ...links.flatMap((link) => toLinkBlocks(link)),
];

/** Reads a body of the kind "mixed", which the editor sends as the JSON text `extra`. */
const parseMixedBlocks = (extra: string, request: ServiceRequest) =>
  (JSON.parse(extra) as MixedContentBlock[]).flatMap((block): Block[] => {
    if (block.type === 'text') return [{ text: block.content }];
    if (block.type === 'link') return toLinkBlocks(Object.values(block.payload)[0]?.data);
    return toPhotoBlocks(request, Object.values(block.payload)[0]?.imageId);
  });

const readBlocks = (body: CommunityWritePayload, request: ServiceRequest) =>
  body.extra
    ? { bodyKind: 'mixed' as const, blocks: parseMixedBlocks(body.extra, request) }
    : { bodyKind: 'plain' as const, blocks: toPlainBlocks(body, request) };

const readTitleAndBlocks: BodyReader = (body, request) =>
  body.title ? { title: body.title, ...readBlocks(body, request) } : undefined;

/** Reads a free post or a question, which can have tagged cars and a vote between two cars. */
const readFreePost: BodyReader = (body, request) => {
  const content = readTitleAndBlocks(body, request);
  if (!content) return undefined;
  const { id_cargrades = [], id_carmodel_years = [], target1, target2, price, tag } = body;
  const [first, second] = [findCar(target1), findCar(target2)];
  const hasVote = first && second;
  return {
    ...content,
    budget: price || undefined,
    topicTag: tag?.[0],
    gradeTags: id_cargrades.flatMap((id) => findCar(id) ?? []).map(toCarRef),
    modelTags: id_carmodel_years
      .flatMap((id) => cars.find(({ modelYear }) => modelYear.id === id) ?? [])
      .map(toModelYearRef),
    vote: hasVote
      ? { first: toCarRef(first), second: toCarRef(second), firstCount: 0, secondCount: 0, votedBy: {} }
      : undefined,
  };
};

/**
 * Creates the reader for posts about one car. The editor sends no title for some of them, and they get none here.
 * `readExtraFields` reads the fields that only this topic has.
 */
const createCarPostReader =
  (readExtraFields: (body: CommunityWritePayload) => Partial<WrittenContent> = () => ({})): BodyReader =>
  (body, request) => {
    const car = findCar(body.id_cargrade);
    if (!car) return undefined;
    const title = body.title ?? null;
    return { title, ...readBlocks(body, request), car: toCarRef(car), ...readExtraFields(body) };
  };

/** Returns the price in won as a number, or the typed text if it is no number. */
const parsePrice = (typed: string) => (Number.isNaN(Number(typed)) ? typed : Number(typed));

/** Reads what only owners' reviews and test drives have: the price, and a rating with a text for each rated item. */
const readLongReview = ({ price = '', review_items, pre_drive_review_details }: CommunityWritePayload) => ({
  price: parsePrice(price),
  reviews: (review_items ?? pre_drive_review_details ?? []).map(({ rating, review_detail }) => ({
    rating,
    text: review_detail,
  })),
});

/** Creates the reader for reviews with a score, pros and cons. `readSubject` reads what is reviewed, such as a showroom. */
const createScoredReviewReader =
  (readSubject: (body: CommunityWritePayload) => Partial<WrittenContent> | undefined): BodyReader =>
  (body, request) => {
    const content = readTitleAndBlocks(body, request);
    const subject = readSubject(body);
    if (!content || !subject) return undefined;
    return { ...content, ...subject, rating: body.score, pros: body.pros, cons: body.cons };
  };

function readReviewedCenter(
  kind: 'showroom' | 'serviceCenter',
  id?: number,
): Partial<WrittenContent> | undefined {
  const center = centers.find((one) => one.id === id && one.type === CENTER_TYPE[kind]);
  const brand = brands.find((one) => one.id === center?.brandId);
  return center && brand && { centerRef: { brand: brand.name, kind, name: center.name } };
}

/** For each topic that members can write about: the function that reads the request of the editor. */
export const BODY_READERS: Record<number, BodyReader | undefined> = {
  [TOPIC.freeTopic]: readFreePost,
  [TOPIC.purchasingQuestion]: readFreePost,
  [TOPIC.carIssue]: createCarPostReader(),
  [TOPIC.ownerReview]: createCarPostReader(readLongReview),
  [TOPIC.testDriveReview]: createCarPostReader(readLongReview),
  [TOPIC.shortReview]: createCarPostReader(({ score }) => ({ rating: score })),
  [TOPIC.stockInquiry]: createCarPostReader((body) => ({
    exteriorColor: body.exterior_color,
    interiorColor: body.interior_color,
  })),
  [TOPIC.productReview]: createScoredReviewReader(({ stuff_name: name, id_carstuff_category: categoryId }) =>
    name && categoryId ? { product: { name, categoryId } } : undefined,
  ),
  [TOPIC.showroomReview]: createScoredReviewReader((body) =>
    readReviewedCenter('showroom', body.id_carbrand_show_room),
  ),
  [TOPIC.serviceCenterReview]: createScoredReviewReader((body) =>
    readReviewedCenter('serviceCenter', body.id_carbrand_as_center),
  ),
};
