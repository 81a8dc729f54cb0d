const { createHash } = require('node:crypto');
const { readFileSync } = require('node:fs');
const { resolve } = require('node:path');

const originals = require('./originals.json');

/**
 * Keeps the first script of the web build small and quick: phones load it over a mobile network. Each module on the
 * left drags in much that browsers never use, or does at once what could wait. The one of `metro/web` on the right
 * does all that this app needs.
 */
const LIGHTER_ON_WEB = {
  'react-native-web/dist/exports/StyleSheet/index.js': 'StyleSheet.js',
  'react-native-screens/lib/module/index.js': 'screens.js',
  '@react-navigation/stack/lib/module/views/InteractionManager.js': 'InteractionManager.js',
  // Not for its weight: it keeps the Tab key out of covered screens.
  '@react-navigation/stack/lib/module/views/Stack/CardA11yWrapper.js': 'CardA11yWrapper.js',
  'react-native-web/dist/vendor/react-native/Animated/components/AnimatedFlatList.js': 'AnimatedFlatList.js',
  'react-native-web/dist/vendor/react-native/Animated/components/AnimatedSectionList.js':
    'AnimatedSectionList.js',
  'react-native-web/dist/vendor/react-native/Animated/NativeAnimatedHelper.js': 'NativeAnimatedHelper.js',
  'reselect/dist/reselect.mjs': 'reselect.js',
  'axios/lib/adapters/fetch.js': 'fetchAdapter.js',
  'color/index.js': 'color.js',
  '@react-navigation/core/lib/module/StaticNavigation.js': 'staticNavigation.js',
  '@react-navigation/bottom-tabs/lib/module/views/BottomTabBar.js': 'navigationParts.js',
  // Every route has a header of the app's own or none, so the built-in header and its pieces are never rendered.
  '@react-navigation/stack/lib/module/views/Header/Header.js': 'navigationParts.js',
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
    ].map((name) => [`@react-navigation/elements/lib/module/${name}.js`, 'navigationParts.js']),
  ),
  // The index of each library names all its parts. These the app never calls.
  ...Object.fromEntries(
    [
      '@react-navigation/native/lib/module/Link',
      '@react-navigation/native/lib/module/ServerContainer',
      '@react-navigation/native/lib/module/createStaticNavigation',
      '@tanstack/query-core/build/modern/hydration',
      '@tanstack/query-core/build/modern/queriesObserver',
      '@tanstack/query-core/build/modern/streamedQuery',
      '@tanstack/react-query/build/modern/HydrationBoundary',
      '@tanstack/react-query/build/modern/useMutationState',
      '@tanstack/react-query/build/modern/useQueries',
      'axios/lib/cancel/CancelToken',
      'axios/lib/helpers/HttpStatusCode',
      'axios/lib/helpers/formDataToJSON',
      'react-native-web/dist/vendor/react-native/Animated/AnimatedMock',
    ].map((name) => [`${name}.js`, 'unused.js']),
  ),
};

const unmatched = new Set(Object.keys(LIGHTER_ON_WEB));
/** The modules that differ from the ones that their replacements were written for, and their new sums. */
const changed = {};

exports.resolveRequest = (context, name, platform) => {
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
  if (!lighter) return found;
  if (unmatched.delete(inPackage) && lighter !== 'unused.js') compareWithOriginal(inPackage, found.filePath);
  const filePath = resolve(__dirname, 'web', lighter);
  // A replacement may build on the module that it replaces.
  return context.originModulePath === filePath ? found : { type: 'sourceFile', filePath };
};

function compareWithOriginal(name, filePath) {
  const sum = createHash('sha256').update(readFileSync(filePath)).digest('hex').slice(0, 16);
  if (originals[name] !== sum) changed[name] = sum;
}

/**
 * Makes a build fail in which a key has matched nothing, since a library has moved the file and its weight is back, or
 * in which a library has changed what its replacement stands for.
 */
exports.expectAllReplaced = () => {
  if (!process.listeners('exit').includes(failOnDifference)) process.once('exit', failOnDifference);
};

function failOnDifference(code) {
  if (code !== 0) return;
  if (unmatched.size > 0) {
    fail(
      `These keys of LIGHTER_ON_WEB in metro/lighterOnWeb.js match no file:\n${[...unmatched].join('\n')}`,
    );
  }
  if (Object.keys(changed).length > 0) {
    fail(
      'A library has changed these modules. Compare each with its replacement in metro/web, and then write its new ' +
        `sum into metro/originals.json:\n${JSON.stringify(changed, null, 2)}`,
    );
  }
}

function fail(message) {
  console.error(message);
  process.exitCode = 1;
}
