import { COMMUNITY, V7 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { failureAsValue } from '@/core/api/requestFailure';
import { toPathSegment } from '@/core/api/withQuery';

export const requestImageUpload = ({ type, body }: { type?: number; body: FormData }) =>
  failureAsValue(
    apiClient.post<MainApiEnvelope<{ id_image: number; image_url: string }>>(
      `${V7}/${COMMUNITY}/${toPathSegment(type)}/image_upload`,
      body,
    ),
  );
