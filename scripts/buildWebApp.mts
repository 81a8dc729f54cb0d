/*
 * Runs the web build first, then prints its folder and the service domain, or a notice if none is
 * set.
 */
import { buildWebApp, WEB_ROOT } from './build';

const domain =
  process.env.EXPO_PUBLIC_SERVICE_DOMAIN ??
  'kavrin.localhost, the stand-in service: EXPO_PUBLIC_SERVICE_DOMAIN is not set';

buildWebApp();
console.log(`\nThe website is in ${WEB_ROOT}. docs/hosting.md tells how to put it on a server.`);
console.log(`It is built for ${domain}.\n`);
