/**
 * A message in which a page reports its address, because browsers hide this address from the app. Only pages of the
 * service send it, with `service/pages/appBridge.js`.
 */
type PageUrlReport = {
  href: string;
  /** The id that the page has given to its current history entry. */
  historyEntry: string;
  /** Why the page sends this message. Undefined: it has just started. "pagehide": it closes. Others: it stays open. */
  target?: string;
};

/** Parses a message from a page. Returns null if the message doesn't report the page's address. */
export function parsePageUrlReport(message: string): PageUrlReport | null {
  try {
    const report = JSON.parse(message) as Partial<PageUrlReport> | null;
    const isReport = typeof report?.href === 'string' && typeof report.historyEntry === 'string';
    return isReport ? (report as PageUrlReport) : null;
  } catch {
    return null;
  }
}

/** The pages that a frame has shown, as ids, and the index of the current page. */
export type PageHistory = { entries: unknown[]; position: number };

/** Returns the history after the frame has gone to another page, or back to an earlier one. */
export function addPageStep(
  { entries, position }: PageHistory,
  entryId: unknown,
  looksLikeRedirect: boolean,
): PageHistory {
  const knownPosition = entries.indexOf(entryId);
  const isBackOrForward = knownPosition >= 0;
  if (isBackOrForward) return { entries, position: knownPosition };

  // `looksLikeRedirect` only means that the browser's history has not grown. If the user had gone back before, that is
  // also true for a link: the new page replaces the later ones.
  const hasLaterPages = position < entries.length - 1;
  const isRedirect = looksLikeRedirect && !hasLaterPages;
  // A redirect replaces the current page. A link adds a page after it.
  const newPosition = isRedirect ? position : position + 1;
  return { entries: [...entries.slice(0, newPosition), entryId], position: newPosition };
}
