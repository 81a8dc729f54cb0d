import type { ComponentProps } from 'react';

import { Colors } from '@/core/theme';
import { InputWithButton } from '@/ui/inputs/TextInputs';
import { findAdded, toDigits, type Reading } from '@/ui/inputs/useReading';
import { Typography } from '@/ui/text/Typography';

import { CODE_LENGTH, CODE_LIFETIME } from './authenticatePhoneSlice';

type Props = Omit<ComponentProps<typeof InputWithButton>, 'beforeButton' | 'forbidden' | 'ref'> & {
  /** Seconds. */
  timer?: number;
  isShowTimer?: boolean;
};

const formatCountdown = (seconds: number) =>
  `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;

const findCode = (text: string) =>
  text
    .normalize('NFKC')
    .match(/\d+/g)
    ?.find(({ length }) => length === CODE_LENGTH);

/** A whole message may be pasted, also behind what stood there. */
const CODE: Reading = {
  maxLength: CODE_LENGTH,
  keep: toDigits,
  read: (text, before) => findCode(findAdded(text, before)) ?? findCode(text) ?? toDigits(text),
};

/** The field for a code that runs out. It waits for the focus until there is a code to type. */
export function InputWithTimer({ timer = CODE_LIFETIME, isShowTimer = true, inputRef, ...field }: Props) {
  return (
    <InputWithButton
      {...field}
      ref={inputRef}
      reading={CODE}
      isShowClearBtn={false}
      beforeButton={
        isShowTimer && (
          <Typography.L12 role="timer" isBold color={Colors.primary.red_kavrin}>
            {formatCountdown(timer)}
          </Typography.L12>
        )
      }
    />
  );
}
