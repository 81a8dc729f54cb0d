const { createPublicKey } = require('node:crypto');

const { AndroidConfig, WarningAggregator, withInfoPlist, withStringsXml } = require('expo/config-plugins');

const NAME = 'CodePushPublicKey';
const WARNING =
  'They are not signed, since UPDATE_PUBLIC_KEY is not set. See docs/phones.md, "For the stores".';

/** The app then installs only updates over the air that were signed with the private half of this key. */
module.exports = (config, publicKey) => {
  // iOS does not find its way through the lines around a key that has become one line.
  const key =
    publicKey && createPublicKey(publicKey).export({ type: 'spki', format: 'der' }).toString('base64');

  const withAndroid = withStringsXml(config, (strings) => {
    if (!key) WarningAggregator.addWarningAndroid('updates over the air', WARNING);
    else {
      const item = AndroidConfig.Resources.buildResourceItem({ name: NAME, value: key });
      strings.modResults = AndroidConfig.Strings.setStringItem([item], strings.modResults);
    }
    return strings;
  });
  return withInfoPlist(withAndroid, (info) => {
    if (key) info.modResults[NAME] = key;
    else WarningAggregator.addWarningIOS('updates over the air', WARNING);
    return info;
  });
};
