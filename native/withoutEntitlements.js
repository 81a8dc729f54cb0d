const { withEntitlementsPlist } = require('expo/config-plugins');

/** A free Apple account may sign none: no pushes, no linked domains, no sign-in with Apple. Stands first. */
module.exports = (config) =>
  withEntitlementsPlist(config, (project) => {
    project.modResults = {};
    return project;
  });
