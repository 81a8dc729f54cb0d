/** A phone runs the app only once. */
export function watchOtherTabs(_listener: () => void): void {}
