/** Does nothing on phones, where the app has no tabs. */
export function watchOtherTabs(_listener: () => void): void {}
