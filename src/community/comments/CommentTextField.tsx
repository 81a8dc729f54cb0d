import { useEffect, useEffectEvent, type Ref } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, View, type TextInput, type TextStyle } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { Colors, FontFamily } from '@/core/theme';
import { BareInput, GrowingInput } from '@/posts/inputs/BareInput';
import { flushPendingInputs } from '@/posts/inputs/pendingInputs';
import { useDebouncedState } from '@/posts/inputs/useDebouncedState';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop20 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { Typography } from '@/ui/text/Typography';

import { useMemberGate } from '../post/memberGate';

const HINT = '댓글을 작성해 주세요';
const TYPING_PAUSE = 100;
const SUBMIT_SIZE = 28;

const Input = isWeb ? GrowingInput : BareInput;

/** The look of the empty field, for those who can't write. */
export const CommentPlaceholder = () => (
  <View style={styles.field}>
    <Typography.D14 color={Colors.base.grey400} style={styles.hint}>
      {HINT}
    </Typography.D14>
  </View>
);

type Props = {
  ref?: Ref<TextInput>;
  /** The stored draft. */
  comment: string;
  isFocused: boolean;
  /** The comment that is being edited. */
  editedId?: number;
  isSending: boolean;
  hasPhoto: boolean;
  isUploading: boolean;
  handleCommentChange: (text: string) => void;
  handleCommentSubmit: (text: string) => void;
};

/**
 * The field owns its text, and stores it after a pause. All post screens share the stored draft, so the field
 * takes from it only what happens on its own screen: an edit begins, or the draft is sent or discarded.
 */
function useCommentText({ comment, isFocused, editedId, handleCommentChange }: Props, isLoggedIn: boolean) {
  const [text, setText] = useDebouncedState(handleCommentChange, TYPING_PAUSE);
  const takeDraft = useEffectEvent(() => {
    // A session that has run out empties the store. The text waits here for the login.
    if (isFocused && isLoggedIn) setText(comment);
  });
  const isDraftEmpty = comment === '';

  useEffect(() => {
    if (isDraftEmpty) takeDraft();
  }, [isDraftEmpty]);

  useEffect(() => {
    if (editedId !== undefined) takeDraft();
  }, [editedId]);

  return [text, setText] as const;
}

export function CommentTextField({ ref, ...props }: Props) {
  const { isSending, hasPhoto, isUploading, handleCommentChange, handleCommentSubmit } = props;
  const isLoggedIn = useIsLoggedIn();
  const admit = useMemberGate();
  const [text, setText] = useCommentText(props, isLoggedIn);

  /** The draft becomes what the field shows: its emptying is the sign that the comment was taken. */
  function submit(): void {
    flushPendingInputs();
    handleCommentChange(text);
    handleCommentSubmit(text);
  }

  if (!isLoggedIn) {
    return (
      <Pressable role="button" style={styles.gate} onPress={admit}>
        <CommentPlaceholder />
      </Pressable>
    );
  }
  return (
    <View style={styles.field}>
      <Input
        ref={ref}
        multiline
        aria-label="댓글 입력"
        placeholder={HINT}
        editable={!isSending}
        value={text}
        style={[styles.input, isWeb && scrollsUnseen]}
        onChangeText={setText}
      />
      {isUploading && (
        <ActivityIndicator aria-label="사진 올리는 중" color={Colors.base.grey500} style={styles.spinner} />
      )}
      {(text !== '' || hasPhoto) && !isUploading && !isSending && (
        <EventButton aria-label="댓글 등록" hitSlop={hitSlop20} onPress={submit}>
          <Icon name="send" size={SUBMIT_SIZE} />
        </EventButton>
      )}
    </View>
  );
}

const scrollsUnseen = { overflow: 'scroll', scrollbarWidth: 'none' } as TextStyle;

const styles = StyleSheet.create({
  gate: { flex: 1, flexDirection: 'row' },
  field: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 36,
    paddingLeft: 14,
    paddingRight: 4,
    borderRadius: 18,
    backgroundColor: Colors.base.grey100,
  },
  spinner: { width: SUBMIT_SIZE },
  hint: { fontFamily: FontFamily.regular, letterSpacing: 0 },
  input: { maxHeight: 72, marginVertical: 8, fontSize: 14, lineHeight: 20 },
});
