// What a car's page does by itself. All else it asks of the app: see the buttons' `data-message`.
(function () {
  const all = (selector) => [...document.querySelectorAll(selector)];
  const one = (selector) => document.querySelector(selector);

  function showSubPage() {
    const name = new URLSearchParams(location.search).get('pageName');
    for (const dialog of all('dialog')) {
      if (dialog.dataset.page !== name) dialog.close();
      else if (!dialog.open) dialog.showModal();
    }
  }

  /** A step in the history, so that the back key closes the sub-page and not the screen. */
  function openSubPage(name) {
    const address = new URL(location.href);
    address.searchParams.set('pageName', name);
    history.pushState({}, '', address);
    showSubPage();
  }

  function repaint(swatch) {
    const paint = swatch.value.slice(1).toLowerCase();
    for (const picture of all('[data-painted]')) {
      picture.src = picture.src.replace(/\/[0-9a-f]{6}\//, `/${paint}/`);
    }
    one('#paint-name').textContent = swatch.getAttribute('aria-label');
  }

  let snackbarTimer;
  function tell(text, { leadsToBookmarks = false } = {}) {
    const snackbar = one('#snackbar');
    snackbar.hidden = false;
    snackbar.firstElementChild.textContent = text;
    snackbar.lastElementChild.hidden = !leadsToBookmarks;
    clearTimeout(snackbarTimer);
    snackbarTimer = setTimeout(() => (snackbar.hidden = true), 4000);
  }

  async function toggleBookmark(button) {
    const isWanted = button.getAttribute('aria-pressed') !== 'true';
    button.setAttribute('aria-pressed', isWanted);
    const reply = await fetch(button.dataset.bookmark, {
      method: 'POST',
      headers: { 'content-type': 'application/json', authorization: `Bearer ${token}` },
      body: JSON.stringify({ is_push: isWanted }),
    }).catch(() => null);
    if (reply?.ok) {
      tell(isWanted ? '관심 차량에 담았어요.' : '관심 차량에서 뺐어요.', { leadsToBookmarks: isWanted });
      return;
    }
    button.setAttribute('aria-pressed', !isWanted);
    if (reply?.status === 401) return window.postToApp({ target: 'login' });
    const refusal = await reply?.json().catch(() => null);
    tell(refusal?.message ?? '저장하지 못했어요. 잠시 후 다시 시도해 주세요.');
  }

  /** Where the header and the tabs end once both stick to the top. */
  const coveredHeight = () => one('header').offsetHeight + one('nav').offsetHeight;

  // Not `scrollIntoView`: in a browser that would move the app around the page, too.
  const jumpTo = (id) =>
    window.scrollTo({ top: document.getElementById(id).offsetTop - coveredHeight(), behavior: 'smooth' });

  function followScroll() {
    const chapters = all('.chapter');
    // The last chapter can be too short ever to reach the tabs.
    const isAtEnd = scrollY + innerHeight >= document.documentElement.scrollHeight - 2;
    const current = chapters.findLast(
      ({ offsetTop }) => isAtEnd || offsetTop <= scrollY + coveredHeight() + 120,
    );
    for (const tab of all('nav button')) {
      tab.setAttribute('aria-current', tab.dataset.jump === (current ?? chapters[0]).id);
    }
    document.body.classList.toggle('scrolled', scrollY > one('h1').offsetTop);
  }

  let token = new URLSearchParams(location.search).get('token');

  /**
   * The app tells which grades were viewed on the device, the new token of a member who has signed in again, and that the
   * member has done something to a post. Other scripts post here too, in forms of their own.
   */
  function listen({ data }) {
    if (typeof data !== 'string' || !/^\{"(token|viewedCarGradeIdList|target)"/.test(data)) return;
    const message = JSON.parse(data);
    if ('token' in message) token = message.token;
    if (message.viewedCarGradeIdList) showPart('viewed', message.viewedCarGradeIdList.map(Number).join());
    if (message.target === 'postChange') showPart('talk');
  }

  const newest = {};
  async function showPart(id, grades = '') {
    const asked = (newest[id] = {});
    const headers = { authorization: `Bearer ${token}` };
    const reply = await fetch(`/car-detail/${gradeId}/${id}?grades=${grades}`, { headers }).catch(() => null);
    if (!reply?.ok) return;
    const content = await reply.text();
    if (asked === newest[id]) one(`#${id}`).innerHTML = content;
  }

  document.addEventListener('click', ({ target }) => {
    const control = target.closest('button, input');
    if (!control) return;
    const { message, open, close, jump, bookmark } = control.dataset;
    if (message) window.postToApp(JSON.parse(message));
    if (control.name === 'paint') repaint(control);
    if (open) openSubPage(open);
    if (close !== undefined) history.back();
    if (jump) jumpTo(jump);
    if (bookmark) toggleBookmark(control);
  });

  const gradeId = Number(one('main').dataset.grade);
  if (!gradeId) return;

  window.postToApp({ target: 'viewedCarGradeId', gradeId });
  // Android's web view delivers to the document, all others to the window.
  for (const receiver of [window, document]) receiver.addEventListener('message', listen);
  for (const dialog of all('dialog')) {
    dialog.addEventListener('cancel', (event) => {
      event.preventDefault();
      history.back();
    });
  }
  window.addEventListener('popstate', showSubPage);
  window.addEventListener('scroll', followScroll, { passive: true });
  showSubPage();
  followScroll();
})();
