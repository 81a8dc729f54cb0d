import type { SelectionListState } from '@/cars/selectionListSlice';
import { CAR_GRADE, COMMUNITY, UTIL_LINK_PARSE, V7, V7_1 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { getReplyData, getData } from '@/core/api/requests';
import { toPathSegment } from '@/core/api/urlParts';

import type { CarColors, EditorState, UploadedImage } from './editorState';
import type { LinkPreview } from './mixedContent';
import type { CreatedPost, NewPostRequest, PostAddress, PostUpdate } from './postRequest';

export type EditorPost = { community: EditorState; selectionList: SelectionListState };

/** The member's one draft. Another version of the app may have saved it, so anything can be missing. */
export type CommunityDraft = {
  extra?: {
    community?: Partial<EditorState> & { savedAt?: number };
    selectionList?: SelectionListState;
  };
};

export type ImageUpload = { type?: number | string; body: FormData };

const pathOf = (...segments: unknown[]) => [V7, COMMUNITY, ...segments.map(toPathSegment)].join('/');

export const requestWriteSubmit = async ({ type, body }: NewPostRequest) =>
  getReplyData(await apiClient.post<MainApiEnvelope<CreatedPost>>(pathOf(type), body));

/** The answers of an update and of a deletion may hold anything, or nothing. */
const anyDataOf = ({ data }: { data?: MainApiEnvelope }): unknown => data?.data ?? {};

export const updateContent = async ({ type, id, body }: PostUpdate) =>
  anyDataOf(await apiClient.put<MainApiEnvelope>(pathOf(type, id), body));

export const deleteContent = async ({ type, id }: PostAddress) =>
  anyDataOf(await apiClient.delete<MainApiEnvelope>(pathOf(type, id)));

export const PHOTO_UPLOAD_CONFIG = {
  // Without it the client calls the body a URL-encoded form, which Android refuses to send.
  headers: { 'Content-Type': 'multipart/form-data' },
  // Ten photos share one line, and on a slow one none would arrive within the time of other requests.
  timeout: 60_000,
};

/** For the photos of posts and of comments. */
export async function requestImageUpload({ type, body }: ImageUpload): Promise<UploadedImage> {
  const path = pathOf(type, 'image_upload');
  const image = getReplyData(
    await apiClient.post<MainApiEnvelope<UploadedImage | null>>(path, body, PHOTO_UPLOAD_CONFIG),
  );
  if (!image?.id_image || !image.image_url) throw new Error('The reply has no photo.');
  return image;
}

export const fetchLinkPreviewData = async ({ url }: { url: string }) =>
  getReplyData(
    await apiClient.post<MainApiEnvelope<LinkPreview | null>>(`${V7}/${UTIL_LINK_PARSE}`, { url }),
  );

export const fetchCarColorData = async (gradeId: number) =>
  (await getData<CarColors | null>(`${V7_1}/${CAR_GRADE}/${toPathSegment(gradeId)}/color`)) ?? {};

export const fetchTemp = () => apiClient.get<MainApiEnvelope<CommunityDraft | null> | null>(pathOf('temp'));

export const saveTemp = (type: number, body: EditorPost) => apiClient.post(pathOf(type, 'temp'), body);

export const deleteTemp = () => apiClient.delete(pathOf('temp'));
