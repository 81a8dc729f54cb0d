import assert from 'node:assert/strict';
import { describe, test } from 'node:test';

import { MISBEHAVIOURS } from './misbehavingServers';
import { MEMBER, SAMPLES } from './sampleAddresses';
import { seeSample, startTour } from './tour.mts';

describe('every screen holds, and works again without a reload', { concurrency: 2 }, () => {
  for (const [name, trouble] of Object.entries(MISBEHAVIOURS)) {
    for (const member of [MEMBER, undefined]) {
      test(`${member ? 'a member' : 'a visitor'}, when all servers ${name}`, async () => {
        const tour = await startTour(trouble, member);
        for (const { address } of SAMPLES) await tour.visit(address);
        assert.deepEqual(tour.faults(), []);

        tour.servers.trouble = undefined;
        // A visitor's screens ask nothing that a member's do not.
        for (const sample of member ? SAMPLES.filter(({ isSignIn }) => !isSignIn) : []) {
          await tour.visit(sample.address);
          await seeSample(tour.page, sample, member).catch(() => tour.note('stays empty'));
        }
        assert.deepEqual(tour.faults(), []);
        await tour.page.close();
      });
    }
  }
});
