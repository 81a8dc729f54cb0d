export type PageMetaProps = {
  title?: string;
  desc?: string;
  /** The `og` values are shown where somebody has shared a link to the page. */
  ogTitle?: string;
  ogDesc?: string;
  ogImage?: string;
};

/** Sets the title and the description of the page in a browser. Phones have neither, so this does nothing there. */
export const PageMeta = (_: PageMetaProps) => null;
