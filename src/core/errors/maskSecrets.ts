const SECRET_NAME = /token|nonce|password|licensePlate/i;
/**
 * Finds secret parameters in a URL. A parameter can itself contain a URL, and the "=" and "&" of that inner URL are
 * encoded as "%3D" and "%26".
 */
const SECRET_IN_URL =
  /((?:token|nonce|password|licensePlate)\w*(?:=|%(?:25)*3D))(?:(?!%(?:25)*2[36])[^&#])*/gi;

/**
 * Copies a value for the error reporter, and replaces secrets by "***": in object fields and in the parameters of URLs.
 * Route parameters and requests can contain valid tokens, passwords and licence plates.
 */
export function maskSecrets(value: unknown): unknown {
  if (typeof value === 'string') return value.replace(SECRET_IN_URL, '$1***');
  if (Array.isArray(value)) return value.map(maskSecrets);
  if (value === null || typeof value !== 'object') return value;
  return Object.fromEntries(
    Object.entries(value).map(([name, field]) => [name, SECRET_NAME.test(name) ? '***' : maskSecrets(field)]),
  );
}
