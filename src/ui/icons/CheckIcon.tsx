/*
 * Draws the active or inactive check icon as a square.
 */
import { Icon } from '@/ui/icons/Icon';

type Props = { isActive?: boolean; width?: string; height?: string };

export function CheckIcon({ isActive = false, width = '20px', height = '20px' }: Props) {
  // `parseFloat` drops the unit: '24px' and '20px' give 20.
  const size = Math.min(Number.parseFloat(width), Number.parseFloat(height));
  return <Icon name={isActive ? 'check_active' : 'check_inactive'} size={size} />;
}
