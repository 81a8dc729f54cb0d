import type { InitialState } from '@react-navigation/native';

import { isWeb } from '@/core/config/platformFlags';
import { isBeingWritten } from '@/core/navigation/leaveGuard';
import { getOpenScreens, getRootState, type OpenRoute } from '@/core/navigation/navigation';
import { COMMUNITY_WRITE } from '@/core/navigation/routeNames';
import { getStore, type RootState } from '@/core/state/store';
import { Popup } from '@/ui/overlays/Popup';

/** The host answers, but no longer with this script: since a release the page asks for the wrong one. */
export class ScriptGone extends Error {}

const isHostThere = () =>
  fetch('/', { cache: 'no-store' }).then(
    ({ ok }) => ok,
    () => false,
  );

/** Fetches a script in a browser, and finds out whether one that doesn't come is worth waiting for. */
export async function fetchScript<Script>(load: () => Promise<Script>): Promise<Script> {
  try {
    return await load();
  } catch (failure) {
    if (!(await isHostThere())) throw failure;
    // A line that had failed for a moment gives it now.
    return load().catch(() => {
      throw new ScriptGone();
    });
  }
}

/** Whether a new page would lose something. What is in the post editor or a comment, the device keeps. */
const isFormOpen = () => getOpenScreens().some((one) => one.name !== COMMUNITY_WRITE && isBeingWritten(one));

const KEPT_SCREENS = 'screensOfReload';
const KEPT_FILTER = 'filterOfReload';
const LAST_RELOAD = 'reloadedForScript';
const PAUSE = 10 * 60_000;

let isReloading = false;

/** The results of a search have no conditions of their own, and the filter beneath them begins anew. */
const pickFilter = ({ conditionSearch, location, selectionList: { cityData } }: RootState) => ({
  conditionSearch,
  location,
  selectionList: { cityData },
});

/** The parameters of a route that holds screens would open once more the one that they name. */
const describeOpenScreens = () =>
  JSON.stringify(getRootState(), (_, value: OpenRoute | undefined) =>
    value?.state ? { ...value, params: undefined } : value,
  );

/** Few screens can be told by their address, and none by what lies beneath. So the new page is told all that is open. */
function reload(): void {
  isReloading = true;
  try {
    sessionStorage.setItem(KEPT_FILTER, JSON.stringify(pickFilter(getStore().getState())));
    sessionStorage.setItem(KEPT_SCREENS, describeOpenScreens());
  } catch {
    // The browser denies its storage. Then the address has to do.
  }
  location.reload();
}

/** Only the page that was loaded anew for a script starts with what the former one has kept. */
function take<Kept>(key: string): Kept | undefined {
  if (!isWeb) return undefined;
  try {
    const kept = sessionStorage.getItem(key);
    sessionStorage.removeItem(key);
    return kept ? JSON.parse(kept) : undefined;
  } catch {
    return undefined;
  }
}

export const takeKeptScreens = () => take<InitialState>(KEPT_SCREENS);

/** The former release may have lacked some fields: those are as at the start. */
export const takeKeptFilter = (initial: Record<string, object>) =>
  Object.fromEntries(
    Object.entries(take<Record<string, object>>(KEPT_FILTER) ?? {}).map(([name, slice]) => [
      name,
      { ...initial[name], ...slice },
    ]),
  );

/** Loads the page anew, which then knows the present scripts. Not if that has just been done, or would lose something. */
export function reloadOnce(): boolean {
  if (isReloading) return true;
  try {
    if (isFormOpen() || Date.now() - Number(sessionStorage.getItem(LAST_RELOAD)) < PAUSE) return false;
    sessionStorage.setItem(LAST_RELOAD, String(Date.now()));
  } catch {
    // Without a memory there might be no end to it.
    return false;
  }
  reload();
  return true;
}

export function askToReload(): void {
  if (!isFormOpen()) return reload();
  Popup.show({
    title: '페이지를 새로 불러올까요?',
    description: '입력하신 내용이 삭제됩니다.',
    leftButtonTitle: '취소',
    rightButtonTitle: '새로 불러오기',
    // Its later steps are nothing without the form, so this leaves it to the address where to begin.
    rightButtonPressed: () => location.reload(),
  });
}
