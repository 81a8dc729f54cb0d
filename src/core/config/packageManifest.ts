/** The app's version, as in package.json. An import of package.json itself would add that whole file to the app. */
export const packageManifest = { version: '8.3.3' } as const;
