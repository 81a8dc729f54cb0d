import type { Host, ServiceRequest } from './http';

/**
 * The address of another host of the service, with the same protocol, domain and port as the request:
 * `getHostOrigin(request, 'image')`. The host "m" is the mobile web.
 */
export const getHostOrigin = ({ url }: Pick<ServiceRequest, 'url'>, host: Host | `dev-${Host}` | 'm') =>
  `${url.protocol}//${url.host.replace(/^[^.]+/, host)}`;
