/** Creates the header that contains a token. The clients in `http.ts` add the member's token by themselves. */
export const createBearerHeader = (token: string | null) => ({ Authorization: `Bearer ${token}` });
