/** Returns true if it is certain that the browser can't load the page. */
export async function isBroken(url: string): Promise<boolean> {
  if (await hasHostAnswered(url)) return false;
  // Some hosts refuse the requests of scripts, but still show their pages. So try to load the page itself.
  return failsToLoadInHiddenFrame(url);
}

function hasHostAnswered(url: string): Promise<boolean> {
  // Leave out the query: it can contain the member's token, and crash reports list the addresses of requests.
  const request = fetch(url.replace(/[?#].*/, ''), { method: 'HEAD', mode: 'no-cors' });
  return request.then(
    () => true,
    () => false,
  );
}

/**
 * Loads the page into an `object` element in an invisible frame. If that fails, the browser shows the content of the
 * element instead of the page: here a paragraph.
 */
async function failsToLoadInHiddenFrame(url: string): Promise<boolean> {
  const frame = document.createElement('iframe');
  frame.setAttribute('sandbox', 'allow-same-origin');
  frame.style.cssText = 'position: fixed; width: 1px; height: 1px; visibility: hidden';
  const address = url.replaceAll('&', '&amp;').replaceAll('"', '&quot;');
  frame.srcdoc = `<object type="text/html" data="${address}"><p>-</p></object>`;
  await new Promise((resolve) => {
    // If the page can't be loaded, the browser shows the paragraph only after the "load" event. So wait a moment
    // longer.
    frame.onload = () => setTimeout(resolve);
    document.body.append(frame);
  });
  const isParagraphShown = frame.contentDocument?.querySelector('p')?.getClientRects().length === 1;
  frame.remove();
  return isParagraphShown;
}
