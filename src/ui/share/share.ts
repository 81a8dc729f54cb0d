import { SHARE_LINK_COMMUNITY, V7_1 } from '@/core/api/apiPaths';
import { apiClient, setDefaultDeviceId, type MainApiEnvelope } from '@/core/api/http';
import { SHARED_KEYS, storage } from '@/core/state/storage';
import { errorReporter } from '@/platform/errorReporter';
import { firebase } from '@/platform/firebase';
import { shareSheet } from '@/platform/shareSheet';
import { Toast } from '@/ui/overlays/Toast';

type ShareRequest = {
  /** What kind of page is shared, for analytics. */
  contentType?: string;
  url: string;
  title?: string;
  /** Called when the user has shared the link, or has closed the share sheet. */
  handleModalClose?: () => void;
};

/** The server's reply to a request for a short link. */
export type ShareLink = { link_uri: string };

/**
 * By content type: which parts of a link form the ID of the page for analytics. `positions` counts the parts after
 * `start`. For example, "/community/12/345" has the ID "12|345".
 */
const ITEM_ID_RULES: Record<string, { start: string; label?: string; positions: number[] } | undefined> = {
  community: { start: 'community', positions: [1, 2] },
  bestshot: { start: 'community', label: '내차사진', positions: [2] },
  car: { start: 'car', positions: [1] },
  'car-match': { start: 'car-match', positions: [1, 2] },
};

/**
 * Returns the ID of a shared page for analytics, such as "12|345" for "/community/12/345". Undefined if there is no
 * rule for such pages.
 */
function getSharedItemId(contentType: string | undefined, link: string): string | undefined {
  const rule = ITEM_ID_RULES[contentType ?? ''];
  if (!rule) return undefined;
  const pathParts = link.split('/');
  const startIndex = pathParts.indexOf(rule.start);
  if (startIndex < 0) return undefined;
  const idParts = rule.positions.map((position) => pathParts[startIndex + position]);
  return (rule.label ? [rule.label, ...idParts] : idParts).join('|');
}

/** Lets the user share a link with another app. If there is no share sheet, the link is copied to the clipboard. */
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

/** Requests a short link to a community post from the server. */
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
