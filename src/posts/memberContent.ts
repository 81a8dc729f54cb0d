import type { CafeListItem } from './forums';
import type { CommentPage, CommunityPost, CommunityPostSummary, ReceivedContentBlock } from './types';

// Posts, comments and cafes are written by other members, and a server may return whatever was once sent to it. React
// throws an error when it renders a value of the wrong type, such as an object in place of a title. So this module
// removes these values from the replies.

/** Returns the value if it has the expected type, a corrected value, or undefined if the value can't be used. */
type Sanitizer = (value: unknown) => unknown;

const toPrimitive: Sanitizer = (value) => (typeof value === 'object' ? undefined : value);
const toAddress: Sanitizer = (value) => (typeof value === 'string' ? value : undefined);
/** Accepts numbers too, because servers may return a text of digits, such as the title "2024", as a number. */
const toText: Sanitizer = (value) => (typeof value === 'number' ? String(value) : toAddress(value));

// Nearly all replies are correct, and a post may have thousands of comments. So lists and records are copied only if
// something in them has to change.

const listOf =
  (sanitizeItem: Sanitizer): Sanitizer =>
  (value) => {
    if (!Array.isArray(value)) return undefined;
    const items = value.map(sanitizeItem);
    const isUnchanged = items.every((item, index) => item === value[index] && item !== undefined);
    return isUnchanged ? value : items.filter((item) => item !== undefined);
  };

type RecordOptions = {
  /** A record without this field can't be used. */
  requiredField?: string;
  /** For the fields that are not listed. */
  sanitizeOthers?: Sanitizer;
};

const recordOf =
  (
    sanitizers: Record<string, Sanitizer>,
    { requiredField, sanitizeOthers = toPrimitive }: RecordOptions = {},
  ): Sanitizer =>
  (value) => {
    if (typeof value !== 'object' || !value || Array.isArray(value)) return undefined;
    const received = value as Record<string, unknown>;
    let result = received;
    for (const name of Object.keys(received)) {
      const field = received[name];
      const sanitize = sanitizers[name] ?? sanitizeOthers;
      const sanitized = field === null ? null : sanitize(field);
      if (sanitized === field) continue;
      if (result === received) result = { ...received };
      if (sanitized === undefined) delete result[name];
      else result[name] = sanitized;
    }
    const isUnusable = requiredField && (result[requiredField] ?? null) === null;
    return isUnusable ? undefined : result;
  };

const flatRecord = recordOf({});
const car = recordOf({ image_url: toAddress });
const link = recordOf({ title: toText, image: toAddress, link: toAddress }, { requiredField: 'link' });

const userBrands = listOf(recordOf({ image: toAddress }));

const postHeading = { title: toText, tag: flatRecord, forum: flatRecord, user_brand: userBrands };
const postSummary = recordOf({ ...postHeading, image: listOf(toAddress), image_url: toAddress });
/** Never undefined: a review's index says what it rates, so a removed review would shift the others. */
const review: Sanitizer = (value) => recordOf({ review_detail: toText })(value) ?? {};
const post = recordOf({
  ...postHeading,
  contents: toText,
  images: listOf(toAddress),
  id_images: listOf((id) => id),
  links: listOf(link),
  grades: listOf(car),
  models: listOf(car),
  review_item: listOf(review),
  pros: toText,
  cons: toText,
});

const textBlock = recordOf({ content: toText }, { requiredField: 'content' });
const mediaBlock = recordOf({
  payload: recordOf({}, { sanitizeOthers: recordOf({ imagePath: toAddress, data: link }) }),
});
const contentBlock: Sanitizer = (value) => {
  const isText = (value as ReceivedContentBlock | null)?.type === 'text';
  return isText ? textBlock(value) : mediaBlock(value);
};

const comment: Sanitizer = recordOf({
  comment: toText,
  contents: toText,
  image_url: toAddress,
  link: toAddress,
  link_title: toText,
  link_image: toAddress,
  user_brand: userBrands,
  infos: (replies) => comments(replies),
});
const comments = listOf(comment);

const cafe = recordOf({
  title: toText,
  description: toText,
  thumbnail: toAddress,
  user_detail: recordOf({ user_brand: userBrands }),
  forum_admin_id_users: listOf(toPrimitive),
  contents_list: listOf(postSummary),
});

export const sanitizePost = post as (received: unknown) => CommunityPost | undefined;
export const sanitizePosts = listOf(postSummary) as <Item = CommunityPostSummary>(
  received: unknown,
) => Item[] | undefined;
/** For a page of comments or of car reviews. */
export const sanitizeCommentPage = recordOf({ infos: comments }) as <Page = CommentPage>(
  received: unknown,
) => Page | undefined;
/** For the texts, photos and links in the body of a post. */
export const sanitizeBlocks = listOf(contentBlock) as (
  received: unknown,
) => ReceivedContentBlock[] | undefined;
export const sanitizeCafe = cafe as <Cafe>(received: Cafe) => Cafe | undefined;
export const sanitizeCafes = listOf(cafe) as <Item = CafeListItem>(received: unknown) => Item[] | undefined;
