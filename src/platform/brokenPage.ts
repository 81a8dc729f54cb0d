/**
 * Returns true only if the browser certainly can't load the page. First this sends a request: if the host answers at
 * all, the page is not broken. But some hosts refuse the requests of scripts and still serve their pages. So after a
 * failed request this loads the page into a hidden `object` element. If that fails, the browser shows the content of
 * the element instead of the page.
 */
export async function isBroken(url: string): Promise<boolean> {
  // The request has no query, which can contain the member's token. Crash reports list the app's requests.
  const request = fetch(url.replace(/[?#].*/, ''), { method: 'HEAD', mode: 'no-cors' });
  const hasAnswered = await request.then(
    () => true,
    () => false,
  );
  if (hasAnswered) return false;

  const frame = document.createElement('iframe');
  frame.setAttribute('sandbox', 'allow-same-origin');
  frame.style.cssText = 'position: fixed; width: 1px; height: 1px; visibility: hidden';
  const address = url.replaceAll('&', '&amp;').replaceAll('"', '&quot;');
  frame.srcdoc = `<object type="text/html" data="${address}"><p>-</p></object>`;
  await new Promise((resolve) => {
    // If the page has failed, the browser shows the content of the `object` right after this event.
    frame.onload = () => setTimeout(resolve);
    document.body.append(frame);
  });
  const isContentShown = frame.contentDocument?.querySelector('p')?.getClientRects().length === 1;
  frame.remove();
  return isContentShown;
}
