/*
 * Builds the web app with the `isQuick` option switched on.
 */
import { buildWebApp } from './build';
buildWebApp({ isQuick: true });
