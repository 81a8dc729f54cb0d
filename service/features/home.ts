import type { fetchEstimateAggregation } from '@/cars/totals/consultingCount';
import type { fetchEvents } from '@/home/recommendApi';

import eventData from '../data/events.json';
import finance from '../data/finance.json';
import { ok, on, type Feature, type ServiceRequest } from '../http';
import { memberOf } from '../members';
import { pictureUrl, thumbnailUrl } from '../pictures/urls';
import { hasTakenPart } from '../points/draws';

function eventsFor(request: ServiceRequest) {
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

export const home: Feature = [
  on('main', 'GET', 'v7.1/estimate/aggregation/requests', () =>
    ok<typeof fetchEstimateAggregation>({
      estimate_request_total_count: finance.rules.estimateRequestTotal,
      buy_request_total_count: finance.rules.buyRequestTotal,
    }),
  ),
  on('main', 'GET', 'v7.1/events', (request) => ok<typeof fetchEvents>(eventsFor(request))),
];
