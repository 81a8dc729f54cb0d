import { useEffect, useSyncExternalStore } from 'react';

import type { PageMetaProps } from './PageMeta';

const TITLE = '카브린 - 신차 구매 필수 앱';
const DESCRIPTION =
  '신차 견적, 시세, 구매, 할인, 외제차, 리스, 장기 렌트까지 자동차의 모든 정보를 한번에! 150만 자동차 커뮤니티';

const getAddress = () => globalThis.location.href;

/** Calls `listener` when the address changes. Browsers without the Navigation API never call it. */
function subscribeToAddress(listener: () => void): () => void {
  const { navigation } = globalThis as { navigation?: EventTarget };
  navigation?.addEventListener('currententrychange', listener);
  return () => navigation?.removeEventListener('currententrychange', listener);
}

/** Sets the page's title and its data for link previews. When this component unmounts, the previous values return. */
export function PageMeta({
  title = TITLE,
  desc = DESCRIPTION,
  ogTitle = TITLE,
  ogDesc = DESCRIPTION,
  ogImage = `${globalThis.location.origin}/app-icon.png`,
}: PageMetaProps) {
  useEffect(() => {
    const previousTitle = document.title;
    document.title = title;
    const restoreFunctions = [
      setMeta('name', 'description', desc),
      setMeta('property', 'og:title', ogTitle),
      setMeta('property', 'og:description', ogDesc),
      setMeta('property', 'og:image', ogImage),
    ];
    return () => {
      document.title = previousTitle;
      restoreFunctions.forEach((restore) => restore());
    };
  }, [title, desc, ogTitle, ogDesc, ogImage]);

  const address = useSyncExternalStore(subscribeToAddress, getAddress);
  useEffect(() => {
    setMeta('property', 'og:url', address);
  }, [address]);
  return null;
}

/** Sets a `meta` element in the head of the page. Returns a function that restores the previous state. */
function setMeta(kind: 'name' | 'property', name: string, content: string): () => void {
  const existingMeta = document.head.querySelector<HTMLMetaElement>(`meta[${kind}="${name}"]`);
  const meta = existingMeta ?? document.head.appendChild(document.createElement('meta'));
  const previousContent = meta.content;
  meta.setAttribute(kind, name);
  meta.content = content;
  return () => {
    if (existingMeta) meta.content = previousContent;
    else meta.remove();
  };
}
