const { resolveRequest } = require('../../metro/lighterOnWeb');
const config = require('../metroConfig')(__dirname);

// With the app's replacements, so that nothing works here that is missing there.
config.resolver.resolveRequest = resolveRequest;

module.exports = config;
