import type { EstimateAggregation } from '@/cars/totals/consultingCount';
import type { EventItem } from '@/points/types';

import eventData from '../data/events.json';
import noticeData from '../data/notices.json';
import { ok, on, result, type Route, type ServiceRequest } from '../http';
import { forMember, memberOf } from '../members';
import { remembered } from '../memory';
import { pictureUrl, thumbnailUrl } from '../pictures/urls';
import { hasTakenPart } from '../points/draws';

const TOTALS = {
  estimate_request_total_count: 2_847_316,
  buy_request_total_count: 186_452,
} satisfies EstimateAggregation;

function eventsFor(request: ServiceRequest): EventItem[] {
  const member = memberOf(request);
  const wantsPoints = request.query.get('event_point_type') === 'DISTRIBUTED';
  return eventData.events
    .filter(({ givesPoints }) => givesPoints || !wantsPoints)
    .map((event) => ({
      id: event.id,
      title: event.title,
      event_round: event.round,
      thumbnail_url: thumbnailUrl(pictureUrl(request, event.picture), 240),
      event_key: event.key,
      event_status: event.status,
      is_participate: hasTakenPart(request, event.id, member),
      benefit: event.benefit,
      home_btn_name: event.buttonLabel,
    }));
}

const newestNews = (count: number) =>
  [...noticeData.news]
    .sort((one, other) => one.createdMinutesAgo - other.createdMinutesAgo)
    .slice(0, count)
    .map(({ id, title }) => ({ id, title }));

/** What each member has last answered about marketing messages. */
const consentsOf = remembered(() => new Map<number, unknown>());
const MARKETING_CONSENT = 'v7/app/user/info/marketing/agree';

export const home: Route[] = [
  on('main', 'GET', 'v7.1/estimate/aggregation/requests', () => ok(TOTALS)),
  on('main', 'GET', 'v7.1/events', (request) => ok(eventsFor(request))),
  on(
    'main',
    'GET',
    MARKETING_CONSENT,
    forMember(({ id }, request) => ok(consentsOf(request).get(id) ?? null)),
  ),
  on(
    'main',
    'POST',
    MARKETING_CONSENT,
    forMember(({ id }, request) => {
      consentsOf(request).set(id, request.body);
      return ok(request.body);
    }),
  ),
  on('newer', 'GET', 'api/article/kavrin-news/best-summaries', ({ query }) =>
    result(newestNews(Number(query.get('size') ?? 4))),
  ),
];
