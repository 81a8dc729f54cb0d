/*
 * Offers the exterior or interior colours of a car as radio rows and writes the name of the
 * pressed one to the matching field of the post. Both exported sheets turn the colours in the
 * store into rows and pass them to `ColorSheet`, which reads the field, marks the current choice
 * and closes after a press.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import type { CarColor } from '@/posts/editorState';
import { CheckBox } from '@/ui/inputs/CheckBox';
import { Typography } from '@/ui/text/Typography';

import { FittedSheet, sheetRow } from './FittedSheet';
import { useTextField } from '../fields/postFields';

const ANY_COLOR = '전체';

type Props = { handleClose: () => void };
/** A colour that the user can choose. The choice "any colour" has no `paint`. */
type Row = { name: string; paint?: string };

const useCarColors = () => useAppSelector(({ community }) => community.carColorData);

/**
 * A value that isn't an array gives no rows instead of an error. R 255, G 0 and B 16 become
 * "rgb(255, 0, 16)".
 */
const toRows = (colors?: CarColor[]): Row[] =>
  (Array.isArray(colors) ? colors : []).map(({ name, R, G, B }) => ({
    name,
    paint: `rgb(${R}, ${G}, ${B})`,
  }));

export const ExteriorColorSheet = (props: Props) => (
  <ColorSheet {...props} title="외장 색상" field="exteriorColor" rows={toRows(useCarColors().exterior)} />
);

/**
 * Only the interior has the row for any colour. It comes first and, as it has no `paint`, shows a
 * question mark in its swatch.
 */
export const InteriorColorSheet = (props: Props) => (
  <ColorSheet
    {...props}
    title="내장 색상"
    field="interiorColor"
    rows={[{ name: ANY_COLOR }, ...toRows(useCarColors().interior)]}
  />
);

type SheetProps = Props & { title: string; field: 'exteriorColor' | 'interiorColor'; rows: Row[] };

/** The sheet in which the user chooses a colour of the car. */
function ColorSheet({ title, field, rows, handleClose }: SheetProps) {
  const { target, value: chosenName, handleChange } = useTextField(field);

  function choose(value: string): void {
    handleChange({ target, value });
    handleClose();
  }

  return (
    <FittedSheet title={title} handleClose={handleClose}>
      {rows.map(({ name, paint }, index) => {
        // The field stores the colour's name, so the name also decides which row is marked.
        const isChosen = name === chosenName;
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

/**
 * `1a` is the alpha part of a hex colour: 26 of 255, about 10% opacity. Appending it needs
 * `red_kavrin` to be a six-digit hex colour.
 */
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
