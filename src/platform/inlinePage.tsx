export type InlinePageProps = {
  /** A complete HTML document. */
  html: string;
  /** The page's name for screen readers. */
  title: string;
};

/** Shows an HTML document that is part of the app. Scripts in it don't run. In a browser it can use the app's fonts. */
export const InlinePage = ({ html, title }: InlinePageProps) => (
  <iframe srcDoc={html} title={title} sandbox="allow-same-origin" style={FRAME} />
);

const FRAME = { flex: 1, width: '100%', border: 0 } as const;
