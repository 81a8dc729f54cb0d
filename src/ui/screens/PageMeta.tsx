export type PageMetaProps = {
  title?: string;
  desc?: string;
  /** The `og` values are for the preview of a shared link. */
  ogTitle?: string;
  ogDesc?: string;
  ogImage?: string;
};

/** Sets the title and the description of the page in a browser. On phones, it does nothing. */
export const PageMeta = (_: PageMetaProps) => null;
