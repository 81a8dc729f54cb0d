import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';
import { VersionPickerSheet } from '@/ui/modals/VersionPickerSheet';

type Props = {
  title: string;
  editions: string[];
  /** Shown until the reader picks another one. */
  currentEdition: string;
  children: (edition: string) => ReactNode;
};

/** A document under a header from which its edition is picked. */
export function VersionedDocument({ title, editions, currentEdition, children }: Props) {
  const [pickedEdition, setPickedEdition] = useState<string>();
  const edition = pickedEdition ?? currentEdition;
  const [isPicking, setIsPicking] = useState(false);

  function pick(picked: string): void {
    setPickedEdition(picked);
    setIsPicking(false);
  }

  return (
    <View style={styles.screen}>
      <ScreenHeader
        title={title}
        isBorderBottom
        rightButtonText={edition}
        rightButtonIcon
        handleRightClick={() => setIsPicking(true)}
      />
      {children(edition)}
      <VersionPickerSheet
        headerTitle="선택"
        versionList={editions}
        isSelectedVersion={edition}
        isShow={isPicking}
        handleModalClose={() => setIsPicking(false)}
        handleVersionItemPress={pick}
      />
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Colors.base.white } });
