// What the buttons of a page do: post a message to the app, or hand in the member's application.
(function () {
  const readToken = (text) => (text === 'null' ? null : text);
  let token = readToken(new URLSearchParams(location.search).get('token'));

  document.addEventListener('click', ({ target }) => {
    const { message } = target.closest('button')?.dataset ?? {};
    if (message) window.postToApp(JSON.parse(message));
  });

  const apply = document.getElementById('apply');
  if (!apply) return;
  const choices = [...document.querySelectorAll('.choices input')];

  const ask = (method) =>
    fetch(`/applications?page=${encodeURIComponent(location.pathname)}`, {
      method,
      headers: { Authorization: `Bearer ${token}` },
    }).catch(() => new Response(null, { status: 503 }));
  const askToSignIn = () => window.postToApp(JSON.parse(apply.dataset.refused));

  function show(isTaken) {
    apply.disabled = isTaken || !isReady();
    if (isTaken) apply.textContent = '신청 완료';
  }
  const isReady = () =>
    choices.length === 0 ||
    choices[choices[0].type === 'radio' ? 'some' : 'every']((choice) => choice.checked);

  async function lookUp() {
    if (!token) return;
    const reply = await ask('GET');
    show(reply.ok && (await reply.json()).data);
  }

  apply.addEventListener('click', async () => {
    if (!token) return askToSignIn();
    apply.disabled = true;
    const { ok: isTaken, status } = await ask('POST');
    show(isTaken);
    if (status === 401) return askToSignIn();
    const message = '신청하지 못했어요. 잠시 후 다시 시도해 주세요.';
    // The app's general web screen reads the message itself, the screens of partners' pages its `toastData`.
    const failure = { target: 'toast', message, toastData: { message } };
    window.postToApp(isTaken ? JSON.parse(apply.dataset.taken) : failure);
  });
  for (const choice of choices) choice.addEventListener('change', () => show(false));

  // The app tells who is signed in, also when that changes.
  for (const receiver of [window, document]) {
    receiver.addEventListener('message', ({ data }) => {
      const session = typeof data === 'string' && data.startsWith('{') ? JSON.parse(data) : {};
      if (!('token' in session) || session.token === token) return;
      token = session.token;
      void lookUp();
    });
  }
  show(false);
  void lookUp();
})();
