// The script of the developers' panel. It shows all messages that the app sends to the page, and the page's address.
(function () {
  const handed = document.getElementById('handed');

  function addRow(name, value) {
    const row = document.createElement('div');
    row.innerHTML = '<dt></dt><dd></dd>';
    row.firstChild.textContent = name;
    row.lastChild.textContent = value;
    handed.append(row);
  }

  window.addEventListener('DOMContentLoaded', () =>
    addRow('isNativeApp', String(Boolean(window.isNativeApp))),
  );
  // Messages from the app arrive at the document in Android's web view, and at the window everywhere else.
  for (const receiver of [window, document]) {
    receiver.addEventListener('message', ({ data }) => {
      if (typeof data !== 'string') return;
      addRow('앱이 보낸 메시지', data.replace(/("token":"[^"]{6})[^"]*/, '$1…'));
    });
  }

  document.addEventListener('click', ({ target }) => {
    const { step } = target.closest('button')?.dataset ?? {};
    if (step) history.pushState({}, '', step);
  });

  const place = document.getElementById('place');
  setInterval(() => (place.textContent = location.pathname + location.hash), 200);
})();
