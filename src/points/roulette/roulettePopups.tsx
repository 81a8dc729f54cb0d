import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import miniRouletteAnimation from '@/Assets/Clips/mini_roulette.json';
import { addComma } from '@/core/format';
import { Colors } from '@/core/theme';
import { AnimationClip } from '@/platform/animationClip';
import { CheckBox } from '@/ui/inputs/CheckBox';
import { useScreenSize } from '@/ui/layout/useScreenSize';
import { Popup } from '@/ui/overlays/Popup';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import { Accent } from '../Accent';
import { CheckRow } from '../CheckRow';
import { isReminderOn, useIsReminderOn } from './attendanceQueries';
import { PLAY_COST, type Win } from './playOutcome';
import { getRoulettePictureSource } from './roulettePictureSource';

/** The state of a checkbox in a popup. It is stored outside of the popup, by the function that opens it. */
type CheckBoxState = { parentState: boolean; setParentState: (isChecked: boolean) => void };

/** A checkbox in a popup. It copies `parentState`, because a popup is not rendered again when that changes. */
function PopupCheckBox({ text, parentState, setParentState }: CheckBoxState & { text: string }) {
  const [isChecked, setIsChecked] = useState(parentState);

  function change(isNowChecked: boolean): void {
    setIsChecked(isNowChecked);
    setParentState(isNowChecked);
  }

  return (
    <CheckRow isChecked={isChecked} onChange={change}>
      <CheckBox isChecked={isChecked} text={text} textColor={Colors.base.grey700} />
    </CheckRow>
  );
}

/** The content of the popup that asks whether to pay for a play. */
export const RouletteConfirmContent = (checkBox: CheckBoxState) => (
  <View style={styles.content}>
    <View style={styles.wheel}>
      <AnimationClip clip={miniRouletteAnimation} width={102} autoPlay />
    </View>
    <Typography.P16 isBold style={styles.question}>
      <Accent>{PLAY_COST} 포인트</Accent>
      {'를\n 사용하여 룰렛을 1회 돌리기'}
    </Typography.P16>
    <PopupCheckBox {...checkBox} text="오늘만 안내 없이 룰렛 돌리기" />
  </View>
);

type PriceOptions = {
  isTicked: boolean;
  onTick: (isTicked: boolean) => void;
  /** Runs before `onPlay`. */
  onClose: () => void;
  onPlay: () => void;
};

/** Asks whether the user wants to pay points for a play. A checkbox offers to skip this question for today. */
export const showPricePopup = ({ isTicked, onTick, onClose, onPlay }: PriceOptions) =>
  Popup.show({
    contents: () => <RouletteConfirmContent parentState={isTicked} setParentState={onTick} />,
    leftButtonTitle: '취소',
    rightButtonTitle: '돌리기',
    rightButtonPressed: onPlay,
    callbackWithPopupClose: onClose,
  });

/** A picture above the win popup. It is as wide as the screen, and so wider than the popup. */
function FanfarePicture({ isBoost }: { isBoost: boolean }) {
  const { width } = useScreenSize();
  return (
    <CachedImage
      source={getRoulettePictureSource('fanfare.png')}
      resizeMode="contain"
      style={{ width, height: 107, top: isBoost ? -80 : -60 }}
    />
  );
}

type WinProps = Omit<Win, 'isBoost'> & CheckBoxState & { isShowCheck: boolean };

/** The prize and the new balance. With `isShowCheck`, also the checkbox for the daily reminder. */
export const RouletteWinContent = ({ point, myCurrentPoint, isShowCheck, ...checkBox }: WinProps) => (
  <View style={styles.content}>
    <CachedImage source={getRoulettePictureSource('chipx1.png')} style={styles.chip} />
    <Typography.H32 color={Colors.primary.red_kavrin}>{`${point} P`}</Typography.H32>
    <Typography.H20>당첨!</Typography.H20>
    <View style={styles.balance}>
      {myCurrentPoint !== undefined && myCurrentPoint >= 0 && (
        <Typography.L14
          color={Colors.base.grey700}
        >{`내 포인트 : ${addComma(myCurrentPoint)} P`}</Typography.L14>
      )}
    </View>
    {isShowCheck && <PopupCheckBox {...checkBox} text="매일 10시마다 카브린가 알려드릴게요!" />}
  </View>
);

/** Hides the checkbox for the daily reminder when the reminder is on. That can also happen while the popup is open. */
const WinPopupContent = (props: Omit<WinProps, 'isShowCheck'>) => (
  <RouletteWinContent {...props} isShowCheck={!useIsReminderOn()} />
);

type WinOptions = { switchReminderOn: () => void; onClose: () => void };

/** Shows the prize. If the daily reminder is off, a checkbox in the popup offers to switch it on. */
export function showWinPopup(win: Win, { switchReminderOn, onClose }: WinOptions): void {
  let isReminderTicked = true; // The checkbox is ticked from the start.
  Popup.show({
    decoration: <FanfarePicture isBoost={win.isBoost} />,
    contents: () => (
      <WinPopupContent
        {...win}
        parentState={isReminderTicked}
        setParentState={(isTicked) => {
          isReminderTicked = isTicked;
        }}
      />
    ),
    rightButtonTitle: win.isBoost ? '다음 10일 출석 때 또 만나요!' : '확인',
    rightButtonPressed: () => {
      if (isReminderTicked && !isReminderOn()) switchReminderOn();
    },
    callbackWithPopupClose: onClose,
  });
}

const styles = StyleSheet.create({
  content: { alignItems: 'center', paddingTop: 12, paddingBottom: 10 },
  wheel: { width: 106, height: 126, alignItems: 'center' },
  question: { marginTop: 14, marginBottom: 4, textAlign: 'center' },
  chip: { width: 138, height: 138, marginBottom: 6 },
  balance: { marginTop: 12, marginBottom: 10 },
});
