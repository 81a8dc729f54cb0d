// Keeps the scroll position over a login. When a guest signs in, the app loads the page again with the member's token in
// its address. The page then scrolls to where the guest was.
(function () {
  const KEY = `place ${location.pathname}`;
  const { postToApp } = window;

  /** Returns null in browsers that give framed pages no storage. */
  function tryStorage(work) {
    try {
      return work(sessionStorage);
    } catch {
      return null;
    }
  }
  const forgetPosition = () => tryStorage((storage) => storage.removeItem(KEY));

  const position = tryStorage((storage) => storage.getItem(KEY));
  forgetPosition();
  if (position) window.addEventListener('load', () => scrollTo(0, Number(position)));

  window.postToApp = (message) => {
    if (message.target?.startsWith('login')) tryStorage((storage) => storage.setItem(KEY, scrollY));
    postToApp(message);
  };
  // A guest who touches the page again has returned without a login. The stored position is no longer needed.
  document.addEventListener('pointerdown', forgetPosition);
})();
