import { StyleSheet, View } from 'react-native';

import { CarStatusTag } from '@/cars/cards/CarStatusTag';
import type { CarBrand, CarGrade, CarGradeGroup, CarModel, CarModelYear } from '@/cars/types';
import { CAR_STATUS_TYPE } from '@/core/config/constants';
import { getChangedFuelType } from '@/core/format';
import { isEmpty } from '@/core/utils';
import { SelectListItem } from '@/ui/modals/selectSheetParts';

import { ListItemRightText, SelectGroupHeader, SelectListItemText } from './rowParts';

/** Returns a text such as "모델 12개". It is empty if the server has not sent the number. */
const formatCount = (label: string, count?: number | null) => (isEmpty(count) ? '' : `${label} ${count}개`);

type ListProps<Row> = { list: readonly Row[]; handleListPress: (row: Row) => void };

export function CarBrandSelectList({ list, handleListPress }: ListProps<CarBrand>) {
  return list.map((brand) => (
    <SelectListItem key={brand.id_carbrand} handleListClick={() => handleListPress(brand)}>
      <SelectListItemText text={brand.brand} />
      <ListItemRightText text={formatCount('모델', brand.model_count)} />
    </SelectListItem>
  ));
}

export function CarModelSelectList({ list, handleListPress }: ListProps<CarModel>) {
  return list.map((model) => (
    <SelectListItem key={model.id_carmodel} handleListClick={() => handleListPress(model)}>
      <SelectListItemText text={model.name} tags={[model.tag1_name, model.tag2_name, model.tag3_name]} />
      <ListItemRightText text={formatCount('연식', model.model_year_count)} />
    </SelectListItem>
  ));
}

export function CarYearSelectList({ list, handleListPress }: ListProps<CarModelYear>) {
  return list.map((year) => (
    <SelectListItem key={year.id_carmodel_year} handleListClick={() => handleListPress(year)}>
      <SelectListItemText text={year.name ? `${year.name}년식` : ''} />
      <ListItemRightText text={formatCount('등급', year.grade_count)} />
    </SelectListItem>
  ));
}

type GradeListProps = {
  list: readonly CarGradeGroup[];
  handleListPress: (grade: CarGrade) => void;
  /** The title of each group names only the fuel, and no engine size. */
  isElectricCar?: boolean;
  /** Shows the sale state of grades that are not simply on sale. */
  isStatusTag?: boolean;
  /** These grades are grey. A tap on them still calls `handleListPress`. */
  selectedGradeIdList?: readonly number[];
};

/** The rows of the grades, in groups with the same fuel and engine size. */
export function CarGradeSelectList({
  list,
  handleListPress,
  isElectricCar = false,
  isStatusTag = false,
  selectedGradeIdList = [],
}: GradeListProps) {
  /** Electric cars have no engine size. They are also in the list of all cars. */
  const getGroupTitle = ({ fuel_type, engine_size }: CarGradeGroup) =>
    [getChangedFuelType(fuel_type), !isElectricCar && engine_size].filter(Boolean).join(' | ');
  return list.map((group, index) => (
    <View key={index}>
      <SelectGroupHeader>{getGroupTitle(group)}</SelectGroupHeader>
      {group.grades.map((grade) => {
        const isDisabled = selectedGradeIdList.includes(grade.id_cargrade);
        return (
          <SelectListItem
            key={grade.id_cargrade}
            isDisabled={isDisabled}
            handleListClick={() => handleListPress(grade)}
          >
            <SelectListItemText
              text={grade.grade}
              tags={[grade.body_style, grade.capacity && `${grade.capacity}인승`, grade.driving_system]}
              isDisabled={isDisabled}
            />
            {isStatusTag && grade.state !== CAR_STATUS_TYPE.sale && (
              <View style={styles.status}>
                <CarStatusTag statusNum={grade.state} />
              </View>
            )}
          </SelectListItem>
        );
      })}
    </View>
  ));
}

const styles = StyleSheet.create({
  status: { alignSelf: 'flex-start', marginLeft: 24, marginTop: 2 },
});
