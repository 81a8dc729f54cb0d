/*
 * Shows the chosen brand in a select box and opens a sheet for choosing another one. Each choice
 * goes through `chooseBrand`, which updates the debounced local value and closes the sheet, and
 * the debounced hook passes the value on to the post in the store. The post keeps the brand's
 * name, not its ID.
 */
import { ScrollView, StyleSheet } from 'react-native';

import { useFetchBrand } from '@/cars/brands/brandQueries';
import { BrandTypeSections } from '@/cars/brands/BrandTypeSections';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { handleInputValueChangeAction } from '@/posts/editorSlice';
import { useDebouncedState } from '@/posts/inputs/useDebouncedState';
import { EventButton } from '@/ui/buttons/EventButton';
import { BottomPopup } from '@/ui/modals/BottomPopup';
import { HomeIndicatorSpace } from '@/ui/modals/HomeIndicatorSpace';
import { Typography } from '@/ui/text/Typography';

import { SelectBox } from '../fields/SelectBox';
import { useSheet } from '../fields/useSheet';

/**
 * This text is stored as the brand. As it is not empty, it satisfies the header's check for a
 * required brand, while an empty string does not.
 */
const NO_BRAND = '브랜드없음';

/** The row in which the user chooses the brand of the car. */
export function BrandRow() {
  const dispatch = useAppDispatch();
  const brands = useFetchBrand();
  const storedBrand = useAppSelector(({ community }) => community.inputData.brand);
  const storeBrand = (value: string) => dispatch(handleInputValueChangeAction({ target: 'brand', value }));
  // Fills the second argument of `useDebouncedState`, so that the stored brand can be passed as
  // the third.
  const defaultDelay = undefined;
  const [brand, setBrand] = useDebouncedState(storeBrand, defaultDelay, storedBrand);
  const sheet = useSheet();
  // The stored text means "no brand". The user reads "other brand" instead.
  const brandLabel = brand === NO_BRAND ? '기타 브랜드' : brand;

  // The default applies when the argument is undefined, so a missing name clears the brand.
  function chooseBrand(name = ''): void {
    setBrand(name);
    sheet.close();
  }

  // The sections report an ID, so look up the name among the loaded brands. If no brand has this
  // ID, `chooseBrand` receives undefined and clears the choice.
  function chooseBrandById(id: number): void {
    const chosenBrand = brands.find(({ id_carbrand }) => id_carbrand === id);
    chooseBrand(chosenBrand?.brand);
  }

  return (
    <>
      <SelectBox
        title="브랜드"
        text={brandLabel}
        placeholder="브랜드를 선택해주세요"
        btnName="브랜드 선택"
        removeSize={18}
        handleClick={sheet.open}
        handleRemove={() => chooseBrand('')}
      />
      <BottomPopup {...sheet.modalProps} popupHeight="50%" accessibilityLabel="브랜드 선택">
        <>
          <ScrollView contentContainerStyle={styles.sheet}>
            <BrandTypeSections onBrandButtonPress={chooseBrandById} />
            <EventButton style={styles.other} onPress={() => chooseBrand(NO_BRAND)}>
              <Typography.P14 isUnderline color={Colors.base.grey600}>
                그 외 기타 브랜드
              </Typography.P14>
            </EventButton>
            <HomeIndicatorSpace />
          </ScrollView>
        </>
      </BottomPopup>
    </>
  );
}

const styles = StyleSheet.create({
  sheet: { paddingVertical: 24 },
  other: { alignSelf: 'center', padding: 10 },
});
