/**
 * Where a page says it is: the app cannot look into a frame of another host. The page gives each entry
 * of its history an id. It posts its address and that id when its document starts (then without a
 * target), after every step in its history, and when its document goes (then with the target "pagehide").
 */
type PlaceReport = { href: string; historyEntry: string; target?: string };

export function readPlaceReport(text: string): PlaceReport | null {
  try {
    const report = JSON.parse(text) as Partial<PlaceReport> | null;
    const isReport = typeof report?.href === 'string' && typeof report.historyEntry === 'string';
    return isReport ? (report as PlaceReport) : null;
  } catch {
    return null; // Not for us: whoever takes the message judges it.
  }
}

/** The entries of a page's history, and the one that it shows. */
export type Visits = { entries: unknown[]; position: number };

/** A known entry was reached by going back or forward; a new one replaces all that lay ahead, and sometimes this one. */
export function visit({ entries, position }: Visits, entry: unknown, isReplaced: boolean): Visits {
  const known = entries.indexOf(entry);
  if (known >= 0) return { entries, position: known };
  const next = isReplaced && position === entries.length - 1 ? position : position + 1;
  return { entries: [...entries.slice(0, next), entry], position: next };
}
