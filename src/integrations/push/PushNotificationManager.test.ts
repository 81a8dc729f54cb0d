/*
 * Checks what the push manager does with messages in the foreground and with tapped notifications.
 * The two registration functions of the platform are mocked to capture the listeners, which the
 * tests then call directly. `initialize` runs once for all tests, and a forwarding function stays
 * set in the module, so a test that expects taps to be ignored must run before one is set.
 */
import * as orvikService from '@/integrations/device/orvikService';
import { pushMessaging, type PushData, type PushMessage } from '@/platform/push';
import { Toast } from '@/ui/overlays/Toast';

import { PushNotificationManager } from './PushNotificationManager';

const arrival = jest.spyOn(orvikService, 'postOrvikFcmMessageRead').mockResolvedValue();
const opening = jest.spyOn(orvikService, 'postOrvikFcmMessagePressed').mockResolvedValue();
const count = jest.spyOn(orvikService, 'requestPushOpenCount').mockResolvedValue(undefined);
const toast = jest.spyOn(Toast, 'show');

let receive: (message: PushMessage) => void;
let tap: (message: PushMessage) => void;
// Both mocks must be in place before `initialize` hands over its listeners; otherwise `receive`
// and `tap` stay unset.
jest.spyOn(pushMessaging, 'onMessage').mockImplementation((listener) => (receive = listener));
jest.spyOn(pushMessaging, 'onNotificationOpened').mockImplementation((listener) => (tap = listener));
PushNotificationManager.initialize();

// Clears the recorded calls but keeps the mocked results, so the service functions still resolve
// at once.
beforeEach(() => [arrival, opening, count, toast].forEach((spy) => spy.mockClear()));

const key = { deviceId: 'd', messageId: 'm' };

test.each<[string, PushData | undefined, { toasts: number; receipts: number }]>([
  [
    'in the style of a toast',
    { ...key, agent: 'orvik', notificationStyle: 'toast', toastMessage: '안녕', toastIcon: 'check' },
    { toasts: 1, receipts: 0 },
  ],
  ['of the Orvik server', { ...key, agent: 'orvik' }, { toasts: 0, receipts: 1 }],
  ['of another sender', { ...key, agent: 'other' }, { toasts: 0, receipts: 0 }],
  ['without data', undefined, { toasts: 0, receipts: 0 }],
])('a push %s is received in the foreground', (_, data, { toasts, receipts }) => {
  receive({ data });
  expect(toast.mock.calls).toEqual(toasts ? [['안녕', 'check']] : []);
  // The toast case expects no receipt although its agent is `orvik`, because the style is tested
  // first and ends the handling.
  expect(arrival.mock.calls).toEqual(receipts ? [[key]] : []);
});

test('a tapped notification is ignored until links can be opened, and then reported and opened', () => {
  const message = { data: { ...key, agent: 'orvik', id_batch_push_info: '3', deeplink: 'kavrin://home' } };
  tap(message);
  expect(opening).not.toHaveBeenCalled();
  expect(count).not.toHaveBeenCalled();

  const open = jest.fn();
  PushNotificationManager.setNotificationForwardingFunction(open);
  tap(message);
  expect(count).toHaveBeenCalledWith({ id_batch_push_info: '3' });
  expect(opening).toHaveBeenCalledWith(key);
  expect(open).toHaveBeenCalledWith(message);
});
