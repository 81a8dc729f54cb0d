import type { TextStyle } from 'react-native';

import { isEmpty } from '@/core/utils';

import type { ServerTextStyle } from './types';

const PLAIN: ServerTextStyle = { color: '#000000', size: 12, weight: '400' };

/**
 * Turns a text style of the server into a style of React Native. Fields that are empty in `override` come from `base`.
 * If there is no `base`, they come from the app's own style.
 */
export function handleStyle(base?: ServerTextStyle | null, override?: ServerTextStyle | null) {
  const getField = <Key extends keyof ServerTextStyle>(key: Key) =>
    isEmpty(override?.[key]) ? (base ?? PLAIN)[key] : override?.[key];
  const weight = getField('weight');
  return {
    color: getField('color'),
    fontSize: getField('size'),
    fontWeight: (isEmpty(weight) ? '400' : String(weight)) as TextStyle['fontWeight'],
  };
}
