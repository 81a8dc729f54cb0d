import { useIsFocused, useNavigationState, useRoute } from '@react-navigation/native';
import {
  createContext,
  use,
  useDeferredValue,
  useEffect,
  useState,
  type Dispatch,
  type ReactNode,
  type SetStateAction,
} from 'react';
import { View } from 'react-native';

/** So many screens may lie above one before it gives its content up. */
const NEAR = 3;

const KeptStates = createContext<Map<string, unknown> | undefined>(undefined);

/**
 * Around what scrolls on a screen that opens others of its kind, without end. Far below the front it gives up its
 * children and holds their place, so that the scroll view stands where it was left. `useKeptState` brings back what
 * they had.
 */
export function NearFront({ children }: { children: ReactNode }) {
  const { key } = useRoute();
  const isFocused = useIsFocused();
  const isFar = useNavigationState(({ routes }) => {
    const place = routes.findIndex((route) => route.key === key);
    // A screen that is just closing has no place any more.
    return place >= 0 && place < routes.length - 1 - NEAR;
  });
  // What comes back below others waits until nothing else is to be done.
  const isGone = useDeferredValue(isFar) && !isFocused;
  const [kept] = useState(() => new Map<string, unknown>());
  const [height, setHeight] = useState(0);
  return (
    <View
      style={isGone && { height }}
      // In a browser a covered screen has no size.
      onLayout={({ nativeEvent: { layout } }) => layout.height > 0 && setHeight(layout.height)}
    >
      {!isGone && <KeptStates value={kept}>{children}</KeptStates>}
    </View>
  );
}

/** A state that outlasts its component where `NearFront` gives that up. The name is the state's own on its screen. */
export function useKeptState<Value>(
  name: string,
  initial: Value | (() => Value),
): [Value, Dispatch<SetStateAction<Value>>] {
  const kept = use(KeptStates);
  const [value, setValue] = useState(kept?.has(name) ? (kept.get(name) as Value) : initial);
  useEffect(() => void kept?.set(name, value), [kept, name, value]);
  return [value, setValue];
}
