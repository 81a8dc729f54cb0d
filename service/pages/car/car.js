// The script of a car's page. It opens sub-pages, changes the car's colour and sets bookmarks. The app does everything
// else: a button with the attribute `data-message` sends the message in this attribute to the app.
(function () {
  const findAll = (selector) => [...document.querySelectorAll(selector)];
  const find = (selector) => document.querySelector(selector);

  /** Opens the sub-page that the address names as `pageName`, and closes all others. */
  function showSubPage() {
    const name = new URLSearchParams(location.search).get('pageName');
    for (const dialog of findAll('dialog')) {
      if (dialog.dataset.page !== name) dialog.close();
      else if (!dialog.open) dialog.showModal();
    }
  }

  /** Opens a sub-page with a history entry of its own, so that the back button closes the sub-page and not the screen. */
  function openSubPage(name) {
    const address = new URL(location.href);
    address.searchParams.set('pageName', name);
    history.pushState({}, '', address);
    showSubPage();
  }

  /** Shows the car in the chosen colour. The colour is a part of each picture's address. */
  function repaintCar(swatch) {
    const paint = swatch.value.slice(1).toLowerCase();
    for (const picture of findAll('[data-painted]')) {
      picture.src = picture.src.replace(/\/[0-9a-f]{6}\//, `/${paint}/`);
    }
    find('#paint-name').textContent = swatch.getAttribute('aria-label');
  }

  let snackbarTimer;
  function showSnackbar(text, { leadsToBookmarks = false } = {}) {
    const snackbar = find('#snackbar');
    snackbar.hidden = false;
    snackbar.firstElementChild.textContent = text;
    snackbar.lastElementChild.hidden = !leadsToBookmarks;
    clearTimeout(snackbarTimer);
    snackbarTimer = setTimeout(() => (snackbar.hidden = true), 4000);
  }

  /** Sets or removes the bookmark. The button changes at once, and changes back if the request fails. */
  async function toggleBookmark(button) {
    const isBookmarked = button.getAttribute('aria-pressed') !== 'true';
    button.setAttribute('aria-pressed', isBookmarked);
    const reply = await fetch(button.dataset.bookmark, {
      method: 'POST',
      headers: { 'content-type': 'application/json', authorization: `Bearer ${token}` },
      body: JSON.stringify({ is_push: isBookmarked }),
    }).catch(() => null);
    if (reply?.ok) {
      const text = isBookmarked ? '관심 차량에 담았어요.' : '관심 차량에서 뺐어요.';
      showSnackbar(text, { leadsToBookmarks: isBookmarked });
      return;
    }
    button.setAttribute('aria-pressed', !isBookmarked);
    if (reply?.status === 401) return window.postToApp({ target: 'login' });
    const refusal = await reply?.json().catch(() => null);
    showSnackbar(refusal?.message ?? '저장하지 못했어요. 잠시 후 다시 시도해 주세요.');
  }

  /** The height of the header and the tabs, which cover the top of the page while the user scrolls. */
  const getCoveredHeight = () => find('header').offsetHeight + find('nav').offsetHeight;

  // `bringIntoSight` would also scroll the app around this page, if the page is in a frame.
  const scrollToChapter = (id) =>
    window.scrollTo({ top: document.getElementById(id).offsetTop - getCoveredHeight(), behavior: 'smooth' });

  /**
   * Marks the tab of the chapter that the user is reading. Also shows the car's name in the header as soon as the heading
   * with the name has scrolled away.
   */
  function updateTabsAndTitle() {
    const chapters = findAll('.chapter');
    // The last chapter can be too short to be scrolled up to the tabs. At the end of the page it is the current one.
    const isAtEnd = scrollY + innerHeight >= document.documentElement.scrollHeight - 2;
    const current = chapters.findLast(
      ({ offsetTop }) => isAtEnd || offsetTop <= scrollY + getCoveredHeight() + 120,
    );
    for (const tab of findAll('nav button')) {
      tab.setAttribute('aria-current', tab.dataset.jump === (current ?? chapters[0]).id);
    }
    document.body.classList.toggle('scrolled', scrollY > find('h1').offsetTop);
  }

  let token = new URLSearchParams(location.search).get('token');

  /**
   * Handles the app's messages: a new token, the ids of the cars that were viewed on this device, and the report that the
   * user has changed a post. Messages of other scripts also arrive here, and are ignored.
   */
  function handleAppMessage({ data }) {
    if (typeof data !== 'string' || !/^\{"(token|viewedCarGradeIdList|target)"/.test(data)) return;
    const message = JSON.parse(data);
    if ('token' in message) token = message.token;
    if (message.viewedCarGradeIdList) loadPart('viewed', message.viewedCarGradeIdList.map(Number).join());
    if (message.target === 'postChange') loadPart('talk');
  }

  const lastRequests = {};
  /** Reloads a part of the page. If a newer request for the same part has been sent meanwhile, ignores the answer. */
  async function loadPart(id, grades = '') {
    const thisRequest = {};
    lastRequests[id] = thisRequest;
    const headers = { authorization: `Bearer ${token}` };
    const reply = await fetch(`/car-detail/${gradeId}/${id}?grades=${grades}`, { headers }).catch(() => null);
    if (!reply?.ok) return;
    const content = await reply.text();
    if (thisRequest === lastRequests[id]) find(`#${id}`).innerHTML = content;
  }

  document.addEventListener('click', ({ target }) => {
    const control = target.closest('button, input');
    if (!control) return;
    const { message, open, close, jump, bookmark } = control.dataset;
    if (message) window.postToApp(JSON.parse(message));
    if (control.name === 'paint') repaintCar(control);
    if (open) openSubPage(open);
    if (close !== undefined) history.back();
    if (jump) scrollToChapter(jump);
    if (bookmark) toggleBookmark(control);
  });

  const gradeId = Number(find('main').dataset.grade);
  if (!gradeId) return;

  window.postToApp({ target: 'viewedCarGradeId', gradeId });
  // Messages from the app arrive at the document in Android's web view, and at the window everywhere else.
  for (const receiver of [window, document]) receiver.addEventListener('message', handleAppMessage);
  for (const dialog of findAll('dialog')) {
    dialog.addEventListener('cancel', (event) => {
      event.preventDefault();
      history.back();
    });
  }
  window.addEventListener('popstate', showSubPage);
  window.addEventListener('scroll', updateTabsAndTitle, { passive: true });
  showSubPage();
  updateTabsAndTitle();
})();
