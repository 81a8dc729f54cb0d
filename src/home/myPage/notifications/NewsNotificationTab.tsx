import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { PageNavigator } from '@/ui/lists/PageNavigator';

import { getNewsKind } from './newsKinds';
import { NewsNotificationRow } from './NewsNotificationRow';
import { NotificationsLoadingOrFailure, type NotificationTabProps } from './notificationTabParts';
import { NOTIFICATIONS_PER_PAGE } from '../myPageApi';
import { logNotificationClick } from '../myPageEvents';
import {
  isSystemNotification,
  useFetchSystemNotification,
  useMutateNotificationRead,
} from '../myPageQueries';
import type { SystemNotification } from '../types';

/** The list of news notifications, with buttons to open other pages of the list. */
export function NewsNotificationTab({ stickyHeight, onScrollToTop }: NotificationTabProps) {
  const [page, setPage] = useState(1);
  const { data, ...query } = useFetchSystemNotification(page);
  const markRead = useMutateNotificationRead(page);

  /** Marks the notification as read, and opens what it is about. Some kinds of news open nothing. */
  function openNews(notification: SystemNotification): void {
    logNotificationClick('소식 & 공지 리스트');
    const isUnread = notification.is_read === 0;
    if (isUnread) markRead(notification.id_noti);
    getNewsKind(notification.noti_type).open?.(notification.noti_info);
  }

  function showPage(next: number): void {
    onScrollToTop(stickyHeight);
    setPage(next);
  }

  if (!isSystemNotification(data)) return <NotificationsLoadingOrFailure query={query} />;
  return (
    <>
      {data.infos?.map((item) => (
        <NewsNotificationRow
          key={item.id_noti}
          tagType={item.noti_type}
          tags={item.noti_info?.item_tag}
          title={item.noti_info?.title}
          subTitle={item.noti_info?.car_name}
          toggleList={item.noti_info?.infos}
          createdDate={item.created}
          opend={item.is_read}
          onPostPress={() => openNews(item)}
        />
      ))}
      <View style={styles.pages}>
        <PageNavigator
          totalItem={data.total_count}
          currentPage={data.current_page}
          itemPerPage={NOTIFICATIONS_PER_PAGE}
          movePagination={showPage}
        />
      </View>
    </>
  );
}

const styles = StyleSheet.create({ pages: { marginHorizontal: 14 } });
