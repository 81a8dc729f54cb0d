/*
 * Lays out rows of a profile form, each with a title and a note above its control. Both exported
 * rows go through `FieldRow`, which looks up the texts in `HEADINGS` by the field's name. The rows
 * hold no state: `ProfileChoiceRow` gets its value from the caller, while `GenderRow` leaves
 * reading and writing the form to `GenderSelect`.
 */
import type { ReactNode } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

import { GenderSelect } from './GenderSelect';
import { SelectField } from './SelectField';
import { MarginBottomBlock } from '../form/MarginBlocks';

const RECOMMENDATION_NOTE = '* 차량 추천 시 필요한 정보입니다.';

/**
 * The keys make up the type `Field`, so a new row needs an entry here before its name compiles.
 */
const HEADINGS = {
  birth: { title: '출생 연도', note: '* 만 14세 이상만 가입이 가능합니다.' },
  residence: { title: '거주지역', note: '* 가까운 지역의 할인가 제공을 위해 필요한 정보입니다.' },
  buyCount: { title: '차량 구매 경험', note: RECOMMENDATION_NOTE },
  gender: { title: '성별', note: RECOMMENDATION_NOTE },
} as const;

type Field = keyof typeof HEADINGS;

type FieldRowProps = { field: Field; isBottom?: boolean; children: ReactNode };

/** A field of the profile with its heading. */
function FieldRow({ field, isBottom, children }: FieldRowProps) {
  const { title, note } = HEADINGS[field];
  return (
    <MarginBottomBlock isBottom={isBottom}>
      <View style={styles.heading}>
        <Typography.L12>{title}</Typography.L12>
        <Typography.L10 color={Colors.base.grey600}>{note}</Typography.L10>
      </View>
      {children}
    </MarginBottomBlock>
  );
}

/**
 * Gender is excluded because radio buttons take the place of a picker there.
 */
type ProfileChoiceRowProps = { field: Exclude<Field, 'gender'>; value: string; onPress: () => void };

/** Shows the chosen value of a field. A press calls `onPress`, which opens a picker. */
export function ProfileChoiceRow({ field, value, onPress }: ProfileChoiceRowProps) {
  function openPicker(): void {
    // Close the keyboard first: it may still be open for a text field and would take up space that
    // the picker needs.
    Keyboard.dismiss();
    onPress();
  }

  return (
    <FieldRow field={field}>
      <SelectField
        label={HEADINGS[field].title}
        value={value}
        placeholder="선택해주세요."
        handleClick={openPicker}
      />
    </FieldRow>
  );
}

/** The choice of a gender. It is the last row of a profile form. */
export const GenderRow = () => (
  <FieldRow field="gender" isBottom>
    <GenderSelect />
  </FieldRow>
);

const styles = StyleSheet.create({
  heading: { marginBottom: 8, marginLeft: 3, flexDirection: 'row', alignItems: 'center', columnGap: 6 },
});
