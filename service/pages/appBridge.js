// Connects a hosted page with the app that shows it. This script runs before all other scripts of the page.
(function () {
  const app = window.ReactNativeWebView;
  const isFramed = window.parent !== window;

  /** Posts a message to the app: to the phone's web view, or to the window that frames the page. */
  window.postToApp = (message) => {
    const text = JSON.stringify(message);
    if (app) app.postMessage(text);
    else if (isFramed) window.parent.postMessage(text, '*');
  };

  // On a phone the app sees by itself when the address of the page changes. In a browser the page has to report it, so
  // the rest of this script is only for pages in a frame.
  if (app || !isFramed) return;

  const pushState = history.pushState.bind(history);
  const replaceState = history.replaceState.bind(history);
  const createEntryId = () => Math.random().toString(36).slice(2);

  // The state of each history entry gets an id, `historyEntry`, by which the app recognizes the entry. The state that the
  // page has set itself is in `own`, and `history.state` still returns only that.
  const getState = Object.getOwnPropertyDescriptor(History.prototype, 'state').get.bind(history);
  const getEventState = Object.getOwnPropertyDescriptor(PopStateEvent.prototype, 'state').get;
  const getPageState = (state) => (state?.historyEntry ? state.own : state);
  Object.defineProperty(history, 'state', { get: () => getPageState(getState()) });
  Object.defineProperty(PopStateEvent.prototype, 'state', {
    get() {
      return getPageState(getEventState.call(this));
    },
  });

  /** The id of the current history entry. An entry without an id gets one: links to a part of the page create such entries. */
  function getEntryId() {
    const state = getState();
    if (state?.historyEntry) return state.historyEntry;
    const historyEntry = createEntryId();
    replaceState({ historyEntry, own: state }, '');
    return historyEntry;
  }
  const reportAddress = (more) =>
    window.postToApp({ href: location.href, historyEntry: getEntryId(), ...more });
  const reportNavigation = () => reportAddress({ target: 'navigationStateChange' });

  history.pushState = (state, unused, url) => {
    pushState({ historyEntry: createEntryId(), own: state }, unused, url);
    reportNavigation();
  };
  history.replaceState = (state, unused, url) => {
    replaceState({ historyEntry: getEntryId(), own: state }, unused, url);
    reportNavigation();
  };
  window.addEventListener('popstate', reportNavigation);
  window.addEventListener('pageshow', (event) => {
    if (event.persisted) reportAddress();
  });
  window.addEventListener('pagehide', () => reportAddress({ target: 'pagehide' }));
  reportAddress();
  // The app hides its loading indicator now. It doesn't wait for the pictures, because one of them may never load.
  document.addEventListener('DOMContentLoaded', () => window.postToApp({ isReadable: true }));

  // A link to the app would open a second app inside this frame. So the app around the frame gets the link instead.
  window.addEventListener('click', (event) => {
    const link = event.target.closest?.('a[href]');
    if (event.defaultPrevented || !link || link.target) return;
    if (link.origin !== location.ancestorOrigins?.[0]) return;
    event.preventDefault();
    window.postToApp({ appLink: link.href });
  });
})();
