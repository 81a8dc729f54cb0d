import { StyleSheet, View, type ViewStyle } from 'react-native';

import { EventButton } from '@/ui/buttons/EventButton';
import { CachedImage } from '@/ui/pictures/images';

type Props = { uri?: string; label: string; style: ViewStyle; onPress: () => void };

/** A photo that can be tapped. Without a `uri`, this is an empty box that can't be tapped. */
export function PhotoButton({ uri, label, style, onPress }: Props) {
  if (!uri) return <View style={style} />;
  return (
    <EventButton aria-label={label} activeOpacity={0.8} style={[styles.frame, style]} onPress={onPress}>
      <CachedImage source={{ uri }} style={styles.photo} />
    </EventButton>
  );
}

const styles = StyleSheet.create({ frame: { overflow: 'hidden' }, photo: { width: '100%', height: '100%' } });
