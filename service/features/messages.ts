/*
 * Serves the screens that have in-app messages enabled, and the messages for one screen key, both
 * from JSON data.
 */
import type { fetchInAppMessageInfo, fetchInappMessageList } from '@/integrations/messages/inAppMessageApi';

import data from '../data/messages.json';
import { answerWithData, createRoute, type Feature, type ServiceRequest } from '../http';
import { messagePictureUrl } from '../pictures/urls';

/**
 * A request without `key` compares with null and gets an empty list. `picture` is taken out of the
 * spread so that it does not reach the client, which gets an address in `banner` instead.
 */
const getInAppMessages = (request: ServiceRequest) =>
  data.inAppMessages
    .filter(({ key }) => key === request.query.get('key'))
    .map(({ buttons, picture: _, ...message }) => ({
      ...message,
      extra: null,
      banner: messagePictureUrl(request, message.id),
      button: buttons.map(({ order, text, link }) => ({ period: order, text, link })),
    }));

export const messages: Feature = [
  createRoute('main', 'GET', 'v7.2/inapp/messages/enable', () =>
    answerWithData<typeof fetchInappMessageList>(data.enabledScreens),
  ),
  createRoute('main', 'GET', 'v7.2/inapp/messages', (request) =>
    answerWithData<typeof fetchInAppMessageInfo>(getInAppMessages(request)),
  ),
];
