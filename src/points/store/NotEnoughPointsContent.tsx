import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { useModalTitleId } from '@/ui/modals/ModalLayer';
import { Typography } from '@/ui/text/Typography';

import { EventBannerRow } from '../events/EventBannerRow';
import { useFetchPointEvents } from '../pointQueries';

/** Says that the member has too few points for a product, and lists the events that give points. */
export function NotEnoughPointsContent({ onPressBanner }: { onPressBanner: () => void }) {
  const events = useFetchPointEvents();
  return (
    <View style={styles.content}>
      <Typography.H20 nativeID={useModalTitleId()} role="heading" style={styles.heading}>
        앗! 포인트가 부족하시군요.
      </Typography.H20>
      <Typography.D14 color={Colors.base.grey700} style={styles.text}>
        {'카브린 이벤트에 참여하고\n부족한 포인트를 얻어보세요.'}
      </Typography.D14>
      {events?.map((event) => (
        <EventBannerRow key={event.id} item={event} onPressBanner={onPressBanner} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  // The negative margin removes the side padding of the sheet, because the rows have their own.
  content: { alignSelf: 'stretch', marginHorizontal: -10, paddingTop: 36 },
  heading: { textAlign: 'center' },
  text: { marginTop: 10, marginBottom: 16, textAlign: 'center' },
});
