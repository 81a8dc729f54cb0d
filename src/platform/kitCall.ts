const note = (failure: unknown) => console.warn('An outside kit failed.', failure);

/**
 * Tells an outside kit something. A kit that fails or is not set up must not crash the app: its failure
 * goes into the log, which is sent along with the next crash report.
 */
export function tellKit(kit: () => unknown): void {
  try {
    Promise.resolve(kit()).catch(note);
  } catch (failure) {
    note(failure);
  }
}
