import { askWhichOne } from '@/posts/askWhichOne';
import { useKeptForm } from '@/posts/useKeptForm';

import { keptPosts } from './deviceDraft';
import type { Copies } from './draftVersions';
import { hasChanges } from './hasChanges';
import { restoreCopies } from './restoreCopies';
import { readCopies } from '../rules/postInProgress';
import { useIsSendingPost } from '../useIsSendingPost';

type Form = {
  place: string | number | undefined;
  /** The published post, as the edit has found it. */
  original?: Copies;
  onRestore: () => void;
};

/** For what is no draft: it is kept on this device alone, and goes on without a question while its post is the same. */
export function useKeptPost({ place, original, onRestore }: Form): void {
  useKeptForm(keptPosts, {
    place,
    read: () => {
      const copies = readCopies();
      return hasChanges(copies, original) ? { ...copies, original } : undefined;
    },
    restore: (kept) => {
      const goOn = () => {
        restoreCopies(kept);
        onRestore();
      };
      // An edit whose answer was lost may have arrived.
      if (!hasChanges(kept, original)) return undefined;
      if (!original || (kept.original && !hasChanges(kept.original, original))) return goOn();
      return new Promise<void>((decide) =>
        askWhichOne({
          thing: '게시글이',
          takePublished: decide,
          takeOwn: () => {
            goOn();
            decide();
          },
        }),
      );
    },
    isSending: useIsSendingPost(),
  });
}
