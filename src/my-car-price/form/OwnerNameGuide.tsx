/*
 * Renders static advice on the owner's name: the exact spelling, cars with joint owners, and what
 * to do if a leasing or rental company's name is still refused. Two small text components give the
 * lines and the questions their look, and a picture shows where the name stands on the
 * registration certificate.
 */
import { Image, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

/** Explains how to enter a company's name so that it matches the official vehicle register. */
export function OwnerNameGuide() {
  return (
    <View style={styles.guide}>
      <Line>· 국토부 전산 소유자명과 일치해야해요.</Line>
      <Line>· (주), 주식회사 단어까지 알맞게 입력해주세요.</Line>
      <Question>공동명의 차량인가요?</Question>
      <Line>
        공동명의는 대표자 한 분의 성함만 적어 주시면 됩니다. 등록증 상 앞에 적힌 분을 기준으로 적어 주시되
        조회가 되지 않을 경우, 등록증 소유자명을 그대로 입력해주세요.
      </Line>
      <Image
        source={require('@/Assets/Images/Estimate/my_car_price_owner_guide.png')}
        resizeMode="contain"
        accessibilityLabel="자동차등록증의 소유자 칸"
        style={styles.picture}
      />
      <Question>계속해서 리스/렌트사명이 틀린다면?</Question>
      <Line>
        국토부 조회 시스템 문제는 바로 확인이 어려워요. 카브린 카카오톡 문의로 [자동차등록증 사진]을
        보내주시면, 영업일 기준 24시간 이내로 안내드릴게요.
      </Line>
    </View>
  );
}

/**
 * The children must be one string. JSX joins text that spans several source lines with single
 * spaces, so the long answers above still qualify.
 */
const Line = ({ children }: { children: string }) => (
  <Typography.P12 color={Colors.base.grey800}>{children}</Typography.P12>
);

const Question = ({ children }: { children: string }) => (
  <Typography.P13 isBold style={styles.question}>
    {children}
  </Typography.P13>
);

/**
 * The picture has a fixed height, and "contain" fits it in whole, without cropping, on screens of
 * different widths.
 */
const styles = StyleSheet.create({
  guide: { paddingTop: 6, paddingBottom: 22 },
  question: { marginTop: 18, marginBottom: 4 },
  picture: { width: '100%', height: 56, marginTop: 20 },
});
