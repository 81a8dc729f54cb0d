const { resolveRequest } = require('../../metro/lighterOnWeb');
const config = require('../metroConfig')(__dirname);

// The web build of the app replaces some modules with smaller ones. Replace them here, too: otherwise a component could
// work in the gallery, but not in the app.
config.resolver.resolveRequest = resolveRequest;

module.exports = config;
