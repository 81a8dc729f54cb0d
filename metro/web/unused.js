const { throwWhenUsed } = require('./leftOut');

/** Replaces modules that the app never calls. Whatever a library imports from this module is a function that throws. */
module.exports = new Proxy({}, { get: (_, name) => name === '__esModule' || throwWhenUsed(name) });
