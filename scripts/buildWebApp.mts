import { buildWebApp, WEB_ROOT } from './build';

buildWebApp();
console.log(`\nThe website is in ${WEB_ROOT}. docs/hosting.md tells how to put it on a server.\n`);
