import type { RefObject } from 'react';

import {
  COMMUNITY_TOPIC_TYPE,
  COMMUNITY_TOPIC_TYPE_NAME,
  STOCK_INQUIRY_ANSWERER_ID,
} from '@/core/config/constants';
import { addComma } from '@/core/format';
import { useAppSelector } from '@/core/state/store';

const { freeTopic, purchasingQuestion, contentsStock } = COMMUNITY_TOPIC_TYPE;

/**
 * Returns the topic under which the app shows a post. The server sometimes confuses free posts with purchasing
 * questions, so the app looks at the budget (`price`): only purchasing questions have one.
 */
export function getTabIdxTopicType(type: number, { price }: { price?: string | number | null }): number {
  if (type !== freeTopic && type !== purchasingQuestion) return type;
  return price ? purchasingQuestion : freeTopic;
}

/** The text of a post's topic badge. */
export const getTagTopicName = (type: number, price?: string | number | null): string | undefined =>
  type === contentsStock ? '재고문의' : COMMUNITY_TOPIC_TYPE_NAME[getTabIdxTopicType(type, { price })];

/** Formats a number with commas. Other values, such as a budget in words, stay as they are. */
export const getPrice = <Value>(value: Value) =>
  (typeof value === 'number' ? addComma(value) : value) as string | Exclude<Value, number>;

type Thread<Comment> = Comment & { infos?: readonly Comment[] | null };

/** Returns one field of the comment or reply with this ID, or an empty string if there is none. */
export function getSelectedValue<Comment extends { id_comment_info: number }, Field extends keyof Comment>(
  comments: readonly Thread<Comment>[],
  commentId: number | null | undefined,
  field: Field,
): Comment[Field] | '' {
  const found = comments
    .flatMap((comment) => [comment, ...(comment.infos ?? [])])
    .findLast(({ id_comment_info }) => id_comment_info === commentId);
  return found ? found[field] : '';
}

type CommentPermissionQuery = {
  communityType?: number | string;
  myUserId?: number | null;
  contentUserId?: number | null;
  ref?: RefObject<{ focus(): void } | null>;
};

/**
 * Returns true if the user must not comment: on a stock inquiry only its author and the service can. Otherwise focuses
 * the input in `ref`, if there is one, and returns false.
 */
export function checkIsCommentPrevented({
  communityType,
  myUserId,
  contentUserId,
  ref,
}: CommentPermissionQuery): boolean {
  const isStockInquiry = Number(communityType) === contentsStock;
  const isAuthor = myUserId === contentUserId;
  const isService = myUserId === STOCK_INQUIRY_ANSWERER_ID;
  if (isStockInquiry && !isAuthor && !isService) return true;
  ref?.current?.focus();
  return false;
}

/** Cafes can be switched off by a remote variable. */
export const useForumEnabled = () => useAppSelector(({ orvik }) => orvik.variable.forum?.enabled !== false);
