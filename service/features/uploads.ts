/*
 * Saves a picture that a member uploads, and serves uploaded pictures by name. The upload answers
 * with the picture's id and address, and the second route looks up the name in the service's
 * uploads.
 */
import type { requestImageUpload } from '@/posts/postingApi';

import { answerWithData, createRoute, refuse, type Answer, type Feature, type ServiceRequest } from '../http';
import { createMemberRoute } from '../members';
import { saveUploadedPicture, uploadsOf } from '../uploads';

function saveUploadedPhoto(request: ServiceRequest): Answer {
  // The picture is expected in the form field `image_file`. A falsy result means that nothing
  // usable was saved.
  const picture = saveUploadedPicture(request, 'image_file');
  if (!picture) return refuse(400, '이미지 파일을 확인해 주세요.');
  return answerWithData<typeof requestImageUpload>({ id_image: picture.id, image_url: picture.url });
}

function showUpload(request: ServiceRequest): Answer {
  const found = uploadsOf(request).get(request.params.name!);
  if (!found) return { status: 404, body: 'No such upload' };
  // The stored type goes out with the bytes so that the browser can show them. Browsers and shared
  // caches may keep the picture for 3600 seconds, which is an hour.
  return {
    headers: { 'content-type': found.type, 'cache-control': 'public, max-age=3600' },
    body: found.bytes,
  };
}

export const uploads: Feature = [
  createMemberRoute('main', 'POST', 'v7/community/:type/image_upload', (_, request) =>
    saveUploadedPhoto(request),
  ),
  createRoute('images', 'GET', 'uploads/:name', showUpload),
];
