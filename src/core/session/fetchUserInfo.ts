import { USER_AUTH_INFO, V7 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';

type UserInfo = {
  /** The date on which the member's identity was checked. Empty if it never was. */
  certified_date: string;
};

export const fetchUserInfo = () => apiClient.get<MainApiEnvelope<UserInfo>>(`${V7}/${USER_AUTH_INFO}`);
