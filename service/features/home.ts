/*
 * Serves request totals, events, marketing consent and news summaries. The totals, events and news
 * come from JSON data, and each event is also marked with whether the member has entered its draw.
 * The consent is what these routes store: POST writes it for the signed-in member, and GET reads
 * it back.
 */
import type { requestMarketingAgree } from '@/accounts/userApi';
import type { fetchEstimateAggregation } from '@/cars/totals/consultingCount';
import type { fetchEvents, fetchKavrinNews } from '@/home/recommendApi';

import eventData from '../data/events.json';
import finance from '../data/finance.json';
import noticeData from '../data/notices.json';
import {
  answerWithData,
  createRoute,
  answerWithResult,
  type Feature,
  type ServiceRequest,
  toYesNo,
} from '../http';
import { findSignedInMember, createMemberRoute } from '../members';
import { createServiceState } from '../memory';
import { pictureUrl, thumbnailUrl } from '../pictures/urls';
import { hasEnteredDraw } from '../points/draws';

function getEvents(request: ServiceRequest) {
  const member = findSignedInMember(request);
  // Any other value, or none, keeps all events. With `DISTRIBUTED`, an event whose `givesPoints`
  // is false gives `false || !true` and drops out.
  const onlyWithPoints = request.query.get('event_point_type') === 'DISTRIBUTED';
  return eventData.events
    .filter(({ givesPoints }) => givesPoints || !onlyWithPoints)
    .map((event) => ({
      id: event.id,
      title: event.title,
      event_round: event.round,
      thumbnail_url: thumbnailUrl(pictureUrl(request, event.picture), 240),
      event_key: event.key,
      event_status: event.status,
      is_participate: toYesNo(hasEnteredDraw(request, event.id, member)),
      benefit: event.benefit,
      home_btn_name: event.buttonLabel,
    }));
}

/** Each member's last answer to the question about marketing messages, by member id. */
const marketingConsentsOf = createServiceState(() => new Map<number, unknown>());
/**
 * Shared by the GET and the POST route, so that reading and writing stay on one path.
 */
const MARKETING_CONSENT = 'v7/app/user/info/marketing/agree';

/**
 * A member who has not answered yet gets null as consent. The news has at most four articles
 * unless `size` says otherwise: `size=2` cuts it to the first two.
 */
export const home: Feature = [
  createRoute('main', 'GET', 'v7.1/estimate/aggregation/requests', () =>
    answerWithData<typeof fetchEstimateAggregation>({
      estimate_request_total_count: finance.rules.estimateRequestTotal,
      buy_request_total_count: finance.rules.buyRequestTotal,
    }),
  ),
  createRoute('main', 'GET', 'v7.1/events', (request) =>
    answerWithData<typeof fetchEvents>(getEvents(request)),
  ),
  createMemberRoute('main', 'GET', MARKETING_CONSENT, ({ id }, request) =>
    answerWithData<typeof requestMarketingAgree>(marketingConsentsOf(request).get(id) ?? null),
  ),
  createMemberRoute('main', 'POST', MARKETING_CONSENT, ({ id }, request) => {
    // A new answer replaces the previous one. It is kept in the shape in which it was sent, since
    // GET returns it unchanged.
    marketingConsentsOf(request).set(id, request.body);
    return answerWithData<typeof requestMarketingAgree>(request.body);
  }),
  createRoute('newer', 'GET', 'api/article/kavrin-news/best-summaries', ({ query }) =>
    answerWithResult<typeof fetchKavrinNews>(
      noticeData.articles
        .slice(0, Number(query.get('size') ?? 4))
        .map(({ id, title, summary }) => ({ id, title, summary })),
    ),
  ),
];
