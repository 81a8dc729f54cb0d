import { USER_AUTH_INFO, V7 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';

type UserInfo = {
  /** When the member's identity was checked; empty for never. */
  certified_date: string;
};

export const fetchUserInfo = () => apiClient.get<MainApiEnvelope<UserInfo>>(`${V7}/${USER_AUTH_INFO}`);
