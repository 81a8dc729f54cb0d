// The script of ordinary hosted pages. Most buttons send a message to the app. With the button `apply` the member applies
// for what the page offers: the service stores the application.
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

  const sendRequest = (method) =>
    fetch(`/applications?page=${encodeURIComponent(location.pathname)}`, {
      method,
      headers: { Authorization: `Bearer ${token}` },
    }).catch(() => new Response(null, { status: 503 }));
  const askToSignIn = () => window.postToApp(JSON.parse(apply.dataset.refused));

  function updateButton(hasApplied) {
    apply.disabled = hasApplied || !isReady();
    if (hasApplied) apply.textContent = '신청 완료';
  }
  /** True if the member has ticked what the page asks for: one of the radio buttons, or all checkboxes. */
  function isReady() {
    const isChecked = (choice) => choice.checked;
    return choices[0]?.type === 'radio' ? choices.some(isChecked) : choices.every(isChecked);
  }

  /** Asks the service whether the member has applied on this page before, and updates the button. */
  async function loadApplicationState() {
    if (!token) return;
    const reply = await sendRequest('GET');
    updateButton(reply.ok && (await reply.json()).data);
  }

  apply.addEventListener('click', async () => {
    if (!token) return askToSignIn();
    apply.disabled = true;
    const { ok: hasApplied, status } = await sendRequest('POST');
    updateButton(hasApplied);
    if (status === 401) return askToSignIn();
    const message = '신청하지 못했어요. 잠시 후 다시 시도해 주세요.';
    // The app's general web screen reads `message`, and the screens for partners' pages read `toastData`.
    const failure = { target: 'toast', message, toastData: { message } };
    window.postToApp(hasApplied ? JSON.parse(apply.dataset.taken) : failure);
  });
  for (const choice of choices) choice.addEventListener('change', () => updateButton(false));

  // The app sends the member's token, and sends it again when another member signs in.
  for (const receiver of [window, document]) {
    receiver.addEventListener('message', ({ data }) => {
      const session = typeof data === 'string' && data.startsWith('{') ? JSON.parse(data) : {};
      if (!('token' in session) || session.token === token) return;
      token = session.token;
      void loadApplicationState();
    });
  }
  updateButton(false);
  void loadApplicationState();
})();
