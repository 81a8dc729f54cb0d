export type PageMetaProps = {
  title?: string;
  desc?: string;
  ogTitle?: string;
  ogDesc?: string;
  ogImage?: string;
};

/** Only a page in the browser has a head. */
export const PageMeta = (_: PageMetaProps) => null;
