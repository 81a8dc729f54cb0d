import { Pressable, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import type { InputChange } from '@/posts/editorSlice';
import type { CarColor, CarColors, EditorInputs } from '@/posts/editorState';
import { CheckBox } from '@/ui/inputs/CheckBox';
import { Typography } from '@/ui/text/Typography';

import { FittedSheet, sheetRow } from './FittedSheet';

const ANY_COLOR = '전체';

type Props = {
  inputData: EditorInputs;
  carColorData: CarColors;
  handlePress: (change: InputChange) => void;
  handleClose: () => void;
};

const toRows = (colors?: CarColor[]): Row[] =>
  (Array.isArray(colors) ? colors : []).map(({ name, R, G, B }) => ({
    name,
    paint: `rgb(${R}, ${G}, ${B})`,
  }));

export const ExteriorColorSheet = (props: Props) => (
  <ColorSheet
    {...props}
    title="외장 색상"
    target="exteriorColor"
    rows={toRows(props.carColorData.exterior)}
  />
);

export const InteriorColorSheet = (props: Props) => (
  <ColorSheet
    {...props}
    title="내장 색상"
    target="interiorColor"
    rows={[{ name: ANY_COLOR }, ...toRows(props.carColorData.interior)]}
  />
);

type Row = { name: string; paint?: string };
type SheetProps = Props & { title: string; target: 'exteriorColor' | 'interiorColor'; rows: Row[] };

function ColorSheet({ title, target, rows, inputData, handlePress, handleClose }: SheetProps) {
  function choose(value: string): void {
    handlePress({ target, value });
    handleClose();
  }

  return (
    <FittedSheet title={title} handleClose={handleClose}>
      {rows.map(({ name, paint }, index) => {
        const isChosen = name === inputData[target];
        return (
          <Pressable
            key={index}
            role="radio"
            aria-label={name}
            aria-checked={isChosen}
            style={[sheetRow, isChosen && styles.chosen]}
            onPress={() => choose(name)}
          >
            <CheckBox isChecked={isChosen} />
            <View style={[styles.swatch, { backgroundColor: paint }]}>
              {!paint && <Typography.L14 color={Colors.base.grey500}>?</Typography.L14>}
            </View>
            <Typography.H14 color={isChosen ? Colors.primary.red_kavrin : undefined} style={styles.name}>
              {name}
            </Typography.H14>
          </Pressable>
        );
      })}
    </FittedSheet>
  );
}

const styles = StyleSheet.create({
  chosen: { backgroundColor: `${Colors.primary.red_kavrin}1a` },
  swatch: {
    width: 40,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: Colors.base.grey300,
    borderRadius: 2,
  },
  name: { flexShrink: 1 },
});
