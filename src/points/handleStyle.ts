import type { TextStyle } from 'react-native';

import { isEmpty } from '@/core/utils';

import type { ServerTextStyle } from './types';

const APP_STYLE: ServerTextStyle = { color: '#000000', size: 12, weight: '400' };

/** Turns a text style of the server into a style of React Native. A field of `override` replaces that of `base`. */
export function handleStyle(base?: ServerTextStyle | null, override?: ServerTextStyle | null) {
  const fallback = base ?? APP_STYLE;
  const getField = <Key extends keyof ServerTextStyle>(key: Key) =>
    isEmpty(override?.[key]) ? fallback[key] : override?.[key];
  const weight = getField('weight');
  return {
    color: getField('color'),
    fontSize: getField('size'),
    fontWeight: (isEmpty(weight) ? '400' : String(weight)) as TextStyle['fontWeight'],
  };
}
