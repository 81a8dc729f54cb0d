import { getContentOwner } from '@/core/session/watchMember';
import { storage } from '@/core/state/storage';

type Writer = ReturnType<typeof getContentOwner>;
type Kind = 'draft' | 'draft/discarded' | 'draft/edit' | 'draft/comment';
type Place = string | number;

/**
 * Stores on the device what members have begun to write, until they send or discard it. The keys contain the kind, the
 * member and the place: the ID of a post or a thread. Nothing is stored for guests.
 */
export function createDraftStorage<Words extends object>(
  kind: Kind,
  /** Another version of the app may have kept the words. Nothing drops them, and so does an error. */
  revive: (words: Words, place: string) => Words | undefined = (words) => words,
) {
  const folderOf = (writer: Writer) => `${kind}/${writer}/`;
  const keyOf = (writer: Writer, place: Place) => folderOf(writer) + place;

  async function read(writer: Writer): Promise<Record<string, Words>> {
    const folder = folderOf(writer);
    const own = (await storage.getAllKeys()).filter((key) => key.startsWith(folder));
    const entries = (await storage.multiGet(own)).flatMap(([key, text]) => {
      const place = key.slice(folder.length);
      try {
        const words = revive(JSON.parse(text!) as Words, place);
        return words ? [[place, words] as const] : [];
      } catch {
        return [];
      }
    });
    return Object.fromEntries(entries);
  }

  return {
    /** By their places. */
    read: async (writer = getContentOwner()): Promise<Record<string, Words>> =>
      writer ? read(writer).catch(() => ({})) : {},
    /** In a browser it is written before this returns: the page may be gone then. */
    save: async (place: Place, words: Words, writer = getContentOwner()) => {
      if (writer) await storage.setItem(keyOf(writer, place), JSON.stringify(words)).catch(() => undefined);
    },
    remove: async (places: Place[], writer = getContentOwner()) => {
      const keys = places.map((place) => keyOf(writer, place));
      if (writer) await storage.multiRemove(keys).catch(() => undefined);
    },
  };
}
