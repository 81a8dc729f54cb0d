import { answerWithData, createRoute, refuse, type Feature, type ServiceRequest } from '../http';
import { createMemberRoute } from '../members';
import {
  renderAnnouncedDraw,
  renderPastResults,
  renderDrawResult,
  renderRunningDraw,
} from '../pages/draw/pages';
import {
  DRAW_STATUS,
  enterDraw,
  countDrawEntries,
  findDraw,
  nextDraw,
  pastDraws,
  runningDraw,
} from '../points/draws';

const findRequestedDraw = ({ query }: ServiceRequest) => findDraw(query.get('eventId'));

/** The page of a draw. A shared link can be opened at any time, so the page depends on the state of the draw. */
function showDrawPage(request: ServiceRequest) {
  const draw = findRequestedDraw(request) ?? runningDraw;
  if (draw.status === DRAW_STATUS.announced) return renderAnnouncedDraw(request, draw);
  return draw.status === DRAW_STATUS.drawn
    ? renderDrawResult(request, draw)
    : renderRunningDraw(request, draw);
}

export const draws: Feature = [
  createRoute('web', 'GET', 'ads/benefit', showDrawPage),
  createRoute('web', 'GET', 'ads/benefit/notice', (request) => renderAnnouncedDraw(request, nextDraw)),
  createRoute('web', 'GET', 'ads/benefit/result', (request) => {
    const draw = findRequestedDraw(request);
    return renderDrawResult(request, draw?.status === DRAW_STATUS.drawn ? draw : pastDraws[0]!);
  }),
  createRoute('web', 'GET', 'ads/benefit/result/beforeResult', renderPastResults),
  // Sent by the page of a draw. A member who enters the same draw again is counted once.
  createMemberRoute('web', 'POST', 'ads/benefit/:id/entries', (member, request) => {
    const draw = findDraw(request.params.id);
    if (draw?.status !== DRAW_STATUS.running) return refuse(409, '지금은 응모할 수 없는 이벤트예요.');
    enterDraw(request, draw, member);
    return answerWithData<{ entryCount: number }>({ entryCount: countDrawEntries(request, draw) });
  }),
];
