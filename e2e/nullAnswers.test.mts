/*
 * Runs the tour of the app's screens with the misbehaving servers of `NULL_ANSWERS`.
 */
import { NULL_ANSWERS } from './misbehavingServers';
import { testAllScreens } from './tour.mts';

testAllScreens(NULL_ANSWERS);
