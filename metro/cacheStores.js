const { resolve } = require('node:path');

/**
 * Puts Metro's cache into the project. By default all projects on a computer share one cache. But the cached files
 * contain paths of the project that they belong to, so a second clone of the repository would use paths of the first.
 */
exports.cacheStores = ({ FileStore }) => [
  new FileStore({ root: resolve(__dirname, '../node_modules/.cache/metro') }),
];
