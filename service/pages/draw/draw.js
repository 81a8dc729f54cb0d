// The script of the draws' pages. It handles their buttons, the entry into a draw, and the messages from the app.
(function () {
  let token = new URLSearchParams(location.search).get('token');
  const postAll = (messages) => JSON.parse(messages).forEach(window.postToApp);
  const toast = (toastMessage) => window.postToApp({ target: 'toast_show', toastMessage });

  window.addEventListener('pageshow', () => postAll(document.body.dataset.onOpen));

  // Messages from the app arrive at the document in Android's web view, and at the window everywhere else.
  for (const receiver of [window, document]) {
    receiver.addEventListener('message', ({ data, source }) => {
      if ((source && source !== window.parent) || !String(data).startsWith('{')) return;
      const session = JSON.parse(data);
      token = session.token;
      // Despite its name, `isNextDay` is true if the user has returned to the app on the same day. On another day the page
      // reloads, because it shows how many days are left.
      if (session.isNextDay === false) location.reload();
    });
  }

  /** Enters the member into the draw. After a success the button stays disabled. */
  async function enterDraw(button) {
    const reply = await fetch(`/ads/benefit/${button.dataset.draw}/entries`, {
      method: 'POST',
      headers: { authorization: `Bearer ${token}` },
    });
    const { data, message } = await reply.json();
    button.disabled = reply.ok;
    if (reply.status === 401) return window.postToApp({ target: 'login' });
    if (!reply.ok) return toast(message);
    button.textContent = '응모 완료';
    document.getElementById('entries').textContent = `${data.entryCount.toLocaleString('en-US')}명`;
    toast('응모가 완료되었어요. 행운을 빌어요!');
    window.postToApp({ target: 'airbridge', eventTitle: 'draw_entry_complete', eventData: '응모 완료' });
  }

  document.addEventListener('click', ({ target }) => {
    const button = target.closest('button');
    if (button?.dataset.posts) postAll(button.dataset.posts);
    if (!button?.dataset.draw) return;
    button.disabled = true;
    enterDraw(button).catch(() => {
      button.disabled = false;
      toast('응모하지 못했어요. 잠시 후 다시 시도해 주세요.');
    });
  });
})();
