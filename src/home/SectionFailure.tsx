import type { ComponentProps } from 'react';

import { retryFailedQueries } from '@/core/api/query';
import { LoadFailureLine } from '@/ui/layout/LoadFailure';
import { TitledSection } from '@/ui/layout/TitledSection';

/** Keeps the place of a section that could not be loaded. One press asks for all that are missing. */
export const SectionFailure = (frame: Omit<ComponentProps<typeof TitledSection>, 'children'>) => (
  <TitledSection {...frame}>
    <LoadFailureLine text="내용을 불러오지 못했습니다." onRetry={retryFailedQueries} />
  </TitledSection>
);
