// The panel of those who develop the app: what the page was handed, and steps within the page.
(function () {
  const handed = document.getElementById('handed');

  function show(name, value) {
    const row = document.createElement('div');
    row.innerHTML = '<dt></dt><dd></dd>';
    row.firstChild.textContent = name;
    row.lastChild.textContent = value;
    handed.append(row);
  }

  window.addEventListener('DOMContentLoaded', () => show('isNativeApp', String(Boolean(window.isNativeApp))));
  // Android's web view delivers to the document, all others to the window.
  for (const receiver of [window, document]) {
    receiver.addEventListener('message', ({ data }) => {
      if (typeof data !== 'string') return;
      show('앱이 보낸 메시지', data.replace(/("token":"[^"]{6})[^"]*/, '$1…'));
    });
  }

  document.addEventListener('click', ({ target }) => {
    const { step } = target.closest('button')?.dataset ?? {};
    if (step) history.pushState({}, '', step);
  });

  const place = document.getElementById('place');
  setInterval(() => (place.textContent = location.pathname + location.hash), 200);
})();
