import { USER_CONTENTS, V7_1 } from '@/core/api/apiPaths';
import { createDeviceMark, PossibleDuplicateError } from '@/core/api/sending';
import { answerWithData, createRoute } from '@service/http';
import { runService } from '@test/service';
import { settled } from '@test/settled';
import { signInAs } from '@test/signInAs';

import { ownPostTracker, sendPost } from './sendPost';

const REVIEW = 14;
const OLD_POST = { type: REVIEW, id_contents: 1, title: '전의 글' };

let ownPosts: object[] = [];
runService({
  overrides: [
    createRoute('main', 'GET', `${V7_1}/${USER_CONTENTS}`, () => answerWithData({ infos: ownPosts })),
    createRoute('main', 'POST', `v7/community/${REVIEW}`, () => ({ isCutOff: true })),
  ],
});

const describeEnd = (sent: ReturnType<typeof sendPost>): Promise<string> =>
  sent.then(
    ({ id_contents }) => `published: ${id_contents}`,
    (failure: Error) =>
      failure instanceof PossibleDuplicateError ? `asks about ${failure.found?.id_contents}` : failure.name,
  );

test.each([
  ['the same title, it was published', '새 글', '새 글 ', ['published: 2', 'UnknownEnd']],
  ['no title, it proves nothing', '새 글', null, ['UnknownEnd', 'asks about undefined']],
  ['a malformed title, it proves nothing', '새 글', { a: 1 }, ['UnknownEnd', 'asks about undefined']],
  [
    'the topic of a review without a title, the user decides',
    undefined,
    null,
    ['UnknownEnd', 'asks about 2'],
  ],
])('if the answer is lost, and the newest post has %s', async (name, requestedTitle, title, ends) => {
  signInAs('hong@example.com');
  ownPosts = [OLD_POST];
  ownPostTracker.refresh();
  await settled();

  ownPosts = [{ type: REVIEW, id_contents: 2, title }, OLD_POST];
  const send = () => sendPost({ type: REVIEW, body: { title: requestedTitle } }, createDeviceMark(name));
  expect([await describeEnd(send()), await describeEnd(send())]).toEqual(ends);
});
