import { isWeb } from '../config/platformFlags';
import type { AuthState } from '../session/authSlice';
import { isRecord } from '../utils';

type Fields = Record<string, unknown>;

/** The slices that are stored on the device. Each function checks if a stored slice can be used after a restart. */
const IS_USABLE: Record<string, (slice: Fields) => boolean> = {
  auth: () => true,
  orvik: ({ variable }) => isRecord(variable),
  // In a browser the stored events may belong to another tab or an earlier visit, so they are ignored.
  events: ({ bufferEvents }) => !isWeb && Array.isArray(bufferEvents),
};

export const persistedSlices = Object.keys(IS_USABLE);

/** Returns undefined if the text is not a JSON object, or if the object is empty. */
function parseObject(text: unknown): Fields | undefined {
  try {
    const value: unknown = JSON.parse(String(text));
    return isRecord(value) && Object.keys(value).length > 0 ? value : undefined;
  } catch {
    return undefined;
  }
}

/** Reads the slices that redux-persist has stored. Leaves out slices that are missing or damaged. */
export function readPersistedSlices(record: string | null): { auth?: AuthState } {
  const slices: Fields = {};
  const sliceTexts = parseObject(record); // redux-persist stores an object that has each slice as a JSON text.
  for (const [name, isUsable] of Object.entries(IS_USABLE)) {
    const slice = parseObject(sliceTexts?.[name]);
    if (slice && isUsable(slice)) slices[name] = slice;
  }
  return slices;
}
