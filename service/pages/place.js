// Restores the scroll position after a login. When a guest signs in, the app reloads the page with the member's token in
// its address. This script stores the position before the login, and scrolls back to it after the reload.
(function () {
  const STORAGE_KEY = `place ${location.pathname}`;
  const { postToApp } = window;

  /** Calls `action` with the session storage. Returns null if the browser doesn't let a page in a frame use the storage. */
  function withSessionStorage(action) {
    try {
      return action(sessionStorage);
    } catch {
      return null;
    }
  }
  const forgetPosition = () => withSessionStorage((storage) => storage.removeItem(STORAGE_KEY));

  const position = withSessionStorage((storage) => storage.getItem(STORAGE_KEY));
  forgetPosition();
  if (position) window.addEventListener('load', () => scrollTo(0, Number(position)));

  window.postToApp = (message) => {
    if (message.target?.startsWith('login'))
      withSessionStorage((storage) => storage.setItem(STORAGE_KEY, scrollY));
    postToApp(message);
  };
  // A login reloads the page. A guest who touches this page instead has cancelled the login: forget the position.
  document.addEventListener('pointerdown', forgetPosition);
})();
