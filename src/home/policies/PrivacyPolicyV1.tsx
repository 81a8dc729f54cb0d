import { isWeb } from '@/core/config/platformFlags';
import { POLICY_TITLES } from '@/core/navigation/policyRoute';
import { InlinePage } from '@/platform/inlinePage';

import { PRIVACY_POLICY_V1 } from './privacyPolicyV1Text';

/** Some computers have no Korean font. So in browsers, the document uses the fonts that the app has loaded already. */
const APP_FONTS = `
@font-face { font-family: Hangul; src: url('/fonts/SpoqaHanSansNeo-Medium.woff2'); }
@font-face { font-family: Hangul; font-weight: 700; src: url('/fonts/SpoqaHanSansNeo-Bold.woff2'); }`;

const STYLES = `${isWeb ? APP_FONTS : ''}
body { max-width: 451.4px; margin: 0 auto; padding: 20px; background-color: #ffffff; }
p { margin: 0; color: #000000; font: 12px/1.5 Arial, Hangul, sans-serif; text-align: left; word-break: keep-all; }
.heading { font-weight: 700; }
.item { margin-left: 23px; }
.subItem { margin-left: 46px; }
.spacer { height: 11px; }`;

/** The CSS class for a line of the text. The first pattern that matches the line counts. */
const LINE_CLASSES: [RegExp, string][] = [
  [/^$/, 'spacer'],
  [/^제\d+조 /, 'heading'],
  [/^\d+\. /, 'item'],
  [/^- /, 'subItem'],
];

/** Replaces special characters and Korean letters by HTML references, such as "&#60;" for "<". */
const escapeHtml = (text: string) =>
  text.replace(/[^\w .,:()@-]/gu, (character) => `&#${character.codePointAt(0)};`);

function toHtmlParagraph(line: string): string {
  const className = LINE_CLASSES.find(([pattern]) => pattern.test(line))?.[1] ?? 'text';
  return `<p class="${className}">${escapeHtml(line)}</p>`;
}

const DOCUMENT = `<!doctype html>
<html lang="ko">
<head>
<meta name="viewport" content="width=device-width, initial-scale=1, maximum-scale=1, user-scalable=no">
<meta http-equiv="content-type" content="text/html; charset=UTF-8">
<style>${STYLES}</style>
</head>
<body>${PRIVACY_POLICY_V1.split('\n').map(toHtmlParagraph).join('')}</body>
</html>`;

/** The first version of the privacy policy. Its text is part of the app, because the server has no page with it. */
export const PrivacyPolicyV1 = () => <InlinePage html={DOCUMENT} title={POLICY_TITLES.privacy} />;
