/**
 * A message in which a page reports its address. The app needs it because browsers hide the address of a frame with a
 * page of another host. The service's pages send it with `service/pages/appBridge.js`, other pages don't.
 */
type PageUrlReport = {
  href: string;
  /** The id that the page has given to its current history entry. */
  historyEntry: string;
  /** Missing if the page has just started. "pagehide" if it is being unloaded. After all other steps, another text. */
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

/** The ids of a hosted page's known history entries, and the index of the current entry. */
export type PageHistory = { entries: unknown[]; position: number };

/** Returns the page's history after a step to the entry with this id. */
export function addPageStep(
  { entries, position }: PageHistory,
  entryId: unknown,
  looksLikeRedirect: boolean,
): PageHistory {
  const knownPosition = entries.indexOf(entryId);
  const isBackOrForward = knownPosition >= 0;
  if (isBackOrForward) return { entries, position: knownPosition };

  // A redirect replaces the current entry instead of adding one. `looksLikeRedirect` is wrong if there were entries
  // ahead: a new entry removes them, so that the browser's history doesn't grow either.
  const hasEntriesAhead = position < entries.length - 1;
  const isRedirect = looksLikeRedirect && !hasEntriesAhead;
  const newPosition = isRedirect ? position : position + 1;
  return { entries: [...entries.slice(0, newPosition), entryId], position: newPosition };
}
