import type { ReactNode } from 'react';

/** One component in one state: `name` is its address, "/?show=name". */
export type Exhibit = { name: string; render: () => ReactNode };
