import type { TextStyle } from 'react-native';

import { isEmpty } from '@/core/utils';

import type { ServerTextStyle } from './types';

const PLAIN: ServerTextStyle = { color: '#000000', size: 12, weight: '400' };

/**
 * Turns a text style of the server into one of React Native. What is empty in `override` comes from `base`, or from the
 * app's own style if there is no base.
 */
export function handleStyle(base?: ServerTextStyle | null, override?: ServerTextStyle | null) {
  const chosen = <Key extends keyof ServerTextStyle>(key: Key) =>
    isEmpty(override?.[key]) ? (base ?? PLAIN)[key] : override?.[key];
  const weight = chosen('weight');
  return {
    color: chosen('color'),
    fontSize: chosen('size'),
    fontWeight: (isEmpty(weight) ? '400' : String(weight)) as TextStyle['fontWeight'],
  };
}
