import { FAILURES } from './misbehavingServers';
import { testTours } from './tour.mts';

testTours(FAILURES);
