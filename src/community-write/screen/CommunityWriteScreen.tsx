import { StyleSheet, View } from 'react-native';

import { useRouteParams } from '@/core/navigation/useRouteParams';
import { Colors } from '@/core/theme';
import { LoadingOrFailure } from '@/ui/layout/LoadingOrFailure';
import { LoadingBackdrop } from '@/ui/overlays/LoadingBackdrop';
import { LoadingSpinner } from '@/ui/overlays/LoadingSpinner';

import { CommunityWriteForm } from './CommunityWriteForm';
import { useInitializePost, useOpenLoginForGuest, useLogScreenView } from './openingHooks';
import { useEditPrefill } from './useEditPrefill';
import { useWriteForm } from './useWriteForm';
import { CommunityWriteHeader } from '../header/CommunityWriteHeader';
import { PostEditorContainer } from '../PostEditorContainer';
import { useIsSendingPost } from '../useIsSendingPost';

/** The screen on which the user writes a new post or edits a published one. */
export default function CommunityWriteScreen() {
  const params = useRouteParams<'CommunityWrite'>();
  const preparePost = useInitializePost();
  // A link can open this screen for another post while it is open. With the new key, React mounts a new editor.
  return (
    <PostEditorContainer key={JSON.stringify(params)} onStart={preparePost}>
      <CommunityWriteEditor />
    </PostEditorContainer>
  );
}

function CommunityWriteEditor() {
  const form = useWriteForm();
  const isSending = useIsSendingPost();

  useOpenLoginForGuest();
  useLogScreenView();
  const { pendingLoad, ...editedPost } = useEditPrefill(form.remountForm);

  return (
    <View style={styles.screen}>
      <CommunityWriteHeader {...editedPost} onDraftRestore={form.remountForm} />
      <View style={styles.form}>
        {pendingLoad ? (
          <LoadingOrFailure
            query={pendingLoad}
            failureText="게시글을 불러오지 못했습니다."
            placeholder={<LoadingSpinner size="large" style={styles.form} />}
          />
        ) : (
          <CommunityWriteForm {...form} />
        )}
        {/* The overlay covers only the form. So the user can still leave with the back button in the header. */}
        {isSending && (
          <View aria-label="전송 중" style={StyleSheet.absoluteFill}>
            <LoadingBackdrop />
          </View>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.base.white },
  form: { flex: 1 },
});
