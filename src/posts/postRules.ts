import type { RefObject } from 'react';

import {
  COMMUNITY_TOPIC_TYPE,
  COMMUNITY_TOPIC_TYPE_NAME,
  STOCK_INQUIRY_ANSWERER_ID,
} from '@/core/config/constants';
import { addComma } from '@/core/format';
import { useAppSelector } from '@/core/state/store';

const { freeTopic, purchasingQuestion, contentsStock } = COMMUNITY_TOPIC_TYPE;

/** The server files these two by whether there is a vote. To readers it is the budget that tells them apart. */
export function getTabIdxTopicType(type: number, { price }: { price?: string | number | null }): number {
  if (type !== freeTopic && type !== purchasingQuestion) return type;
  return price ? purchasingQuestion : freeTopic;
}

/** The text of a post's topic badge. */
export const getTagTopicName = (type: number, price?: string | number | null): string | undefined =>
  type === contentsStock ? '재고문의' : COMMUNITY_TOPIC_TYPE_NAME[getTabIdxTopicType(type, { price })];

export const getPrice = <Value>(value: Value) =>
  (typeof value === 'number' ? addComma(value) : value) as string | Exclude<Value, number>;

type Thread<Comment> = Comment & { infos?: readonly Comment[] | null };

/** One field of a comment or of a reply. The empty text when there is none with this id. */
export function getSelectedValue<Comment extends { id_comment_info: number }, Field extends keyof Comment>(
  comments: readonly Thread<Comment>[],
  commentId: number | null | undefined,
  field: Field,
): Comment[Field] | '' {
  const found = comments
    .flatMap((comment) => [comment, ...(comment.infos ?? [])])
    .filter(({ id_comment_info }) => id_comment_info === commentId)
    .at(-1);
  return found ? found[field] : '';
}

type Commenting = {
  communityType?: number | string;
  myUserId?: number | null;
  contentUserId?: number | null;
  ref?: RefObject<{ focus(): void } | null>;
};

/** A stock inquiry is between its author and the service. Whoever may comment gets the focus in `ref`. */
export function checkIsCommentPrevented({
  communityType,
  myUserId,
  contentUserId,
  ref,
}: Commenting): boolean {
  const isOutsider = myUserId !== contentUserId && myUserId !== STOCK_INQUIRY_ANSWERER_ID;
  if (Number(communityType) === contentsStock && isOutsider) return true;
  ref?.current?.focus();
  return false;
}

export const useForumEnabled = () => useAppSelector(({ orvik }) => orvik.variable.forum?.enabled !== false);
