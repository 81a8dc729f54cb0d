/** A phone runs the app only once. */
export function watchOtherTabs(_listener: () => void): void {}
export const withFreeName = async (_name: string, task: () => Promise<unknown>) => void (await task());
