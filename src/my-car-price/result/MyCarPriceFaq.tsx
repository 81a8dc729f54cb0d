/*
 * Renders a fixed list of questions and answers below one heading. Each answer is stored in three
 * parts, so that the middle one can be bold without any markup in the strings. The parts are
 * nested in one text element and therefore wrap as a single paragraph.
 */
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

/** The key phrase of an answer is shown in bold. */
type Entry = { question: string; answer: [before: string, keyPhrase: string, after: string] };

/**
 * The parts are joined without a separator, so a space belongs inside the strings, as at the end
 * of "내역을 ". An answer that starts with its key phrase has an empty first part. The question
 * serves as the React key and must be unique.
 */
const ENTRIES: Entry[] = [
  {
    question: '시세는 어떻게 만들어지나요?',
    answer: [
      '전국 중고차 매매조합에 등록된 매물과 실제 거래 내역을 ',
      '머신러닝으로 분석',
      '하여 산출합니다.',
    ],
  },
  {
    question: '내 차량의 시세 확인은 왜 필요한가요?',
    answer: [
      '',
      '내 차를 팔 때 받을 수 있는 금액',
      '을 미리 알 수 있고, 자동차 담보 대출의 한도에도 영향을 주기 때문입니다.',
    ],
  },
  {
    question: '왜 내 차의 현재시세는 중고차 시장가격보다 낮을까요?',
    answer: [
      '현재시세는 ',
      '내 차를 중고차 시장이나 딜러에게 팔 때 받는 가격',
      '입니다. 딜러의 판매 가격은 여기에 수리 비용과 판매 수수료를 더한 금액입니다.',
    ],
  },
  {
    question: '잔존가치는 무엇을 의미하나요?',
    answer: ['', '신차 가격 대비 현재 중고차 가격의 비율', '입니다. 차를 오래 탈수록 잔존가치는 낮아집니다.'],
  },
];

/** Questions about the prices, with their answers. */
export function MyCarPriceFaq() {
  // The "Q. " is written as a string in braces, because JSX would drop the space at the end of the
  // line.
  return (
    <View style={styles.section}>
      <Typography.H18 role="heading" style={styles.heading}>
        자주 묻는 질문
      </Typography.H18>
      {ENTRIES.map(({ question, answer: [before, keyPhrase, after] }) => (
        <View key={question}>
          <View style={styles.questionRow}>
            <Typography.D14 isBold color={Colors.primary.red_kavrin}>
              {'Q. '}
            </Typography.D14>
            <Typography.D14 isBold style={styles.question}>
              {question}
            </Typography.D14>
          </View>
          <View style={styles.answer}>
            <Typography.P13 color={Colors.base.grey800}>
              {before}
              <Typography.P13 isBold color={Colors.base.grey800}>
                {keyPhrase}
              </Typography.P13>
              {after}
            </Typography.P13>
          </View>
        </View>
      ))}
    </View>
  );
}

/**
 * `flex: 1` gives the question the rest of the row, so a long one wraps beside the "Q." and not
 * below it.
 */
const styles = StyleSheet.create({
  section: { paddingTop: 36, paddingBottom: 30, paddingHorizontal: 20 },
  heading: { marginBottom: 2 },
  questionRow: { flexDirection: 'row', paddingTop: 20, paddingBottom: 10 },
  question: { flex: 1 },
  answer: { padding: 16, borderRadius: 4, backgroundColor: Colors.base.grey100 },
});
