import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { NotLoaded } from '@/ui/layout/NotLoaded';
import { LoadingDim } from '@/ui/overlays/LoadingDim';
import { LoadingRing } from '@/ui/overlays/LoadingRing';

import { CommunityWriteForm } from './CommunityWriteForm';
import { useEditPrefill } from './useEditPrefill';
import { useLoginGate, useRouteTopic } from './useOpening';
import { useWriteForm } from './useWriteForm';
import { CommunityWriteHeader } from '../header/CommunityWriteHeader';
import { useEditorVisit } from '../useEditorVisit';
import { useIsSendingPost } from '../useIsSendingPost';

/** Writes a post of any topic, or edits the member's own. */
export default function CommunityWriteScreen() {
  const form = useWriteForm();
  const isSending = useIsSendingPost();

  useLoginGate();
  useRouteTopic();
  const { loading, ...edited } = useEditPrefill(form.renew);
  useEditorVisit();

  return (
    <View style={styles.screen}>
      <CommunityWriteHeader {...edited} onDraftRestore={form.renew} />
      <View style={styles.form}>
        {loading ? (
          <NotLoaded
            query={loading}
            failureText="게시글을 불러오지 못했습니다."
            placeholder={<LoadingRing size="large" style={styles.form} />}
          />
        ) : (
          <CommunityWriteForm {...form} />
        )}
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
