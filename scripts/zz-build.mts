/*
 * Builds the web app with the default settings of `buildWebApp`.
 */
import { buildWebApp } from './build';
buildWebApp();
