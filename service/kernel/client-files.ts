import { readFileSync, statSync } from 'node:fs'
import { extname, join } from 'node:path'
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
  '.woff': 'font/woff',
  '.woff2': 'font/woff2',
  '.mp3': 'audio/mpeg',
  '.txt': 'text/plain; charset=utf-8',
}
const PACKED = /\.(html|js|mjs|css|json|webmanifest|svg|txt|wasm)$/

/** What the built client's files are called: no such address leads out of the folder. */
const NAME = /^(\/\w[\w.-]{0,99}){1,5}$/

const PARTS = '/assets/'

interface ClientFile {
  written: number
  body: Buffer
  br?: Buffer
  gzip?: Buffer
}

let newest: { written: number; build: string } | undefined

/** The name of the newest page's script, which changes with whatever it draws; empty while there is no client. */
export function webBuild(folder: string) {
  const page = join(folder, 'index.html')
  const written = statSync(page, { throwIfNoEntry: false })?.mtimeMs ?? 0
  if (newest?.written !== written) {
    const [, build = ''] = (written && /assets\/([\w-]+)\.js"/.exec(readFileSync(page, 'utf8'))) || []
    newest = { written, build }
  }
  return newest.build
}

/** Serves the built client: its files, with the parts of earlier builds that open pages still ask for, and the page shell for every other address. */
export function clientFiles(folder: string, policy: string, former: string): Route {
  const known = new Map<string, ClientFile>()

  return (request, response, path) => {
    const own = NAME.test(path) ? read(path) : undefined
    if (!own && path.startsWith(PARTS))
      return sendPlainPage(
        response,
        404,
        'Not here any more',
        'Load the page again to get the newest version.',
      )
    const name = own ? path : '/index.html'
    const file = own ?? read(name)
    if (!file)
      return sendPlainPage(
        response,
        503,
        "The app isn't built yet",
        'Run <code>npm run build</code>, then load this page again.',
      )

    const { body, br, gzip } = file
    const accepts = String(request.headers['accept-encoding'] ?? '')
    const [packed, encoding] =
      br && /\bbr\b/.test(accepts) ? [br, 'br'] : gzip && /\bgzip\b/.test(accepts) ? [gzip, 'gzip'] : [body]
    response.writeHead(200, {
      'content-type': TYPES[extname(name)] ?? 'application/octet-stream',
      'content-length': packed.length,
      'cache-control': name.startsWith(PARTS) ? 'public, max-age=31536000, immutable' : 'no-cache',
      vary: 'accept-encoding',
      'x-content-type-options': 'nosniff',
      ...(encoding && { 'content-encoding': encoding }),
      ...(name === '/index.html' && { 'content-security-policy': policy, 'referrer-policy': 'same-origin' }),
    })
    response.end(packed)
  }

  /** A newer build may take the place of this one at any time; what pages have open of the older stays in memory. */
  function read(name: string) {
    const found = known.get(name)
    let path = join(folder, name)
    let onDisk = statSync(path, { throwIfNoEntry: false })
    if (!onDisk && name.startsWith(PARTS)) {
      path = join(former, name.slice(PARTS.length))
      onDisk = statSync(path, { throwIfNoEntry: false })
    }
    if (!onDisk?.isFile() || onDisk.mtimeMs === found?.written) return found
    const body = readFileSync(path)
    const packed = PACKED.test(name) && { br: brotli(body), gzip: gzipSync(body) }
    const file: ClientFile = { written: onDisk.mtimeMs, body, ...packed }
    known.set(name, file)
    return file
  }
}

const brotli = (body: Buffer) => brotliCompressSync(body, { params: { [constants.BROTLI_PARAM_QUALITY]: 9 } })
