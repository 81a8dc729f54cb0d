/**
 * Builds the flat ESLint configuration by spreading Expo's entries first and then adding the
 * project's own. ESLint merges all entries that match a file, and on a conflict the later one
 * wins, so the local rules must stay after the spread. The entries narrow step by step: all
 * TypeScript gets type-aware rules, `src` also gets import limits, and most of `src` gets
 * navigation limits as well.
 */
const expo = require('eslint-config-expo/flat');

/** Expo's rules. Those for ".ts" files also apply to ".mts" files: the developers' commands and the browser tests. */
const rules = expo.map((config) =>
  config.files?.includes('**/*.ts') ? { ...config, files: [...config.files, '**/*.mts'] } : config,
);

// The object with only `ignores` applies to the whole run; with another key such as `rules`, it
// would limit just that entry. The last two entries stay separate because the exceptions cover
// only the navigation limits: `src/shell/App.tsx` may call `StackActions.push` but still can't
// import `Modal`. A later entry that sets options for `no-restricted-syntax` replaces this list
// for the files it matches, so new selectors belong in the same array.
module.exports = [
  ...rules,
  { ignores: ['dist*/', 'build/', 'android/', 'ios/', 'node_modules/', 'screenshots/'] },
  { files: ['**/*.js'], languageOptions: { globals: { __dirname: 'readonly' } } },
  {
    files: ['**/*.{ts,tsx,mts}'],
    languageOptions: { parserOptions: { projectService: true, tsconfigRootDir: __dirname } },
    rules: {
      // The compiler doesn't notice a missing `await`. Where the code should not wait for a promise, write `void`.
      '@typescript-eslint/no-floating-promises': [
        'error',
        {
          allowForKnownSafeCalls: [
            { from: 'package', package: 'node:test', name: ['test', 'suite', 'after'] },
          ],
        },
      ],
      '@typescript-eslint/no-explicit-any': 'error',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      'import/no-mutable-exports': 'error',
      'import/no-named-as-default-member': 'off', // "axios.isAxiosError" says whose error it tests.
      'import/order': [
        'error',
        {
          groups: ['builtin', 'external', 'internal', ['parent', 'sibling']],
          pathGroups: [{ pattern: '{@,@service,@test}/**', group: 'internal' }],
          pathGroupsExcludedImportTypes: ['builtin'],
          'newlines-between': 'always',
          alphabetize: { order: 'asc', caseInsensitive: true },
        },
      ],
    },
  },
  {
    files: ['src/**/*.{ts,tsx}'],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          name: 'react-native',
          importNames: ['Modal'],
          message:
            'Use ModalLayer. On iOS a window that closes below another one stays, and takes every touch.',
        },
      ],
    },
  },
  {
    files: ['src/**/*.{ts,tsx}'],
    ignores: ['src/core/navigation/**', 'src/shell/**', 'src/accounts/navigateAfterLogin.ts', '**/*.test.*'],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector: "MemberExpression[object.name='StackActions'][property.name=/^(push|replace|popTo)$/]",
          message: 'Use routeActions, which checks the route and its parameters.',
        },
        {
          selector: 'CallExpression[callee.name=/^use(Route|Navigation)$/][typeArguments]',
          message: 'Use useRouteParams or useScreenNavigation, which take their types from the route table.',
        },
      ],
    },
  },
];
