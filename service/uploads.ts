import { randomUUID } from 'node:crypto';

import { addPhoto } from './community/store';
import type { ServiceRequest } from './http';
import { createServiceState } from './memory';
import { imageUrl } from './pictures/urls';

/** The first bytes of each picture format. They show the real format of a file; the type that a client sends can be wrong. */
const FILE_SIGNATURES = { jpeg: /^\xFF\xD8\xFF/, png: /^\x89PNG/, gif: /^GIF8/, webp: /^RIFF.{4}WEBP/s };

/** The uploaded pictures, by file name. */
export const uploadsOf = createServiceState(() => new Map<string, { type: string; bytes: Buffer }>());

/** The content of a file in a multipart form; undefined if the form has no such field. */
function readFormFile({ headers, body }: ServiceRequest, field: string): Buffer | undefined {
  const boundary = /boundary="?([^";]+)/.exec(headers['content-type'] ?? '')?.[1];
  if (!boundary || !Buffer.isBuffer(body)) return undefined;
  // "latin1" turns each byte into one character and back, so the file doesn't change.
  for (const part of body.toString('latin1').split(`--${boundary}`)) {
    const start = part.indexOf('\r\n\r\n') + 4;
    if (part.slice(0, start).includes(` name="${field}"`))
      return Buffer.from(part.slice(start, -2), 'latin1');
  }
  return undefined;
}

/** Stores the picture in a field of a multipart form. Returns undefined if the field contains no picture. */
export function saveUploadedPicture(request: ServiceRequest, field: string) {
  const bytes = readFormFile(request, field);
  const head = bytes?.toString('latin1', 0, 12) ?? '';
  const format = Object.entries(FILE_SIGNATURES).find(([, start]) => start.test(head))?.[0];
  if (!bytes || !format) return undefined;
  // The name is random because browsers cache pictures by address, and a restarted service uses the same ids again.
  const name = `${randomUUID()}.${format}`;
  uploadsOf(request).set(name, { type: `image/${format}`, bytes });
  return addPhoto(request, () => imageUrl(request, `uploads/${name}`));
}
