import { isWeb } from '../config/platformFlags';
import type { AuthState } from '../session/authSlice';
import { isRecord } from '../utils';

type Fields = Record<string, unknown>;

/** The slices that outlast a restart, and what the app can't do without in them. */
const KEPT: Record<string, (slice: Fields) => boolean> = {
  auth: () => true,
  orvik: ({ variable }) => isRecord(variable),
  // In a browser it tells of another tab or an earlier visit.
  events: ({ bufferEvents }) => !isWeb && Array.isArray(bufferEvents),
};

export const persistedSlices = Object.keys(KEPT);

/** Nothing for a text that holds nothing, or no record. */
function parse(text: unknown): Fields | undefined {
  try {
    const value: unknown = JSON.parse(String(text));
    return isRecord(value) && Object.keys(value).length > 0 ? value : undefined;
  } catch {
    return undefined;
  }
}

/** What can be read of the persisted record. In place of the rest the app has its initial state. */
export function readPersistedSlices(record: string | null): { auth?: AuthState } {
  const texts = parse(record);
  return Object.fromEntries(
    Object.entries(KEPT).flatMap(([name, isWhole]) => {
      const slice = parse(texts?.[name]);
      return slice && isWhole(slice) ? [[name, slice]] : [];
    }),
  );
}
