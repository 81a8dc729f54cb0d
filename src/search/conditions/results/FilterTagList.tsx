/*
 * Shows the active conditions as a row of tags that scrolls sideways, each with a button that
 * hands its tag to `onRemove`. The list keeps no state: a tag disappears only when the parent
 * passes a new `tags` array.
 */
import { ScrollView, StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { Icon } from '@/ui/icons/Icon';
import { Typography } from '@/ui/text/Typography';

import type { FilterTagItem } from './filterTags';

type OnRemove = (tag: FilterTagItem) => void;

/** A condition of the filter, with a button that removes it. */
const FilterTag = ({ tag, onRemove }: { tag: FilterTagItem; onRemove: OnRemove }) => (
  <View style={styles.tag}>
    <Typography.L12 isBold>{tag.name}</Typography.L12>
    <EventButton aria-label={`${tag.name} 조건 삭제`} style={styles.close} onPress={() => onRemove(tag)}>
      <Icon name="close" size={12} color={Colors.base.grey600} />
    </EventButton>
  </View>
);

/**
 * The band is drawn even without tags, as a grey strip 8 points high. The key joins target and
 * name, so the same name may occur under two targets.
 */
export const FilterTagList = ({ tags, onRemove }: { tags: FilterTagItem[]; onRemove: OnRemove }) => (
  <View style={styles.band}>
    {tags.length > 0 && (
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.tags}>
        {tags.map((tag) => (
          <FilterTag key={`${tag.target} ${tag.name}`} tag={tag} onRemove={onRemove} />
        ))}
      </ScrollView>
    )}
  </View>
);

/**
 * The close button sets the height of a tag: 30 plus two borders of 1 is 32, and the radius of 16
 * is half of that, which makes the ends round.
 */
const styles = StyleSheet.create({
  band: { minHeight: 8, backgroundColor: Colors.base.grey100 },
  tags: { paddingVertical: 10, paddingHorizontal: 20, gap: 6 },
  tag: {
    paddingLeft: 12,
    flexDirection: 'row',
    alignItems: 'center',
    borderRadius: 16,
    borderWidth: 1,
    borderColor: Colors.base.grey250,
    backgroundColor: Colors.base.white,
  },
  close: { width: 30, height: 30, alignItems: 'center', justifyContent: 'center' },
});
