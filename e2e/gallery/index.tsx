/*
 * Starts the gallery as an app of its own. It joins the exhibits of all modules into one list,
 * reads the wanted name from the address and renders either that exhibit or all of them. The
 * components run inside the app's real store, query client, navigation container and overlay host,
 * so they find the contexts they use.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { QueryClientProvider } from '@tanstack/react-query';
import { registerRootComponent } from 'expo';
import { ScrollView, View } from 'react-native';
import { Provider } from 'react-redux';

import { queryClient } from '@/core/api/query';
import { navigationRef } from '@/core/navigation/navigation';
import { store } from '@/shell/store';
import { OverlayHost } from '@/ui/overlays/OverlayHost';
import { Typography } from '@/ui/text/Typography';

import { accounts } from './accounts';
import { cards } from './cards';
import { carWidgets } from './carWidgets';
import { doorContact } from './doorContact';
import { estimate } from './estimate';
import type { Exhibit } from './exhibit';
import { forms } from './forms';
import { icons } from './icons';
import { lists } from './lists';
import { messages } from './messages';
import { myPage } from './myPage';
import { overlays } from './overlays';
import { pages } from './pages';
import { pickers } from './pickers';
import { pictures } from './pictures';
import { points } from './points';
import { sheets } from './sheets';
import { start } from './start';
import { typography } from './typography';

/**
 * The gallery shows single components of the app in all their states. Developers look at them with
 * `npm run look -- --gallery`, and browser tests open them with `openGallery`. An exhibit is one component in one state.
 */
const exhibits: Exhibit[] = [
  ...icons,
  ...cards,
  ...lists,
  ...carWidgets,
  ...doorContact,
  ...pictures,
  ...overlays,
  ...sheets,
  ...pickers,
  ...forms,
  ...typography,
  ...messages,
  ...estimate,
  ...pages,
  ...accounts,
  ...myPage,
  ...points,
  ...start,
];

/**
 * The only screen is the gallery. A navigator is still needed, because hooks such as
 * `useNavigation` and `useRoute` fail outside a screen.
 */
const Stack = createStackNavigator();
/** The exhibit in the address: "icons" for "/?show=icons". Without one, the gallery shows all exhibits. */
const chosenName = new URLSearchParams(globalThis.location.search).get('show');

/**
 * An exhibit's name must match exactly, and an unknown name leaves the page empty. Names are also
 * the React keys and the labels of the regions, so they must be unique. The heading is left out
 * for a chosen exhibit, so that it stands alone. `render` is renamed to `Content` since JSX takes
 * only capitalized names as components. Mounted this way, each `render` may use hooks and has
 * state of its own.
 */
function Gallery() {
  const shownExhibits = exhibits.filter(({ name }) => !chosenName || name === chosenName);
  return (
    <ScrollView style={{ backgroundColor: 'white' }}>
      {shownExhibits.map(({ name, render: Content }) => (
        <View key={name} role="region" aria-label={name}>
          {!chosenName && <Typography.L10 color="#1d8ae4">{name}</Typography.L10>}
          <Content />
        </View>
      ))}
    </ScrollView>
  );
}

// The order matters: a component only sees the providers around it. The overlay host is inside the
// store, the query client and the navigation container, and around the navigator, so it spans the
// whole screen stack.
registerRootComponent(() => (
  <Provider store={store}>
    <QueryClientProvider client={queryClient}>
      <NavigationContainer ref={navigationRef}>
        <OverlayHost>
          <Stack.Navigator screenOptions={{ headerShown: false }}>
            <Stack.Screen name="Gallery" component={Gallery} />
          </Stack.Navigator>
        </OverlayHost>
      </NavigationContainer>
    </QueryClientProvider>
  </Provider>
));
