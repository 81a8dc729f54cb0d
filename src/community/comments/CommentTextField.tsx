import { useEffect, type Ref } from 'react';
import { Pressable, StyleSheet, View, type TextInputInstance, type TextStyle } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { Colors, FontFamily } from '@/core/theme';
import type { CommentDraft } from '@/posts/commentDrafts';
import type { InputChange } from '@/posts/editorSlice';
import { BareInput, GrowingInput } from '@/posts/inputs/BareInput';
import { flushPendingInputs } from '@/posts/inputs/pendingInputs';
import { useFieldText } from '@/posts/inputs/useFieldText';
import { ownCommentTracker } from '@/posts/sendComment';
import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop20 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { LoadingSpinner } from '@/ui/overlays/LoadingSpinner';
import { isUploading } from '@/ui/pictures/upload';
import { Typography } from '@/ui/text/Typography';

import { useRequireLogin } from '../post/useRequireLogin';

const HINT = '댓글을 작성해 주세요';
/** Milliseconds after the last letter until the text is stored. */
const TYPING_PAUSE = 100;
const SUBMIT_SIZE = 28;

const Input = isWeb ? GrowingInput : BareInput;

/** Looks like the empty text field. Shown to guests, and to users who can't comment on this post. */
export const CommentPlaceholder = () => (
  <View style={styles.field}>
    <Typography.D14 color={Colors.base.grey400} style={styles.hint}>
      {HINT}
    </Typography.D14>
  </View>
);

type Props = {
  ref?: Ref<TextInputInstance>;
  draftKey: string;
  draft: CommentDraft;
  isSending: boolean;
  handleCommentChange: (draftKey: string, text: string) => void;
  handleCommentSubmit: () => void;
};

/** The text field for a comment, with its send button. For a guest, a tap opens the login. */
export function CommentTextField({ ref, draftKey, draft, isSending, ...props }: Props) {
  const { photo } = draft;
  const isPhotoUploading = isUploading(photo);
  const isLoggedIn = useIsLoggedIn();
  const requireLogin = useRequireLogin();
  const field = {
    target: draftKey,
    value: draft.text,
    handleChange: ({ target, value }: InputChange) => props.handleCommentChange(target, value),
  };
  // `text` changes with each letter. The draft in the store changes when the user stops typing for a moment.
  const [text, setText] = useFieldText(field, 'all', TYPING_PAUSE);

  // Store an empty text at once. It tells the store that the user's next text is a new comment, and not a second
  // attempt to send the old one.
  useEffect(() => {
    if (!text) flushPendingInputs();
  }, [text]);

  const hasContent = text !== '' || !!photo.imagePath;

  // A photo or a restored text can be sent without the focus.
  useEffect(() => {
    if (hasContent) ownCommentTracker.prepare();
  }, [hasContent, isLoggedIn]);

  function submitComment(): void {
    flushPendingInputs();
    props.handleCommentSubmit();
  }

  if (!isLoggedIn) {
    return (
      <Pressable role="button" style={styles.gate} onPress={requireLogin}>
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
        style={[styles.input, isWeb && hiddenScrollBar]}
        // Loads which comments the member already has. If the server's answer to the new comment is lost, the app can
        // then find out whether the comment was published.
        onFocus={ownCommentTracker.prepare}
        onChangeText={setText}
      />
      {isPhotoUploading && <LoadingSpinner label="사진 올리는 중" style={styles.spinner} />}
      {hasContent && !isPhotoUploading && !isSending && (
        <EventButton aria-label="댓글 등록" hitSlop={hitSlop20} onPress={submitComment}>
          <Icon name="send" size={SUBMIT_SIZE} />
        </EventButton>
      )}
    </View>
  );
}

const hiddenScrollBar = { overflow: 'scroll', scrollbarWidth: 'none' } as TextStyle;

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
