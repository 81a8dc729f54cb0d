import { NULL_ANSWERS } from './misbehavingServers';
import { testTours } from './tour.mts';

testTours(NULL_ANSWERS);
