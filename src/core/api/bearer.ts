/** The header that proves who asks. The clients add the member's by themselves where `NEED_AUTH_API` says so. */
export const bearer = (token: string | null) => ({ Authorization: `Bearer ${token}` });
