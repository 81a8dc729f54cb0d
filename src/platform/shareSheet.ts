export type ShareOutcome =
  /** `target` is the app that the user chose, where the system tells it. */
  | { outcome: 'shared'; target: string }
  | { outcome: 'dismissed' }
  /** No share sheet opened: the link went to the clipboard. */
  | { outcome: 'copied' };

/** The operating system's way to hand a text with a link in it to another app. */
export type ShareSheet = { open(message: string, link: string): Promise<ShareOutcome> };

const isDismissal = (failure: unknown) => failure instanceof DOMException && failure.name === 'AbortError';

/** Browsers inside other apps refuse the clipboard, and plain http has none. Both still obey the old command. */
async function copy(text: string): Promise<void> {
  try {
    await navigator.clipboard.writeText(text);
  } catch (cause) {
    const fill = (event: ClipboardEvent) => {
      event.clipboardData?.setData('text/plain', text);
      event.preventDefault();
    };
    document.addEventListener('copy', fill);
    const isCopied = document.execCommand('copy');
    document.removeEventListener('copy', fill);
    if (!isCopied) throw new Error('링크를 복사하지 못했습니다.', { cause });
  }
}

export const shareSheet: ShareSheet = {
  open: async (message, link) => {
    try {
      await navigator.share({ text: message });
      return { outcome: 'shared', target: '' };
    } catch (failure) {
      if (isDismissal(failure)) return { outcome: 'dismissed' };
      // There is no share sheet, or it no longer opens: the press was too long ago when a slow server gave the link.
      await copy(link);
      return { outcome: 'copied' };
    }
  },
};
