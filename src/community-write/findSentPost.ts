import { USER_CONTENTS, V7_1 } from '@/core/api/apiPaths';
import { getData } from '@/core/api/requests';
import { withQuery } from '@/core/api/withQuery';
import { fetchCommunityDetailData } from '@/posts/communityDetailApi';
import type { NewPost, SentPost } from '@/posts/editorState';
import type { CommunityWritePayload } from '@/posts/postingApi';
import type { CommunityPost } from '@/posts/types';

type OwnPosts = { infos?: { type: number; id_contents: number; created: string }[] } | null;

/** How far the phone's clock and the server's may be apart. */
const CLOCK_TOLERANCE = 10 * 60 * 1000;

const inJson = (text = '') => JSON.stringify(text.trim()).slice(1, -1);

/** Whether readers find in the post all that was typed and uploaded for it. */
function holds(post: Partial<CommunityPost>, sent: CommunityWritePayload): boolean {
  const reviews = [...(sent.review_items ?? []), ...(sent.pre_drive_review_details ?? [])];
  const texts = [
    sent.title,
    sent.contents,
    sent.pros,
    sent.cons,
    ...reviews.map((item) => item.review_detail),
  ];
  const shown = JSON.stringify(post);
  return (
    texts.every((text) => shown.includes(inJson(text))) &&
    (sent.images ?? []).every((id) => id === null || post.id_images?.includes(id))
  );
}

/** Looks for a post whose sending had no answer. It is the member's newest one, or has not arrived. */
export async function findSentPost({ json, sentAt }: SentPost): Promise<NewPost | undefined> {
  const page = await getData<OwnPosts>(withQuery(`${V7_1}/${USER_CONTENTS}`, { page: 1 }));
  const [newest] = [...(page?.infos ?? [])].sort((one, other) => other.id_contents - one.id_contents);
  // Some people write the same few words every day.
  if (!newest || !(Date.parse(newest.created) > sentAt - CLOCK_TOLERANCE)) return undefined;
  const { type, id_contents } = newest;
  const post = await fetchCommunityDetailData({ type, id: id_contents });
  return holds(post, JSON.parse(json)) ? { type, id_contents } : undefined;
}
