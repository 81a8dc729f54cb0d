/*
 * Lays out a full-screen modal as a title row above the caller's content. The caller owns the
 * visibility: the close button and the modal's own close request both just call `onClose`, and the
 * caller must then set `isShow` to false.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { EventButton } from '@/ui/buttons/EventButton';
import { hitSlop10 } from '@/ui/buttons/hitSlop';
import { Icon } from '@/ui/icons/Icon';
import { FullScreenModal } from '@/ui/modals/FullScreenModal';
import { Typography } from '@/ui/text/Typography';

type Props = { title: string; isShow: boolean; onClose: () => void; children: ReactNode };

/** A page with a title and a close button, which slides up over the whole screen. It also covers an open popup. */
export function FormSheet({ title, isShow, onClose, children }: Props) {
  return (
    <FullScreenModal isShow={isShow} accessibilityLabel={title} onRequestClose={onClose}>
      <View style={styles.page}>
        <View style={styles.titleRow}>
          <Typography.H16 role="heading" style={styles.title}>
            {title}
          </Typography.H16>
          <EventButton aria-label="닫기" hitSlop={hitSlop10} onPress={onClose}>
            <Icon name="close" size={CLOSE_SIZE} />
          </EventButton>
        </View>
        {children}
      </View>
    </FullScreenModal>
  );
}

/**
 * Also the left margin of the title. It balances the icon on the right, so the title is centred in
 * the whole row. Keep it above `styles`, which reads it while the module loads.
 */
const CLOSE_SIZE = 24;

const styles = StyleSheet.create({
  page: { flex: 1, paddingHorizontal: 20, paddingBottom: 20 },
  titleRow: { height: 60, flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1, marginLeft: CLOSE_SIZE, textAlign: 'center' },
});
