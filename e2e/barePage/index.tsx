import { AppRegistry, Text, View, type RootTag } from 'react-native';

/** The smallest possible React Native page. `npm run bench` compares the loading times of the app with it. */
function BarePage() {
  return (
    <View>
      <Text>자동차, 고민하고 있다면</Text>
    </View>
  );
}

AppRegistry.registerComponent('main', () => BarePage);
AppRegistry.runApplication('main', {
  rootTag: document.getElementById('root') as unknown as RootTag,
  initialProps: {},
});
