import { StyleSheet, View } from 'react-native';

import { useRouteParams } from '@/core/navigation/useRouteParams';
import { Colors } from '@/core/theme';
import { LoadingOrFailure } from '@/ui/layout/LoadingOrFailure';
import { LoadingBackdrop } from '@/ui/overlays/LoadingBackdrop';
import { LoadingSpinner } from '@/ui/overlays/LoadingSpinner';

import { CommunityWriteForm } from './CommunityWriteForm';
import { useStartPost, useOpenLoginForGuest, useLogView } from './openingHooks';
import { useEditPrefill } from './useEditPrefill';
import { useWriteForm } from './useWriteForm';
import { EditorVisit } from '../EditorVisit';
import { CommunityWriteHeader } from '../header/CommunityWriteHeader';
import { useIsSendingPost } from '../useIsSendingPost';

/**
 * The screen that writes a new post, or edits a post of the member. If a link changes the route's parameters while the
 * screen is open, the new `key` mounts an empty editor.
 */
export default function CommunityWriteScreen() {
  const params = useRouteParams<'CommunityWrite'>();
  return (
    <EditorVisit key={JSON.stringify(params)} onStart={useStartPost()}>
      <Editor />
    </EditorVisit>
  );
}

function Editor() {
  const form = useWriteForm();
  const isSending = useIsSendingPost();

  useOpenLoginForGuest();
  useLogView();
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
        {/* This covers only the form, so that the user can still leave with the back button of the header. */}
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
