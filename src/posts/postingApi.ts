import type { SelectionListState } from '@/cars/selectionListSlice';
import { CAR_GRADE, COMMUNITY, UTIL_LINK_PARSE, V7, V7_1 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { dataOf, getData } from '@/core/api/requests';
import { toPathSegment } from '@/core/api/withQuery';

import type { CarColors, EditorState, NewPost, UploadedImage } from './editorState';
import type { LinkPreview } from './mixedContent';

type ReviewItem = { rating: number; review_detail: string };

/** The body of a new post and of an update. The topic decides which fields it has. */
export type CommunityWritePayload = {
  id_forum?: number;
  title?: string;
  contents?: string;
  /** The blocks of the body, as JSON text. */
  extra?: string;
  notice?: 'Y';
  tag?: string[];
  images?: (number | null)[];
  links?: LinkPreview[];
  id_cargrades?: number[];
  id_carmodel_years?: number[];
  /** The grades of a two-car vote. */
  target1?: number;
  target2?: number;
  id_cargrade?: number;
  price?: string;
  score?: number;
  pros?: string;
  cons?: string;
  exterior_color?: string;
  interior_color?: string;
  id_carstuff_category?: number;
  stuff_name?: string;
  id_carbrand_show_room?: number;
  id_carbrand_as_center?: number;
  pre_drive_review_details?: (ReviewItem & { review_type: number })[];
  review_items?: (ReviewItem & { id_review_item: number })[];
};

export type DraftCopies = { community: EditorState; selectionList: SelectionListState };

/** The member's one draft. Another version of the app may have saved it, so anything can be missing. */
export type CommunityDraft = {
  extra?: { community?: Partial<EditorState>; selectionList?: SelectionListState };
};

export type PostAddress = { type: number | string; id: number | string };
export type NewPostRequest = { type: number; body: CommunityWritePayload };
export type PostUpdate = NewPostRequest & { id: number };
export type ImageUpload = { type?: number | string; body: FormData };

const pathOf = (...segments: unknown[]) => [V7, COMMUNITY, ...segments.map(toPathSegment)].join('/');

export const requestWriteSubmit = async ({ type, body }: NewPostRequest) =>
  dataOf(await apiClient.post<MainApiEnvelope<NewPost>>(pathOf(type), body));

/** The answers of an update and of a deletion may hold anything, or nothing. */
const anyDataOf = ({ data }: { data?: MainApiEnvelope }): unknown => data?.data ?? {};

export const updateContent = async ({ type, id, body }: PostUpdate) =>
  anyDataOf(await apiClient.put<MainApiEnvelope>(pathOf(type, id), body));

export const deleteContent = async ({ type, id }: PostAddress) =>
  anyDataOf(await apiClient.delete<MainApiEnvelope>(pathOf(type, id)));

const PHOTO_UPLOAD = {
  // Without it the client calls the body a URL-encoded form, which Android refuses to send.
  headers: { 'Content-Type': 'multipart/form-data' },
  // Ten photos share one line, and on a slow one none would arrive within the time of other requests.
  timeout: 60_000,
};

/** For the photos of posts and of comments. */
export const requestImageUpload = async ({ type, body }: ImageUpload) =>
  dataOf(
    await apiClient.post<MainApiEnvelope<UploadedImage>>(pathOf(type, 'image_upload'), body, PHOTO_UPLOAD),
  );

export const fetchLinkPreviewData = async ({ url }: { url: string }) =>
  dataOf(await apiClient.post<MainApiEnvelope<LinkPreview | null>>(`${V7}/${UTIL_LINK_PARSE}`, { url }));

export const fetchCarColorData = async (gradeId: number) =>
  (await getData<CarColors | null>(`${V7_1}/${CAR_GRADE}/${toPathSegment(gradeId)}/color`)) ?? {};

export const fetchTemp = () => apiClient.get<MainApiEnvelope<CommunityDraft | null> | null>(pathOf('temp'));

export const saveTemp = (type: number, body: DraftCopies) => apiClient.post(pathOf(type, 'temp'), body);

export const deleteTemp = () => apiClient.delete(pathOf('temp'));
