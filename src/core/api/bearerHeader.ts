/** The header for one request's own token. The clients in `http.ts` add the member's token where it is needed. */
export const createBearerHeader = (token: string | null) => ({ Authorization: `Bearer ${token}` });
