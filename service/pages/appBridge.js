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

  // On a phone the web view tells the app when the page's address changes. In a browser the app shows the page in a frame,
  // and the page has to report its address. The rest of this script does that.
  if (app || !isFramed) return;

  const pushState = history.pushState.bind(history);
  const replaceState = history.replaceState.bind(history);
  const createEntryId = () => Math.random().toString(36).slice(2);

  // The state of each history entry contains an id, `historyEntry`, by which the app recognizes the entry. The page's own
  // state is stored beside it in `own`. `history.state` is replaced, so that the page still reads only its own state.
  const getState = Object.getOwnPropertyDescriptor(History.prototype, 'state').get.bind(history);
  const getEventState = Object.getOwnPropertyDescriptor(PopStateEvent.prototype, 'state').get;
  const getPageState = (state) => (state?.historyEntry ? state.own : state);
  Object.defineProperty(history, 'state', { get: () => getPageState(getState()) });
  Object.defineProperty(PopStateEvent.prototype, 'state', {
    get() {
      return getPageState(getEventState.call(this));
    },
  });

  /**
   * Returns the id of the current history entry. If the entry has none, creates and stores it first: the browser adds such
   * entries itself, for example for a link to a part of the page.
   */
  function ensureEntryId() {
    const state = getState();
    if (state?.historyEntry) return state.historyEntry;
    const historyEntry = createEntryId();
    replaceState({ historyEntry, own: state }, '');
    return historyEntry;
  }
  const reportAddress = (more) =>
    window.postToApp({ href: location.href, historyEntry: ensureEntryId(), ...more });
  const reportNavigation = () => reportAddress({ target: 'navigationStateChange' });

  history.pushState = (state, unused, url) => {
    pushState({ historyEntry: createEntryId(), own: state }, unused, url);
    reportNavigation();
  };
  history.replaceState = (state, unused, url) => {
    replaceState({ historyEntry: ensureEntryId(), own: state }, unused, url);
    reportNavigation();
  };
  window.addEventListener('popstate', reportNavigation);
  window.addEventListener('pageshow', (event) => {
    if (event.persisted) reportAddress();
  });
  window.addEventListener('pagehide', () => reportAddress({ target: 'pagehide' }));
  reportAddress();
  // The app hides its loading indicator when it gets this message. The message doesn't wait for the pictures of the page,
  // because a picture may never load.
  document.addEventListener('DOMContentLoaded', () => window.postToApp({ isReadable: true }));

  // A link to the app's own website would open a second app inside this frame. So the app around the frame opens the link.
  window.addEventListener('click', (event) => {
    const link = event.target.closest?.('a[href]');
    if (event.defaultPrevented || !link || link.target) return;
    if (link.origin !== location.ancestorOrigins?.[0]) return;
    event.preventDefault();
    window.postToApp({ appLink: link.href });
  });
})();
