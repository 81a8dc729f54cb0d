import { useWhenOnlineAgain } from '@/core/navigation/useWhenOnlineAgain';
import { ErrorScreen } from '@/ui/screens/ErrorScreen';

type Props = {
  onRetry: () => void;
  /** What it does by itself after a loss of the line, if that differs from a press. */
  onOnlineAgain?: () => void;
};

/** Stands in place of a hosted page that the network has kept away. */
export function LostPage({ onRetry, onOnlineAgain = onRetry }: Props) {
  useWhenOnlineAgain(onOnlineAgain);
  return <ErrorScreen type="network" resetError={onRetry} />;
}
