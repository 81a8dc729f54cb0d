export type InlinePageProps = {
  /** A whole document. */
  html: string;
  /** Names the page for screen readers. */
  title: string;
};

/** A page that the app holds itself. It runs no script, and may use the app's fonts. */
export const InlinePage = ({ html, title }: InlinePageProps) => (
  <iframe srcDoc={html} title={title} sandbox="allow-same-origin" style={FRAME} />
);

const FRAME = { flex: 1, width: '100%', border: 0 } as const;
