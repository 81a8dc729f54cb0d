import { randomUUID } from 'node:crypto';

import type { OrvikCheckInResult, OrvikSignOutResult } from '@/integrations/device/orvikService';

import {
  DONE,
  createRoute,
  refuse,
  refuseInNewApi,
  answerWithResult,
  type Feature,
  type ServiceRequest,
} from '../http';
import { createMemberRoute } from '../members';
import { createServiceState } from '../memory';
import { createRemoteVariables } from '../remoteVariables';

const LARGEST_BATCH = 100;

/** Device ids, by the Firebase id of the installed app. Browsers have no Firebase id and send the device id itself. */
const deviceIdsOf = createServiceState(() => new Map<string, string>());
/** The id of the member who uses a device, by device id. */
const deviceOwnersOf = createServiceState(() => new Map<string, number>());

const readDeviceId = ({ headers }: ServiceRequest) => {
  const id = headers['x-orvik-device-id'];
  return typeof id === 'string' ? id : undefined;
};

/**
 * The remote variables for a device, and the user id for campaign messages. This is the id of the member who uses the
 * device, or of the device itself while nobody is signed in.
 */
const toDeviceRecord = (request: ServiceRequest, deviceId: string): OrvikSignOutResult => {
  const owner = deviceOwnersOf(request).get(deviceId);
  return {
    uid: owner === undefined ? deviceId : `member-${owner}`,
    variable: createRemoteVariables(request),
  };
};

const acceptSilently = () => answerWithResult<null>(null);

export const device: Feature = [
  createRoute('device', 'POST', 'api/orvik/device/check-in', (request) => {
    const { fcmDeviceId } = (request.body ?? {}) as { fcmDeviceId?: string };
    const knownDeviceId = fcmDeviceId ? deviceIdsOf(request).get(fcmDeviceId) : undefined;
    const deviceId = readDeviceId(request) ?? knownDeviceId ?? randomUUID();
    if (fcmDeviceId) deviceIdsOf(request).set(fcmDeviceId, deviceId);
    return answerWithResult<OrvikCheckInResult>({
      deviceId,
      isSigned: deviceOwnersOf(request).has(deviceId),
      ...toDeviceRecord(request, deviceId),
    });
  }),
  createRoute('device', 'POST', 'api/orvik/device/sign-out', (request) => {
    const deviceId = readDeviceId(request);
    if (!deviceId) return refuseInNewApi(400, 400, 'Unknown device');
    deviceOwnersOf(request).delete(deviceId);
    return answerWithResult<OrvikSignOutResult>(toDeviceRecord(request, deviceId));
  }),
  createRoute('device', 'POST', 'api/orvik/device/active', acceptSilently),
  createRoute('device', 'POST', 'api/orvik/device/:deviceId/message/:messageId/pong', acceptSilently),
  createRoute('device', 'POST', 'api/orvik/device/:deviceId/message/:messageId/read', acceptSilently),
  createRoute('device', 'POST', 'api/orvik/user-event/logs', ({ body }) => {
    const { events = [] } = (body ?? {}) as { events?: unknown[] };
    return events.length > LARGEST_BATCH ? refuseInNewApi(413, 413, 'Too many events') : acceptSilently();
  }),

  createMemberRoute('main', 'POST', 'v7/app/auth/orvik-check', (member, request) => {
    const deviceId = readDeviceId(request);
    if (!deviceId) return refuse(400, '기기를 알 수 없습니다.');
    deviceOwnersOf(request).set(deviceId, member.id);
    return DONE;
  }),
  createRoute('main', 'POST', 'v7/app/user/active', () => DONE),
  createRoute('main', 'POST', 'v7/app/user/info/fcm/token', () => DONE),
  createRoute('main', 'POST', 'v7/notification/fcm/open', () => DONE),
];
