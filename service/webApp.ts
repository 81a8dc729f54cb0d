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

/** Creates a handler that sends the files of the built app as a production server does: compressed, and cacheable. */
export function createWebAppHandler(root: string) {
  const cache = new Map<string, Compressed>();

  /** Reads a file and compresses it in a way that the browser accepts, or takes the result from the cache. */
  function readCached(file: string, type: string, acceptedEncodings: string): Compressed {
    const possibleEncodings = COMPRESSIBLE.test(type) ? ['br', 'gzip'] : [];
    const encoding = possibleEncodings.find((name) => acceptedEncodings.includes(name));
    const key = `${encoding} ${file}`;
    const cached = cache.get(key);
    if (cached) return cached;
    const compressed = { encoding, bytes: encoding ? compressFile(file, encoding) : readFileSync(file) };
    cache.set(key, compressed);
    return compressed;
  }

  return (request: IncomingMessage, response: ServerResponse, url: URL): void => {
    // An address without a file belongs to a screen of the app. All screens use the same page, which opens the screen.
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
    const file = join(root, normalize(decodeURIComponent(path)));
    return statSync(file).isFile() ? file : undefined;
  } catch {
    // There is no such file, or the path has an incomplete escape sequence, such as "%E".
    return undefined;
  }
}

/** Compresses a file. The build has already made Brotli versions of some files ("….br"), which are used then. */
function compressFile(file: string, encoding: string): Buffer {
  if (encoding === 'br' && existsSync(`${file}.br`)) return readFileSync(`${file}.br`);
  const bytes = readFileSync(file);
  if (encoding === 'gzip') return gzipSync(bytes);
  return brotliCompressSync(bytes, { params: { [constants.BROTLI_PARAM_QUALITY]: 6 } });
}
