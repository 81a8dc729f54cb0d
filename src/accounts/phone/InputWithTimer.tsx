import type { ComponentProps } from 'react';

import { Colors } from '@/core/theme';
import { InputWithButton } from '@/ui/inputs/TextInputs';
import { Typography } from '@/ui/text/Typography';

import { CODE_LENGTH, CODE_LIFETIME } from './authenticatePhoneSlice';

type Props = Omit<ComponentProps<typeof InputWithButton>, 'beforeButton' | 'forbidden' | 'ref'> & {
  /** Seconds. */
  timer?: number;
  isShowTimer?: boolean;
};

const formatCountdown = (seconds: number) =>
  `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;

/** What a field holds after a change. Behind what stood there, a code or its whole message may have been pasted. */
function readCode(text: string, before: string): string {
  const plain = text.normalize('NFKC');
  const pasted = plain.startsWith(before) ? plain.slice(before.length) : plain;
  const code = pasted.match(/\d+/g)?.find(({ length }) => length === CODE_LENGTH);
  if (code) return code;
  const digits = plain.replace(/\D/g, '');
  // A full field takes no more, in its middle either.
  return digits.length > CODE_LENGTH && before.length === CODE_LENGTH ? before : digits.slice(0, CODE_LENGTH);
}

/** The field for a code that runs out. It waits for the focus until there is a code to type. */
export function InputWithTimer({
  timer = CODE_LIFETIME,
  isShowTimer = true,
  inputRef,
  value = '',
  onChangeText,
  ...field
}: Props) {
  return (
    <InputWithButton
      {...field}
      ref={inputRef}
      value={value}
      onChangeText={(text) => onChangeText?.(readCode(text, value))}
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
