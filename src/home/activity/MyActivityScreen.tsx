import { useEffect, useEffectEvent } from 'react';
import { StyleSheet } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { logAction } from '@/core/analytics/logAction';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { TopTabView } from '@/ui/tabs/TopTabView';
import { useTabIndex } from '@/ui/tabs/useTabIndex';

import { MyCommentsTab, MyContentsTab, MyLikesTab } from './activityTabs';
import { useFetchMyData } from '../myPage/myPageQueries';

export const MY_CONTENTS_INDEX = 0;
export const MY_COMMENTS_INDEX = 1;
export const MY_LIKES_INDEX = 2;

/**
 * The tabs from left to right. `countField` is the field of the member's profile with the number of items in the
 * tab.
 */
const TABS = [
  { key: 'contents', name: '작성글', countField: 'write_count', Page: MyContentsTab },
  { key: 'comments', name: '작성 댓글', countField: 'comment_count', Page: MyCommentsTab },
  { key: 'likes', name: '좋아요한 글', countField: 'like_count', Page: MyLikesTab },
] as const;

/** The member's posts and comments, and the posts that the member likes, with a tab for each. */
export default function MyActivityScreen() {
  const { index: firstIndex = MY_CONTENTS_INDEX, from } = useRouteParams<'MyActivity'>();
  const [index, setIndex] = useTabIndex(firstIndex, TABS.length);
  const { data: profile } = useFetchMyData(useAppSelector((state) => state.auth.userId));

  const reportView = useEffectEvent(() => sendLogEvent({ braze: 'view_myactivity' }, { braze: { from } }));
  useEffect(() => reportView(), []);

  function selectTab(next: number): void {
    logAction('myactivity_tab_click', `${TABS[next]?.name} 탭`);
    setIndex(next);
  }

  const routes = TABS.map((tab) => {
    const itemCount = profile[tab.countField] ?? '-';
    return { ...tab, title: `${tab.name}\n${itemCount}` };
  });
  return (
    <TopTabView
      routes={routes}
      fontSize="small"
      tabHeight={58}
      noBorder={false}
      currentIndex={index}
      onIndexChange={selectTab}
      renderScene={({ route: { Page } }) => <Page />}
      style={styles.screen}
    />
  );
}

const styles = StyleSheet.create({ screen: { backgroundColor: Colors.base.white } });
