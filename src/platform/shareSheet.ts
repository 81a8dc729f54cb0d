export type ShareOutcome =
  /** `target` is the app that the user has chosen, or an empty text if the system doesn't report it. */
  | { outcome: 'shared'; target: string }
  | { outcome: 'dismissed' }
  /** The share sheet could not be opened, so the link was copied to the clipboard. */
  | { outcome: 'copied' };

/** Opens the system's share sheet. `message` is the shared text and contains the link. */
export type ShareSheet = { open(message: string, link: string): Promise<ShareOutcome> };

const isDismissal = (failure: unknown) => failure instanceof DOMException && failure.name === 'AbortError';

async function copyToClipboard(text: string): Promise<void> {
  try {
    await navigator.clipboard.writeText(text);
  } catch (cause) {
    // `navigator.clipboard` is missing on http pages, and fails in some browsers. Use the older `execCommand`
    // instead: it fires a "copy" event, and copies the text that the event's listener sets.
    const setCopiedText = (event: ClipboardEvent) => {
      event.clipboardData?.setData('text/plain', text);
      event.preventDefault();
    };
    document.addEventListener('copy', setCopiedText);
    const isCopied = document.execCommand('copy');
    document.removeEventListener('copy', setCopiedText);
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
      // The browser has no share sheet, or it only opens the sheet right after a press, and the link took too long.
      await copyToClipboard(link);
      return { outcome: 'copied' };
    }
  },
};
