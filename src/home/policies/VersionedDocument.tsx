import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';
import { VersionPickerSheet } from '@/ui/modals/VersionPickerSheet';

type Props = {
  title: string;
  versions: string[];
  /** The version that is shown until the user selects another one. */
  defaultVersion: string;
  children: (version: string) => ReactNode;
};

/** A screen with a document of which there are several versions. The user can select a version in the header. */
export function VersionedDocument({ title, versions, defaultVersion, children }: Props) {
  const [selectedVersion, setSelectedVersion] = useState<string>();
  const version = selectedVersion ?? defaultVersion;
  const [isPickerShown, setIsPickerShown] = useState(false);

  function selectVersion(newVersion: string): void {
    setSelectedVersion(newVersion);
    setIsPickerShown(false);
  }

  return (
    <View style={styles.screen}>
      <ScreenHeader
        title={title}
        isBorderBottom
        rightButtonText={version}
        rightButtonIcon
        handleRightClick={() => setIsPickerShown(true)}
      />
      {children(version)}
      <VersionPickerSheet
        headerTitle="선택"
        versionList={versions}
        isSelectedVersion={version}
        isShow={isPickerShown}
        handleModalClose={() => setIsPickerShown(false)}
        handleVersionItemPress={selectVersion}
      />
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: Colors.base.white } });
