const preset = require('jest-expo/android/jest-preset');

const [babelJest, babelOptions] = preset.transform['\\.[jt]sx?$'];

module.exports = {
  preset: 'jest-expo/android',
  roots: ['<rootDir>/src', '<rootDir>/service', '<rootDir>/test'],
  transform: {
    // Builds run the React Compiler on the app's components and hooks, but not on libraries. The preset doesn't run it
    // at all, so switch it on for the app's files.
    '^(?!.*/node_modules/).*\\.[jt]sx?$': [
      babelJest,
      { ...babelOptions, caller: { ...babelOptions.caller, supportsReactCompiler: true } },
    ],
  },
  testEnvironment: '<rootDir>/test/environment.js',
  setupFiles: ['<rootDir>/test/setup.ts'],
  // With an empty cache, the first test of a file also waits until Babel has compiled React Native's components.
  testTimeout: 300_000,
  moduleNameMapper: {
    // Tests run without a document, so they use the version for phones.
    '^@/platform/animationClip$': '<rootDir>/src/platform/animationClip.native.tsx',
    // For all other modules of `platform/`, tests use the versions for browsers, without ".native". Those for phones call
    // native SDKs.
    '^@/platform/([\\w]+)$': ['<rootDir>/src/platform/$1.ts', '<rootDir>/src/platform/$1.tsx'],
    // The build for Node sends real requests to the stand-in service. The one for React Native only works on phones.
    '^axios$': require.resolve('axios/dist/node/axios.cjs'),
    '^@testing-library/react-native$': '<rootDir>/test/testingLibrary.tsx',
    '^@(service|test)/(.*)$': '<rootDir>/$1/$2',
    '^@/(.*)$': '<rootDir>/src/$1',
  },
  // Babel also has to compile these packages. They contain ES modules, TypeScript or JSX, but Jest only runs CommonJS.
  transformIgnorePatterns: [
    'node_modules/(?!(jest-)?react-native|@react-native|expo|@expo|@react-navigation|react-redux|@reduxjs|immer|redux-saga|@redux-saga|@tanstack|lottie-react-native|airbridge-react-native-sdk|@braze|@code-push-next|standard-navigation)',
  ],
};
