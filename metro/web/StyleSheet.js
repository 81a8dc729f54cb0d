import StyleSheet from 'react-native-web/dist/exports/StyleSheet';

const { create } = StyleSheet;

/**
 * Creates the CSS of a style when a component first reads that style. The original function creates the CSS of all styles
 * at once. That took a third of the time from the end of loading to the first screen.
 */
StyleSheet.create = (styles) => {
  const lazyStyles = {};
  for (const [name, style] of Object.entries(styles)) {
    const createOnFirstRead = () => {
      create({ [name]: style });
      // From now on, the property is the plain style instead of this getter.
      Object.defineProperty(lazyStyles, name, { value: style });
      return style;
    };
    Object.defineProperty(lazyStyles, name, { get: createOnFirstRead, configurable: true, enumerable: true });
  }
  return lazyStyles;
};

export default StyleSheet;
