import { existsSync, readFileSync, statSync } from 'node:fs';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join, normalize } from 'node:path';
import { brotliCompressSync, constants, gzipSync } from 'node:zlib';

const CONTENT_TYPES: Record<string, string | undefined> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.ico': 'image/x-icon',
  '.woff2': 'font/woff2',
};
const COMPRESSIBLE = /text|json|svg/;

type Compressed = { encoding?: string; bytes: Buffer };

/** Serves the built app as a production host would: compressed, and with scripts that browsers may keep. */
export function createWebAppHandler(root: string) {
  const cache = new Map<string, Compressed>();

  function readCached(file: string, type: string, accepted: string): Compressed {
    const encoding = !COMPRESSIBLE.test(type)
      ? undefined
      : ['br', 'gzip'].find((name) => accepted.includes(name));
    const key = `${encoding} ${file}`;
    const known = cache.get(key);
    if (known) return known;
    const fresh = { encoding, bytes: encoding ? compressFile(file, encoding) : readFileSync(file) };
    cache.set(key, fresh);
    return fresh;
  }

  return (request: IncomingMessage, response: ServerResponse, url: URL): void => {
    // Any other address is a screen's. The page is the same for all, and the app opens the screen.
    const file = findFile(root, url.pathname) ?? join(root, 'index.html');
    const type = CONTENT_TYPES[extname(file)] ?? 'application/octet-stream';
    const { encoding, bytes } = readCached(file, type, String(request.headers['accept-encoding'] ?? ''));
    response.writeHead(200, {
      'content-type': type,
      'cache-control': extname(file) === '.html' ? 'no-cache' : 'public, max-age=31536000, immutable',
      ...(encoding && { 'content-encoding': encoding, vary: 'accept-encoding' }),
    });
    response.end(bytes);
  };
}

function findFile(root: string, path: string): string | undefined {
  try {
    const wanted = join(root, normalize(decodeURIComponent(path)));
    return statSync(wanted).isFile() ? wanted : undefined;
  } catch {
    // No such file, or a link that was cut off in the middle of an escape.
    return undefined;
  }
}

function compressFile(file: string, encoding: string): Buffer {
  if (encoding === 'br' && existsSync(`${file}.br`)) return readFileSync(`${file}.br`);
  const bytes = readFileSync(file);
  if (encoding === 'gzip') return gzipSync(bytes);
  return brotliCompressSync(bytes, { params: { [constants.BROTLI_PARAM_QUALITY]: 6 } });
}
