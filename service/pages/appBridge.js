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
  /** A link to a part of the page makes an entry that has none yet. */
  function entryHere() {
    if (!history.state?.historyEntry) replaceState({ ...history.state, historyEntry: newEntry() }, '');
    return history.state.historyEntry;
  }
  const report = (more) => window.postToApp({ href: location.href, historyEntry: entryHere(), ...more });
  const reportStep = () => report({ target: 'navigationStateChange' });

  history.pushState = (state, unused, url) => {
    pushState({ ...state, historyEntry: newEntry() }, unused, url);
    reportStep();
  };
  history.replaceState = (state, unused, url) => {
    replaceState({ ...state, historyEntry: entryHere() }, unused, url);
    reportStep();
  };
  window.addEventListener('popstate', reportStep);
  window.addEventListener('pageshow', (event) => {
    if (event.persisted) report();
  });
  window.addEventListener('pagehide', () => report({ target: 'pagehide' }));
  report();
})();
