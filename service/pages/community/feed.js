// The script of the community's front page. It changes tabs and loads more posts. The app does everything else: a button
// with the attribute `data-message` sends the message in this attribute to the app.
(function () {
  const { postToApp } = window;
  const feed = document.querySelector('main');
  const topics = document.querySelector('dialog');
  const isOnPhone = Boolean(window.ReactNativeWebView);
  const findTabButton = (key) => document.querySelector(`nav [data-tab="${key}"]`);
  // These two count the requests for tabs and reloads. An answer is ignored if a newer request has been sent meanwhile.
  let tabChangeCount = 0;
  let reloadCount = 0;

  /** Loads HTML for a part of the page. Resolves with null if the request fails. */
  async function fetchPart(path) {
    const headers = { authorization: `Bearer ${feed.dataset.token}` };
    try {
      const reply = await fetch(`/feed/${path}`, { headers, signal: AbortSignal.timeout(10000) });
      return reply.ok ? await reply.text() : null;
    } catch {
      return null;
    }
  }

  const showLoadingError = () =>
    postToApp({ target: 'toast', message: '글을 불러오지 못했어요. 다시 시도해 주세요.' });

  /** Replaces the button at the end of the list with more posts. If that fails, the button stays, for another attempt. */
  async function showMore(button) {
    if (button.disabled) return;
    button.disabled = true;
    const rows = await fetchPart(`${feed.dataset.shown}?after=${button.dataset.after}`);
    button.disabled = false;
    if (!button.isConnected) return;
    if (rows === null) return showLoadingError();
    button.outerHTML = rows;
    watchListEnd();
  }

  // Loads more posts shortly before the user reaches the end of the list.
  const endWatcher = new IntersectionObserver(
    (entries) => entries.forEach(({ isIntersecting, target }) => isIntersecting && showMore(target)),
    { rootMargin: '0px 0px 600px', root: document },
  );

  function watchListEnd() {
    endWatcher.disconnect();
    const more = feed.querySelector('.more');
    if (more) endWatcher.observe(more);
  }

  /** Marks the button of the shown tab, and scrolls the tab bar until this button is in the middle. */
  function markShownTab() {
    const { shown } = feed.dataset;
    for (const tab of document.querySelectorAll('[role=tab]'))
      tab.setAttribute('aria-selected', tab.dataset.tab === shown);
    const { parentElement: bar, offsetLeft, offsetWidth } = findTabButton(shown);
    bar.scrollTo({
      left: offsetLeft - (bar.clientWidth - offsetWidth) / 2,
      behavior: tabChangeCount ? 'smooth' : 'instant',
    });
  }

  let scrollPosition = 0;
  let isCovered = false;
  const bar = document.querySelector('nav');
  addEventListener('scroll', () => {
    if (bar.offsetWidth > 0) scrollPosition = scrollY;
  });
  // While another screen covers the page, the page has no width. The tab can't be centred then, and Chromium loses the
  // scroll position if the list changes. Both are restored when the page is visible again.
  new ResizeObserver(() => {
    markShownTab();
    if (isCovered) scrollTo(0, scrollPosition);
    isCovered = bar.offsetWidth === 0;
  }).observe(bar);

  const reportLoading = (key) => postToApp({ target: 'loading', topic: findTabButton(key).textContent });

  function finishLoading() {
    markShownTab();
    watchListEnd();
    postToApp({ target: 'loadingFinished' });
  }

  /** Loads a tab and shows it. Resolves with false if that fails, or if the user has chosen another tab meanwhile. */
  async function showTab(key) {
    const thisChange = ++tabChangeCount;
    reportLoading(key);
    const content = await fetchPart(key);
    if (thisChange !== tabChangeCount) return false;
    if (content === null) {
      // The app's write button depends on the topic of the last "loading" message. The old tab stays, so send its topic.
      reportLoading(feed.dataset.shown);
      showLoadingError();
    } else {
      feed.dataset.shown = key;
      feed.innerHTML = content;
      scrollPosition = 0;
      scrollTo(0, scrollPosition);
    }
    finishLoading();
    return content !== null;
  }

  /** Reloads the shown posts after the member has changed a post in the app. The tab and the scroll position stay. */
  async function reloadAfterPostChange({ deletedId }) {
    if (deletedId !== undefined)
      feed.querySelectorAll(`[data-post="${Number(deletedId)}"]`).forEach((post) => post.remove());
    const thisChange = tabChangeCount;
    const thisReload = ++reloadCount;
    const { length } = feed.querySelectorAll('.list [data-post], .grid [data-post]');
    const content = await fetchPart(`${feed.dataset.shown}?length=${length}`);
    if (content === null || thisChange !== tabChangeCount || thisReload !== reloadCount) return;
    feed.innerHTML = content;
    watchListEnd();
  }

  function handleAppMessage({ source, data }) {
    if (!isOnPhone && source !== parent) return;
    const { target, ...message } = JSON.parse(data);
    if (target === 'scrollToTop') scrollTo({ top: 0, behavior: 'smooth' });
    if (target === 'postChange') reloadAfterPostChange(message);
  }
  // Messages from the app arrive at the document in Android's web view, and at the window everywhere else.
  for (const receiver of [window, document]) receiver.addEventListener('message', handleAppMessage);

  /**
   * Shows the tab that the user has chosen. On a phone each tab gets a history entry, so that the back button returns to
   * the previous tab. In a browser the page shares its history with the app, so tabs get no entries there.
   */
  async function chooseTab(key) {
    const isAnother = key !== feed.dataset.shown;
    if ((await showTab(key)) && isAnother && isOnPhone) history.pushState({ tab: key }, '', key);
  }

  const firstTab = feed.dataset.shown;
  addEventListener('popstate', ({ state }) => showTab(state?.tab ?? firstTab));

  document.addEventListener('click', ({ target }) => {
    const button = target.closest('button');
    if (topics.open && (button || target === topics)) topics.close();
    if (!button) return;
    const { message, tab, after } = button.dataset;
    if (message) postToApp(JSON.parse(message));
    if (tab) chooseTab(tab);
    if (after) showMore(button);
    if (button.id !== 'open-topics') return;
    topics.showModal();
    postToApp({ target: 'freeze', dim: true });
  });
  topics.addEventListener('close', () => postToApp({ target: 'freeze', dim: false }));

  // In a browser the app can't read the scroll position of this frame. So the page reports it.
  if (!isOnPhone)
    addEventListener('scroll', () => postToApp({ scrollY: Math.round(scrollY) }), { passive: true });

  reportLoading(firstTab);
  finishLoading();
})();
