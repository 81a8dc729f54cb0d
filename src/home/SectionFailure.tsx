import type { ComponentProps } from 'react';

import { retryFailedQueries } from '@/core/api/query';
import { LoadFailureLine } from '@/ui/layout/LoadFailure';
import { TitledSection } from '@/ui/layout/TitledSection';

/** Replaces a section that could not be loaded. The retry button refetches all sections that have failed. */
export const SectionFailure = (sectionProps: Omit<ComponentProps<typeof TitledSection>, 'children'>) => (
  <TitledSection {...sectionProps}>
    <LoadFailureLine text="내용을 불러오지 못했습니다." onRetry={retryFailedQueries} />
  </TitledSection>
);
