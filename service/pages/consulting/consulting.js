// The steps of the consultation form. The service renders every part that changes, and checks what is sent.
(function () {
  const one = (selector) => document.querySelector(selector);
  const form = one('form');
  const sheet = one('#sheet');
  const address = new URLSearchParams(location.search);
  const fields = () => new URLSearchParams(new FormData(form));
  let step = 1;

  // The address of a signed-in member is another one, under which the page begins anew. What was chosen waits here.
  const KEPT = 'consulting';
  const visitor = address.get('id_user') ?? '';
  const carOfAddress = address.get('id_cargrade');

  /** Gives nothing where the browser keeps no storage for framed pages. */
  function tryStorage(work) {
    try {
      return work(sessionStorage);
    } catch {
      return null;
    }
  }

  const forgetChoices = () => tryStorage((storage) => storage.removeItem(KEPT));

  const SUBMISSION = '/consulting/requests';

  function keepChoices(isSubmitted) {
    const kept = {
      isSubmitted,
      step,
      visitor,
      carOfAddress,
      conditions: String(chosenConditions()),
      fields: String(fields()),
    };
    tryStorage((storage) => storage.setItem(KEPT, JSON.stringify(kept)));
  }

  /** Those of another member, or for another car, are nobody's business here. */
  function takeChoices() {
    const kept = JSON.parse(tryStorage((storage) => storage.getItem(KEPT)));
    forgetChoices();
    const isOthers = kept?.visitor && visitor && kept.visitor !== visitor;
    return kept?.carOfAddress === carOfAddress && !isOthers ? kept : null;
  }

  /** Resolves with the reply's data, and rejects with the service's own words. */
  async function ask(url, body) {
    const token = address.get('token');
    const headers = {
      'content-type': 'application/json',
      ...(token && { authorization: `Bearer ${token}` }),
    };
    const offline = () => Promise.reject(new Error('연결이 원활하지 않아요. 잠시 후 다시 시도해 주세요.'));
    const reply = await fetch(url, body && { method: 'POST', headers, body: JSON.stringify(body) }).catch(
      offline,
    );
    const { data, message, field } = await reply.json().catch(offline);
    if (reply.status === 401) askToSignIn('login', url === SUBMISSION);
    if (!reply.ok) throw Object.assign(new Error(message), { field });
    return data;
  }

  let problemTimer;
  function hideProblem() {
    clearTimeout(problemTimer);
    if (one('#problem').textContent) one('#problem').hidePopover?.();
    one('#problem').textContent = '';
  }

  function showProblem({ message, field }) {
    hideProblem();
    one('#problem').textContent = message;
    // As a popover it also shows above the sheet.
    one('#problem').showPopover?.();
    problemTimer = setTimeout(hideProblem, 4000);
    const input = field && one(`[name="${field}"]`);
    input?.setAttribute('aria-invalid', 'true');
    input?.focus({ preventScroll: true });
    input?.scrollIntoView({ block: 'center' });
  }

  function showStep(next) {
    step = next;
    for (const main of form.querySelectorAll('main')) main.hidden = Number(main.dataset.step) !== step;
    one('#progress').textContent = `${step} / 2`;
    one('#next').textContent = step === 1 ? '다음' : '상담 신청하기';
    one(`[data-step="${step}"] h1`).focus();
    scrollTo(0, 0);
  }

  /** The second stage is a step in the history: the back key leads to the first, as the arrow does. */
  function goOn() {
    history.pushState({}, '');
    showStep(2);
  }

  window.addEventListener('popstate', () => {
    if (form.hidden) window.postToApp({ target: 'back' });
    else showStep(1);
  });

  function openForm() {
    form.hidden = false;
    window.postToApp({ target: 'newWindow' });
    showStep(1);
  }

  function askToSignIn(target, isSubmitted = false) {
    keepChoices(isSubmitted);
    window.postToApp({ target });
  }

  /** What one has typed about oneself is left to the account. */
  async function restore({ isSubmitted, step: formerStep, visitor: former, conditions, fields: values }) {
    await showConditions(new URLSearchParams(conditions));
    sheet.close();
    openForm();
    const isSame = former === visitor;
    for (const [name, value] of new URLSearchParams(values)) {
      const input = one(`main[data-step="2"] [name="${name}"]`);
      if (input?.matches('[type="radio"], [type="checkbox"]'))
        one(`main[data-step="2"] [name="${name}"][value="${value}"]`).checked = true;
      else if (input && value && (isSame || input.matches('select'))) input.value = value;
    }
    if (formerStep === 2) goOn();
    // Only the session was refused. Who has pressed the button once is not asked to press it again.
    if (isSubmitted && isSame) form.requestSubmit();
  }

  let newestChange = 0;
  async function showConditions(keys) {
    const change = ++newestChange;
    const parts = await ask(`/consulting/conditions?${keys}`);
    if (change !== newestChange) return;
    const { name, value } = document.activeElement;
    for (const [id, html] of Object.entries(parts)) one(`#${id}`).innerHTML = html;
    if (name) one(`#conditions [name="${name}"][value="${value}"]`)?.focus({ preventScroll: true });
  }

  /** Only the conditions: what the applicant has typed stays out of addresses. */
  const chosenConditions = () =>
    new URLSearchParams(
      [...one('#conditions').querySelectorAll(':checked, [type="hidden"]')].map(({ name, value }) => [
        name,
        value,
      ]),
    );

  async function showList(query) {
    sheet.innerHTML = await ask(`/consulting/cars?${query}`);
    if (!sheet.open) sheet.showModal();
    sheet.querySelector('h2').focus();
  }

  async function chooseCar(gradeId) {
    const keys = chosenConditions();
    keys.set('id_cargrade', gradeId);
    await showConditions(keys);
    const eventData = { type: '구매상담', action: '등급 선택', gradeId: Number(gradeId) };
    window.postToApp({ target: 'selectsheet', eventTitle: 'car_select_sheet_click', eventData });
    sheet.close();
    openForm();
  }

  /** Without a car there is no form to return to. */
  function closeSheet() {
    if (form.hidden) window.postToApp({ target: 'back' });
    else sheet.close();
  }

  const phoneNumber = () => one('#phone').value.replace(/\D/g, '');

  function tellPhone(text, tone = '') {
    Object.assign(one('#phone-status'), { textContent: text, className: tone });
  }

  async function sendCode() {
    await ask(`${form.dataset.phoneApi}/code`, {
      phone: phoneNumber(),
      mode: Number(form.dataset.phoneMode),
    });
    one('#send-code').textContent = '다시 받기';
    one('#code-row').hidden = false;
    one('#code').value = '';
    one('#code').focus();
    tellPhone('문자로 받은 인증번호를 3분 안에 입력해 주세요.');
  }

  async function verifyCode() {
    const code = one('#code').value;
    if (!/^\d{4}$/.test(code)) throw new Error('인증번호 4자리를 입력해 주세요.');
    await ask(`${form.dataset.phoneApi}/verification`, { phone: phoneNumber(), number: Number(code) });
    one('#code-row').hidden = true;
    one('#phone').removeAttribute('aria-invalid');
    tellPhone('인증이 완료되었어요.', 'good');
    one('#password').focus();
  }

  async function submit() {
    const { view, report } = await ask(SUBMISSION, { fields: String(fields()) });
    const eventTitle = 'consulting_complete';
    const isStock = address.get('is_contents_stock') === 'Y';
    const target = isStock ? 'airbridge-contents-stock' : 'braze';
    window.postToApp({ target, eventTitle, eventData: report, brazeData: report });
    form.hidden = true;
    Object.assign(one('#done'), { innerHTML: view, hidden: false });
    one('#done h1').focus();
    scrollTo(0, 0);
  }

  /** A button rests while its request is under way, so that a double tap sends one. */
  function run(button, action, onFailure = showProblem) {
    button.disabled = true;
    hideProblem();
    action()
      .catch(onFailure)
      .finally(() => (button.disabled = false));
  }

  const tellPhoneFailure = ({ message }) => tellPhone(message, 'bad');
  const BUTTONS = {
    back: () => (step === 1 ? window.postToApp({ target: 'back' }) : history.back()),
    'send-code': (button) => run(button, sendCode, tellPhoneFailure),
    'verify-code': (button) => run(button, verifyCode, tellPhoneFailure),
  };

  document.addEventListener('click', ({ target }) => {
    const button = target.closest('button');
    if (target === sheet || button?.hasAttribute('data-close-sheet')) return closeSheet();
    const { message, list, grade } = button?.dataset ?? {};
    const { target: wish } = message ? JSON.parse(message) : {};
    if (wish === 'login' || wish === 'logout') askToSignIn(wish);
    else if (message) window.postToApp(JSON.parse(message));
    else if (list !== undefined) run(button, () => showList(list));
    else if (grade) run(button, () => chooseCar(grade));
    else BUTTONS[button?.id]?.(button);
  });

  sheet.addEventListener('cancel', (event) => {
    event.preventDefault();
    closeSheet();
  });

  one('#conditions').addEventListener('change', () => showConditions(chosenConditions()).catch(showProblem));

  form.addEventListener('input', ({ target }) => {
    target.removeAttribute('aria-invalid');
    hideProblem();
    if (target.id !== 'phone') return;
    one('#code-row').hidden = true;
    tellPhone('');
  });

  // The keyboard's "go" in a field with a button of its own means that button.
  form.addEventListener('keydown', (event) => {
    if (event.key !== 'Enter' || !event.target.matches('.with-button input')) return;
    event.preventDefault();
    event.target.nextElementSibling.click();
  });

  form.addEventListener('submit', (event) => {
    event.preventDefault();
    if (step === 1) goOn();
    else run(one('#next'), submit);
  });

  // Who goes on in the page has not left it.
  document.addEventListener('pointerdown', forgetChoices);

  function begin() {
    if (!form.hidden) return openForm();
    sheet.showModal();
    sheet.querySelector('h2').focus();
  }

  const kept = takeChoices();
  if (kept) restore(kept).catch(begin);
  else begin();
})();
