/*
 * Runs the shared tests of the screens with the prepared server failures.
 */
import { FAILURES } from './misbehavingServers';
import { testAllScreens } from './tour.mts';

testAllScreens(FAILURES);
