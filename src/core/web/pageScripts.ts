// Scripts that the app runs inside hosted pages. Each ends with "true", because a web view returns the last value of a
// script to the app, and can't convert all values.

/** Disables pinch-to-zoom. Runs after each load. */
export const NO_ZOOM_IN_SCRIPT = `
(function () {
  var viewport = document.createElement('meta');
  viewport.name = 'viewport';
  viewport.content = 'width=device-width, initial-scale=1, maximum-scale=1, user-scalable=no';
  document.head.appendChild(viewport);
})();
true;`;

/** Sends the page's address to the app. Runs before the page's content loads. */
export const INJECT_JS = `
window.ReactNativeWebView.postMessage(JSON.stringify(window.location));
true;`;

/**
 * Sends the app a message whenever the page changes its browser history. `isNativeApp` tells the page that it runs
 * inside the app. The script may run several times on a page, but only the first run has an effect.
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
 * Creates a script that opens another address in place of the current page, so that the user can't go back to that
 * page.
 *
 * The page may have several entries in the browser's history. The script then first goes back to the oldest one,
 * because `location.replace` replaces only one entry. On another website it doesn't go back first: meanwhile, the
 * scripts of that website could read the new address.
 */
export const createReplaceAddressScript = (address: string) => `
(function () {
  function openAddress() {
    location.replace(${JSON.stringify(address)});
  }
  var isSameWebsite = location.origin === ${JSON.stringify(new URL(address).origin)};
  var canReadHistory = Boolean(window.navigation);
  if (!isSameWebsite || !canReadHistory) return openAddress();

  var entriesOfPage = window.navigation.entries().filter(function (entry) { return entry.sameDocument; });
  var oldestEntry = entriesOfPage[0];
  if (!oldestEntry || oldestEntry.key === window.navigation.currentEntry.key) return openAddress();
  window.navigation.traverseTo(oldestEntry.key).finished.then(openAddress, openAddress);
})();
true;`;
