import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Colors } from '@/core/theme';
import { EventButton } from '@/ui/buttons/EventButton';
import { TagChip } from '@/ui/cards/TagChip';
import { Icon } from '@/ui/icons/Icon';
import { Typography } from '@/ui/text/Typography';

import { ToggleWrapper } from './expandedLists';
import { getNewsKind } from './newsKinds';
import { rowStyles, TagAndDateRow } from './notificationTabParts';
import type { NewsDetail } from '../types';

type Props = {
  /** One of the values of `NOTI_TYPE`. */
  tagType: number;
  tags?: string[] | null;
  title?: string;
  subTitle?: string;
  toggleList?: NewsDetail[] | null;
  createdDate: string;
  opend: 0 | 1;
  onPostPress: () => void;
};

/** A news notification. If it has a list of cars or posts, a press shows or hides the list below it. */
export function NewsNotificationRow(props: Props) {
  const { tagType, tags, title, subTitle, toggleList, createdDate, opend, onPostPress } = props;
  const [isExpanded, setIsExpanded] = useState(false);
  const { ExpandedList, fixedTags } = getNewsKind(tagType);

  function handlePress(): void {
    onPostPress();
    setIsExpanded(!isExpanded);
  }

  return (
    <View style={rowStyles.line}>
      <EventButton
        aria-expanded={ExpandedList ? isExpanded : undefined}
        activeOpacity={1}
        style={rowStyles.inset}
        onPress={handlePress}
      >
        <TagAndDateRow opend={opend} date={createdDate}>
          {/* The tags for updates ("업데이트") and for cars that are now on sale ("판매시작") are red. */}
          {tags?.map((tag) => (
            <TagChip key={tag} tagName={tag} theme={/업데이트|판매시작/.test(tag) ? 'hazyRed' : 'default'} />
          ))}
          {fixedTags?.map(([name, theme]) => (
            <TagChip key={name} tagName={name} theme={theme} />
          ))}
        </TagAndDateRow>
        <View style={styles.main}>
          <View style={styles.texts}>
            <Typography.D14 isBold={fixedTags !== undefined}>{title}</Typography.D14>
            {!!subTitle && <Typography.P12 color={Colors.base.grey600}>{subTitle}</Typography.P12>}
          </View>
          {ExpandedList && (
            <Icon name={isExpanded ? 'arrow_up' : 'arrow_down'} size={20} color={Colors.base.grey600} />
          )}
        </View>
      </EventButton>
      {ExpandedList && isExpanded && !!toggleList?.length && (
        <ToggleWrapper>
          <ExpandedList toggleList={toggleList as never[]} />
        </ToggleWrapper>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  main: { flexDirection: 'row', alignItems: 'center', gap: 12, marginTop: 8 },
  texts: { flex: 1, gap: 4 },
});
