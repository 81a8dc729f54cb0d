import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { CenterModal } from '@/ui/modals/CenterModal';
import { LoadingRing } from '@/ui/overlays/LoadingRing';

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

  useLoginGate();
  useRouteTopic();
  const original = useEditPrefill(form.renew);
  useKeptEdit(original, form.renew);
  useEditorCleanUp();

  return (
    <View style={styles.screen}>
      <CommunityWriteHeader original={original} onDraftRestore={form.renew} />
      <LoadingSpinnerModal isShow={useIsSendingPost()} />
      <CommunityWriteForm {...form} />
    </View>
  );
}

const stayOpen = () => undefined;

const LoadingSpinnerModal = ({ isShow }: { isShow: boolean }) => (
  <CenterModal isShow={isShow} accessibilityLabel="전송 중" handleClose={stayOpen}>
    <>
      <LoadingRing size="large" isOnDark />
    </>
  </CenterModal>
);

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Colors.base.white } });
