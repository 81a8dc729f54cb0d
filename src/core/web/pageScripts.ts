// Scripts that the app runs inside hosted pages. Each ends in "true": web views can fail silently on a
// script whose last value they cannot hand back to the app.

/** Keeps a page from being pinch-zoomed. Runs after each load. */
export const NO_ZOOM_IN_SCRIPT = `
(function () {
  var viewport = document.createElement('meta');
  viewport.name = 'viewport';
  viewport.content = 'width=device-width, initial-scale=1, maximum-scale=1, user-scalable=no';
  document.head.appendChild(viewport);
})();
true;`;

/** Tells the app where the page is. Runs before the document's content loads. */
export const INJECT_JS = `
window.ReactNativeWebView.postMessage(JSON.stringify(window.location));
true;`;

/**
 * Tells the page that it is inside the app, and the app of every step in the page's history.
 * One load can start more than once: the history is wrapped the first time only.
 */
export const NAVIGATION_STATE_SCRIPT = `
(function () {
  if (window.isNativeApp) return;
  window.isNativeApp = true;
  function report() {
    window.ReactNativeWebView.postMessage(JSON.stringify({ target: 'navigationStateChange' }));
  }
  ['pushState', 'replaceState'].forEach(function (name) {
    var change = history[name];
    history[name] = function () {
      var result = change.apply(history, arguments);
      report();
      return result;
    };
  });
  window.addEventListener('popstate', report);
})();
true;`;

/**
 * Takes a page to another address in place of the former one. The steps that it has made within its document go first:
 * they would lead back there. Another site's page gets to see nothing of the address.
 */
export const createReplaceAddressScript = (address: string) => `
(function () {
  function move() {
    location.replace(${JSON.stringify(address)});
  }
  var steps = location.origin === ${JSON.stringify(new URL(address).origin)} && window.navigation;
  var first = steps && steps.entries().filter(function (entry) { return entry.sameDocument; })[0];
  if (!first || first.key === steps.currentEntry.key) return move();
  steps.traverseTo(first.key).finished.then(move, move);
})();
true;`;
