/*
 * Warns that the user's input will be deleted by a change of topic or a switch to car tags or car
 * comparison. The three exported dialogs differ only in the first line and the text of the right
 * button; `InputLossConfirm` draws them all. Nothing is deleted here: the caller acts in the two
 * press handlers.
 */
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { ConfirmButtonBar } from '@/ui/modals/ModalBlocks';
import { useModalTitleId } from '@/ui/modals/ModalLayer';
import { Typography } from '@/ui/text/Typography';

type Props = { handleLeftPress: () => void; handleRightPress: () => void };

export const TopicChangeConfirm = (props: Props) => (
  <InputLossConfirm {...props} cause="다른 토픽을 선택하면" rightText="확인" />
);

export const CarTagSwitchConfirm = (props: Props) => (
  <InputLossConfirm {...props} cause="다른 기능을 선택하면" rightText="차량태그하기" />
);

export const CarComparisonSwitchConfirm = (props: Props) => (
  <InputLossConfirm {...props} cause="다른 기능을 선택하면" rightText="차량비교하기" />
);

/** Asks if the user's input may be deleted. `cause` is the beginning of the text, such as "If you change the topic". */
function InputLossConfirm({ cause, ...buttons }: Props & { cause: string; rightText: string }) {
  // `buttons` holds both press handlers and `rightText`; only the cancel text is fixed.
  return (
    <View>
      <View nativeID={useModalTitleId()} style={styles.lines}>
        <Typography.P16 isBold>{cause}</Typography.P16>
        <Typography.P16 isBold>입력하신 내용이 삭제됩니다.</Typography.P16>
      </View>
      <ConfirmButtonBar {...buttons} leftText="취소" />
    </View>
  );
}

const styles = StyleSheet.create({
  lines: { height: 130, alignItems: 'center', justifyContent: 'center', backgroundColor: Colors.base.white },
});
