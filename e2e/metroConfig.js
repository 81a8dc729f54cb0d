const { resolve } = require('node:path');

const { getDefaultConfig } = require('expo/metro-config');

const { cacheStores } = require('../metro/cacheStores');

const root = resolve(__dirname, '..');

/**
 * Returns the Metro configuration for a page that has a folder of its own here, such as the gallery, but uses the sources
 * and packages of the app.
 */
module.exports = function metroConfig(folder) {
  const config = getDefaultConfig(folder);
  config.watchFolders = [root];
  config.resolver.nodeModulesPaths = [resolve(root, 'node_modules')];
  config.cacheStores = cacheStores;
  return config;
};
