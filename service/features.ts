import * as tables from './features/tables';
import type { Feature, Route } from './http';

/** Every route of the service. */
export const features: Route[] = Object.values(tables).flat() satisfies Feature;
