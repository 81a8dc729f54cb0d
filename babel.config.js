/**
 * A Babel plugin that replaces the imported constant `isWeb` with `true` or `false`. The build can then see which code
 * never runs on its system, and leaves that code out. Browsers load no code for phones.
 */
const fixIsWeb = ({ types }, { isWeb }) => ({
  visitor: {
    Program({ scope }) {
      const { path, referencePaths = [] } = scope.getBinding('isWeb') ?? {};
      if (!path?.parent.source?.value.endsWith('/platformFlags')) return;
      for (const reference of referencePaths) reference.replaceWith(types.booleanLiteral(isWeb));
    },
  },
});

module.exports = (api) => {
  const platform = api.caller((caller) => caller?.platform);
  return {
    presets: ['babel-preset-expo'],
    // Tests change the value of `isWeb`.
    plugins: api.env('test') ? [] : [[fixIsWeb, { isWeb: platform === 'web' }]],
  };
};
