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

/** True for the two screens on which the user writes a post. Only one of them can be open at a time. */
export const isEditor = ({ name }: { name: string }) => isEditorName(name);

/** Opens a post editor. If an editor is open already, that one closes first, and asks the user about unsaved input. */
export function openEditor(name: EditorName, params: CommunityWriteParams = {}): void {
  const screens = getOpenScreens();
  const openedEditor = screens.findLast(isEditor);
  const openNew = () => navigateUnchecked(name, params);
  if (!openedEditor) return openNew();

  const hasInput = hasUnsavedInput(openedEditor);
  const isFocused = openedEditor === screens.at(-1);
  const isSameEditor = openedEditor.name === name && deepComparison(openedEditor.params ?? {}, params);
  const isSecondTap = !hasInput && isFocused && isSameEditor;
  if (isSecondTap) return; // The first tap has opened the editor already.

  if (hasInput) {
    // The old editor asks the user whether to discard the input. So move it to the top, where the user sees it.
    const otherScreens = screens.filter((screen) => screen !== openedEditor);
    setOpenScreens([...otherScreens, openedEditor]);
  }
  // Close only the old editor, not the screens above it: the new post may be about one of them.
  const closeOldEditor = () => findSendingScreen(isEditor)?.leave();
  runAfterLeaving(openNew, closeOldEditor);
}

const TABS: readonly string[] = [TAB_RECOMMEND, TAB_SEARCH, TAB_COMMUNITY, TAB_MY_PAGE];

/** Opens any route that a hosted page, a push or a link has named, including editors and tabs. */
export function openNamedRoute(name: string, params: object = {}): void {
  if (isEditorName(name)) openEditor(name, params);
  else if (TABS.includes(name)) openTab({ screen: name, params } as TabTarget);
  else if (name === MAIN && 'screen' in params) openTab(params as TabTarget);
  else navigateUnchecked(name, params);
}
