import { useMutation } from '@tanstack/react-query';
import { useEffect } from 'react';

import { logAction } from '@/core/analytics/logAction';
import { getReplyData } from '@/core/api/requests';

import { AuthPageTemplate } from '../form/AuthPageTemplate';
import { requestFindID } from '../userApi';
import { FindID } from './FindID';

/** The screen on which members find their forgotten ID, which is their e-mail address. */
export default function FindIDScreen() {
  // The server only sends an SMS code to the phone number of an account. So after that, this request always finds one.
  const { data: found, mutateAsync: findID } = useMutation({
    mutationFn: async (phone: string) => getReplyData(await requestFindID({ phone })),
  });

  useEffect(() => {
    logAction('view_find_id', '아이디 찾기 화면');
  }, []);

  // `FindID` expects an empty text during the search, and null for a member without an e-mail address.
  const userID = found ? found.email || null : '';

  return (
    <AuthPageTemplate>
      <FindID userID={userID} platformInfo={found?.platform ?? []} onPressFindID={findID} />
    </AuthPageTemplate>
  );
}
