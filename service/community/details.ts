import type {
  CommunityPost,
  ReceivedContentBlock,
  PostLink,
  TaggedGrade,
  TaggedModel,
  VsTargetCar,
} from '@/posts/types';

import { getPostText, getPictureUrl, getVotedGradeIds, type Post } from './posts';
import type { Block, Link, Vote } from './records';
import { toPostHeading } from './summaries';
import { brands, cars, formatDiscountRate, findCarByName, type Car, type CarRef } from '../cars/catalogue';
import { CENTER_TYPE, centers } from '../cars/centers';
import { getPriceRange } from '../cars/money';
import { toYesNo, type ServiceRequest } from '../http';
import type { Member } from '../members';
import { carPictureUrl } from '../pictures/urls';

type PostFields = Partial<CommunityPost>;

const PRODUCT_CATEGORIES = ['실내용품', '실외용품', '세차용품', '관리용품', '소품/기기', '교체/시공', '기타'];

const getCarByName = (name: CarRef) => findCarByName(name)!;

const toPostLink = (request: ServiceRequest, { title, url, image }: Link): PostLink => ({
  title,
  image: image ? getPictureUrl(request, image) : '',
  link: url,
});

/**
 * The body of a post whose texts, pictures and links are in any order. The key in the `payload` of a picture is its index
 * among the pictures of the post, and that of a link its index among the links.
 */
function toMixedBody(request: ServiceRequest, blocks: Block[]): ReceivedContentBlock[] {
  let imageCount = 0;
  let linkCount = 0;
  return blocks.map(({ text = '', image, link }) => {
    if (image) {
      const payload = { [imageCount]: { imagePath: getPictureUrl(request, image), imageId: image.id } };
      imageCount += 1;
      return { type: 'image', payload };
    }
    if (link) {
      const payload = { [linkCount]: { url: link.url, data: toPostLink(request, link) } };
      linkCount += 1;
      return { type: 'link', payload };
    }
    return { type: 'text', content: text };
  });
}

/** The fields with a post's body. The app shows `extra` if it is not empty. Otherwise it shows the other fields. */
const toBodyFields = (request: ServiceRequest, post: Post): PostFields => ({
  contents: getPostText(post),
  extra: post.bodyKind === 'mixed' ? JSON.stringify(toMixedBody(request, post.blocks)) : '',
  images: post.imageUrls,
  id_images: post.blocks.flatMap(({ image }) => image?.id ?? []),
  links: post.blocks.flatMap(({ link }) => (link ? toPostLink(request, link) : [])),
});

const toPriceFields = (car: Car) => ({
  id_cargrade: car.grade.id,
  brand: car.brand.name,
  grade: car.grade.name,
  price: car.grade.price,
  discount: car.grade.discountCash,
  discount_rate: Number(formatDiscountRate(car)),
  state: car.grade.state,
  rating: car.grade.rating,
});

const toTaggedGrade = (request: ServiceRequest, car: Car): TaggedGrade => ({
  ...toPriceFields(car),
  name: car.model.name,
  year: car.modelYear.year,
  image_url: carPictureUrl(request, car.modelYear.id),
});

function toTaggedModel(request: ServiceRequest, { brand, model, modelYear }: Car): TaggedModel {
  const grades = cars.filter((car) => car.modelYear === modelYear);
  return {
    id_carbrand: brand.id,
    id_carmodel: model.id,
    id_carmodel_year: modelYear.id,
    brand: brand.name,
    name: model.name,
    year: modelYear.year,
    grade: '',
    image_url: carPictureUrl(request, modelYear.id),
    ...getPriceRange(grades),
    grade_count: grades.length,
    rating: Math.max(...grades.map(({ grade }) => grade.rating)),
  };
}

