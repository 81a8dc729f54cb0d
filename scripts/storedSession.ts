import { initialMembers } from '../service/members';

/**
 * Signs in at the stand-in service. Returns the text that the app stores under "persist:root" after such a login: its
 * persisted Redux state.
 */
export async function storedSession(port: number, email: string): Promise<string> {
  const member = initialMembers.find(({ accounts }) => accounts.some((account) => account.email === email));
  const response = await fetch(`http://127.0.0.1:${port}/v7/app/auth/login`, {
    method: 'POST',
    headers: { 'content-type': 'application/json', 'x-stand-in-host': 'api' },
    body: JSON.stringify({ email, password: member?.password }),
  });
  if (!response.ok) throw new Error(`Signing in as ${email} failed: ${response.status}`);
  const { data } = (await response.json()) as { data: Record<string, unknown> };
  const auth = {
    guestAccessToken: null,
    temporaryToken: null,
    accessToken: data.kavrin_token,
    nickname: data.nickname,
    userId: data.id_user,
    needPasswordChange: data.password_update_check,
    auth: data.auth,
    certified_date: data.certified_data,
    isSocialOnly: data.isSocialOnly,
    platform: data.platform,
  };
  return JSON.stringify({
    auth: JSON.stringify(auth),
    _persist: JSON.stringify({ version: -1, rehydrated: true }),
  });
}
