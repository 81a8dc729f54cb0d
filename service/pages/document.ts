import { Markup, markup, readPageFile, type Content } from './markup';

/** The title, styles and scripts of a page. The files are named by their paths in `service/pages/`. */
type Head = { title: string; styles: string[]; script: string | string[] };

const readFileMarkup = (name: string) => new Markup(readPageFile(name));

/** A whole HTML page. With the script `appBridge.js` it can exchange messages with the app. */
export const renderDocument = ({ title, styles, script }: Head, body: Content) => markup`<!doctype html>
<html lang="ko">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<meta name="referrer" content="strict-origin">
<title>${title}</title>
<link rel="icon" href="data:,">
<script>${readFileMarkup('appBridge.js')}</script>
<style>${['base.css', ...styles].map(readFileMarkup)}</style>
</head>
<body>
${body}
<script>${[script].flat().map(readFileMarkup)}</script>
</body>
</html>`;
