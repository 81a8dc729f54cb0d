import { Colors } from '@/core/theme';
import { SectionDivider } from '@/ui/layout/SectionDivider';
import { EmptyListNotice } from '@/ui/lists/EmptyListNotice';

export const RowDivider = () => <SectionDivider height={1} fillColor={Colors.base.grey200} />;

export const EmptyListMessage = ({ children }: { children: string }) => (
  <EmptyListNotice text={children} height={82} />
);
