/*
 * Checks `shareComparison` from the car IDs to the share dialog and the analytics event, both of
 * which are replaced by spies.
 */
import '@/shell/store';

import { settings } from '@/core/config/settings';
import { airbridge } from '@/platform/airbridge';
import * as share from '@/ui/share/share';
import { runService } from '@test/service';

import { shareComparison } from './CarMatchHeader';

runService();

const onShare = jest.spyOn(share, 'onShare').mockResolvedValue(undefined as never);
const sendEvent = jest.spyOn(airbridge, 'sendEvent').mockReturnValue();

// Clears the recorded calls but keeps the mocked return values, so the empty call lists expected
// below don't contain calls of an earlier test.
beforeEach(() => jest.clearAllMocks());

test('a comparison is shared with the names of both cars', async () => {
  await shareComparison({ firstCompareId: 1029, secondCompareId: 1361 }, () => true);
  expect(onShare).toHaveBeenCalledWith({
    contentType: 'car-match',
    url: `${settings.mobileWeb.pro}/car-match/1029/1361`,
    title:
      '크기부터 옵션까지 VS 차량 비교\n\n현대 그랜저 2.5 프리미엄\nVS\nBMW 5시리즈 520i M 스포츠 패키지\n',
  });
  expect(sendEvent).toHaveBeenCalledWith('vs_car_result_click', expect.anything());
});

// Each row fails one condition only: the first has a focused screen but no pair, the second uses
// the readable car 1029 but has lost the focus.
test.each([
  ['that cannot be read', 8, true],
  ['whose reader has left before the answer', 1029, false],
])('a comparison %s is neither shared nor logged', async (_, firstCompareId, isInFront) => {
  await shareComparison({ firstCompareId, secondCompareId: 1361 }, () => isInFront);
  expect([onShare, sendEvent].map(({ mock }) => mock.calls)).toEqual([[], []]);
});
