// The script of the page that verifies a member's identity. The app sends the member's token, and gets the result.
(function () {
  const certify = document.getElementById('certify');
  let token;

  const report = (success, message) =>
    window.postToApp({ target: 'certificate', eventData: { success, message } });

  // Messages from the app arrive at the document in Android's web view, and at the window everywhere else.
  for (const receiver of [window, document]) {
    receiver.addEventListener('message', ({ data }) => {
      if (typeof data !== 'string' || !data.startsWith('{"token"')) return;
      ({ token } = JSON.parse(data));
      certify.disabled = false;
    });
  }

  certify.addEventListener('click', async () => {
    try {
      const headers = { authorization: `Bearer ${token}` };
      const reply = await fetch(location.pathname, { method: 'POST', headers });
      if (reply.status === 401) window.postToApp({ target: 'login' });
      else report(reply.ok, (await reply.json()).message);
    } catch {
      report(false, '본인확인에 실패했습니다. 잠시 후 다시 시도해주세요.');
    }
  });
  document
    .getElementById('cancel')
    .addEventListener('click', () => report(false, '본인확인이 취소되었습니다.'));
})();
