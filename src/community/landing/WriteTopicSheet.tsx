/*
 * Lets the user pick the topic of a new post and then opens the editor with it. The sheet is only
 * a frame with a backdrop, a close button and a scrolling area, and the chooser supplies the rows
 * as its children. Neither holds the open state: the parent passes `isShow` to the sheet and the
 * same `handleClose` to both. A press on a row first navigates and then calls `handleClose`.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { airbridgeEvent } from '@/core/analytics/eventLog';
import { COMMUNITY_TOPIC_TYPE, COMMUNITY_TOPIC_TYPE_NAME } from '@/core/config/constants';
import { getHost } from '@/core/config/environment';
import { navigate } from '@/core/navigation/navigation';
import { openEditor } from '@/core/navigation/openEditor';
import { COMMUNITY_WRITE, WEB } from '@/core/navigation/routeNames';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop20 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { HomeIndicatorSpace } from '@/ui/modals/HomeIndicatorSpace';
import { ModalLayer } from '@/ui/modals/ModalLayer';
import { NavigationBarSpace } from '@/ui/modals/NavigationBarSpace';
import { Typography } from '@/ui/text/Typography';

import { getDefaultForumId } from './communityTabs';

/**
 * The rows appear in this order, and the type is also the React key, so each type may stand here
 * only once. `as const` keeps every entry a pair, so `type` is a number below and not `string |
 * number`.
 */
const TOPICS = [
  [COMMUNITY_TOPIC_TYPE.freeTopic, '자유주제 작성'],
  [COMMUNITY_TOPIC_TYPE.purchasingQuestion, '구매고민 작성'],
  [COMMUNITY_TOPIC_TYPE.ownerReview, '오너의 리뷰 작성'],
  [COMMUNITY_TOPIC_TYPE.testDriveReview, '시승 후기 작성'],
  [COMMUNITY_TOPIC_TYPE.showroomReview, '전시장 후기 작성'],
  [COMMUNITY_TOPIC_TYPE.productReview, '용품/시공 후기 작성'],
] as const;

/**
 * Both the text of the last row and the `action` of its analytics event, so a new wording also
 * changes the logged value.
 */
const COMPLAINT = '고객 불편 접수';

/**
 * All rows log the same event name, so only `action` tells them apart.
 */
const createTopicClickEvents = (action: string) => [
  airbridgeEvent('comunity_floating_topic_select_click', { action, screen: 'comm' }),
];

type SheetProps = { isShow: boolean; handleClose: () => void; children: ReactNode };

/** The sheet in which the user chooses the topic of a new post. Put a `WriteTopicChooser` into it. */
export const WriteTopicSheet = ({ isShow, handleClose, children }: SheetProps) => (
  <ModalLayer isShow={isShow} opacity={0.8} onBackdropPress={handleClose} accessibilityLabel="글 주제 선택">
    <EventButton aria-label="닫기" hitSlop={hitSlop20} style={styles.close} onPress={handleClose}>
      <Icon name="close" color={Colors.base.white} />
    </EventButton>
    <ScrollView bounces={false} style={styles.sheet}>
      {children}
      <HomeIndicatorSpace />
    </ScrollView>
    <NavigationBarSpace />
  </ModalLayer>
);

/** The list of topics for a new post. The last row opens the customer service instead. */
export function WriteTopicChooser({ handleClose }: { handleClose: () => void }) {
  const authority = useAppSelector(({ auth }) => auth.auth);

  function write(type: number): void {
    // An expert's post goes to the partner's board. For everyone else, also when `authority` is
    // null or undefined, it goes to the board for all users.
    openEditor(COMMUNITY_WRITE, { forumId: getDefaultForumId(authority), type, from: 'community' });
    // Opening the editor doesn't change the parent's open state, so without this call `isShow`
    // would stay true behind the editor.
    handleClose();
  }

  function openCustomerService(): void {
    navigate(WEB, { title: '고객센터', url: `${getHost()}/customer-service`, from: 'mypage' });
    handleClose();
  }

  return (
    <>
      {TOPICS.map(([type, text]) => (
        <EventButton
          key={type}
          activeOpacity={1}
          events={createTopicClickEvents(`${COMMUNITY_TOPIC_TYPE_NAME[type]} 작성`)}
          style={styles.row}
          onPress={() => write(type)}
        >
          <Typography.L14 isBold>{text}</Typography.L14>
          {type === COMMUNITY_TOPIC_TYPE.ownerReview && <OwnerBadges />}
        </EventButton>
      ))}
      <EventButton
        activeOpacity={1}
        events={createTopicClickEvents(COMPLAINT)}
        style={[styles.row, styles.complaint]}
        onPress={openCustomerService}
      >
        <Typography.L14 isBold color={Colors.base.grey600}>
          {COMPLAINT}
        </Typography.L14>
      </EventButton>
    </>
  );
}

/** Shown beside the topic "owner review", because its author gets one of these badges. */
const OwnerBadges = () => (
  <View style={styles.badges}>
    <Icon name="owner_badge" size={14} />
    <Icon name="owner_badge_real" size={14} />
    <Icon name="owner_badge_hot" size={14} />
    <Typography.L10 isBold color={Colors.base.grey900} style={styles.badgeText}>
      오너뱃지
    </Typography.L10>
  </View>
);

/**
 * `flexGrow: 0` replaces the default of 1 in `ScrollView`, so the sheet grows no higher than its
 * content. Six topics and the complaint row, each at least 52 high, need at least 7 × 52 = 364.
 */
const styles = StyleSheet.create({
  close: { alignSelf: 'center', margin: 20 },
  sheet: {
    flexGrow: 0,
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
    backgroundColor: Colors.base.white,
  },
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: 52,
    borderBottomWidth: 1,
    borderBottomColor: Colors.base.grey200,
  },
  complaint: { backgroundColor: Colors.base.grey150 },
  badges: {
    flexDirection: 'row',
    alignItems: 'center',
    marginLeft: 8,
    paddingVertical: 3,
    paddingHorizontal: 6,
    borderRadius: 10,
    backgroundColor: Colors.base.grey100,
  },
  badgeText: { marginLeft: 3 },
});
