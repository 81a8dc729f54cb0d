// The front page changes tabs and grows by itself. All else it asks of the app: see the buttons' `data-message`.
(function () {
  const { postToApp } = window;
  const feed = document.querySelector('main');
  const topics = document.querySelector('dialog');
  const isOnPhone = Boolean(window.ReactNativeWebView);
  const tabOf = (key) => document.querySelector(`nav [data-tab="${key}"]`);
  let lastChange = 0;
  let lastRefresh = 0;

  /** Null when the service does not answer. */
  async function fetchPart(path) {
    const headers = { authorization: `Bearer ${feed.dataset.token}` };
    try {
      const reply = await fetch(`/feed/${path}`, { headers, signal: AbortSignal.timeout(10000) });
      return reply.ok ? await reply.text() : null;
    } catch {
      return null;
    }
  }

  const complain = () =>
    postToApp({ target: 'toast', message: '글을 불러오지 못했어요. 다시 시도해 주세요.' });

  /** After a failure the button stays, to be pressed. */
  async function showMore(button) {
    if (button.disabled) return;
    button.disabled = true;
    const rows = await fetchPart(`${feed.dataset.shown}?after=${button.dataset.after}`);
    button.disabled = false;
    if (!button.isConnected) return;
    if (rows === null) return complain();
    button.outerHTML = rows;
    watchEnd();
  }

  const endWatcher = new IntersectionObserver(
    (entries) => entries.forEach(({ isIntersecting, target }) => isIntersecting && showMore(target)),
    { rootMargin: '0px 0px 600px', root: document },
  );

  function watchEnd() {
    endWatcher.disconnect();
    const more = feed.querySelector('.more');
    if (more) endWatcher.observe(more);
  }

  function markTab() {
    const { shown } = feed.dataset;
    for (const tab of document.querySelectorAll('[role=tab]'))
      tab.setAttribute('aria-selected', tab.dataset.tab === shown);
    const { parentElement: bar, offsetLeft, offsetWidth } = tabOf(shown);
    bar.scrollTo({
      left: offsetLeft - (bar.clientWidth - offsetWidth) / 2,
      behavior: lastChange ? 'smooth' : 'instant',
    });
  }

  let place = 0;
  let isCovered = false;
  const bar = document.querySelector('nav');
  addEventListener('scroll', () => {
    if (bar.offsetWidth > 0) place = scrollY;
  });
  // Under another screen the page has no width to centre its tab in, and Chromium loses its place when the list changes.
  new ResizeObserver(() => {
    markTab();
    if (isCovered) scrollTo(0, place);
    isCovered = bar.offsetWidth === 0;
  }).observe(bar);

  const startLoading = (key) => postToApp({ target: 'loading', topic: tabOf(key).textContent });

  function endLoading() {
    markTab();
    watchEnd();
    postToApp({ target: 'loadingFinished' });
  }

  /** Resolves to whether the tab is shown now. */
  async function showTab(key) {
    const change = ++lastChange;
    startLoading(key);
    const content = await fetchPart(key);
    if (change !== lastChange) return false;
    if (content === null) {
      // The app's write button follows the label, which must be that of the tab that stays.
      startLoading(feed.dataset.shown);
      complain();
    } else {
      feed.dataset.shown = key;
      feed.innerHTML = content;
      place = 0;
      scrollTo(0, place);
    }
    endLoading();
    return content !== null;
  }

  /** The app tells what the member has done to a post. The tab and the place in it stay. */
  async function followChange({ deletedId }) {
    if (deletedId !== undefined)
      feed.querySelectorAll(`[data-post="${Number(deletedId)}"]`).forEach((post) => post.remove());
    const [change, refresh] = [lastChange, ++lastRefresh];
    const { length } = feed.querySelectorAll('.list [data-post], .grid [data-post]');
    const content = await fetchPart(`${feed.dataset.shown}?length=${length}`);
    if (content === null || change !== lastChange || refresh !== lastRefresh) return;
    feed.innerHTML = content;
    watchEnd();
  }

  function readMessage({ source, data }) {
    if (!isOnPhone && source !== parent) return;
    const { target, ...message } = JSON.parse(data);
    if (target === 'scrollToTop') scrollTo({ top: 0, behavior: 'smooth' });
    if (target === 'postChange') followChange(message);
  }
  // Android's web view delivers to the document, all others to the window.
  for (const receiver of [window, document]) receiver.addEventListener('message', readMessage);

  /** On a phone a tab is a step in the history, for the back key. In a browser the history is the app's. */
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

  // A browser neither shows the app how far its frame has scrolled, nor lets the app scroll it.
  if (!isOnPhone)
    addEventListener('scroll', () => postToApp({ scrollY: Math.round(scrollY) }), { passive: true });

  startLoading(firstTab);
  endLoading();
})();
