import type { ComponentProps } from 'react';

import { Colors } from '@/core/theme';
import { cleanVerificationCode } from '@/ui/inputs/cleanText';
import { InputWithButton } from '@/ui/inputs/TextInputs';
import { Typography } from '@/ui/text/Typography';

import { PHONE_CODE_LIFETIME_SECONDS } from './authenticatePhoneSlice';

type Props = Omit<ComponentProps<typeof InputWithButton>, 'beforeButton' | 'forbidden' | 'ref'> & {
  /** The remaining time in seconds. */
  timer?: number;
  isShowTimer?: boolean;
};

const formatCountdown = (seconds: number) =>
  `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;

/** A text field for an SMS code, with a countdown until the code expires. */
export function InputWithTimer({
  timer = PHONE_CODE_LIFETIME_SECONDS,
  isShowTimer = true,
  inputRef,
  ...field
}: Props) {
  return (
    <InputWithButton
      {...field}
      // Don't pass this as `inputRef`: the field would be focused when it appears, before there is a code to type.
      ref={inputRef}
      clean={cleanVerificationCode}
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
