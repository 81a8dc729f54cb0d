// The script of the consultation form. The form has two steps: the car with its conditions, and the applicant. The service
// renders all parts that change, and checks the submitted form.
(function () {
  const find = (selector) => document.querySelector(selector);
  const form = find('form');
  const sheet = find('#sheet');
  const address = new URLSearchParams(location.search);
  const readFormFields = () => new URLSearchParams(new FormData(form));
  let step = 1;

  // After a login or logout, the app reloads the page with another address. Until then, the user's choices are stored under
  // this key.
  const STORAGE_KEY = 'consulting';
  const visitor = address.get('id_user') ?? '';
  const carOfAddress = address.get('id_cargrade');

  /** Calls `action` with the session storage. Returns null if the browser doesn't let a page in a frame use the storage. */
  function withSessionStorage(action) {
    try {
      return action(sessionStorage);
    } catch {
      return null;
    }
  }

  const deleteStoredChoices = () => withSessionStorage((storage) => storage.removeItem(STORAGE_KEY));

  const SUBMISSION = '/consulting/requests';

  /** Stores the form before a login or logout. `isSubmitted` is true if the user has already pressed the submit button. */
  function storeChoices(isSubmitted) {
    const choices = {
      isSubmitted,
      step,
      visitor,
      carOfAddress,
      conditions: String(getChosenConditions()),
      fields: String(readFormFields()),
    };
    withSessionStorage((storage) => storage.setItem(STORAGE_KEY, JSON.stringify(choices)));
  }

  /** Reads the stored choices and deletes them. Choices of another member or for another car are ignored. */
  function takeStoredChoices() {
    const choices = JSON.parse(withSessionStorage((storage) => storage.getItem(STORAGE_KEY)));
    deleteStoredChoices();
    const isOtherMember = choices?.visitor && visitor && choices.visitor !== visitor;
    return choices?.carOfAddress === carOfAddress && !isOtherMember ? choices : null;
  }

  /**
   * Sends a request to the service. Resolves with the data of the answer, or rejects with the service's message. If the
   * session has expired, it also asks the app for a login.
   */
  async function sendRequest(url, body) {
    const token = address.get('token');
    const headers = {
      'content-type': 'application/json',
      ...(token && { authorization: `Bearer ${token}` }),
    };
    const rejectAsOffline = () =>
      Promise.reject(new Error('연결이 원활하지 않아요. 잠시 후 다시 시도해 주세요.'));
    const reply = await fetch(url, body && { method: 'POST', headers, body: JSON.stringify(body) }).catch(
      rejectAsOffline,
    );
    const { data, message, field } = await reply.json().catch(rejectAsOffline);
    if (reply.status === 401) requestLoginOrLogout('login', url === SUBMISSION);
    if (!reply.ok) throw Object.assign(new Error(message), { field });
    return data;
  }

  let problemTimer;
  function hideProblem() {
    clearTimeout(problemTimer);
    if (find('#problem').textContent) find('#problem').hidePopover?.();
    find('#problem').textContent = '';
  }

  function showProblem({ message, field }) {
    hideProblem();
    find('#problem').textContent = message;
    // As a popover, the message is also visible above an open dialog.
    find('#problem').showPopover?.();
    problemTimer = setTimeout(hideProblem, 4000);
    const input = field && find(`[name="${field}"]`);
    input?.setAttribute('aria-invalid', 'true');
    input?.focus({ preventScroll: true });
    input?.scrollIntoView({ block: 'center' });
  }

  function showStep(next) {
    step = next;
    for (const main of form.querySelectorAll('main')) main.hidden = Number(main.dataset.step) !== step;
    find('#progress').textContent = `${step} / 2`;
    find('#next').textContent = step === 1 ? '다음' : '상담 신청하기';
    find(`[data-step="${step}"] h1`).focus();
    scrollTo(0, 0);
  }

  /** Shows the second step with a history entry of its own, so that the back button returns to the first step. */
  function showSecondStep() {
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

  /** Asks the app for a login or logout: `target` is "login" or "logout". Stores the choices first, to restore them later. */
  function requestLoginOrLogout(target, isSubmitted = false) {
    storeChoices(isSubmitted);
    window.postToApp({ target });
  }

  /**
   * Fills the form with the stored choices. If the user has signed in or out meanwhile, the texts about the applicant are
   * not restored: for a member, the service has already filled in the name.
   */
  async function restoreForm({
    isSubmitted,
    step: formerStep,
    visitor: formerVisitor,
    conditions,
    fields: values,
  }) {
    await showConditions(new URLSearchParams(conditions));
    sheet.close();
    openForm();
    const isSameVisitor = formerVisitor === visitor;
    for (const [name, value] of new URLSearchParams(values)) {
      const input = find(`main[data-step="2"] [name="${name}"]`);
      if (input?.matches('[type="radio"], [type="checkbox"]'))
        find(`main[data-step="2"] [name="${name}"][value="${value}"]`).checked = true;
      else if (input && value && (isSameVisitor || input.matches('select'))) input.value = value;
    }
    if (formerStep === 2) showSecondStep();
    // The user had already submitted the form, but the session had expired. So submit it again now.
    if (isSubmitted && isSameVisitor) form.requestSubmit();
  }

  let changeCount = 0;
  /** Loads the parts of the form for these conditions. If the user changes the conditions meanwhile, ignores the answer. */
  async function showConditions(keys) {
    const thisChange = ++changeCount;
    const parts = await sendRequest(`/consulting/conditions?${keys}`);
    if (thisChange !== changeCount) return;
    const { name, value } = document.activeElement;
    for (const [id, html] of Object.entries(parts)) find(`#${id}`).innerHTML = html;
    if (name) find(`#conditions [name="${name}"][value="${value}"]`)?.focus({ preventScroll: true });
  }

  /** The chosen car and conditions. They become part of a request's address, so personal data is left out. */
  const getChosenConditions = () =>
    new URLSearchParams(
      [...find('#conditions').querySelectorAll(':checked, [type="hidden"]')].map(({ name, value }) => [
        name,
        value,
      ]),
    );

  async function showCarList(query) {
    sheet.innerHTML = await sendRequest(`/consulting/cars?${query}`);
    if (!sheet.open) sheet.showModal();
    sheet.querySelector('h2').focus();
  }

  async function chooseCar(gradeId) {
    const keys = getChosenConditions();
    keys.set('id_cargrade', gradeId);
    await showConditions(keys);
    const eventData = { type: '구매상담', action: '등급 선택', gradeId: Number(gradeId) };
    window.postToApp({ target: 'selectsheet', eventTitle: 'car_select_sheet_click', eventData });
    sheet.close();
    openForm();
  }

  /** Closes the list of cars. If no car is chosen yet, there is no form below the list: the app closes the page. */
  function closeSheet() {
    if (form.hidden) window.postToApp({ target: 'back' });
    else sheet.close();
  }

  const getPhoneNumber = () => find('#phone').value.replace(/\D/g, '');

  function showPhoneStatus(text, tone = '') {
    Object.assign(find('#phone-status'), { textContent: text, className: tone });
  }

  async function requestPhoneCode() {
    await sendRequest(`${form.dataset.phoneApi}/code`, {
      phone: getPhoneNumber(),
      mode: Number(form.dataset.phoneMode),
    });
    find('#send-code').textContent = '다시 받기';
    find('#code-row').hidden = false;
    find('#code').value = '';
    find('#code').focus();
    showPhoneStatus('문자로 받은 인증번호를 3분 안에 입력해 주세요.');
  }

  async function verifyPhoneCode() {
    const code = find('#code').value;
    if (!/^\d{4}$/.test(code)) throw new Error('인증번호 4자리를 입력해 주세요.');
    await sendRequest(`${form.dataset.phoneApi}/verification`, {
      phone: getPhoneNumber(),
      number: Number(code),
    });
    find('#code-row').hidden = true;
    find('#phone').removeAttribute('aria-invalid');
    showPhoneStatus('인증이 완료되었어요.', 'good');
    find('#password').focus();
  }

  /** Submits the form, reports it to the analytics services, and shows the confirmation. */
  async function submitForm() {
    const { view, report } = await sendRequest(SUBMISSION, { fields: String(readFormFields()) });
    const eventTitle = 'consulting_complete';
    const isStock = address.get('is_contents_stock') === 'Y';
    const target = isStock ? 'airbridge-contents-stock' : 'braze';
    window.postToApp({ target, eventTitle, eventData: report, brazeData: report });
    form.hidden = true;
    Object.assign(find('#done'), { innerHTML: view, hidden: false });
    find('#done h1').focus();
    scrollTo(0, 0);
  }

  /** Runs the action of a button. The button is disabled until the action ends, so that a double tap sends one request. */
  function runButtonAction(button, action, onFailure = showProblem) {
    button.disabled = true;
    hideProblem();
    action()
      .catch(onFailure)
      .finally(() => (button.disabled = false));
  }

  const showPhoneError = ({ message }) => showPhoneStatus(message, 'bad');
  const BUTTON_ACTIONS = {
    back: () => (step === 1 ? window.postToApp({ target: 'back' }) : history.back()),
    'send-code': (button) => runButtonAction(button, requestPhoneCode, showPhoneError),
    'verify-code': (button) => runButtonAction(button, verifyPhoneCode, showPhoneError),
  };

  document.addEventListener('click', ({ target }) => {
    const button = target.closest('button');
    if (target === sheet || button?.hasAttribute('data-close-sheet')) return closeSheet();
    const { message, list, grade } = button?.dataset ?? {};
    const { target: messageTarget } = message ? JSON.parse(message) : {};
    if (messageTarget === 'login' || messageTarget === 'logout') requestLoginOrLogout(messageTarget);
    else if (message) window.postToApp(JSON.parse(message));
    else if (list !== undefined) runButtonAction(button, () => showCarList(list));
    else if (grade) runButtonAction(button, () => chooseCar(grade));
    else BUTTON_ACTIONS[button?.id]?.(button);
  });

  sheet.addEventListener('cancel', (event) => {
    event.preventDefault();
    closeSheet();
  });

  find('#conditions').addEventListener('change', () =>
    showConditions(getChosenConditions()).catch(showProblem),
  );

  form.addEventListener('input', ({ target }) => {
    target.removeAttribute('aria-invalid');
    hideProblem();
    if (target.id !== 'phone') return;
    find('#code-row').hidden = true;
    showPhoneStatus('');
  });

  // In a field with a button beside it, the Enter key presses this button instead of submitting the form.
  form.addEventListener('keydown', (event) => {
    if (event.key !== 'Enter' || !event.target.matches('.with-button input')) return;
    event.preventDefault();
    event.target.nextElementSibling.click();
  });

  form.addEventListener('submit', (event) => {
    event.preventDefault();
    if (step === 1) showSecondStep();
    else runButtonAction(find('#next'), submitForm);
  });

  // A login reloads the page. A user who touches this page instead has cancelled the login: delete the stored choices.
  document.addEventListener('pointerdown', deleteStoredChoices);

  /** Shows the form if the page's address names a car. Otherwise shows the list of cars first. */
  function startPage() {
    if (!form.hidden) return openForm();
    sheet.showModal();
    sheet.querySelector('h2').focus();
  }

  const storedChoices = takeStoredChoices();
  if (storedChoices) restoreForm(storedChoices).catch(startPage);
  else startPage();
})();
