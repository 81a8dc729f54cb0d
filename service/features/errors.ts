import { on, type Route } from '../http';

/** Crash reports are only received. Tests find them in the service's list of requests. */
export const errors: Route[] = [on('errors', 'POST', 'api/:project/envelope', () => ({ body: {} }))];
