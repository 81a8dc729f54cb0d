import { getAdapter } from 'axios';

import { apiClient, orvikClient } from '@/core/api/http';

/** Enough for one step of a workflow to lead to its next request. */
const QUIET_TURNS = 200;

let underWay = 0;

for (const { defaults } of [apiClient, orvikClient]) {
  const send = getAdapter(defaults.adapter);
  defaults.adapter = (config) => {
    underWay += 1;
    return send(config).finally(() => (underWay -= 1));
  };
}

/** Lets real requests end while the timers stand still, however long the machine takes for them. */
export async function settle(): Promise<void> {
  for (let quiet = 0; quiet < QUIET_TURNS; quiet = underWay > 0 ? 0 : quiet + 1) {
    await new Promise((resolve) => setImmediate(resolve));
  }
}
