import { HOLLOW_ANSWERS } from './misbehavingServers';
import { testTours } from './tour.mts';

testTours([...HOLLOW_ANSWERS, 'answer empty lists']);
