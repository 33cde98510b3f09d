import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { extname, join, relative } from 'node:path'
import { brotliCompressSync, constants, gzipSync } from 'node:zlib'
import { type Route, sendPlainPage } from './http'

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
export function clientFiles(folder: string, policy: string): Route {
  // Listed once, so that no address can lead out of the folder.
  const names = new Set(existsSync(folder) ? filesIn(folder) : [])
  const known = new Map<string, ClientFile>()

  return (request, response, path) => {
    const name = names.has(path) ? path : '/index.html'
    if (!names.has(name))
      return sendPlainPage(
        response,
        503,
        "The app isn't built yet",
        'Run <code>npm run build</code>, then start again.',
      )
    if (name !== path && path.startsWith('/assets/'))
      return sendPlainPage(
        response,
        404,
        'Not here any more',
        'Load the page again to get the newest version.',
      )

    const { body, br, gzip } = read(name)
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
    response.end(packed)
  }

  function read(name: string) {
    const found = known.get(name)
    if (found) return found
    const body = readFileSync(join(folder, name))
    const file = PACKED.test(name) ? { body, br: brotli(body), gzip: gzipSync(body) } : { body }
    known.set(name, file)
    return file
  }
}

const filesIn = (folder: string) =>
  readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter(entry => entry.isFile())
    .map(entry => `/${relative(folder, join(entry.parentPath, entry.name))}`)

const brotli = (body: Buffer) => brotliCompressSync(body, { params: { [constants.BROTLI_PARAM_QUALITY]: 9 } })
