import { USER_AUTH_INFO, V7 } from '@/core/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/http';

type UserInfo = {
  /** When the member's identity was checked; empty for never. */
  certified_date: string;
};

export const fetchUserInfo = () => apiClient.get<MainApiEnvelope<UserInfo>>(`${V7}/${USER_AUTH_INFO}`);
