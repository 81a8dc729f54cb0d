import type { ReactNode } from 'react';

/** One component in one state. The gallery shows it alone at the address "/?show=name". */
export type Exhibit = { name: string; render: () => ReactNode };
