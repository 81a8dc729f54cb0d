/** The path with those parameters that have a value, in their order. Commas of lists stay readable. */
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
 * An id that came from a link must not choose another path. Browsers take "." and ".." as steps in the path
 * even when they are encoded, so those are encoded twice.
 */
export function toPathSegment(id: unknown): string {
  const text = String(id);
  return encodeURIComponent(/^\.\.?$/.test(text) ? text.replaceAll('.', '%2E') : text);
}
