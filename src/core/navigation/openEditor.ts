import { deepComparison } from '@/core/utils';

import { hasUnsavedInput, runAfterLeaving } from './leaveGuard';
import { getOpenScreens, navigateUnchecked, setOpenScreens } from './navigation';
import { openTab, type TabTarget } from './openTab';
import {
  BEST_SHOT_WRITE,
  COMMUNITY_WRITE,
  MAIN,
  TAB_COMMUNITY,
  TAB_MY_PAGE,
  TAB_RECOMMEND,
  TAB_SEARCH,
} from './routeNames';
import type { CommunityWriteParams } from './routeParams';
import { findSendingScreen } from './sendingScreen';

type EditorName = typeof COMMUNITY_WRITE | typeof BEST_SHOT_WRITE;

const isEditorName = (name: string): name is EditorName =>
  name === COMMUNITY_WRITE || name === BEST_SHOT_WRITE;

/** The two forms that write a post. The store has one place for it. */
export const isEditor = ({ name }: { name: string }) => isEditorName(name);

/**
 * The way into an editor. One that is open closes first, and asks if something is being written there. The screens
 * above it stay: the new post may be for one of them.
 */
export function openEditor(name: EditorName, params: CommunityWriteParams = {}): void {
  const screens = getOpenScreens();
  const editor = screens.findLast(isEditor);
  const open = () => navigateUnchecked(name, params);
  if (!editor) return open();
  const isWriting = hasUnsavedInput(editor);
  // A second tap.
  if (
    !isWriting &&
    editor === screens.at(-1) &&
    editor.name === name &&
    deepComparison(editor.params ?? {}, params)
  )
    return;
  // Its question stands on it, and closes nothing.
  if (isWriting) setOpenScreens([...screens.filter((screen) => screen !== editor), editor]);
  runAfterLeaving(open, () => findSendingScreen(isEditor)?.leave());
}

const TABS: readonly string[] = [TAB_RECOMMEND, TAB_SEARCH, TAB_COMMUNITY, TAB_MY_PAGE];

/** For a route that is named from outside. */
export function openNamedRoute(name: string, params: object = {}): void {
  if (isEditorName(name)) openEditor(name, params);
  else if (TABS.includes(name)) openTab({ screen: name, params } as TabTarget);
  else if (name === MAIN && 'screen' in params) openTab(params as TabTarget);
  else navigateUnchecked(name, params);
}
