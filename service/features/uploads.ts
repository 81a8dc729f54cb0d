import type { UploadedImage } from '@/posts/editorState';

import { ok, on, refuse, type Route, type ServiceReply, type ServiceRequest } from '../http';
import { forMember } from '../members';
import { keepUpload, uploadsOf } from '../uploads';

function takePhoto(request: ServiceRequest): ServiceReply {
  const picture = keepUpload(request, 'image_file');
  if (!picture) return refuse(400, '이미지 파일을 확인해 주세요.');
  return ok({ id_image: picture.id, image_url: picture.url } satisfies UploadedImage);
}

function showUpload(request: ServiceRequest): ServiceReply {
  const found = uploadsOf(request).get(request.params.name!);
  if (!found) return { status: 404, body: 'No such upload' };
  return {
    headers: { 'content-type': found.type, 'cache-control': 'public, max-age=3600' },
    body: found.bytes,
  };
}

export const uploads: Route[] = [
  on(
    'main',
    'POST',
    'v7/community/:type/image_upload',
    forMember((_, request) => takePhoto(request)),
  ),
  on('images', 'GET', 'uploads/:name', showUpload),
];
