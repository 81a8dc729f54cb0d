import type { PushSettingKey, PushSettings } from '@/integrations/notificationSettings/permissionSlice';
import type { fetchPushData } from '@/integrations/notificationSettings/pushSettingsApi';
import type { YesNo } from '@/posts/types';

import {
  answerWithData,
  createRoute,
  type Answer,
  type Feature,
  type ServiceRequest,
  toYesNo,
} from '../http';
import { requireMember, type Member } from '../members';
import { createServiceState } from '../memory';

const PATH = 'v7/app/user/info/settings';

/** The names of the settings in `pushOff`, by their names in requests. */
const SETTING_NAMES: Record<PushSettingKey, string> = {
  all_recv_push: 'all',
  recent_car_push: 'recentCar',
  comment_push: 'comment',
  favorite_car_push: 'favoriteCar',
  sms_recv_agree: 'sms',
};

type PushRecipient = Pick<Member, 'pushOff'>;

/** The settings of guests, by device id. */
const installationsOf = createServiceState(() => new Map<unknown, PushRecipient>());

/**
 * Calls `handle` with the push settings of the signed-in member. A guest has settings for each device instead. They are
 * not stored if the request has no device id.
 */
function answerForRecipient(
  request: ServiceRequest,
  deviceId: unknown,
  handle: (recipient: PushRecipient) => Answer,
) {
  if (request.headers.authorization) return requireMember(handle)(request);
  const installation = installationsOf(request).get(deviceId) ?? { pushOff: [] };
  if (deviceId) installationsOf(request).set(deviceId, installation);
  return handle(installation);
}

function showPushSettings({ pushOff }: PushRecipient): Answer {
  const flags = Object.entries(SETTING_NAMES).map(([key, name]) => [key, toYesNo(!pushOff.includes(name))]);
  return answerWithData<typeof fetchPushData>(Object.fromEntries(flags) as Record<PushSettingKey, YesNo>);
}

export const pushSettings: Feature = [
  createRoute('main', 'GET', PATH, (request) =>
    answerForRecipient(request, request.query.get('device_id'), showPushSettings),
  ),

  createRoute('main', 'POST', PATH, (request) => {
    const record = (request.body ?? {}) as Partial<PushSettings>;
    return answerForRecipient(request, record.device_id, (recipient) => {
      recipient.pushOff = Object.entries(SETTING_NAMES).flatMap(([key, name]) =>
        record[key as PushSettingKey] === 'Y' ? [] : name,
      );
      return showPushSettings(recipient);
    });
  }),
];
