/**
 * Writes `isWeb` as a plain true or false. So a build leaves out what only the other systems run: browsers load no
 * code for phones.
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
    // Tests switch it.
    plugins: api.env('test') ? [] : [[fixIsWeb, { isWeb: platform === 'web' }]],
  };
};
