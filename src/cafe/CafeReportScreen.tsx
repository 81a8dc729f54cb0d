import { useEffect, useEffectEvent, useRef, useState } from 'react';
import {
  Keyboard,
  StyleSheet,
  TextInput,
  View,
  type ScrollViewInstance,
  type TextInputInstance,
} from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { logAction } from '@/core/analytics/logAction';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppSelector } from '@/core/state/store';
import { Colors, FontFamily } from '@/core/theme';
import { refreshPostLists } from '@/posts/postChange';
import { EventButton } from '@/ui/buttons/EventButton';
import { FullWidthButton } from '@/ui/buttons/FullWidthButton';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';
import { useGoBack } from '@/ui/headers/useGoBack';
import { CheckIcon } from '@/ui/icons/CheckIcon';
import { Icon } from '@/ui/icons/Icon';
import { KeyboardAvoider } from '@/ui/keyboard/KeyboardAvoider';
import { DiscardGuard } from '@/ui/modals/DiscardGuard';
import { Toast } from '@/ui/overlays/Toast';
import { useSending } from '@/ui/overlays/useSending';
import { Typography } from '@/ui/text/Typography';

import { reportCafe } from './cafeChanges';
import { refreshCafeLists } from './cafeLists';
import { parseForumId } from './cafeRules';
import { GENERIC_FAILURE } from './cafeTexts';
import { useCloseForm } from './useCloseForm';

const OTHER = '기타';
const REASONS = [
  '커뮤니티 이용규칙에 어긋나는 주제의 카페',
  '카페 방장이 커뮤니티 이용규칙을 어김',
  '악성 사용자를 관리 안함',
  '불쾌한 게시글을 관리 안함',
  OTHER,
];
const LONGEST_TEXT = 100;

export default function CafeReportScreen() {
  const forumId = parseForumId(useRouteParams<'CafeReport'>().forumId);
  const forumName = useAppSelector(({ forum }) => forum.forumInfoData.title);
  const goBack = useGoBack();
  const { closeFormAndCafe } = useCloseForm();
  const [reason, setReason] = useState(REASONS[0]!);
  const [text, setText] = useState('');
  const scrollView = useRef<ScrollViewInstance>(null);
  const textBox = useRef<TextInputInstance>(null);

  const { isSending, send } = useSending(async () => {
    Keyboard.dismiss();
    await reportCafe(forumId, text || reason);
    Toast.show('신고되었습니다.');
    closeFormAndCafe();
    refreshCafeLists();
    // The server now hides the cafe's posts from the user, so the lists of posts change, too.
    refreshPostLists();
    logAction('cafe_report_confirm_click', '카페 신고 신청');
  }, GENERIC_FAILURE);

  const reportVisit = useEffectEvent(() => {
    sendLogEvent({ braze: 'view_forum_report' }, { braze: { forumId, forumName } });
    logAction('view_cafe_report', '카페 신고하기');
  });
  useEffect(() => reportVisit(), []);

  function handleBackPress(): void {
    goBack();
    logAction('cafe_report_back_click', '카페 신고 뒤로가기');
  }

  function chooseReason(newReason: string): void {
    setReason(newReason);
    if (newReason === OTHER) textBox.current?.focus();
    else textBox.current?.blur();
  }

  return (
    <View style={styles.screen}>
      <ScreenHeader title="카페 신고" handleLeftClick={handleBackPress} />
      <DiscardGuard hasUnsavedInput={() => text !== ''} isSending={isSending} />
      <View style={styles.band}>
        <Icon name="report" size={16} color={Colors.primary.red_kavrin} />
        <Typography.L12 color={Colors.primary.red_kavrin}>
          신고한 카페는 커뮤니티에서 숨김처리 됩니다.
        </Typography.L12>
      </View>
      <KeyboardAvoider
        ref={scrollView}
        bounces={false}
        keyboardShouldPersistTaps="always"
        contentContainerStyle={styles.form}
      >
        <View role="radiogroup" aria-label="신고 사유">
          {REASONS.map((label, index) => (
            <EventButton
              key={label}
              accessibilityRole="radio"
              aria-checked={label === reason}
              style={[styles.reason, index > 0 && styles.rule]}
              onPress={() => chooseReason(label)}
            >
              <CheckIcon isActive={label === reason} />
              <Typography.L14>{label}</Typography.L14>
              {label === OTHER && (
                <Typography.L12
                  color={Colors.base.grey600}
                >{`${text.length}/${LONGEST_TEXT}자`}</Typography.L12>
              )}
            </EventButton>
          ))}
        </View>
        <TextInput
          ref={textBox}
          multiline
          autoCorrect={false}
          allowFontScaling={false}
          maxLength={LONGEST_TEXT}
          aria-label="신고 사유를 입력해주세요"
          placeholder="신고 사유를 입력해주세요"
          placeholderTextColor={Colors.base.grey400}
          selectionColor={Colors.primary.red_kavrin}
          style={styles.textBox}
          value={text}
          onChangeText={setText}
          onFocus={() => {
            setReason(OTHER);
            scrollView.current?.scrollToEnd({ animated: true });
          }}
        />
        <FullWidthButton text="카페 신고하기" disabled={reason === OTHER && !text} onPress={send} />
      </KeyboardAvoider>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.base.white },
  band: {
    height: 40,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 20,
    backgroundColor: 'rgba(239, 51, 51, 0.1)',
  },
  form: { paddingHorizontal: 20, paddingBottom: 30 },
  reason: { height: 54, flexDirection: 'row', alignItems: 'center', gap: 10 },
  rule: { borderTopWidth: 1, borderTopColor: Colors.base.grey200 },
  textBox: {
    height: 120,
    marginBottom: 30,
    padding: 14,
    borderWidth: 1,
    borderRadius: 4,
    borderColor: Colors.base.grey250,
    fontFamily: FontFamily.regular,
    fontSize: 14,
    lineHeight: 20,
    color: Colors.base.black,
    textAlignVertical: 'top',
    outlineColor: Colors.base.grey500,
  },
});
