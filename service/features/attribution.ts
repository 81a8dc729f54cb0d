import { answerWithBody, createRoute, type Feature } from '../http';

/** A stand-in for the vendor's analytics script. It posts each event to the server that has served the script. */
const TRACKER = `
(() => {
  const { origin } = new URL(document.currentScript.src);
  const send = (name, data) =>
    fetch(origin + '/events', {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ name, data }),
      keepalive: true,
    }).catch(() => undefined);
  window.airbridge = { events: { send } };
})();
`;

export const attribution: Feature = [
  createRoute('attribution', 'GET', 'tracker.js', () => ({
    headers: { 'content-type': 'text/javascript; charset=utf-8' },
    body: TRACKER,
  })),
  createRoute('attribution', 'POST', 'events', () => answerWithBody<object>({})),
];
