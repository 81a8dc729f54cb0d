/** The folders of `src/`, from the lowest layer to the highest. Each may import only from itself and folders before it. */
const LAYERS = [
  'platform|core',
  'ui',
  'integrations',
  'cars',
  'accounts',
  'estimate',
  'posts',
  'cafe',
  'community-write',
  'community',
  'compare',
  'search',
  'points',
  'my-car-price',
  'home',
  'shell',
];

/**
 * Builds one rule per layer. The `|` inside a layer also works as "or" in the patterns, so
 * `platform` and `core` share a layer and may import each other. The slice ends at `index + 1` to
 * include the layer itself. For `ui` (index 1), imports from `src/` may match
 * `^src/(Assets|platform|core|ui)/`, and an import from `src/cars/` is an error.
 */
const importsRunOneWay = LAYERS.map((layer, index) => ({
  name: `${layer.replace('|', '-and-')}-imports-only-lower-layers`,
  severity: 'error',
  from: { path: `^src/(${layer})/` },
  to: { path: '^src/', pathNot: `^src/(${['Assets', ...LAYERS.slice(0, index + 1)].join('|')})/` },
}));

/** The packages that every folder may import. Only `platform/` may import all others. */
const SHARED_PACKAGES = [
  '@react-native-async-storage/async-storage',
  '@react-navigation',
  '@reduxjs/toolkit',
  '@tanstack/react-query',
  'axios',
  'dayjs',
  'react',
  'react-native',
  'react-native-safe-area-context',
  'react-native-svg',
  'react-native-tab-view',
  'react-redux',
  'redux-persist',
  'redux-saga',
];

// A dependency is an error if it matches both `from` and `to` of a rule, and `pathNot` lists the
// exceptions. The layer rules say nothing about a folder that is missing from `LAYERS`, so a
// separate rule reports whatever such a folder imports. `reachable: false` works the other way
// round: it reports feature files that no chain of imports from `tables` leads to.
// `tsPreCompilationDeps` keeps imports of types visible, which the `type-only` exception for the
// service depends on.
module.exports = {
  forbidden: [
    { name: 'no-cycles', severity: 'error', from: {}, to: { circular: true } },
    ...importsRunOneWay,
    {
      name: 'every-folder-of-src-has-its-place-in-LAYERS',
      severity: 'error',
      from: { path: '^src/', pathNot: `^src/(Assets|${LAYERS.join('|')})/` },
      to: {},
    },
    {
      name: 'platform-knows-only-plain-values-of-core',
      severity: 'error',
      from: { path: '^src/platform/' },
      to: { path: '^src/core/', pathNot: '^src/core/(config/|errors/|web/|theme)' },
    },
    {
      name: 'service-takes-only-types-from-the-client',
      severity: 'error',
      from: { path: '^service/' },
      to: { path: '^src/', pathNot: '^src/core/config/operator', dependencyTypesNot: ['type-only'] },
    },
    {
      name: 'service-is-no-part-of-the-client',
      severity: 'error',
      from: { path: '^src/' },
      to: { path: '^(service|scripts|e2e|test)/' },
    },
    {
      name: 'every-feature-of-the-service-is-in-its-list',
      severity: 'error',
      from: { path: '^service/features/tables' },
      to: { path: '^service/features/', reachable: false },
    },
    {
      name: 'vendors-stand-behind-platform',
      severity: 'error',
      from: { path: '^src/', pathNot: '^src/platform/' },
      to: { path: 'node_modules/', pathNot: `node_modules/(${SHARED_PACKAGES.join('|')})/` },
    },
  ],
  options: {
    doNotFollow: { path: 'node_modules' },
    exclude: { path: '\\.test\\.tsx?$' },
    tsConfig: { fileName: 'tsconfig.json' },
    tsPreCompilationDeps: true,
    enhancedResolveOptions: { extensions: ['.ts', '.tsx', '.mts', '.js', '.json'] },
  },
};
