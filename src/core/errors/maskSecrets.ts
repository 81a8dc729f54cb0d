/** Masks the members with such a name, and such parameters of addresses. */
function maskWith(words: string) {
  const secretName = new RegExp(words, 'i');
  // An address within another one is encoded, as often as it is deep.
  const secretInText = new RegExp(`((?:${words})\\w*(?:=|%(?:25)*3D))(?:(?!%(?:25)*2[36])[^&#])*`, 'gi');

  return function mask(value: unknown): unknown {
    if (typeof value === 'string') return value.replace(secretInText, '$1***');
    if (Array.isArray(value)) return value.map(mask);
    if (value === null || typeof value !== 'object') return value;
    return Object.fromEntries(
      Object.entries(value).map(([name, member]) => [name, secretName.test(name) ? '***' : mask(member)]),
    );
  };
}

const SECRETS = 'token|nonce|password';

/** A copy without live tokens, which route parameters and requests can hold. */
export const maskSecrets = maskWith(SECRETS);

/** For crash reports, which need not tell whose car it was. The owner's address bar does: a reload reads it there. */
export const maskForReport = maskWith(`${SECRETS}|licensePlate`);
