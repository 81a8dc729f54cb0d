/*
 * Checks the screen that compares two cars: its texts on the risk in a parking lot, its
 * animations, and the post that a question turns into. Animations are recognised by their length,
 * by counting the frames passed to the native animation module.
 */
import assert from 'node:assert/strict';

import type { Phone } from './driver/phone';
import { WORD_JOINER } from './driver/queries';
import { walk, walkOnAndroid } from './driver/walk';
import { textOf } from './fakes/views';

function textsAfter(phone: Phone, title: string): string[] {
  const texts = phone.texts();
  // If the title is missing, indexOf gives -1 and just the last text is returned. The tests wait
  // for the title first.
  return texts.slice(texts.indexOf(title));
}

/**
 * Counts the animations with this duration in milliseconds. The app passes them to the system as a list of frames, 60
 * for each second.
 */
const countAnimations = (phone: Phone, duration: number) =>
  ['NativeAnimatedModule', 'NativeAnimatedTurboModule']
    .flatMap((module) => phone.calls(module, 'startAnimatingNode'))
    .filter(([, , config]) => {
      const { frames } = config as { frames?: number[] };
      // Both the first and the last frame are included: 600 ms makes 36 steps and so 37 frames,
      // 200 ms makes 13. Calls without frames do not count.
      return frames?.length === (duration * 60) / 1000 + 1;
    }).length;

walk('the comparison shows the risk that a door hits the next car in a parking lot', async (launch) => {
  const phone = await launch({ link: 'kavrin://car-match/1029/1089' });
  await phone.see('문콕 위험도');
  assert.deepEqual(
    textsAfter(phone, '문콕 위험도').filter((text) => /주차장$|^문콕확률|하차$|필요$/.test(text)),
    [
      ...['신형 주차장', '문콕확률 낮음', '여유있게 하차', '문콕확률 보통', '조심스럽게 하차'],
      ...[
        '구형 주차장',
        '문콕확률 높음',
        '문을 잡고 먼지 묻으며 하차',
        '문콕확률 높음',
        '남다른 주차 실력 필요',
      ],
    ],
  );
  await phone.wait(1000);
  assert.deepEqual([countAnimations(phone, 600), countAnimations(phone, 500)], [4, 0]);
});

walk('two grades of one model share a drawing, which is animated only once', async (launch) => {
  const phone = await launch({ link: 'kavrin://car-match/1001/1002' });
  await phone.see('같은 모델의 차량으로 차체의 전폭이 동일합니다.');
  await phone.see('하차 쉬움');
  await phone.see('하차 주의');
  await phone.wait(5000);
  await phone.goToBackground();
  // One hour passes in the background. The animations have finished by then and must not start
  // again on return, which the counts below would reveal.
  await phone.wait(3_600_000);
  await phone.comeToFront();
  await phone.wait(1000);
  // The circles and the bubbles of both parking spaces move once. So do both doors, and both switches of the size
  // drawing, which take equally long.
  assert.deepEqual(
    [600, 500, 200].map((duration) => countAnimations(phone, duration)),
    [2, 2, 4],
  );
});

walk('a question about the two cars becomes a post', async (launch) => {
  const phone = await launch({ link: 'kavrin://car-match/1029/1666', member: 'hong@example.com' });
  await phone.see('보험사 확인 필요');
  assert.equal(phone.shows('문콕 위험도'), false);
  await phone.tap('오너들에게 물어보기');
  await phone.type('예산', '3억');
  await phone.tap('물어보기');
  await phone.sent('community/12', 'POST');
  await phone.seeNo('구매고민 글 작성');
  await phone.see('그랜저 vs 우루스');
});

walkOnAndroid('a long row title only breaks between words', async (launch) => {
  const phone = await launch({ link: 'kavrin://car-match/1029/1089' });
  await phone.see('어댑티브 크루즈 컨트롤');
  // Joiners between the letters of a word forbid a break there, so the plain spaces remain as the
  // places where a line can end.
  const title = ['어댑티브', '크루즈', '컨트롤'].map((word) => [...word].join(WORD_JOINER)).join(' ');
  assert.ok(phone.findAll('어댑티브 크루즈 컨트롤').some((view) => textOf(view) === title));
});
