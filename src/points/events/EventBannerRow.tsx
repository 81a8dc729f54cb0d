/*
 * Draws one event as a pressable row, preferring the texts and picture of a remote test variant to
 * those of the event itself. The variables are looked up once per render by the event's key, and
 * the same record goes to `openEvent`, so the logged and opened variant is the one on display.
 */
import { StyleSheet, View } from 'react-native';

import { isYes } from '@/core/api/isYes';
import { useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { useIsNarrow, useMaxLines } from '@/ui/layout/useIsNarrow';
import { CachedImage } from '@/ui/pictures/images';
import { Typography } from '@/ui/text/Typography';

import type { EventItem } from '../types';
import { getEventVariables } from './eventVariables';
import { openEvent } from './openEvent';

type Props = {
  item: EventItem;
  /** Runs on a press, before the event opens. For example, it closes the sheet that contains the row. */
  onPressBanner?: () => void;
};

/** Shows an event as a row. A press opens the event. */
export function EventBannerRow({ item, onPressBanner }: Props) {
  // If `home` is missing, `benefit` is undefined, `getEventVariables` returns an empty record and
  // the row shows the event's own data.
  const benefit = useAppSelector((state) => state.orvik.variable.home?.benefit);
  const variables = getEventVariables(benefit, item.event_key);
  // During an A/B test, the remote variables replace the event's own picture and texts.
  const { test } = variables;

  const maxLines = useMaxLines(2);

  // `onPressBanner` runs even if `openEvent` then finds no web address and only shows a toast.
  function notifyAndOpenEvent(): void {
    onPressBanner?.();
    openEvent(item, variables);
  }

  // The fallbacks use `||`, so an empty remote text also gives way to the event's own. Without a
  // button name, an arrow takes the button's place. Taking part only turns the button grey; the
  // row can still be pressed.
  return (
    <EventButton style={[styles.row, useIsNarrow() && styles.wrapped]} onPress={notifyAndOpenEvent}>
      <CachedImage source={{ uri: test?.image || item.thumbnail_url }} style={styles.picture} />
      <View style={styles.texts}>
        <Typography.L14 numberOfLines={maxLines}>{test?.title || item.title}</Typography.L14>
        <Typography.L14 isBold numberOfLines={maxLines}>
          {test?.eventType || item.benefit}
        </Typography.L14>
      </View>
      <View style={styles.end}>
        {item.home_btn_name ? (
          <View style={[styles.button, isYes(item.is_participate) && styles.done]}>
            <Typography.L12 isBold numberOfLines={1} color={Colors.base.white}>
              {item.home_btn_name}
            </Typography.L12>
          </View>
        ) : (
          <Icon name="arrow_right" size={20} color={Colors.base.grey500} />
        )}
      </View>
    </EventButton>
  );
}

/**
 * `wrapped` follows `row` in the style array, so its automatic height replaces the fixed 86 and
 * the wrapped contents get room. The automatic left margin of `end` pushes the button or arrow to
 * the right edge.
 */
const styles = StyleSheet.create({
  row: { height: 86, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 10 },
  wrapped: { height: 'auto', flexWrap: 'wrap', rowGap: 8, paddingVertical: 13 },
  picture: { width: 60, height: 60, marginRight: 12, borderRadius: 8 },
  texts: { flexShrink: 1, maxWidth: 216, minHeight: 60, justifyContent: 'center', gap: 4 },
  end: { marginLeft: 'auto', paddingLeft: 6 },
  button: {
    minWidth: 59,
    maxWidth: 100,
    alignItems: 'center',
    paddingVertical: 7,
    paddingHorizontal: 8,
    borderRadius: 4,
    backgroundColor: Colors.base.black,
  },
  done: { backgroundColor: Colors.base.grey350 },
});
