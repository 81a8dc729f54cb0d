const SECRET_NAME = /token|nonce|password|licensePlate/i;
/**
 * Finds secret parameters in a URL, such as "token=abc". The URL can also be a parameter of another URL. It is encoded
 * then, and the same parameter reads "token%3Dabc".
 */
const SECRET_IN_URL =
  /((?:token|nonce|password|licensePlate)\w*(?:=|%(?:25)*3D))(?:(?!%(?:25)*2[36])[^&#])*/gi;

/** Copies a value for a crash report, and replaces tokens, passwords and licence plates by "***". */
export function maskSecrets(value: unknown): unknown {
  if (typeof value === 'string') return value.replace(SECRET_IN_URL, '$1***');
  if (Array.isArray(value)) return value.map(maskSecrets);
  if (value === null || typeof value !== 'object') return value;
  return Object.fromEntries(
    Object.entries(value).map(([name, field]) => [name, SECRET_NAME.test(name) ? '***' : maskSecrets(field)]),
  );
}
