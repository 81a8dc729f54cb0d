import { useMutation } from '@tanstack/react-query';
import { useEffect } from 'react';

import { logAction } from '@/core/analytics/logAction';
import { getReplyData } from '@/core/api/requests';

import { AuthPageTemplate } from '../form/AuthPageTemplate';
import { requestFindID } from '../userApi';
import { FindID } from './FindID';

export default function FindIDScreen() {
  // This request always finds an account, because the server sends no code to a phone number without one.
  const { data: found, mutateAsync: findID } = useMutation({
    mutationFn: async (phone: string) => getReplyData(await requestFindID({ phone })),
  });

  useEffect(() => {
    logAction('view_find_id', '아이디 찾기 화면');
  }, []);

  return (
    <AuthPageTemplate>
      <FindID
        userID={found ? found.email || null : ''}
        platformInfo={found?.platform ?? []}
        onPressFindID={findID}
      />
    </AuthPageTemplate>
  );
}
