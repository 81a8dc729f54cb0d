import { Colors } from '@/core/theme';
import { Icon } from '@/ui/icons/Icon';
import { Typography } from '@/ui/text/Typography';

type Like = { isLiked: boolean; count?: number };

/** For screen readers: the visible text of a like button may be only a number. `subject` is what the user likes. */
export function getLikeButtonLabel(subject: string, { isLiked, count }: Like): string {
  const action = isLiked ? '좋아요 취소' : '좋아요';
  return `${subject} ${action}${count ? `, ${count}개` : ''}`;
}

/** The thumb icon and the number of likes. */
export function LikeButtonContent({ isLiked, count, isLarge }: Like & { isLarge?: boolean }) {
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
