import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { convertNumToKrw } from '@/core/format';
import { navigate } from '@/core/navigation/navigation';
import { CAR_DETAIL, COMMUNITY_DETAIL } from '@/core/navigation/routeNames';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { TagChip } from '@/ui/cards/TagChip';
import { Typography } from '@/ui/text/Typography';

import { calcDiscountBaseOnLastMonth } from './discountChange';
import { FROM_MY_PAGE } from '../myPageEvents';
import type { DiscountNoti, NewCarNoti, RelatedArticleNoti } from '../types';

export const openCarDetail = (id: number | undefined) => navigate(CAR_DETAIL, { id, ...FROM_MY_PAGE });

// The lists that a press on a news notification shows below it: new cars, changed discounts, or posts.

export const ToggleWrapper = ({ children }: { children: ReactNode }) => (
  <View style={styles.wrapper}>{children}</View>
);

type ItemProps = { position: number; onPress: () => void; children: ReactNode };

const ToggleItem = ({ position, onPress, children }: ItemProps) => (
  <EventButton activeOpacity={1} style={[styles.item, position > 0 && styles.following]} onPress={onPress}>
    {children}
  </EventButton>
);

export const NewCarNotiList = ({ toggleList }: { toggleList: NewCarNoti[] }) =>
  toggleList.map(({ id_cargrade, car_name, price }, position) => (
    <ToggleItem key={position} position={position} onPress={() => openCarDetail(id_cargrade)}>
      <Typography.P13>{car_name}</Typography.P13>
      {typeof price === 'number' && (
        <Typography.P12 isBold color={Colors.primary.red_kavrin}>
          {`${convertNumToKrw(price)}만원`}
        </Typography.P12>
      )}
    </ToggleItem>
  ));

/** Cars whose discount has changed since last month. */
export const DiscountNotiList = ({ toggleList }: { toggleList: DiscountNoti[] }) =>
  toggleList.map((car, position) => {
    // Show the discount for instalments. If the car has none, show the discount for cash.
    const { info, color } = car.discount_installment_jasa
      ? calcDiscountBaseOnLastMonth(car.discount_installment_jasa, car.discount_installment_jasa_change)
      : calcDiscountBaseOnLastMonth(car.discount_cash, car.discount_cash_change);
    return (
      <ToggleItem key={position} position={position} onPress={() => openCarDetail(car.id_cargrade)}>
        <Typography.P13>{car.car_name}</Typography.P13>
        <Typography.P12 isBold color={color}>
          {info}
        </Typography.P12>
      </ToggleItem>
    );
  });

const TOPIC_TAGS: Record<number, ReactNode> = {
  [COMMUNITY_TOPIC_TYPE.freeTopic]: <TagChip isBold tagName="자유주제" theme="grey" />,
  [COMMUNITY_TOPIC_TYPE.purchasingQuestion]: <TagChip isBold tagName="구매고민" theme="darkGrey" />,
};

export const RelatedArticleNotiList = ({ toggleList }: { toggleList: RelatedArticleNoti[] }) =>
  toggleList.map(({ id_contents, type, title }, position) => (
    <ToggleItem
      key={position}
      position={position}
      onPress={() => navigate(COMMUNITY_DETAIL, { type, contentId: id_contents, ...FROM_MY_PAGE })}
    >
      <View style={styles.article}>
        {TOPIC_TAGS[type]}
        <Typography.P13 style={styles.articleTitle}>{title}</Typography.P13>
      </View>
    </ToggleItem>
  ));

const styles = StyleSheet.create({
  wrapper: {
    marginTop: 4,
    marginHorizontal: 30,
    marginBottom: 20,
    paddingHorizontal: 14,
    borderRadius: 4,
    backgroundColor: Colors.base.grey100,
  },
  item: { gap: 2, paddingVertical: 12 },
  following: { borderTopWidth: 1, borderTopColor: Colors.base.grey250 },
  article: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  articleTitle: { flex: 1 },
});
