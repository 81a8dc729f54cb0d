import { HAS_FORUM, V7_1 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';

/** The `error_code` with which the server answers `fetchHasForum` if the member runs a cafe. */
export const MEMBER_RUNS_CAFE = 605;

/** Asks the server if the member runs a cafe. Resolves if not. Otherwise rejects with `MEMBER_RUNS_CAFE`. */
export const fetchHasForum = () => apiClient.get<MainApiEnvelope>(`${V7_1}/${HAS_FORUM}`);
