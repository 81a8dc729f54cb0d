/** Called whenever the app is rendered anew. A browser's choice of files needs nothing of it. */
export const reviveGallery = (): void => undefined;
