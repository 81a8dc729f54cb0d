const { createHash } = require('node:crypto');
const { readFileSync } = require('node:fs');
const { resolve } = require('node:path');

const originals = require('./originals.json');

/**
 * Modules of libraries that the web build replaces with smaller or faster ones. Phones load the app's first script over a
 * mobile network, and these modules contain or import much that browsers never use. Each value is the file in `metro/web/`
 * that replaces the module. It does everything that this app needs from the module.
 */
const LIGHTER_ON_WEB = {
  'react-native-web/dist/exports/StyleSheet/index.js': 'StyleSheet.js',
  'react-native-screens/lib/module/index.js': 'screens.js',
  '@react-navigation/stack/lib/module/views/InteractionManager.js': 'InteractionManager.js',
  // This replacement isn't smaller. It keeps the Tab key from moving the focus into covered screens.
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
  // The app has headers of its own. It never renders the built-in header of React Navigation, or parts of it.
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
  // The app never calls these modules. Without a replacement they would still be in the build, since the index files of
  // the libraries import them.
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

/** The keys of `LIGHTER_ON_WEB` whose modules this build has not imported yet. */
const unmatchedModules = new Set(Object.keys(LIGHTER_ON_WEB));
/** The new checksums of modules that a library has changed since their replacements were written. */
const changedChecksums = {};

/** Tells Metro which file an import leads to. In the web build, this is the replacement if there is one. */
exports.resolveRequest = (context, name, platform) => {
  if (platform !== 'web') return context.resolveRequest(context, name, platform);
  // By default Metro loads some packages of redux-saga as CommonJS and others as ES modules. The package that both need
  // would then be in the build twice.
  const unstable_conditionNames = /^@?redux-saga/.test(name) ? ['module'] : context.unstable_conditionNames;
  const original = context.resolveRequest({ ...context, unstable_conditionNames }, name, platform);
  if (original.type !== 'sourceFile') return original;

  const [, pathInPackages] = original.filePath.replaceAll('\\', '/').split(/.*\/node_modules\//);
  if (pathInPackages === 'immer/dist/immer.mjs' && !context.dev) {
    // This file has the same code without the long error messages. Metro doesn't choose it by itself.
    return { ...original, filePath: original.filePath.replace('immer.mjs', 'immer.production.mjs') };
  }

  const replacement = LIGHTER_ON_WEB[pathInPackages];
  if (!replacement) return original;
  const isFirstImport = unmatchedModules.delete(pathInPackages);
  if (isFirstImport && replacement !== 'unused.js') recordIfChanged(pathInPackages, original.filePath);
  const filePath = resolve(__dirname, 'web', replacement);
  // A replacement may itself import the module that it replaces.
  const isImportedByReplacement = context.originModulePath === filePath;
  return isImportedByReplacement ? original : { type: 'sourceFile', filePath };
};

/** Records the checksum of a library's module if the library has changed the module since its replacement was written. */
function recordIfChanged(name, filePath) {
  const checksum = createHash('sha256').update(readFileSync(filePath)).digest('hex').slice(0, 16);
  if (originals[name] !== checksum) changedChecksums[name] = checksum;
}

/**
 * Makes the build fail if a replacement no longer fits. Either a library has moved the module, so that it is in the build
 * again, or the library has changed the module, and the replacement may need the same change.
 */
exports.expectAllReplaced = () => {
  if (!process.listeners('exit').includes(failIfReplacementsAreOutdated))
    process.once('exit', failIfReplacementsAreOutdated);
};

function failIfReplacementsAreOutdated(exitCode) {
  const hasFailedAlready = exitCode !== 0;
  if (hasFailedAlready) return;
  if (unmatchedModules.size > 0) {
    fail(
      `These keys of LIGHTER_ON_WEB in metro/lighterOnWeb.js match no file:\n${[...unmatchedModules].join('\n')}`,
    );
  }
  if (Object.keys(changedChecksums).length > 0) {
    fail(
      'A library has changed these modules. Compare each with its replacement in metro/web, and then write its new ' +
        `sum into metro/originals.json:\n${JSON.stringify(changedChecksums, null, 2)}`,
    );
  }
}

function fail(message) {
  console.error(message);
  process.exitCode = 1;
}
