import type { ServiceRequest } from './http';

/** Address of another host of this service, reached the way the asking side came: `addressOf(request, 'image')`. */
export const addressOf = ({ url }: Pick<ServiceRequest, 'url'>, host: string) =>
  `${url.protocol}//${url.host.replace(/^[^.]+/, host)}`;
