import axios from 'axios';

import { settings } from '@/core/config/settings';
import { runService } from '@test/service';

runService();

test.each(Object.values({ ...settings.appDownloadLinks, ...settings.installLinks }))(
  'the download link %s leads somewhere',
  async (link) => {
    expect((await axios.get<string>(link)).data).toContain('카브린 앱 받기');
  },
);
