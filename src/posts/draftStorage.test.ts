import { storage } from '@/core/state/storage';
import { store } from '@/shell/store';
import { signInAs } from '@test/signInAs';
import { untilState } from '@test/untilState';

test('a stored comment that is no JSON is skipped, and comments of other members are not restored', async () => {
  const kept = {
    '1/7 new': '{"text":',
    '1/8 new': '{"text":"a","photo":null}',
    '1/9 new': '{"text":"남은 글"}',
  };
  for (const [place, text] of Object.entries({ ...kept, '12/9 new': '{"text":"남의 글"}' }))
    await storage.setItem(`draft/comment/${place}`, text);
  signInAs('hong@example.com');
  await untilState(({ communityDetail }) => Object.keys(communityDetail.commentDrafts).length > 0);
  expect(store.getState().communityDetail.commentDrafts).toEqual({ '9 new': { text: '남은 글' } });
});
