/*
 * Shows the notices of the forum in the route, one page at a time. The forum id selects the board
 * settings: the screen uses their title and view events, and the list uses them for the write
 * button and the tap events. The list owns the page number, fetches that page and hands the query
 * to `QueryPagedList`. Pressing a notice opens its detail screen.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { airbridgeEvent, type EventDescriptor } from '@/core/analytics/eventLog';
import { AUTH_TYPE, COMMUNITY_TOPIC_TYPE, KAVRIN_ADMIN_ID, VIEW_TYPE } from '@/core/config/constants';
import { navigate } from '@/core/navigation/navigation';
import { openEditor } from '@/core/navigation/openEditor';
import { COMMUNITY_DETAIL, COMMUNITY_WRITE } from '@/core/navigation/routeNames';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppSelector, type RootState } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { FORUM_ID } from '@/posts/forums';
import { PostCard } from '@/posts/lists/PostCard';
import type { PostListQueryName } from '@/posts/postChange';
import { fetchNotice } from '@/posts/postListApi';
import type { IdParam } from '@/posts/types';
import { sendEvents } from '@/ui/buttons/EventButton';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';

import { QueryPagedList } from './QueryPagedList';

/**
 * A missing optional field switches its feature off: no events are logged, or nobody gets the
 * write button.
 */
type BoardSettings = {
  title: string;
  viewEvents?: EventDescriptor[];
  tapEvents?: EventDescriptor[];
  /** True for users who can write notices here. Only they see the write button. */
  isWriter?: (session: RootState['auth']) => boolean;
};

const PARTNER_SCREEN = 'comm_topic_ridarazadi';

/** Returns what differs between the boards: the screen's title, the analytics events, and who can write notices. */
function getBoardSettings(forumId: IdParam, from?: string): BoardSettings {
  // This must come before the switch. `Number(undefined)` is `NaN`, which matches no case, so the
  // screen would get the title of the default branch.
  if (forumId === undefined) return { title: '공지' };
  // The id may arrive as text, and `switch` compares strictly. So '1' first becomes 1 and then
  // selects the board for all users.
  switch (Number(forumId)) {
    case FORUM_ID.FORUM_OF_ALL:
      return {
        title: '카브린 공지',
        viewEvents: [airbridgeEvent('view_notice_list', { action: '공지 리스트', screen: 'comm', from })],
        tapEvents: [airbridgeEvent('notice_recent_click', { action: '공지글 클릭', screen: 'comm', from })],
        // This compares one member's id and not a role, so other admins don't get the write
        // button.
        isWriter: ({ userId }) => userId === KAVRIN_ADMIN_ID.NOTICE,
      };
    case FORUM_ID.PARTNER:
      return {
        title: 'zerur 공지',
        viewEvents: [
          airbridgeEvent('view_ridarazadi_notice_list', {
            action: 'zerur 공지 리스트',
            screen: PARTNER_SCREEN,
          }),
        ],
        tapEvents: [
          airbridgeEvent('ridarazadi_notice_list_click', {
            action: 'zerur 공지글 클릭',
            screen: PARTNER_SCREEN,
          }),
        ],
        isWriter: ({ auth }) => auth === AUTH_TYPE.EXPERT,
      };
    default:
      return { title: 'zerur 공지' };
  }
}

/** The notices of one board: the board for all users, or the partner's board. */
export default function NoticeListScreen() {
  const { forumId, from } = useRouteParams<'Notice'>();
  const board = getBoardSettings(forumId, from);

  const logView = useEffectEvent(() => sendEvents(board.viewEvents));
  // `board` is a new object at each render, so as a dependency it would log a view every time. The
  // effect event reads the latest `board`, but only a change of `forumId` logs again.
  useEffect(() => logView(), [forumId]);

  // The key mounts a new list for another forum. So `page` starts at 1 again, and
  // `keepPreviousData` can't show the old board's rows under the new title.
  return (
    <View style={styles.screen}>
      <ScreenHeader title={board.title} isBorderBottom />
      <NoticeList key={forumId} forumId={forumId} board={board} />
    </View>
  );
}

/** One page of notices, with links to the other pages. */
function NoticeList({ forumId, board }: { forumId: IdParam; board: BoardSettings }) {
  const isWriter = useAppSelector(({ auth }) => board.isWriter?.(auth));
  const [page, setPage] = useState(1);
  // Each page of each forum has its own cache entry. While page 2 loads for the first time,
  // `keepPreviousData` leaves the rows of page 1 in `query.data`. `satisfies` makes the compiler
  // reject a name that isn't a `PostListQueryName`.
  const query = useQuery({
    queryKey: ['noticeList' satisfies PostListQueryName, page, { forumId }],
    queryFn: () => fetchNotice({ forum_id: forumId, view_type: VIEW_TYPE.LIST, page }),
    placeholderData: keepPreviousData,
  });
  return (
    <QueryPagedList
      query={query}
      page={page}
      onChangePage={setPage}
      // "down" is a button that only scrolls to the top. Writers also get the button for a new notice.
      floatingButtonMode={isWriter ? undefined : 'down'}
      onPressWriteButton={() => openEditor(COMMUNITY_WRITE, { forumId, type: COMMUNITY_TOPIC_TYPE.noti })}
      renderItem={(item) => (
        <PostCard
          item={item}
          isNoticeList
          isNicknameVisible={false}
          isForumNameVisible={false}
          isTagVisible={false}
          listClickEvents={board.tapEvents}
          onPressItem={() =>
            navigate(COMMUNITY_DETAIL, {
              type: item.type,
              contentId: item.id_contents,
              from: 'kavrin_notice',
            })
          }
        />
      )}
    />
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Colors.base.white } });
