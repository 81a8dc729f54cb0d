/** The version that the app was built as. Importing package.json would put all of it into the app. */
export const packageManifest = { version: '8.3.3' } as const;
