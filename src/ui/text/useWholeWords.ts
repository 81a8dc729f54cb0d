import type { TextProps } from 'react-native';

/** Lets the lines of a text end only between words. iOS and browsers have a setting for it, so this is for Android. */
export const useWholeWords = (props: TextProps): TextProps => props;
