import { randomUUID } from 'node:crypto';

import type { OrvikCheckInResult, OrvikSignOutResult } from '@/integrations/device/orvikService';

import { DONE, on, refuse, refuseNewer, result, type Feature, type ServiceRequest } from '../http';
import { onMember } from '../members';
import { remembered } from '../memory';
import { remoteVariablesFor } from '../remoteVariables';

const LARGEST_BATCH = 100;

/** Device ids by the Firebase id of the installed app. Browsers have none: they send the device id itself. */
const deviceIdsOf = remembered(() => new Map<string, string>());
/** The member who signed in last on a device. */
const ownersOf = remembered(() => new Map<string, number>());

const namedDevice = ({ headers }: ServiceRequest) => {
  const id = headers['x-orvik-device-id'];
  return typeof id === 'string' ? id : undefined;
};

const describe = (request: ServiceRequest, deviceId: string): OrvikSignOutResult => {
  const owner = ownersOf(request).get(deviceId);
  return {
    uid: owner === undefined ? deviceId : `member-${owner}`,
    variable: remoteVariablesFor(request),
  };
};

const accept = () => result<null>(null);

export const device: Feature = [
  on('device', 'POST', 'api/orvik/device/check-in', (request) => {
    const { fcmDeviceId } = (request.body ?? {}) as { fcmDeviceId?: string };
    const known = fcmDeviceId ? deviceIdsOf(request).get(fcmDeviceId) : undefined;
    const deviceId = namedDevice(request) ?? known ?? randomUUID();
    if (fcmDeviceId) deviceIdsOf(request).set(fcmDeviceId, deviceId);
    return result<OrvikCheckInResult>({
      deviceId,
      isSigned: ownersOf(request).has(deviceId),
      ...describe(request, deviceId),
    });
  }),
  on('device', 'POST', 'api/orvik/device/sign-out', (request) => {
    const deviceId = namedDevice(request);
    if (!deviceId) return refuseNewer(400, 400, 'Unknown device');
    ownersOf(request).delete(deviceId);
    return result<OrvikSignOutResult>(describe(request, deviceId));
  }),
  on('device', 'POST', 'api/orvik/device/active', accept),
  on('device', 'POST', 'api/orvik/device/:deviceId/message/:messageId/pong', accept),
  on('device', 'POST', 'api/orvik/device/:deviceId/message/:messageId/read', accept),
  on('device', 'POST', 'api/orvik/user-event/logs', ({ body }) => {
    const { events = [] } = (body ?? {}) as { events?: unknown[] };
    return events.length > LARGEST_BATCH ? refuseNewer(413, 413, 'Too many events') : accept();
  }),

  onMember('main', 'POST', 'v7/app/auth/orvik-check', (member, request) => {
    const deviceId = namedDevice(request);
    if (!deviceId) return refuse(400, '기기를 알 수 없습니다.');
    ownersOf(request).set(deviceId, member.id);
    return DONE;
  }),
  on('main', 'POST', 'v7/app/user/active', () => DONE),
  on('main', 'POST', 'v7/app/user/info/fcm/token', () => DONE),
  on('main', 'POST', 'v7/notification/fcm/open', () => DONE),
];
