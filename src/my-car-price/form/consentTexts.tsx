/*
 * Holds the wording of the three consents that the links open. Each text returns a fragment, so
 * its paragraphs and tables become direct children of the sheet's scroll content, which sets the
 * gaps between them. The tables take their content as label and value pairs.
 */
import { StyleSheet } from 'react-native';

import { Colors } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

import { ConsentTable } from './ConsentTable';

const Paragraph = ({ children }: { children: string }) => (
  <Typography.P13 color={Colors.base.grey800}>{children}</Typography.P13>
);

const Note = ({ children }: { children: string }) => (
  <Typography.P11 color={Colors.base.grey600}>{children}</Typography.P11>
);

/**
 * Shared by the first two consents. The third states the consequence of a refusal in its opening
 * paragraph instead.
 */
const CLOSING =
  '위 동의는 내 차 시세 조회에 반드시 필요하므로, 동의하지 않으면 이 서비스를 이용할 수 없습니다. 동의한 뒤에도 언제든지 고객센터를 통하여 동의를 철회할 수 있습니다.';

export const PrivacyConsentText = () => (
  <>
    <Paragraph>
      카브린은 회원님의 차량 시세를 알려 드리기 위하여 「개인정보 보호법」 등 관련 법령에 따라 아래와 같이
      개인정보를 수집·이용하고자 하며, 이에 대한 동의를 받습니다.
    </Paragraph>
    <ConsentTable
      columns={[
        ['소속', '카브린'],
        ['수집·이용목적', '내 차 시세 조회 서비스 제공'],
        ['보유 및 이용기간', '서비스 종료 또는 회원 탈퇴 후 3개월까지'],
        ['수집·이용 항목', '성명, 차량번호, 차량 시세, 차량 제원 정보'],
      ]}
    />
    <Note>
      * 관련 법령: 「개인정보 보호법」 제15조와 제22조, 「신용정보의 이용 및 보호에 관한 법률」 제15조
    </Note>
    <Paragraph>{CLOSING}</Paragraph>
  </>
);

/**
 * Differs from the privacy consent in that it names the recipients. Both companies stand in one
 * cell, because the table has a single row of values.
 */
export const ThirdPartyConsentText = () => (
  <>
    <Paragraph>
      카브린은 회원님의 차량 시세를 조회하기 위하여 「개인정보 보호법」 등 관련 법령에 따라 아래와 같이
      개인정보를 제3자에게 제공하고자 하며, 이에 대한 동의를 받습니다.
    </Paragraph>
    <ConsentTable
      columns={[
        ['소속', '카브린'],
        ['제공받는자', '현대캐피탈 주식회사, 주식회사 씨엘엠앤에스'],
        ['제공받는자의 이용 목적', '차량 시세 조회 및 제공'],
        ['제공받는자의 보유 및 이용기간', '이용 목적을 달성할 때까지'],
        ['제공 항목', '성명, 차량번호'],
      ]}
    />
    <Note>
      * 관련 법령: 「개인정보 보호법」 제17조와 제22조, 「신용정보의 이용 및 보호에 관한 법률」 제32조
    </Note>
    <Paragraph>{CLOSING}</Paragraph>
  </>
);

/**
 * Covers two steps, the collection of the data and their transfer to 카브린, so it has two headings
 * with a table below each.
 */
export const HyundaiCapitalConsentText = () => (
  <>
    <Paragraph>
      회원님은 아래의 개인정보 수집·이용과 제공에 대한 동의를 거부할 수 있습니다. 다만 아래의 필수 동의는 차량
      시세를 조회하기 위한 조건이므로, 동의하지 않으면 시세 조회 서비스를 이용할 수 없습니다.
    </Paragraph>
    <Typography.H14 role="heading">수집·이용에 관한 사항</Typography.H14>
    <ConsentTable
      columns={[
        ['수집·이용목적', '차량 시세 정보 서비스 이용'],
        ['보유 및 이용기간', '차량 시세 조회 후 1년'],
        ['수집·이용 항목', '성명, 차량번호, 차량 시세, 차량 제원 정보'],
      ]}
    />
    <Typography.H14 role="heading">제공에 관한 사항</Typography.H14>
    <ConsentTable
      columns={[
        ['제공받는 자', '카브린'],
        ['제공받는자의 이용 목적', '차량 시세 정보 서비스 이용'],
        ['제공받는자의 보유 및 이용기간', '이용 목적을 달성할 때까지'],
        ['제공 항목', '성명, 차량번호, 차량 시세, 차량 제원 정보'],
      ]}
    />
    <Typography.P10 color={Colors.base.grey500} style={styles.formCode}>
      SW10ZCC001
    </Typography.P10>
  </>
);

/**
 * The automatic margin takes up the free height and so pushes the form code to the bottom. This
 * works because the scroll content grows to fill the sheet. If the text is longer than the sheet,
 * no height is free and the code simply follows the last table.
 */
const styles = StyleSheet.create({ formCode: { marginTop: 'auto' } });
