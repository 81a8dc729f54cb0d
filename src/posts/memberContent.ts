import type { CafeListItem } from './forums';
import type { CommentPage, CommunityPost, CommunityPostSummary, ReceivedContentBlock } from './types';

// Other members write what stands in posts, comments and cafes, and a server may keep whatever it was sent. A value of
// the wrong kind would end the whole app when it is rendered, so it is left out here, before anybody reads it.

/** Gives back what is as it should be, and undefined for anything else. */
type Reader = (value: unknown) => unknown;

const plain: Reader = (value) => (typeof value === 'object' ? undefined : value);
const address: Reader = (value) => (typeof value === 'string' ? value : undefined);
/** Servers tend to turn a text of digits into a number. */
const text: Reader = (value) => (typeof value === 'number' ? String(value) : address(value));

// Nearly everything is as it should be, and a post may have thousands of comments: what needs no change is not copied.

const listOf =
  (read: Reader): Reader =>
  (value) => {
    if (!Array.isArray(value)) return undefined;
    const items = value.map(read);
    return items.every((item, index) => item === value[index] && item !== undefined)
      ? value
      : items.filter((item) => item !== undefined);
  };

type Options = {
  /** Without this field the record is worth nothing. */
  needs?: string;
  /** Reads the fields that have no reader of their own. */
  rest?: Reader;
};

const recordOf =
  (fields: Record<string, Reader>, { needs, rest = plain }: Options = {}): Reader =>
  (value) => {
    if (typeof value !== 'object' || !value || Array.isArray(value)) return undefined;
    const received = value as Record<string, unknown>;
    let kept = received;
    for (const name of Object.keys(received)) {
      const held = received[name];
      const read = held === null ? null : (fields[name] ?? rest)(held);
      if (read === held) continue;
      if (kept === received) kept = { ...received };
      if (read === undefined) delete kept[name];
      else kept[name] = read;
    }
    return needs && (kept[needs] ?? null) === null ? undefined : kept;
  };

const record = recordOf({});
const car = recordOf({ image_url: address });
const link = recordOf({ title: text, image: address, link: address }, { needs: 'link' });

const userBrands = listOf(recordOf({ image: address }));

const heading = { title: text, tag: record, forum: record, user_brand: userBrands };
const summary = recordOf({ ...heading, image: listOf(address), image_url: address });
/** Reviews go by their place in the list. */
const review: Reader = (value) => recordOf({ review_detail: text })(value) ?? {};
const post = recordOf({
  ...heading,
  contents: text,
  images: listOf(address),
  id_images: listOf((id) => id),
  links: listOf(link),
  grades: listOf(car),
  models: listOf(car),
  review_item: listOf(review),
  pros: text,
  cons: text,
});

const textBlock = recordOf({ content: text }, { needs: 'content' });
const mediaBlock = recordOf({
  payload: recordOf({}, { rest: recordOf({ imagePath: address, data: link }) }),
});
const block: Reader = (value) =>
  ((value as ReceivedContentBlock | null)?.type === 'text' ? textBlock : mediaBlock)(value);

const comment: Reader = recordOf({
  comment: text,
  contents: text,
  image_url: address,
  link: address,
  link_title: text,
  link_image: address,
  user_brand: userBrands,
  infos: (value) => comments(value),
});
const comments = listOf(comment);

const cafe = recordOf({
  title: text,
  description: text,
  thumbnail: address,
  user_detail: recordOf({ user_brand: userBrands }),
  forum_admin_id_users: listOf(plain),
  contents_list: listOf(summary),
});

export const readPost = post as (received: unknown) => CommunityPost | undefined;
export const sanitizePosts = listOf(summary) as <Item = CommunityPostSummary>(
  received: unknown,
) => Item[] | undefined;
/** A page of comments, or of reviews. */
export const sanitizeCommentPage = recordOf({ infos: comments }) as <Page = CommentPage>(
  received: unknown,
) => Page | undefined;
/** The blocks of a mixed body. */
export const readBlocks = listOf(block) as (received: unknown) => ReceivedContentBlock[] | undefined;
export const sanitizeCafe = cafe as <Cafe>(received: Cafe) => Cafe | undefined;
export const readCafes = listOf(cafe) as <Item = CafeListItem>(received: unknown) => Item[] | undefined;
