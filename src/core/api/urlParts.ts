/** Adds parameters to a path, without those that are undefined or empty. Commas are not encoded. */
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

/** Encodes an ID for a path. Links can contain any ID, and one like "../other" must not lead to another path. */
export function toPathSegment(id: unknown): string {
  const text = String(id);
  // Browsers follow "." and ".." also when they are encoded. So these two are encoded twice.
  const isDotSegment = text === '.' || text === '..';
  return encodeURIComponent(isDotSegment ? text.replaceAll('.', '%2E') : text);
}
