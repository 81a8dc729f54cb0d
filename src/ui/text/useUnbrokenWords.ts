import type { TextProps } from 'react-native';

/** Changes nothing: iOS and browsers have a setting for line breaks between words. Only Android needs a workaround. */
export const useUnbrokenWords = (props: TextProps): TextProps => props;
