const SECRET_NAME = /token|password/i;
const TOKEN_IN_TEXT = /(token\w*=)[^&#]*/gi;

/**
 * A copy for the error reporter. Route parameters can hold live tokens: members named after a token
 * or a password lose their value, and addresses lose the values of their tokens.
 */
export function maskSecrets(value: unknown): unknown {
  if (typeof value === 'string') return value.replace(TOKEN_IN_TEXT, '$1***');
  if (Array.isArray(value)) return value.map(maskSecrets);
  if (value === null || typeof value !== 'object') return value;
  return Object.fromEntries(
    Object.entries(value).map(([name, member]) => [
      name,
      SECRET_NAME.test(name) ? '***' : maskSecrets(member),
    ]),
  );
}
