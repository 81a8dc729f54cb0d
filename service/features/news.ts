/*
 * Serves one shared list of news to members and notes who has read which entry. A list request
 * takes one page of the sorted records and converts only those rows, looking up posts and cars at
 * that moment, so titles, prices and discounts are the current ones. A read request changes
 * `readBy` in the same record, and the next list request turns that into `is_read` for the member
 * who asks.
 */
import type { fetchMyPageNewsData, requestMyPagePostReadRequest } from '@/home/myPage/myPageApi';
import type { NewsDetail, SystemNotification } from '@/home/myPage/types';

import { NO_SUCH_NOTIFICATION, PAGE_LENGTH } from './notifications';
import { findCarByName, type CarRef } from '../cars/catalogue';
import { findPost, toPost } from '../community/posts';
import { updateIdList } from '../community/store';
import noticeData from '../data/notices.json';
import { answerWithData, type Feature, type ServiceRequest } from '../http';
import { createMemberRoute, type Member } from '../members';
import { createServiceState } from '../memory';
import { selectPage } from '../paging';

/**
 * News of this kind shows its cars with a price. Cars in news of any other kind are shown with
 * their discounts.
 */
const NEW_CARS_KIND = 4;

/**
 * `carRef` decides what an item is: with it the item is a car and `postId` is ignored, without it
 * the post is looked up.
 */
type NewsItem = {
  postId?: number;
  carRef?: CarRef;
  installmentDiscountChange?: number;
  cashDiscountChange?: number;
};

/**
 * One record serves all members, so the read state is a list of member ids and not a flag.
 */
type News = {
  id: number;
  kind: number;
  createdAt: number;
  tags: string[];
  title: string;
  carName?: string;
  carRef?: CarRef;
  link?: string;
  items?: NewsItem[];
  readBy: number[];
};

/** The news, the newest first. All members get the same news. */
const newsOf = createServiceState((): News[] =>
  noticeData.news
    .map((row) => ({ ...row, createdAt: Date.now() - row.createdMinutesAgo * 60_000 }))
    .sort((one, other) => other.createdAt - one.createdAt),
);

/** One item of the news: a post, a new car with its price, or a car with its changed discounts. Hidden posts are left out. */
function toNewsDetails(request: ServiceRequest, kind: number, item: NewsItem): NewsDetail[] {
  if (!item.carRef) {
    const post = findPost(request, item.postId);
    // A post that is missing, deleted or hidden gives an empty array, which `flatMap` in
    // `toNewsNotification` drops. The entry itself stays in the list, if need be with empty
    // `infos`.
    const isListed = post && !post.deleted && !post.hiddenByReports;
    return isListed ? [{ id_contents: post.id, type: post.type, title: toPost(request, post).title }] : [];
  }
  // Each `carRef` in the data must name a car of the catalogue: without a match the destructuring
  // throws and the whole list request fails.
  const { brand, model, grade } = findCarByName(item.carRef)!;
  // Keeps the brand from appearing twice: brand "Nova" with model "Nova 5" stays "Nova 5", while
  // model "Five" becomes "Nova Five".
  const name = model.name.startsWith(brand.name) ? model.name : `${brand.name} ${model.name}`;
  const car = { id_cargrade: grade.id, car_name: `${name} ${grade.name}` };
  if (kind === NEW_CARS_KIND) return [{ ...car, price: grade.price }];
  // The discounts come from the catalogue, but their changes come from the news item. A change
  // that the item doesn't give counts as 0.
  return [
    {
      ...car,
      discount_installment_jasa: grade.discountFinance,
      discount_installment_jasa_change: item.installmentDiscountChange ?? 0,
      discount_cash: grade.discountCash,
      discount_cash_change: item.cashDiscountChange ?? 0,
    },
  ];
}

const toNewsNotification = (request: ServiceRequest, member: Member, news: News): SystemNotification => ({
  id_noti: news.id,
  noti_type: news.kind,
  is_read: news.readBy.includes(member.id) ? 1 : 0,
  created: new Date(news.createdAt).toISOString(),
  noti_info: {
    item_tag: news.tags,
    title: news.title,
    car_name: news.carName,
    infos: news.items?.flatMap((item) => toNewsDetails(request, news.kind, item)),
    link: news.link ? { url: news.link } : undefined,
    id_cargrade: news.carRef && findCarByName(news.carRef)!.grade.id,
  },
});

export const news: Feature = [
  createMemberRoute('main', 'GET', 'v7/notification/news', (member, request) => {
    const { rows, page } = selectPage(request, newsOf(request), PAGE_LENGTH);
    return answerWithData<typeof fetchMyPageNewsData>({
      infos: rows.map((row) => toNewsNotification(request, member, row)),
      current_page: page.current,
      total_count: page.contents_total,
    });
  }),

  createMemberRoute('main', 'POST', 'v7/notification/news/read/:id', (member, request) => {
    // An id that isn't a number becomes NaN, which equals no id, so it is refused like an unknown
    // one.
    const item = newsOf(request).find(({ id }) => id === Number(request.params.id));
    if (!item) return NO_SUCH_NOTIFICATION;
    item.readBy = updateIdList(item.readBy, member.id, true);
    return answerWithData<typeof requestMyPagePostReadRequest>({ id_noti: item.id });
  }),
];
