import { Platform, StyleSheet, View, type TextStyle } from 'react-native';

import { TypographyBase } from './Typography';

/** The width of a blank, as a share of the font size. */
const BLANK = 0.22;

type Props = { children: string; textStyle: TextStyle & { fontSize: number } };

/** A text whose lines end only between words. */
export function WordWrapText({ children, textStyle }: Props) {
  // Browsers have the rule from `index.html`.
  if (Platform.OS !== 'android') {
    return (
      <TypographyBase lineBreakStrategyIOS="hangul-word" style={textStyle}>
        {children}
      </TypographyBase>
    );
  }
  // Android breaks Korean after any syllable, so each word is a text of its own.
  const isCentred = textStyle.textAlign === 'center';
  const gap = { columnGap: BLANK * textStyle.fontSize };
  return (
    <View accessible aria-label={children} style={[styles.words, gap, isCentred && styles.centred]}>
      {children.split(' ').map((word, index) => (
        <TypographyBase key={index} style={textStyle}>
          {word}
        </TypographyBase>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  words: { flexDirection: 'row', flexWrap: 'wrap' },
  centred: { justifyContent: 'center' },
});
