import { navigateGoBack } from '@/core/navigation/navigation';
import { createRoute } from '@service/http';
import { openEditor, see } from '@test/editorScreens';
import { actAndSettle } from '@test/renderStack';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import { savedEdits } from './savedEdits';

runService({ overrides: [createRoute('main', 'GET', 'v7/community/:type/:id', () => ({ status: 500 }))] });

test('an edit stays saved if the editor opens but its post does not load', async () => {
  signInAs('hong@example.com');
  const kept = { community: { selectedTopicType: 13 } };
  await savedEdits.save(1130, kept);
  await openEditor({ editedId: 1130, editedType: 13 });
  await see('게시글을 불러오지 못했습니다.');
  await actAndSettle(navigateGoBack);
  expect(await savedEdits.read()).toEqual({ 1130: kept });
});
