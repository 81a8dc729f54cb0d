import { USER_FCM_TOKEN, V7 } from '@/core/apiPaths';
import { apiClient } from '@/core/http';
import type { TokenRegistration } from '@/integrations/firebase/firebaseService';

/** Tells the main server where this device, and the signed-in member on it, receives pushes. */
export const requestRegisterFcmToken = (registration: TokenRegistration) =>
  apiClient.post(`${V7}/${USER_FCM_TOKEN}`, registration);
