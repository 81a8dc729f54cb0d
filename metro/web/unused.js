const { leftOut } = require('./leftOut');

/** Has whatever is imported from it, as a function that says that it is left out. */
module.exports = new Proxy({}, { get: (_, name) => name === '__esModule' || leftOut(name) });
