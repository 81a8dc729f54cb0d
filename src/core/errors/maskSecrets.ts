const SECRET_NAME = /token|nonce|password|licensePlate/i;
/** An address within another one is encoded, as often as it is deep. */
const SECRET_IN_TEXT =
  /((?:token|nonce|password|licensePlate)\w*(?:=|%(?:25)*3D))(?:(?!%(?:25)*2[36])[^&#])*/gi;

/**
 * A copy for the error reporter. Route parameters and requests can hold live tokens and a car's plate: members
 * with the name of a secret lose their value, and so do such parameters of addresses.
 */
export function maskSecrets(value: unknown): unknown {
  if (typeof value === 'string') return value.replace(SECRET_IN_TEXT, '$1***');
  if (Array.isArray(value)) return value.map(maskSecrets);
  if (value === null || typeof value !== 'object') return value;
  return Object.fromEntries(
    Object.entries(value).map(([name, member]) => [
      name,
      SECRET_NAME.test(name) ? '***' : maskSecrets(member),
    ]),
  );
}
