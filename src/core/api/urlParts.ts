/** Adds the parameters in their order, without those that are undefined or empty. Commas are not encoded. */
export function addQueryParams(
  path: string,
  parameters: Record<string, string | number | undefined>,
): string {
  const query = Object.entries(parameters)
    .flatMap(([name, value = '']) => (value === '' ? [] : `${name}=${encodeURIComponent(value)}`))
    .join('&')
    .replace(/%2C/g, ',');
  return query ? `${path}?${query}` : path;
}

/**
 * Encodes an ID as one segment of a path. Links can contain any ID, and an ID like "../other" must not lead to another
 * path. Browsers follow "." and ".." even in their encoded form, so these two are encoded twice.
 */
export function toPathSegment(id: unknown): string {
  const text = String(id);
  const isDotSegment = text === '.' || text === '..';
  return encodeURIComponent(isDotSegment ? text.replaceAll('.', '%2E') : text);
}
