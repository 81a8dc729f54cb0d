const { resolve } = require('node:path');

const { getDefaultConfig } = require('expo/metro-config');

const { cacheStores } = require('./metro/cacheStores');
const lighterOnWeb = require('./metro/lighterOnWeb');
const scriptPerScreen = require('./metro/scriptPerScreen');

const config = scriptPerScreen.withScriptPerScreen(getDefaultConfig(__dirname));
config.cacheStores = cacheStores;
// A release build writes the settings into the files that it caches, and would not notice a change of them.
config.cacheVersion += Object.entries(process.env)
  .filter(([name]) => name.startsWith('EXPO_PUBLIC_'))
  .sort()
  .join();

config.resolver.resolveRequest = lighterOnWeb.resolveRequest;

config.transformer.minifierConfig = {
  ...config.transformer.minifierConfig,
  compress: { ecma: 2020, passes: 2 },
  // Keeps Korean letters as they are. As "\uXXXX" each takes twice as many bytes.
  output: { ascii_only: false, ecma: 2020, wrap_func_args: true },
};

const getTransformOptions = config.transformer.getTransformOptions;
/** Lets browsers run a module only when it is first used. The first screen needs few of them. */
config.transformer.getTransformOptions = async (entryPoints, options, getDependenciesOf) => {
  const given = await getTransformOptions(entryPoints, options, getDependenciesOf);
  if (options.platform !== 'web' || options.dev) return given;
  scriptPerScreen.expectSplit();
  lighterOnWeb.expectAllReplaced();
  // The imports of index.ts have to run in their order.
  const blockList = { [resolve(__dirname, 'index.ts')]: true };
  return { ...given, transform: { ...given.transform, inlineRequires: { blockList } } };
};

module.exports = config;
