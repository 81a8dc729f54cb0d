import { randomUUID } from 'node:crypto';

import { addPhoto } from './community/store';
import type { ServiceRequest } from './http';
import { createServiceState } from './memory';
import { imageUrl } from './pictures/urls';

/** A file is known by how it begins: the type that a client names proves nothing. */
const FILE_SIGNATURES = { jpeg: /^\xFF\xD8\xFF/, png: /^\x89PNG/, gif: /^GIF8/, webp: /^RIFF.{4}WEBP/s };

/** By file name. */
export const uploadsOf = createServiceState(() => new Map<string, { type: string; bytes: Buffer }>());

function readFormFile({ headers, body }: ServiceRequest, field: string): Buffer | undefined {
  const boundary = /boundary="?([^";]+)/.exec(headers['content-type'] ?? '')?.[1];
  if (!boundary || !Buffer.isBuffer(body)) return undefined;
  // "latin1" gives one character for each byte, so the file comes out as it went in.
  for (const part of body.toString('latin1').split(`--${boundary}`)) {
    const start = part.indexOf('\r\n\r\n') + 4;
    if (part.slice(0, start).includes(` name="${field}"`))
      return Buffer.from(part.slice(start, -2), 'latin1');
  }
  return undefined;
}

/** Keeps the picture in one field of a multipart form. Nothing when the field holds no picture. */
export function saveUploadedPicture(request: ServiceRequest, field: string) {
  const bytes = readFormFile(request, field);
  const head = bytes?.toString('latin1', 0, 12) ?? '';
  const format = Object.entries(FILE_SIGNATURES).find(([, start]) => start.test(head))?.[0];
  if (!bytes || !format) return undefined;
  // Browsers cache by address, and the next run of the service gives out the same ids again.
  const name = `${randomUUID()}.${format}`;
  uploadsOf(request).set(name, { type: `image/${format}`, bytes });
  return addPhoto(request, () => imageUrl(request, `uploads/${name}`));
}
