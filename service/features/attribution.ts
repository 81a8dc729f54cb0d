import { bare, on, type Feature } from '../http';

/** Stands in for the web tracker: it posts each event to the server that the script came from. */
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
  on('attribution', 'GET', 'tracker.js', () => ({
    headers: { 'content-type': 'text/javascript; charset=utf-8' },
    body: TRACKER,
  })),
  on('attribution', 'POST', 'events', () => bare<object>({})),
];
