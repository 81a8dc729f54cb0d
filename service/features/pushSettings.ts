import type { PushSettingKey, PushSettings } from '@/integrations/notificationSettings/permissionSlice';
import type { fetchPushData } from '@/integrations/notificationSettings/pushSettingsApi';
import type { YesNo } from '@/posts/types';

import { yesNo } from '../community/summaries';
import { ok, on, type Answer, type Feature, type ServiceRequest } from '../http';
import { forMember, type Member } from '../members';
import { remembered } from '../memory';

const PATH = 'v7/app/user/info/settings';

/** The settings as `pushOff` names them. */
const NAMES: Record<PushSettingKey, string> = {
  all_recv_push: 'all',
  recent_car_push: 'recentCar',
  comment_push: 'comment',
  favorite_car_push: 'favoriteCar',
  sms_recv_agree: 'sms',
};

type Recipient = Pick<Member, 'pushOff'>;

const installationsOf = remembered(() => new Map<unknown, Recipient>());

/** The member; without a token, the installation. Of one that has no id nothing is kept. */
function asRecipient(request: ServiceRequest, deviceId: unknown, handle: (who: Recipient) => Answer) {
  if (request.headers.authorization) return forMember(handle)(request);
  const installation = installationsOf(request).get(deviceId) ?? { pushOff: [] };
  if (deviceId) installationsOf(request).set(deviceId, installation);
  return handle(installation);
}

function answer({ pushOff }: Recipient): Answer {
  const flags = Object.entries(NAMES).map(([key, name]) => [key, yesNo(!pushOff.includes(name))]);
  return ok<typeof fetchPushData>(Object.fromEntries(flags) as Record<PushSettingKey, YesNo>);
}

export const pushSettings: Feature = [
  on('main', 'GET', PATH, (request) => asRecipient(request, request.query.get('device_id'), answer)),

  on('main', 'POST', PATH, (request) => {
    const record = (request.body ?? {}) as Partial<PushSettings>;
    return asRecipient(request, record.device_id, (recipient) => {
      recipient.pushOff = Object.entries(NAMES).flatMap(([key, name]) =>
        record[key as PushSettingKey] === 'Y' ? [] : name,
      );
      return answer(recipient);
    });
  }),
];
