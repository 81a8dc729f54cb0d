// Connects a page with the app around it. Runs before all other scripts of the page.
(function () {
  const app = window.ReactNativeWebView;
  const isFramed = window.parent !== window;

  /** Posts a message to the app: to the phone's web view, or to the window that frames the page. */
  window.postToApp = (message) => {
    const text = JSON.stringify(message);
    if (app) app.postMessage(text);
    else if (isFramed) window.parent.postMessage(text, '*');
  };

  // On a phone the app sees by itself where the page goes. In a browser the page has to tell it.
  if (app || !isFramed) return;

  const pushState = history.pushState.bind(history);
  const replaceState = history.replaceState.bind(history);
  const newEntry = () => Math.random().toString(36).slice(2);

  // Each entry has an id. The page's own scripts read only what they have written.
  const getState = Object.getOwnPropertyDescriptor(History.prototype, 'state').get.bind(history);
  const getEventState = Object.getOwnPropertyDescriptor(PopStateEvent.prototype, 'state').get;
  const readOwn = (state) => (state?.historyEntry ? state.own : state);
  Object.defineProperty(history, 'state', { get: () => readOwn(getState()) });
  Object.defineProperty(PopStateEvent.prototype, 'state', {
    get() {
      return readOwn(getEventState.call(this));
    },
  });

  /** A link to a part of the page makes an entry that has none yet. */
  function entryHere() {
    const state = getState();
    if (state?.historyEntry) return state.historyEntry;
    const historyEntry = newEntry();
    replaceState({ historyEntry, own: state }, '');
    return historyEntry;
  }
  const report = (more) => window.postToApp({ href: location.href, historyEntry: entryHere(), ...more });
  const reportStep = () => report({ target: 'navigationStateChange' });

  history.pushState = (state, unused, url) => {
    pushState({ historyEntry: newEntry(), own: state }, unused, url);
    reportStep();
  };
  history.replaceState = (state, unused, url) => {
    replaceState({ historyEntry: entryHere(), own: state }, unused, url);
    reportStep();
  };
  window.addEventListener('popstate', reportStep);
  window.addEventListener('pageshow', (event) => {
    if (event.persisted) report();
  });
  window.addEventListener('pagehide', () => report({ target: 'pagehide' }));
  report();
  // The app takes its waiting sign away. A picture may never come.
  document.addEventListener('DOMContentLoaded', () => window.postToApp({ isReadable: true }));

  // Followed in here, a link to the app would open all of it inside the page.
  window.addEventListener('click', (event) => {
    const link = event.target.closest?.('a[href]');
    if (event.defaultPrevented || !link || link.target) return;
    if (link.origin !== location.ancestorOrigins?.[0]) return;
    event.preventDefault();
    window.postToApp({ appLink: link.href });
  });
})();
