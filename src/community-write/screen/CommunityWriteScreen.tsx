import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { LoadingDim } from '@/ui/overlays/LoadingDim';

import { CommunityWriteForm } from './CommunityWriteForm';
import { useEditPrefill, useLoginGate, useLostEdit, useRouteTopic } from './useOpening';
import { useWriteForm } from './useWriteForm';
import { CommunityWriteHeader } from '../header/CommunityWriteHeader';
import { useKeptEdit } from '../header/keptEdit';
import { useEditorCleanUp } from '../useEditorCleanUp';
import { useIsSendingPost } from '../useIsSendingPost';
import '../postWorkers';

/** Writes a post of any topic, or edits the member's own. */
export default function CommunityWriteScreen() {
  return useLostEdit() ? null : <Editor />;
}

function Editor() {
  const form = useWriteForm();
  const isSending = useIsSendingPost();

  useLoginGate();
  useRouteTopic();
  const original = useEditPrefill(form.renew);
  useKeptEdit(original, form.renew);
  useEditorCleanUp();

  return (
    <View style={styles.screen}>
      <CommunityWriteHeader original={original} onDraftRestore={form.renew} />
      <View style={styles.form}>
        <CommunityWriteForm {...form} />
        {/* The way back stays open. */}
        {isSending && (
          <View aria-label="전송 중" style={StyleSheet.absoluteFill}>
            <LoadingDim />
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
