/** How far the service's clock is ahead of the device's. Unknown in a browser to which the server shows no `Date`. */
let lead: number | undefined;

/** Takes the `Date` header of a reply. */
export function noteServiceTime(date: unknown): void {
  const time = Date.parse(String(date));
  if (time) lead = time - Date.now();
}

export const isServiceTimeKnown = () => lead !== undefined;

/** What the service's clock showed at a moment of the device's. Until it is known, both are taken for right. */
export const toServiceTime = (deviceTime: number) => deviceTime + (lead ?? 0);
