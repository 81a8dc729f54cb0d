import assert from 'node:assert/strict';
import { describe, test } from 'node:test';

import { MISBEHAVIOURS, unreliableServers } from './misbehavingServers';
import { MEMBER, SAMPLES } from './sampleAddresses';
import { startTour } from './tour.mts';

describe('every screen holds, and works again without a reload', { concurrency: 2 }, () => {
  for (const [name, trouble] of Object.entries(MISBEHAVIOURS)) {
    for (const member of [MEMBER, undefined]) {
      test(`${member ? 'a member' : 'a visitor'}, when all servers ${name}`, async () => {
        const servers = unreliableServers(trouble);
        const tour = await startTour({ member, overrides: servers.overrides });
        for (const { address } of SAMPLES) await tour.visit(address);
        await tour.page.close();
        assert.deepEqual(tour.faults(), []);
      });
    }
  }
});
