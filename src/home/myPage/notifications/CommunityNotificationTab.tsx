import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { COMMUNITY_TOPIC_TYPE_NAME } from '@/core/config/constants';
import { navigate } from '@/core/navigation/navigation';
import { COMMUNITY_DETAIL } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { PageNavigator } from '@/ui/lists/PageNavigator';
import { Typography } from '@/ui/text/Typography';

import { CommunityNotificationRow, isAboutPost } from './CommunityNotificationRow';
import { NotificationsLoadingOrFailure, type NotificationTabProps } from './notificationTabParts';
import { FROM_MY_PAGE, logNotificationClick } from '../myPageEvents';
import {
  isCommunityNotification,
  useFetchCommunityNotification,
  useMutateCommunityNotificationRead,
} from '../myPageQueries';
import type { CommunityNotification } from '../types';

/** The list of notifications about the community, with buttons to open other pages of the list. */
export function CommunityNotificationTab({ stickyHeight, onScrollToTop }: NotificationTabProps) {
  const [page, setPage] = useState(1);
  const { data, ...query } = useFetchCommunityNotification(page);
  const markRead = useMutateCommunityNotificationRead(page);

  /** Marks the notification as read, and shows what it is about: a post, or the member's new level. */
  function openNotification(notification: CommunityNotification): void {
    const { type, type_name: notificationKind } = notification;
    logNotificationClick('커뮤니티 알림 리스트');
    const isUnread = notification.opend === 0;
    if (isUnread) markRead(notification.id_notification);
    if (isAboutPost(notificationKind)) {
      const typeName = COMMUNITY_TOPIC_TYPE_NAME[type];
      navigate(COMMUNITY_DETAIL, { type, contentId: notification.id_contents, typeName, ...FROM_MY_PAGE });
    }
    // The profile at the top of the screen shows the new level.
    if (notificationKind === 'levelup') onScrollToTop(0);
  }

  function showPage(next: number): void {
    onScrollToTop(stickyHeight);
    setPage(next);
  }

  if (!isCommunityNotification(data)) return <NotificationsLoadingOrFailure query={query} />;
  if (!data.info?.length) {
    return (
      <Typography.P14 color={Colors.base.grey500} style={styles.empty}>
        커뮤니티 활동이 없습니다.
      </Typography.P14>
    );
  }
  return (
    <>
      {data.info.map((item) => (
        <CommunityNotificationRow
          key={item.id_notification}
          title={item.title}
          subTitle={item.subtitle}
          postDate={item.created}
          tagName={item.tag}
          tagType={item.type_name}
          opend={item.opend}
          rewardPoint={item.point}
          onCommunityPostPress={() => openNotification(item)}
        />
      ))}
      <PageNavigator totalItem={data.total_count} currentPage={data.current_page} movePagination={showPage} />
    </>
  );
}

const styles = StyleSheet.create({ empty: { height: 300, marginTop: 42, textAlign: 'center' } });
