import { StyleSheet } from 'react-native';

import { Colors } from '@/core/theme';
import { isEmpty } from '@/core/utils';
import { useElapsedTimeText } from '@/ui/text/ElapsedTime';
import { Typography } from '@/ui/text/Typography';

type Props = { like?: number | null; views?: number | null; postDate: string };

/** Shows the likes, the views and the age of a post on one line. */
export function PostMetaLine({ like, views, postDate }: Props) {
  const age = useElapsedTimeText(postDate);
  const parts = [!isEmpty(like) && `좋아요 ${like}`, views && `조회수 ${views}`, age];
  return (
    <Typography.L10 color={Colors.base.grey600} style={styles.line}>
      {parts.filter(Boolean).join('  | ')}
    </Typography.L10>
  );
}

// If there is too little space, the badges beside this line wrap, and not the line itself.
const styles = StyleSheet.create({ line: { flexShrink: 0 } });
