import { storage } from '@/core/state/storage';
import type { CommunityDraft } from '@/posts/postingApi';

type Copies = NonNullable<CommunityDraft['extra']>;

const keyOf = (userId: number) => `draft/${userId}`;

/**
 * Each member's draft on this device: what was being written when the system may have ended the app, or a browser
 * the page, and what the server has not taken yet. In a browser it is written before this returns: the page may be gone then.
 */
export const keepOnDevice = (userId: number, draft: Copies) =>
  storage.setItem(keyOf(userId), JSON.stringify(draft)).catch(() => undefined);

export async function readFromDevice(userId: number): Promise<Copies | null> {
  try {
    return JSON.parse((await storage.getItem(keyOf(userId))) ?? 'null');
  } catch {
    return null;
  }
}

export const dropFromDevice = (userId: number) => storage.removeItem(keyOf(userId)).catch(() => undefined);
