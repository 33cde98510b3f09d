import { existsSync, readFileSync, statSync } from 'node:fs'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { extname, join, normalize } from 'node:path'
import { brotliCompressSync, constants, gzipSync } from 'node:zlib'

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.webmanifest': 'application/manifest+json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.ico': 'image/x-icon',
  '.woff2': 'font/woff2',
  '.mp3': 'audio/mpeg',
  '.txt': 'text/plain; charset=utf-8',
}
const PACKED = /\.(html|js|mjs|css|json|webmanifest|svg|txt|wasm)$/

interface ClientFile {
  body: Buffer
  br?: Buffer
  gzip?: Buffer
}

/** Serves the built client: its files, and the page shell for every other address. */
export function clientFiles(folder: string, policy: string) {
  const known = new Map<string, ClientFile>()

  return function serve(request: IncomingMessage, response: ServerResponse, path: string) {
    const file = fileAt(path)
    const name = file ? path : '/index.html'
    const { body, br, gzip } = file ?? read('/index.html')
    const accepts = String(request.headers['accept-encoding'] ?? '')
    const [packed, encoding] =
      br && /\bbr\b/.test(accepts) ? [br, 'br'] : gzip && /\bgzip\b/.test(accepts) ? [gzip, 'gzip'] : [body]
    response.writeHead(200, {
      'content-type': TYPES[extname(name)] ?? 'application/octet-stream',
      'content-length': packed.length,
      'cache-control': name.startsWith('/assets/') ? 'public, max-age=31536000, immutable' : 'no-cache',
      vary: 'accept-encoding',
      'x-content-type-options': 'nosniff',
      ...(encoding && { 'content-encoding': encoding }),
      ...(name === '/index.html' && { 'content-security-policy': policy, 'referrer-policy': 'same-origin' }),
    })
    response.end(request.method === 'HEAD' ? undefined : packed)
  }

  function fileAt(path: string) {
    if (known.has(path)) return known.get(path)
    const place = join(folder, normalize(path))
    return extname(path) && existsSync(place) && statSync(place).isFile() ? read(path) : undefined
  }

  function read(path: string): ClientFile {
    const found = known.get(path)
    if (found) return found
    const body = readFileSync(join(folder, normalize(path)))
    const file = PACKED.test(path) ? { body, br: brotli(body), gzip: gzipSync(body) } : { body }
    known.set(path, file)
    return file
  }
}

const brotli = (body: Buffer) => brotliCompressSync(body, { params: { [constants.BROTLI_PARAM_QUALITY]: 9 } })
