const { resolve } = require('node:path');

const { getDefaultConfig } = require('expo/metro-config');

const { cacheStores } = require('./metro/cacheStores');
const lighterOnWeb = require('./metro/lighterOnWeb');
const scriptPerScreen = require('./metro/scriptPerScreen');

const config = scriptPerScreen.withScriptPerScreen(getDefaultConfig(__dirname));
config.cacheStores = cacheStores;
// Metro writes the values of these variables into the files that it caches. If one of them changes, Metro has to build
// all files again. Making the variables a part of the version does that.
config.cacheVersion += Object.entries(process.env)
  .filter(([name]) => name.startsWith('EXPO_PUBLIC_'))
  .sort()
  .join();

config.resolver.resolveRequest = lighterOnWeb.resolveRequest;

config.transformer.minifierConfig = {
  ...config.transformer.minifierConfig,
  compress: { ecma: 2020, passes: 2 },
  // Write Korean letters as they are. Escaped as "\uXXXX", each would take twice as many bytes.
  output: { ascii_only: false, ecma: 2020, wrap_func_args: true },
};

const getTransformOptions = config.transformer.getTransformOptions;
/**
 * Makes browsers run each module when it is first used (`inlineRequires`), not when the app starts. The first screen needs
 * only a few modules.
 */
config.transformer.getTransformOptions = async (entryPoints, options, getDependenciesOf) => {
  const defaultOptions = await getTransformOptions(entryPoints, options, getDependenciesOf);
  if (options.platform !== 'web' || options.dev) return defaultOptions;
  scriptPerScreen.expectSplit();
  // index.ts is the exception, because its imports have to run in the order in which they are written.
  const blockList = { [resolve(__dirname, 'index.ts')]: true };
  return { ...defaultOptions, transform: { ...defaultOptions.transform, inlineRequires: { blockList } } };
};

module.exports = config;
