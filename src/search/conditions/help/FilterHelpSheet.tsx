/*
 * Draws the content of a help dialog: a title, then whichever parts of `help` are present, then
 * one confirm button. Everything comes in through the props and no state is kept, so the owner of
 * `handleClose` decides when the dialog disappears. The sentence and the body style descriptions
 * pass through `renderRichText`, while notes and terms are plain strings.
 */
import { Image, StyleSheet, Text, View } from 'react-native';

import { Colors, FontFamily } from '@/core/theme';
import { ModalBody, ModalTitle, OneButtonBar } from '@/ui/modals/ModalBlocks';
import { Typography } from '@/ui/text/Typography';

import type { FilterHelp, RichText } from './helpTexts';

/** The space between a term and its meaning, in points. */
const TERM_GAP = 13;

type Props = { title: string; help: FilterHelp; handleClose: () => void };

/** The content of the dialog that explains a condition. `useHeadingWithHelp` opens the dialog. */
export function FilterHelpSheet({ title, help, handleClose }: Props) {
  // An empty array still counts as present and would draw an empty block, so a part that isn't
  // needed must be left undefined. Note lines, terms and body style names also serve as React keys
  // and must not repeat within their list.
  const { sentence, note, terms, bodyStyles, isCompact } = help;
  const Line = isCompact ? Typography.P10 : Typography.P12;
  return (
    <>
      <ModalTitle title={title} />
      <ModalBody>
        <View style={styles.parts}>
          {sentence && <Typography.P12 style={styles.regular}>{renderRichText(sentence)}</Typography.P12>}
          {note && (
            <View style={styles.note}>
              {note.map((line) => (
                <Typography.P10 key={line} color={Colors.base.grey600}>
                  {line}
                </Typography.P10>
              ))}
            </View>
          )}
          {terms && (
            <View style={!isCompact && styles.parts}>
              {terms.map(([term, meaning]) => (
                <View key={term} style={styles.term}>
                  <Line isBold style={[styles.termName, { width: (isCompact ? 35 : 50) + TERM_GAP }]}>
                    {term}
                  </Line>
                  <Line style={[styles.regular, styles.remainingWidth]}>{meaning}</Line>
                </View>
              ))}
            </View>
          )}
          {bodyStyles && (
            <View style={styles.bodyStyles}>
              {bodyStyles.map(({ name, description, picture }) => (
                <View key={name} style={styles.bodyStyle}>
                  <View style={styles.remainingWidth}>
                    <Line isBold>{name}</Line>
                    <Typography.P10 style={[styles.regular, styles.description]}>
                      {renderRichText(description)}
                    </Typography.P10>
                  </View>
                  <Image alt="" source={picture} resizeMode="contain" style={styles.picture} />
                </View>
              ))}
            </View>
          )}
        </View>
      </ModalBody>
      <OneButtonBar text="확인" oneBtnColor="#EFEFEF" oneTextColor="#000" handlePress={handleClose} />
    </>
  );
}

/**
 * Plain pieces are returned as bare strings, which React Native accepts only inside a text
 * component, so call this within one. The bold text is the key, so the same bold piece must not
 * occur twice in one text.
 */
const renderRichText = (pieces: RichText) =>
  pieces.map((piece) =>
    typeof piece === 'string' ? (
      piece
    ) : (
      <Text key={piece.bold} style={styles.bold}>
        {piece.bold}
      </Text>
    ),
  );

/**
 * The width of a term includes its padding: 50 + 13 = 63 points, or 35 + 13 = 48 when compact, of
 * which 4 are padding.
 */
const styles = StyleSheet.create({
  parts: { gap: 16 },
  regular: { fontFamily: FontFamily.regular },
  bold: { fontFamily: FontFamily.bold },
  note: { marginTop: 2 },
  term: { flexDirection: 'row' },
  // A long term may use most of `TERM_GAP`. Otherwise it would break in the middle of a word.
  termName: { paddingRight: 4 },
  remainingWidth: { flex: 1 },
  bodyStyles: { gap: 30 },
  bodyStyle: { flexDirection: 'row', alignItems: 'center', gap: 18 },
  description: { marginTop: 6 },
  picture: { width: 87, height: 39.6 },
});
