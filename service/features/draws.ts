import { ok, on, refuse, type Feature, type ServiceRequest } from '../http';
import { onMember } from '../members';
import { noticePage, pastResultsPage, resultPage, runningPage } from '../pages/draw/pages';
import {
  DRAW_STATUS,
  enterDraw,
  entryCountOf,
  findDraw,
  nextDraw,
  pastDraws,
  runningDraw,
} from '../points/draws';

const askedDraw = ({ query }: ServiceRequest) => findDraw(query.get('eventId'));

/** A shared link may be opened before its draw has begun, or long after its end. */
function drawPage(request: ServiceRequest) {
  const draw = askedDraw(request) ?? runningDraw;
  if (draw.status === DRAW_STATUS.announced) return noticePage(request, draw);
  return draw.status === DRAW_STATUS.drawn ? resultPage(request, draw) : runningPage(request, draw);
}

export const draws: Feature = [
  on('web', 'GET', 'ads/benefit', drawPage),
  on('web', 'GET', 'ads/benefit/notice', (request) => noticePage(request, nextDraw)),
  on('web', 'GET', 'ads/benefit/result', (request) => {
    const draw = askedDraw(request);
    return resultPage(request, draw?.status === DRAW_STATUS.drawn ? draw : pastDraws[0]!);
  }),
  on('web', 'GET', 'ads/benefit/result/beforeResult', pastResultsPage),
  // The page's own request. A member is entered once, however often it comes.
  onMember('web', 'POST', 'ads/benefit/:id/entries', (member, request) => {
    const draw = findDraw(request.params.id);
    if (draw?.status !== DRAW_STATUS.running) return refuse(409, '지금은 응모할 수 없는 이벤트예요.');
    enterDraw(request, draw, member);
    return ok<{ entryCount: number }>({ entryCount: entryCountOf(request, draw) });
  }),
];
