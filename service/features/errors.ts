import { answerWithBody, createRoute, type Feature } from '../http';

/** Accepts crash reports and does nothing with them. Tests find them in the `requests` of the running service. */
export const errors: Feature = [
  createRoute('errors', 'POST', 'api/:project/envelope', () => answerWithBody<object>({})),
];
