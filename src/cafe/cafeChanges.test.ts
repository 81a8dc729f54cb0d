import { answerWithData, createRoute, refuse, type ServiceReply } from '@service/http';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import { closeCafe } from './cafeChanges';

import '@/shell/store';

const CAFE = 115;
let answer: ServiceReply;
let cafeAfterwards: ServiceReply;

const service = runService({
  overrides: [
    createRoute('main', 'DELETE', `v7.1/forums/${CAFE}`, () => answer),
    createRoute('main', 'GET', `v7.1/forums/${CAFE}`, () => cafeAfterwards),
  ],
});

const GONE = refuse(404, '카페를 찾을 수 없습니다.');
const WAITING = answerWithData({ id: CAFE, forum_state: 3 });

test.each([
  ['the time of the deletion', answerWithData({ deleted_dt: '2027-01-02T00:00:00Z' }), WAITING, true],
  ['no time of the deletion', answerWithData({ deleted_dt: null }), GONE, false],
  ['no content, and the cafe is gone', { status: 204 }, GONE, true],
  ['no data, and the cafe is still there', { body: {} }, WAITING, false],
  ['null, and the cafe fails to load', answerWithData(null), refuse(500, '오류'), false],
])('a cafe is closed once if the server answers with %s', async (_, reply, cafe, isDeleted) => {
  signInAs('hong@example.com');
  [answer, cafeAfterwards] = [reply, cafe];
  service.current.requests.length = 0;
  expect(await closeCafe(CAFE)).toBe(isDeleted);
  expect(service.current.requests.filter(({ method }) => method === 'DELETE')).toHaveLength(1);
});
