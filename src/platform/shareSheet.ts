export type ShareOutcome =
  /** `target` is the app that the user chose, where the system tells it. */
  | { outcome: 'shared'; target: string }
  | { outcome: 'dismissed' }
  /** There is no share sheet here: the link went to the clipboard. */
  | { outcome: 'copied' };

/** The operating system's way to hand a text with a link in it to another app. */
export type ShareSheet = { open(message: string, link: string): Promise<ShareOutcome> };

const isDismissal = (failure: unknown) => failure instanceof DOMException && failure.name === 'AbortError';

export const shareSheet: ShareSheet = {
  open: async (message, link) => {
    if (!navigator.share) {
      await navigator.clipboard.writeText(link);
      return { outcome: 'copied' };
    }
    try {
      await navigator.share({ text: message });
      return { outcome: 'shared', target: '' };
    } catch (failure) {
      if (isDismissal(failure)) return { outcome: 'dismissed' };
      throw failure;
    }
  },
};
