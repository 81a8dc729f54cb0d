import type { getAppVersionInfo } from '@/integrations/updates/appVersionCheck';

import { version as newest } from '../../package.json';
import { answerWithData, createRoute, type Feature } from '../http';

export const version: Feature = [
  createRoute('main', 'GET', 'v7/app/version', () =>
    answerWithData<typeof getAppVersionInfo>({
      // The oldest version that may still be used, then the newest version.
      versions: [{ value: '8.0.0' }, { value: newest }],
      context: {
        title: '새 버전이 나왔어요',
        content: '더 빠르고 편해진 카브린을 만나 보세요.',
      },
    }),
  ),
];
