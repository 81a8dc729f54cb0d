import { useState } from 'react';

import { logAction } from '@/core/analytics/logAction';
import { openLogin } from '@/core/navigation/navigation';
import { openEditor } from '@/core/navigation/openEditor';
import { COMMUNITY_WRITE } from '@/core/navigation/routeNames';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { useAppSelector } from '@/core/state/store';
import { FloatingWriteButton } from '@/posts/lists/FloatingWriteButton';

import { getEditorParams, isTabWithSeveralTopics, canWriteInTab } from './communityTabs';
import { WriteTopicChooser, WriteTopicSheet } from './WriteTopicSheet';

type Props = {
  isHidden: boolean;
  tabLabel: string;
  /** With "up", the button opens the editor. With "down", it scrolls to the top. See `FloatingWriteButton`. */
  direction: 'up' | 'down';
  onPressScrollTop: () => void;
};

/** The floating button above the front page. It opens the editor with the topic of the open tab. */
export function FrontPageWriteButton({ isHidden, tabLabel, direction, onPressScrollTop }: Props) {
  const isLoggedIn = useIsLoggedIn();
  const authority = useAppSelector(({ auth }) => auth.auth);
  const [isSheetShown, setSheetShown] = useState(false);
  const closeSheet = () => setSheetShown(false);

  function write(): void {
    if (!isLoggedIn) openLogin({ from: 'comm' });
    else if (isTabWithSeveralTopics(tabLabel)) setSheetShown(true);
    else openEditor(COMMUNITY_WRITE, getEditorParams(tabLabel, authority));
    logAction('community_write_click', '글작성 버튼', { screen: 'comm' });
  }

  return (
    <>
      {!isHidden && (
        <FloatingWriteButton
          // Users who can't write in this tab only get the button that scrolls to the top.
          direction={canWriteInTab(tabLabel, authority) ? direction : 'down'}
          onPressWriteButton={write}
          onPressScrollTop={onPressScrollTop}
        />
      )}
      <WriteTopicSheet isShow={isSheetShown} handleClose={closeSheet}>
        <WriteTopicChooser handleClose={closeSheet} />
      </WriteTopicSheet>
    </>
  );
}
