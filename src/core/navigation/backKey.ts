import { BackHandler, type NativeEventSubscription } from 'react-native';

type Taker = { take: () => boolean; isAbove: boolean };

/** Who is offered the hardware back key. The last one is asked first. */
let takers: Taker[] = [];
let listener: NativeEventSubscription | undefined;

const press = () => takers.findLast(({ take }) => take()) !== undefined;

/** `take` answers whether it took the key. What lies above the screens is asked before them. */
export function addBackKeyHandler(take: () => boolean, { isAbove = false } = {}): () => void {
  const taker = { take, isAbove };
  takers = [...takers, taker].sort((one, other) => Number(one.isAbove) - Number(other.isAbove));
  // The system asks the newest listener first, and the navigators have their own.
  listener?.remove();
  listener = BackHandler.addEventListener('hardwareBackPress', press);
  return () => {
    takers = takers.filter((each) => each !== taker);
  };
}
