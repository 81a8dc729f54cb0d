// A guest who signs in gets the page again, under the address of a member. It begins where the login was asked for.
(function () {
  const KEY = `place ${location.pathname}`;
  const { postToApp } = window;

  /** Gives nothing where the browser keeps no storage for framed pages. */
  function tryStorage(work) {
    try {
      return work(sessionStorage);
    } catch {
      return null;
    }
  }
  const forget = () => tryStorage((storage) => storage.removeItem(KEY));

  const place = tryStorage((storage) => storage.getItem(KEY));
  forget();
  if (place) window.addEventListener('load', () => scrollTo(0, Number(place)));

  window.postToApp = (message) => {
    if (message.target?.startsWith('login')) tryStorage((storage) => storage.setItem(KEY, scrollY));
    postToApp(message);
  };
  // Who goes on in the page has not left it.
  document.addEventListener('pointerdown', forget);
})();
