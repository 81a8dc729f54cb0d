import type { Host, ServiceRequest } from './http';

/**
 * Address of another host, reached the way the asking side came: `addressOf(request, 'image')`. That of the mobile
 * web is "m".
 */
export const getHostOrigin = ({ url }: Pick<ServiceRequest, 'url'>, host: Host | `dev-${Host}` | 'm') =>
  `${url.protocol}//${url.host.replace(/^[^.]+/, host)}`;
