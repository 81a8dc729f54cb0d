import { getStore } from '@/core/state/store';
import { keysOf } from '@/posts/mixedContent';

import { readLinkAction } from '../postWorkers';
import { findAddress } from '../rules/linkAddress';
import { readPostInProgress } from '../rules/postInProgress';
import { isUnread } from '../rules/submitRules';

/** Asks the server for the page at the typed address. */
export function readLink(idx: number): void {
  const url = readPostInProgress().linkPreviewerData[idx]?.url;
  if (url?.trim()) getStore().dispatch(readLinkAction({ idx, url: findAddress(url) }));
}

/** Before a post is sent, every address in it counts as confirmed. */
export function readLinks(): void {
  const { linkPreviewerData: links, isLinkPreviewDataFetching: isReading } = readPostInProgress();
  if (!isReading) keysOf(links).forEach((idx) => isUnread(links[idx]!) && readLink(idx));
}
