/*
 * Lists the product categories as rows with an icon, a name and a short description, and stores
 * the pressed one before it closes the sheet. The names come from the shared constant, the icons
 * and descriptions from `CATEGORIES`; the category's ID joins the two.
 */
import { StyleSheet } from 'react-native';

import { handleProductCategoryDataSetAction } from '@/cars/selectionListSlice';
import { PRODUCT_CATEGORY_TYPE_NAME } from '@/core/config/constants';
import { useAppDispatch } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import type { IconShape } from '@/ui/icons/iconShapes';
import { reviewShapes } from '@/ui/icons/reviewShapes';
import { Typography } from '@/ui/text/Typography';

import { FittedSheet, sheetRow } from './FittedSheet';

type ProductId = keyof typeof PRODUCT_CATEGORY_TYPE_NAME;

/**
 * The `Record` type makes TypeScript demand an entry for each ID of the shared constant, so a
 * category added there can't be left without an icon. The description is optional: 7 has none, and
 * its text element stays empty.
 */
const CATEGORIES: Record<ProductId, readonly [icon: IconShape, description?: string]> = {
  1: [reviewShapes.ico_interior, '방향제, 매트시트, 수납정리, 안전용품 등'],
  2: [reviewShapes.ico_exterior, '와이퍼, 문콕방지, 보호용품, 캐리어용품 등'],
  3: [reviewShapes.ico_car_wash, '세정제, 카샴푸, 왁스, 광택, 청소용품 등'],
  4: [reviewShapes.ico_management, '엔진오일, 워셔액, 에어컨 필터 등'],
  5: [reviewShapes.ico_product, '충전기, 거치대, 차량용 공청기, 청소기 등'],
  6: [reviewShapes.ico_tire, '타이어, 블랙박스, 썬팅, 유리막, PPF 등'],
  7: [reviewShapes.ico_etc],
};

/** The sheet in which the user chooses the category of a reviewed product. */
export function ProductCategorySheet({ handleClose }: { handleClose: () => void }) {
  const dispatch = useAppDispatch();

  function choose(productId: number, productName: string): void {
    dispatch(handleProductCategoryDataSetAction({ productName, productId }));
    handleClose();
  }

  return (
    <FittedSheet title="카테고리 선택" handleClose={handleClose}>
      {Object.entries(PRODUCT_CATEGORY_TYPE_NAME).map(([key, name]) => {
        // `Object.entries` gives the keys as texts, but the lookup type and the store action use
        // numbers: "3" becomes 3, which selects the car wash icon.
        const id = Number(key) as ProductId;
        const [icon, description] = CATEGORIES[id];
        return (
          <EventButton key={id} style={sheetRow} onPress={() => choose(id, name)}>
            <Icon name={icon} size={34} />
            <Typography.H14>{name}</Typography.H14>
            <Typography.P12 color={Colors.base.grey500} style={styles.description}>
              {description}
            </Typography.P12>
          </EventButton>
        );
      })}
    </FittedSheet>
  );
}

const styles = StyleSheet.create({ description: { flex: 1 } });
