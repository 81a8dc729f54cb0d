import { Fragment, useImperativeHandle, useRef } from 'react';
import AnimatedScrollView from 'react-native-web/dist/vendor/react-native/Animated/components/AnimatedScrollView';

/** The only animated list is the row of a tab bar. Its few tabs are all drawn at once. */
export default function AnimatedFlatList({ ref, data, renderItem, keyExtractor, ...rest }) {
  const row = useRef(null);
  useImperativeHandle(ref, () => ({
    scrollToOffset: ({ offset, animated }) => row.current?.scrollTo({ x: offset, animated }),
  }));
  return (
    <AnimatedScrollView {...rest} ref={row}>
      {data.map((item, index) => (
        <Fragment key={keyExtractor(item, index)}>{renderItem({ item, index })}</Fragment>
      ))}
    </AnimatedScrollView>
  );
}
