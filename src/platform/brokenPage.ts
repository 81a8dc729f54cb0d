/**
 * Whether the browser surely can't show the page. A slow host gets as long as it takes, and one that refuses the requests
 * of scripts may still serve its pages. No script learns of a page that failed, but what an `object` has inside then shows.
 */
export async function isBroken(url: string): Promise<boolean> {
  // Without the query: it can hold the member's token, and crash reports list the app's requests.
  const request = fetch(url.replace(/[?#].*/, ''), { method: 'HEAD', mode: 'no-cors' });
  const answers = await request.then(
    () => true,
    () => false,
  );
  if (answers) return false;

  const frame = document.createElement('iframe');
  frame.setAttribute('sandbox', 'allow-same-origin');
  frame.style.cssText = 'position: fixed; width: 1px; height: 1px; visibility: hidden';
  const address = url.replaceAll('&', '&amp;').replaceAll('"', '&quot;');
  frame.srcdoc = `<object type="text/html" data="${address}"><p>-</p></object>`;
  await new Promise((resolve) => {
    // The browser puts it there right after.
    frame.onload = () => setTimeout(resolve);
    document.body.append(frame);
  });
  const isFailed = frame.contentDocument?.querySelector('p')?.getClientRects().length === 1;
  frame.remove();
  return isFailed;
}
