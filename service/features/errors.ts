import { bare, on, type Feature } from '../http';

/** Crash reports are only received. Tests find them in the service's list of requests. */
export const errors: Feature = [on('errors', 'POST', 'api/:project/envelope', () => bare<object>({}))];
