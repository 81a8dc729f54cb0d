/**
 * Returns true only if the browser certainly can't load the page. Some hosts refuse the requests of scripts and still
 * serve their pages. So if a request fails, this also tries to load the page itself.
 */
export async function isBroken(url: string): Promise<boolean> {
  if (await hasHostAnswered(url)) return false;
  return failsToLoadInHiddenFrame(url);
}

function hasHostAnswered(url: string): Promise<boolean> {
  // The request has no query, which can contain the member's token. Crash reports list the app's requests.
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
    // After a failure the browser shows the paragraph right after this event, so the timeout waits for that.
    frame.onload = () => setTimeout(resolve);
    document.body.append(frame);
  });
  const isParagraphShown = frame.contentDocument?.querySelector('p')?.getClientRects().length === 1;
  frame.remove();
  return isParagraphShown;
}
