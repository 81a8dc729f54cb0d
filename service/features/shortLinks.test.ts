/*
 * Fetches the app's download and install links from the running service and expects the page
 * title, followed by a link to the mobile web.
 */
import axios from 'axios';

import { settings } from '@/core/config/settings';
import { runService } from '@test/service';

runService();

test.each(Object.values({ ...settings.appDownloadLinks, ...settings.installLinks }))(
  'the download link %s leads to a page, and from there back to the web',
  async (link) => {
    // The `s` flag lets `.*` run across the line breaks between the title and the link.
    expect((await axios.get<string>(link)).data).toMatch(/카브린 앱 받기.*href="http:\/\/m\.kavrin/s);
  },
);
