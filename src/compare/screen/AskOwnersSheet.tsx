import { useRef, type ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import type { InputChange } from '@/posts/editorSlice';
import { FormBottomSpace, type LastInputHandle } from '@/posts/inputs/FormBottomSpace';
import { MODERATION_HINT, TextAreaInput } from '@/posts/inputs/TextAreaInput';
import { TitleInput } from '@/posts/inputs/TitleInput';
import { EventButton } from '@/ui/buttons/EventButton';
import { SelectSheetHeader } from '@/ui/modals/selectSheetParts';
import { LoadingBackdrop } from '@/ui/overlays/LoadingBackdrop';
import { Typography } from '@/ui/text/Typography';

import { isQuestionComplete, type Question } from './useAskOwners';

type Props = {
  question: Question;
  isSending: boolean;
  onChange: (changes: Partial<Question>) => void;
  onSubmit: () => void;
  handleClose: () => void;
  /** The dialog that asks if the question may be discarded. It opens above the sheet. */
  children: ReactNode;
};

/** The form for a question to the owners of the two cars. */
export function AskOwnersSheet({ question, isSending, onChange, onSubmit, handleClose, children }: Props) {
  const isComplete = isQuestionComplete(question);
  const content = useRef<LastInputHandle>(null);
  const handleChange = ({ target, value }: InputChange) => onChange({ [target]: value });

  return (
    <View style={styles.sheet}>
      <SelectSheetHeader title="구매고민 글 작성" handleClose={handleClose} />
      {/* The loading backdrop doesn't cover the header. So the user can close the sheet while the question is sent. */}
      <View style={styles.sheet}>
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.form}>
          <TitleInput
            title="제목"
            placeholder="구매 고민중인 차량을 알려주세요."
            target="title"
            value={question.title}
            handleChange={handleChange}
          />
          <TitleInput
            title="예산"
            placeholder="구매에 가용할 예산을 알려주세요."
            target="budget"
            value={question.budget}
            handleChange={handleChange}
          />
          <TextAreaInput
            ref={content}
            title="내용"
            placeholder={MODERATION_HINT}
            target="content"
            value={question.content}
            handleChange={handleChange}
          />
          <FormBottomSpace lastInputRef={content} />
        </ScrollView>
        <View style={styles.bar}>
          <EventButton
            disabled={!isComplete || isSending}
            style={[styles.button, isComplete && styles.ready]}
            onPress={onSubmit}
          >
            <Typography.L16 isBold color={isComplete ? Colors.base.white : Colors.base.grey500}>
              물어보기
            </Typography.L16>
          </EventButton>
        </View>
        {isSending && (
          <View style={StyleSheet.absoluteFill}>
            <LoadingBackdrop />
          </View>
        )}
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  sheet: { flex: 1 },
  form: { flexGrow: 1 },
  bar: { height: 88, justifyContent: 'center', paddingHorizontal: 20, backgroundColor: Colors.base.white },
  button: {
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    backgroundColor: Colors.base.grey250,
  },
  ready: { backgroundColor: Colors.primary.red_kavrin },
});
