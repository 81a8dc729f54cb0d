import StyleSheet from 'react-native-web/dist/exports/StyleSheet';

const { create } = StyleSheet;

/**
 * Makes the CSS of a style when the style is first read. The original does so for all styles of a module when that
 * runs, which took a third of the time between the arrival of the scripts and the first screen.
 */
StyleSheet.create = (styles) => {
  const readable = {};
  for (const [name, style] of Object.entries(styles)) {
    const get = () => {
      create({ [name]: style });
      Object.defineProperty(readable, name, { value: style });
      return style;
    };
    Object.defineProperty(readable, name, { get, configurable: true, enumerable: true });
  }
  return readable;
};

export default StyleSheet;
