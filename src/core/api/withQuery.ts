/** The path with those parameters that have a value, in their order. Commas of lists stay readable. */
export function withQuery(path: string, parameters: Record<string, string | number | undefined>): string {
  const query = Object.entries(parameters)
    .flatMap(([name, value = '']) => (value === '' ? [] : `${name}=${encodeURIComponent(value)}`))
    .join('&')
    .replace(/%2C/g, ',');
  return query ? `${path}?${query}` : path;
}
