import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import {
  COMMUNITY_TOPIC_LIST,
  COMMUNITY_TOPIC_TYPE,
  COMMUNITY_TOPIC_TYPE_NAME,
} from '@/core/config/constants';
import { Colors } from '@/core/theme';
import { FieldRow } from '@/posts/inputs/FieldRow';
import { EventButton } from '@/ui/buttons/EventButton';
import { Typography } from '@/ui/text/Typography';

import { useMayPostNotice } from './useMayPostNotice';
import { useWriteParams } from '../useWriteParams';

const NOTICE = COMMUNITY_TOPIC_TYPE_NAME[COMMUNITY_TOPIC_TYPE.noti];

/** How much of the chips before it stays in view beside the selected one. */
const LEAD = 100;

type Props = { selectedTopicType: number; handleTopicClick: (name: string) => void };

export function TopicBar({ selectedTopicType, handleTopicClick }: Props) {
  const mayPostNotice = useMayPostNotice(useWriteParams().forumId);
  const selected = COMMUNITY_TOPIC_TYPE_NAME[selectedTopicType];
  const strip = useRef<ScrollView>(null);
  const [places, setPlaces] = useState<Record<string, number>>({});
  const place = selected ? places[selected] : undefined;

  // A link, a draft or an edit may select a chip that lies beyond the screen's edge.
  useEffect(() => {
    if (place !== undefined) strip.current?.scrollTo({ x: Math.max(0, place - LEAD) });
  }, [place]);

  return (
    <FieldRow title="토픽" style={styles.row}>
      <ScrollView
        ref={strip}
        horizontal
        keyboardShouldPersistTaps="handled"
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.chips}
      >
        {COMMUNITY_TOPIC_LIST.filter((name) => name !== NOTICE || mayPostNotice).map((name) => {
          const isSelected = name === selected;
          return (
            <EventButton
              key={name}
              accessibilityState={{ selected: isSelected }}
              aria-current={isSelected || undefined}
              style={[styles.chip, isSelected && styles.selected]}
              onLayout={({ nativeEvent: { layout } }) =>
                setPlaces((known) => ({ ...known, [name]: layout.x }))
              }
              onPress={() => handleTopicClick(name)}
            >
              <Typography.L13
                isBold={isSelected}
                color={isSelected ? Colors.primary.red_kavrin : Colors.base.grey900}
              >
                {name}
              </Typography.L13>
            </EventButton>
          );
        })}
      </ScrollView>
    </FieldRow>
  );
}

const styles = StyleSheet.create({
  row: { height: 56, paddingRight: 0 },
  chips: { alignItems: 'center', gap: 6, paddingRight: 30 },
  chip: {
    height: 32,
    paddingHorizontal: 12,
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: Colors.base.grey300,
    borderRadius: 16,
    backgroundColor: Colors.base.white,
  },
  selected: { borderColor: Colors.primary.red_kavrin },
});
