import { Platform, StyleSheet, View, type TextStyle } from 'react-native';

import { TypographyBase } from './Typography';

/** The width of a blank, as a share of the font size. */
const BLANK = 0.22;

type Props = { children: string; textStyle: TextStyle & { fontSize: number } };

/** A centred text whose lines end only between words. */
export function WordWrapText({ children, textStyle }: Props) {
  const style = [styles.text, textStyle];
  // Browsers have the rule from `index.html`.
  if (Platform.OS !== 'android') {
    return (
      <TypographyBase lineBreakStrategyIOS="hangul-word" style={style}>
        {children}
      </TypographyBase>
    );
  }
  // Android breaks Korean after any syllable, so each word is a text of its own.
  return (
    <View accessible aria-label={children} style={[styles.words, { columnGap: BLANK * textStyle.fontSize }]}>
      {children.split(' ').map((word, index) => (
        <TypographyBase key={index} style={style}>
          {word}
        </TypographyBase>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  text: { textAlign: 'center' },
  words: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center' },
});
