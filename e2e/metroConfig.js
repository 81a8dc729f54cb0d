const { resolve } = require('node:path');

const { getDefaultConfig } = require('expo/metro-config');

const { cacheStores } = require('../metro/cacheStores');

const root = resolve(__dirname, '..');

/** For a page in a folder of its own that is built from the sources and packages of the app. */
module.exports = function metroConfig(folder) {
  const config = getDefaultConfig(folder);
  config.watchFolders = [root];
  config.resolver.nodeModulesPaths = [resolve(root, 'node_modules')];
  config.cacheStores = cacheStores;
  return config;
};
