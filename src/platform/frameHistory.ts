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

/** A known entry was reached by going back or forward; a new one replaces all that lay ahead. */
export function visit({ entries, position }: Visits, entry: unknown): Visits {
  const known = entries.indexOf(entry);
  if (known >= 0) return { entries, position: known };
  return { entries: [...entries.slice(0, position + 1), entry], position: position + 1 };
}

/** Which entry of the app's own history the browser shows; null where the app keeps none. */
export function getAppEntry(): string | null {
  const { id } = (window.history.state ?? {}) as { id?: string };
  return id ? `${id} ${window.location.href}` : null;
}

const STEP = 100;

/**
 * A browser keeps one history for the app and its frames. The steps inside a page whose screen closes
 * stay in it and lead nowhere: the app, going back by one entry of its own, ends up on such a step.
 */
export async function stepOverDeadEntries(closedEntry: string | null, count: number): Promise<void> {
  for (let left = count; closedEntry && left > 0; left -= 1) {
    await new Promise((resolve) => setTimeout(resolve, STEP));
    if (getAppEntry() !== closedEntry) return;
    window.history.back();
  }
}
