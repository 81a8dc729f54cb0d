import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { Typography } from '@/ui/text/Typography';

type Like = { isLiked: boolean; count?: number };

/** The name of a like button. What it shows may be a bare number. */
export const getLikeLabel = (subject: string, { isLiked, count }: Like) =>
  `${subject} ${isLiked ? '좋아요 취소' : '좋아요'}${count ? `, ${count}개` : ''}`;

/** The thumb and the count inside a like button. */
export function LikeMark({ isLiked, count, isLarge }: Like & { isLarge?: boolean }) {
  const Label = isLarge ? Typography.L14 : Typography.L12;
  const red = isLiked ? Colors.primary.red_kavrin : undefined;
  return (
    <>
      <Icon
        name={isLiked ? 'like_active' : 'like'}
        size={isLarge ? 20 : 16}
        color={red ?? Colors.base.grey600}
      />
      <Label color={red ?? (isLarge ? Colors.base.grey800 : Colors.base.grey600)}>{count || '좋아요'}</Label>
    </>
  );
}
