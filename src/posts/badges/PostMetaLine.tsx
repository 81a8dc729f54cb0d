import { getElapsedTime } from '@/core/format';
import { Colors } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

type Props = { like: number; views?: number | null; postDate: string };

export function PostMetaLine({ like, views, postDate }: Props) {
  const parts = [`좋아요 ${like ?? 0}`, views && `조회수 ${views}`, postDate && getElapsedTime(postDate)];
  return <Typography.L10 color={Colors.base.grey600}>{parts.filter(Boolean).join('  | ')}</Typography.L10>;
}