/** One of the two cars of a vote. The answer has the fields of both cars side by side, so `prefix` tells them apart. */
function toVoteSideFields(request: ServiceRequest, prefix: string, car: Car, count: number): PostFields {
  const side: VsTargetCar = {
    ...toPriceFields(car),
    model: car.model.name,
    model_year: String(car.modelYear.year),
    image: carPictureUrl(request, car.modelYear.id),
    count,
  };
  return Object.fromEntries(Object.entries(side).map(([field, value]) => [prefix + field, value]));
}

const toVoteFields = (request: ServiceRequest, vote: Vote): PostFields => ({
  ...toVoteSideFields(request, 'tg1_', getCarByName(vote.first), vote.firstCount),
  ...toVoteSideFields(request, 'tg2_', getCarByName(vote.second), vote.secondCount),
});

const toReviewedCarFields = (
  request: ServiceRequest,
  { brand, model, modelYear, grade }: Car,
): PostFields => ({
  id_cargrade: grade.id,
  id_carbrand: brand.id,
  id_carmodel: model.id,
  car_brand: brand.name,
  car_model: model.name,
  car_model_year: modelYear.year,
  car_grade: grade.name,
  car_price: grade.price,
  car_image: carPictureUrl(request, modelYear.id),
  car_rating: grade.rating,
  state: grade.state,
});

/** The reviewed showroom or service centre. */
function toCenterFields({ brand, kind, name }: NonNullable<Post['centerRef']>): PostFields {
  const brandId = brands.find((one) => one.name === brand)?.id;
  const { id, address } = centers.find(
    (one) => one.brandId === brandId && one.type === CENTER_TYPE[kind] && one.name === name,
  )!;
  return { name, address, [kind === 'showroom' ? 'id_carbrand_show_room' : 'id_carbrand_as_center']: id };
}

/** The fields that only some topics have, such as the vote of a question or the reviewed car. */
function toTopicFields(request: ServiceRequest, post: Post): PostFields {
  const { car, vote, centerRef, product, recall } = post;
  return {
    price: post.budget ?? post.price ?? '',
    grades: (post.gradeTags ?? []).map((name) => toTaggedGrade(request, getCarByName(name))),
    models: (post.modelTags ?? []).map((name) => toTaggedModel(request, getCarByName(name))),
    review_item: post.reviews?.map(({ rating, text }) => ({ rating, review_detail: text })),
    restored_yn: toYesNo(post.restored),
    rating: post.rating,
    pros: post.pros,
    cons: post.cons,
    exterior_color: post.exteriorColor,
    interior_color: post.interiorColor,
    ...(car && toReviewedCarFields(request, getCarByName(car))),
    ...(vote && toVoteFields(request, vote)),
    ...(centerRef && toCenterFields(centerRef)),
    ...(product && {
      stuff_name: product.name,
      id_carstuff_category: product.categoryId,
      carstuff_category: PRODUCT_CATEGORIES[product.categoryId - 1],
    }),
    ...(recall && {
      text_1: recall.text1,
      text_2: recall.text2,
      text_3: recall.text3,
      target_quantity: recall.targetQuantity,
      recall_info: recall.info,
    }),
  };
}

/** A post as its screen shows it to the viewer. A deleted or hidden post has only a heading. */
export function toPostDetail(request: ServiceRequest, post: Post, viewer?: Member): CommunityPost {
  const votedSide = viewer && post.vote?.votedBy[viewer.id];
  const isReadable = !post.deleted && !post.hiddenByReports;
  return {
    ...toPostHeading(request, post),
    title: post.ownTitle,
    type_name: post.typeName,
    topic_tag: post.topicTag ?? '',
    topic_category: '',
    notice: toYesNo(post.notice),
    is_hot: toYesNo(post.hot),
    open_yn: toYesNo(!post.deleted),
    is_like: toYesNo(viewer && post.likedBy.includes(viewer.id)),
    is_push: toYesNo(viewer && post.followerIds.includes(viewer.id)),
    // The grade that the viewer has voted for, or 0.
    is_vote: votedSide ? getVotedGradeIds(post)[votedSide - 1] : 0,
    ...(isReadable && { ...toBodyFields(request, post), ...toTopicFields(request, post) }),
  };
}
