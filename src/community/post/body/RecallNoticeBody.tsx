import { StyleSheet, View } from 'react-native';

import { addComma } from '@/core/format';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { Typography } from '@/ui/text/Typography';

import { Block } from './blocks';
import type { BodyProps } from './boxes';

type Props = BodyProps & { handleRecallViewMoreClick: () => void };

/** The body of a post that informs the owners of a recalled car. */
export function RecallNoticeBody({ post, handleRecallViewMoreClick }: Props) {
  const lines = [
    '안녕하세요. 카브린 리콜 알리미 입니다.',
    `${post.text_1 ?? ''}이 발생했습니다.`,
    `이번에는 "${post.text_2 ?? ''}" 이네요`,
    '오너 분들은 대상 차량을 확인해주세요.',
    `점검은 ${post.text_3 ?? ''} 부터 가능합니다.`,
  ];
  return (
    <Block>
      {lines.map((line) => (
        <Typography.D14 key={line}>{line}</Typography.D14>
      ))}
      <View style={styles.box}>
        <View style={styles.summary}>
          <Typography.H14>리콜</Typography.H14>
          <Typography.P12 color={Colors.base.grey800}>{post.recall_info}</Typography.P12>
        </View>
        <View style={styles.bar}>
          <Typography.H14 style={styles.quantity}>
            {`리콜 대상 차량은 총 ${addComma(post.target_quantity)}대 입니다.`}
          </Typography.H14>
          <EventButton hitSlop={hitSlop10} style={styles.button} onPress={handleRecallViewMoreClick}>
            <Typography.L12 color={Colors.base.white}>알아보기</Typography.L12>
          </EventButton>
        </View>
      </View>
    </Block>
  );
}

const styles = StyleSheet.create({
  box: {
    marginTop: 16,
    borderWidth: 1,
    borderColor: Colors.base.grey300,
    borderRadius: 4,
    overflow: 'hidden',
  },
  summary: { alignItems: 'center', gap: 8, padding: 16 },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    height: 46,
    paddingHorizontal: 12,
    backgroundColor: Colors.base.grey100,
  },
  quantity: { flex: 1 },
  button: {
    width: 58,
    height: 26,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 2,
    backgroundColor: Colors.base.black,
  },
});
