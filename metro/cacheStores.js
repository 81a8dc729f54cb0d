const { resolve } = require('node:path');

/**
 * Metro keeps transformed files in a folder that all projects of a computer share. They contain paths of their
 * project, so a second clone would get those of the first. Each clone has its own folder instead.
 */
exports.cacheStores = ({ FileStore }) => [
  new FileStore({ root: resolve(__dirname, '../node_modules/.cache/metro') }),
];
