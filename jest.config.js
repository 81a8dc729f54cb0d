module.exports = {
  preset: 'jest-expo/android',
  roots: ['<rootDir>/src', '<rootDir>/service', '<rootDir>/test'],
  testEnvironment: '<rootDir>/test/environment.js',
  setupFiles: ['<rootDir>/test/setup.ts'],
  // With an empty cache, a file's first test also waits for React Native's components to be compiled.
  testTimeout: 300_000,
  moduleNameMapper: {
    // The clips of browsers need a document.
    '^@/platform/animationClip$': '<rootDir>/src/platform/animationClip.native.tsx',
    // Vendors' SDKs need a phone. The versions for browsers, without ".native", replace them in tests.
    '^@/platform/([\\w]+)$': ['<rootDir>/src/platform/$1.ts', '<rootDir>/src/platform/$1.tsx'],
    // Sends real requests to the stand-in service. The build for React Native would need a phone.
    '^axios$': require.resolve('axios/dist/node/axios.cjs'),
    '^@testing-library/react-native$': '<rootDir>/test/testingLibrary.tsx',
    '^@(service|test)/(.*)$': '<rootDir>/$1/$2',
    '^@/(.*)$': '<rootDir>/src/$1',
  },
  // Jest runs CommonJS only, and these packages are ES modules or untranslated sources.
  transformIgnorePatterns: [
    'node_modules/(?!(jest-)?react-native|@react-native|expo|@expo|@react-navigation|react-redux|@reduxjs|immer|redux-saga|@redux-saga|@tanstack|lottie-react-native|airbridge-react-native-sdk|@braze|@code-push-next|standard-navigation)',
  ],
};
