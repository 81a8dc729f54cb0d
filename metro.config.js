const { resolve } = require('node:path');

const { getDefaultConfig } = require('expo/metro-config');

const { cacheStores } = require('./metro/cacheStores');
const scriptPerScreen = require('./metro/scriptPerScreen');

/**
 * Keeps the first script of the web build small: phones load it over a mobile network. Each module on the left
 * drags in much that browsers never use. The one of `metro/web` on the right does all that this app needs.
 */
const LIGHTER_ON_WEB = {
  'react-native-screens/lib/module/index.js': 'screens.js',
  '@react-navigation/stack/lib/module/views/InteractionManager.js': 'InteractionManager.js',
  'react-native-web/dist/vendor/react-native/Animated/components/AnimatedFlatList.js': 'nothing.js',
  'react-native-web/dist/vendor/react-native/Animated/components/AnimatedSectionList.js': 'nothing.js',
  'axios/lib/adapters/fetch.js': 'fetchAdapter.js',
  'color/index.js': 'color.js',
  '@react-navigation/bottom-tabs/lib/module/views/BottomTabBar.js': 'tabBar.js',
  // Tab views render the app's own bar.
  'react-native-tab-view/lib/module/TabBar.js': 'nothing.js',
  'react-native-tab-view/lib/module/TabBarIndicator.js': 'nothing.js',
  'react-native-tab-view/lib/module/TabBarItem.js': 'nothing.js',
  // Every route has a header of the app's own or none, so the built-in header and its pieces are never rendered.
  '@react-navigation/stack/lib/module/views/Header/Header.js': 'nothing.js',
  ...Object.fromEntries(
    [
      'Badge',
      'Button',
      'Header/Header',
      'Header/HeaderBackButton',
      'Header/HeaderBackground',
      'Header/HeaderButton',
      'Header/HeaderTitle',
      'Label/Label',
      'MissingIcon',
      'PlatformPressable',
    ].map((name) => [`@react-navigation/elements/lib/module/${name}.js`, 'nothing.js']),
  ),
};

const config = getDefaultConfig(__dirname);

config.cacheStores = cacheStores;

config.resolver.resolveRequest = (context, name, platform) => {
  if (platform !== 'web') return context.resolveRequest(context, name, platform);
  // Left alone, Metro takes half of redux-saga as CommonJS and half as ES modules, and their common part twice.
  const unstable_conditionNames = /^@?redux-saga/.test(name) ? ['module'] : context.unstable_conditionNames;
  const found = context.resolveRequest({ ...context, unstable_conditionNames }, name, platform);
  if (found.type !== 'sourceFile') return found;
  const [, inPackage] = found.filePath.replaceAll('\\', '/').split(/.*\/node_modules\//);
  if (inPackage === 'immer/dist/immer.mjs' && !context.dev) {
    // The same code without the long error messages. Metro does not choose it by itself.
    return { ...found, filePath: found.filePath.replace('immer.mjs', 'immer.production.mjs') };
  }
  const lighter = LIGHTER_ON_WEB[inPackage];
  return lighter ? { type: 'sourceFile', filePath: resolve(__dirname, 'metro/web', lighter) } : found;
};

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
  // The imports of index.ts have to run in their order.
  const blockList = { [resolve(__dirname, 'index.ts')]: true };
  return { ...given, transform: { ...given.transform, inlineRequires: { blockList } } };
};

module.exports = config;
