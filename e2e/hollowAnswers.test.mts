/*
 * Runs the screen tests with the hollow answers and with empty lists.
 */
import { HOLLOW_ANSWERS } from './misbehavingServers';
import { testAllScreens } from './tour.mts';

testAllScreens([...HOLLOW_ANSWERS, 'answer empty lists']);
