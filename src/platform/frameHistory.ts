/**
 * A message in which a page reports its address. The app needs it because browsers hide the address of a frame with a
 * page of another host. The service's pages send it with `service/pages/appBridge.js`, other pages don't.
 */
type AddressReport = {
  href: string;
  /** The id that the page has given to its current history entry. */
  historyEntry: string;
  /** Missing if the page has just started, "pagehide" if it is being unloaded, or else another text after each step. */
  target?: string;
};

/** Returns null for all other messages. */
export function parseAddressReport(message: string): AddressReport | null {
  try {
    const report = JSON.parse(message) as Partial<AddressReport> | null;
    const isReport = typeof report?.href === 'string' && typeof report.historyEntry === 'string';
    return isReport ? (report as AddressReport) : null;
  } catch {
    return null;
  }
}

/** The known history entries of a hosted page, and the index of the current one. */
export type PageHistory = { entries: unknown[]; position: number };

/** Returns the history after a step to this entry. A redirect replaces the current entry instead of adding one. */
export function addStep(
  { entries, position }: PageHistory,
  entry: unknown,
  isRedirect: boolean,
): PageHistory {
  const knownPosition = entries.indexOf(entry);
  const isBackOrForward = knownPosition >= 0;
  if (isBackOrForward) return { entries, position: knownPosition };

  // A new entry removes all entries ahead.
  const isNewest = position === entries.length - 1;
  const newPosition = isRedirect && isNewest ? position : position + 1;
  return { entries: [...entries.slice(0, newPosition), entry], position: newPosition };
}
