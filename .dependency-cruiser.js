/** Every folder of src that is no layer of its own is a feature. */
const FEATURES = '^src/(?!(platform|core|ui|integrations|Assets)/)[^/]+/';
const APP = '^src/core/app/';

/** Imports run one way: platform and core, then ui, then integrations, then the features. */
module.exports = {
  forbidden: [
    { name: 'no-cycles', severity: 'error', from: {}, to: { circular: true } },
    {
      name: 'ground-knows-no-feature',
      severity: 'error',
      from: { path: '^src/(platform|core)/', pathNot: APP },
      to: { path: `^src/(ui|integrations)/|${FEATURES}|${APP}` },
    },
    {
      name: 'ui-builds-on-core',
      severity: 'error',
      from: { path: '^src/ui/' },
      to: { path: `^src/integrations/|${FEATURES}|${APP}` },
    },
    {
      name: 'integrations-know-no-feature',
      severity: 'error',
      from: { path: '^src/integrations/' },
      to: { path: `${FEATURES}|${APP}` },
    },
    {
      name: 'only-the-app-knows-all',
      severity: 'error',
      from: { path: FEATURES },
      to: { path: APP },
    },
    {
      name: 'service-is-no-part-of-the-client',
      severity: 'error',
      from: { path: '^src/' },
      to: { path: '^(service|scripts|e2e|test)/' },
    },
    {
      name: 'kits-stand-behind-platform',
      severity: 'error',
      from: { path: '^src/', pathNot: '^src/platform/' },
      to: {
        path: 'node_modules/(@react-native-firebase|@react-native-community/netinfo|airbridge|@braze|react-native-fbsdk-next|@sentry|@code-push-next|@react-native-kakao|expo-apple-authentication)',
      },
    },
  ],
  options: {
    doNotFollow: { path: 'node_modules' },
    exclude: { path: '\\.test\\.tsx?$' },
    tsConfig: { fileName: 'tsconfig.json' },
    tsPreCompilationDeps: false,
    enhancedResolveOptions: { extensions: ['.ts', '.tsx', '.mts', '.js', '.json'] },
  },
};
