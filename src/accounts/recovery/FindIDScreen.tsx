import { useEffect, useState } from 'react';

import { logAction } from '@/core/analytics/logAction';

import { AuthPageTemplate } from '../form/AuthPageTemplate';
import { requestFindID, type FoundAccount } from '../userApi';
import { FindID } from './FindID';

export default function FindIDScreen() {
  const [found, setFound] = useState({ email: '', platform: [] as FoundAccount[] });

  useEffect(() => {
    logAction('view_find_id', '아이디 찾기 화면');
  }, []);

  async function findID(phone: string): Promise<void> {
    // A number without an account is turned down earlier, when its code is asked for.
    const reply = await requestFindID({ phone }).catch(() => undefined);
    if (reply?.data.data) setFound(reply.data.data);
  }

  return (
    <AuthPageTemplate>
      <FindID userID={found.email} platformInfo={found.platform} onPressFindID={findID} />
    </AuthPageTemplate>
  );
}
