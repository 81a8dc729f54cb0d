import { useEffect, useSyncExternalStore } from 'react';

import type { PageMetaProps } from './PageMeta';

const TITLE = '카브린 - 신차 구매 필수 앱';
const DESCRIPTION =
  '신차 견적, 시세, 구매, 할인, 외제차, 리스, 장기 렌트까지 자동차의 모든 정보를 한번에! 150만 자동차 커뮤니티';

const getAddress = () => globalThis.location.href;

/** Browsers without the Navigation API learn of a new address at the next render. */
function onAddressChange(listener: () => void): () => void {
  const { navigation } = globalThis as { navigation?: EventTarget };
  navigation?.addEventListener('currententrychange', listener);
  return () => navigation?.removeEventListener('currententrychange', listener);
}

/** The title and the link preview of the page, while it is shown. The head gets back what it had before. */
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
    const restorers = [
      setMeta('name', 'description', desc),
      setMeta('property', 'og:title', ogTitle),
      setMeta('property', 'og:description', ogDesc),
      setMeta('property', 'og:image', ogImage),
    ];
    return () => {
      document.title = previousTitle;
      restorers.forEach((restore) => restore());
    };
  }, [title, desc, ogTitle, ogDesc, ogImage]);

  const address = useSyncExternalStore(onAddressChange, getAddress);
  useEffect(() => {
    setMeta('property', 'og:url', address);
  }, [address]);
  return null;
}

/** Sets one entry of the head and gives the way back. */
function setMeta(kind: 'name' | 'property', name: string, content: string): () => void {
  const present = document.head.querySelector<HTMLMetaElement>(`meta[${kind}="${name}"]`);
  const meta = present ?? document.head.appendChild(document.createElement('meta'));
  const previous = meta.content;
  meta.setAttribute(kind, name);
  meta.content = content;
  return () => {
    if (present) meta.content = previous;
    else meta.remove();
  };
}
