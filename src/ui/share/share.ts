import { SHARE_LINK_COMMUNITY, V7_1 } from '@/core/api/apiPaths';
import { apiClient, setDefaultDeviceId, type MainApiEnvelope } from '@/core/api/http';
import { SHARED_KEYS, storage } from '@/core/state/storage';
import { errorReporter } from '@/platform/errorReporter';
import { firebase } from '@/platform/firebase';
import { shareSheet } from '@/platform/shareSheet';
import { Toast } from '@/ui/overlays/Toast';

type ShareRequest = {
  contentType?: string;
  url: string;
  title?: string;
  handleModalClose?: () => void;
};

/** The server's short link to what is shared. */
export type ShareLink = { link_uri: string };

/** What analytics calls a shared page: the pieces of its link that follow a word, by content type. */
const ITEM_ID_RULES: Record<string, { word: string; label?: string; pieces: number[] } | undefined> = {
  community: { word: 'community', pieces: [1, 2] },
  bestshot: { word: 'community', label: '내차사진', pieces: [2] },
  car: { word: 'car', pieces: [1] },
  'car-match': { word: 'car-match', pieces: [1, 2] },
};

function getSharedItemId(contentType: string | undefined, link: string): string | undefined {
  const rule = ITEM_ID_RULES[contentType ?? ''];
  const path = link.split('/');
  const start = rule ? path.indexOf(rule.word) : -1;
  if (!rule || start < 0) return undefined;
  const pieces = rule.pieces.map((distance) => path[start + distance]);
  return [...(rule.label ? [rule.label] : []), ...pieces].join('|');
}

/** The one share action of the app. */
export async function onShare({ contentType, url, title, handleModalClose }: ShareRequest): Promise<void> {
  try {
    const result = await shareSheet.open(title ? `${title}\n${url}` : url, url);
    handleModalClose?.();
    if (result.outcome === 'copied') Toast.show('링크가 복사되었습니다.', 'check');
    if (result.outcome !== 'shared') return;
    const itemId = getSharedItemId(contentType, url);
    if (itemId === undefined) return;
    await firebase.logEvent('share', { method: result.target, content_type: contentType, item_id: itemId });
  } catch (failure) {
    const { error, message, originalError } = failure as Record<string, unknown>;
    Toast.show(String(message ?? failure));
    errorReporter.captureException(error ?? message ?? originalError ?? failure);
  }
}

/** A short link to a community post, made by the main server. */
export async function createCommunityShortLink(fields: Record<string, unknown>): Promise<string | undefined> {
  const deviceId = await storage.getItem(SHARED_KEYS.deviceId);
  if (deviceId) setDefaultDeviceId(apiClient, deviceId);
  const reply = await apiClient.post<MainApiEnvelope<ShareLink>>(`${V7_1}/${SHARE_LINK_COMMUNITY}`, {
    ...fields,
    from: 'community_post',
    event_category: 'community_post_share',
  });
  return reply.data.data?.link_uri;
}
