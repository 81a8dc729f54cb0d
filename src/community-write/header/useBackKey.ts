import { useIsFocused, useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { BackHandler } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';

/**
 * Offers Android's back key and the browser's back button to the screen in front. `holdsBack` answers whether
 * the screen stays, to ask its user first.
 */
export function useBackKey(holdsBack: () => boolean): void {
  const navigation = useNavigation();
  const isFocused = useIsFocused();
  const press = useEffectEvent(holdsBack);

  useEffect(() => {
    if (!isFocused) return undefined;
    if (isWeb) {
      return navigation.addListener('beforeRemove', (removal) => {
        // The app's own moves pass: after a post has been sent, for one.
        if (window.event?.type === 'popstate' && press()) removal.preventDefault();
      });
    }
    // The system asks the newest listener first. On a screen that a link opened at the start, the app's own
    // listener is added in the same commit, after this effect.
    const listening = Promise.resolve().then(() =>
      BackHandler.addEventListener('hardwareBackPress', () => press()),
    );
    return () => void listening.then((listener) => listener.remove());
  }, [isFocused, navigation]);
}
