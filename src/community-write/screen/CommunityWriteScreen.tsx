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

/** Writes a post of any topic, or edits the member's own. A link to another one begins anew. */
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
  const { loading, ...edited } = useEditPrefill(form.remountForm);

  return (
    <View style={styles.screen}>
      <CommunityWriteHeader {...edited} onDraftRestore={form.remountForm} />
      <View style={styles.form}>
        {loading ? (
          <LoadingOrFailure
            query={loading}
            failureText="게시글을 불러오지 못했습니다."
            placeholder={<LoadingSpinner size="large" style={styles.form} />}
          />
        ) : (
          <CommunityWriteForm {...form} />
        )}
        {/* The way back stays open. */}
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
