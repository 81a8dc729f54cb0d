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

/** True for the two screens that write a post. Only one of them can be open, because the store holds a single post. */
export const isEditor = ({ name }: { name: string }) => isEditorName(name);

/**
 * Opens a post editor. If one is open already, it closes first, and asks the user if it has unsaved input. The screens
 * above it stay open, because the new post may be about one of them.
 */
export function openEditor(name: EditorName, params: CommunityWriteParams = {}): void {
  const screens = getOpenScreens();
  const openedEditor = screens.findLast(isEditor);
  const openNew = () => navigateUnchecked(name, params);
  if (!openedEditor) return openNew();

  const hasInput = hasUnsavedInput(openedEditor);
  const isFocused = openedEditor === screens.at(-1);
  const isSameEditor = openedEditor.name === name && deepComparison(openedEditor.params ?? {}, params);
  const isSecondTap = !hasInput && isFocused && isSameEditor;
  if (isSecondTap) return;

  // The editor asks the user about the unsaved input, so it has to be on top. The other screens stay below it.
  if (hasInput) setOpenScreens([...screens.filter((screen) => screen !== openedEditor), openedEditor]);
  runAfterLeaving(openNew, () => findSendingScreen(isEditor)?.leave());
}

const TABS: readonly string[] = [TAB_RECOMMEND, TAB_SEARCH, TAB_COMMUNITY, TAB_MY_PAGE];

/** Opens a route that a hosted page, a push or a link has named. */
export function openNamedRoute(name: string, params: object = {}): void {
  if (isEditorName(name)) openEditor(name, params);
  else if (TABS.includes(name)) openTab({ screen: name, params } as TabTarget);
  else if (name === MAIN && 'screen' in params) openTab(params as TabTarget);
  else navigateUnchecked(name, params);
}
