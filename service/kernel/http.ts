import { once } from 'node:events'
import type { IncomingMessage, OutgoingHttpHeaders, ServerResponse } from 'node:http'
import { constants, createGzip, gzip, type ZlibOptions } from 'node:zlib'
import { escapeHtml } from '../../model/escape-html'
import type { WrittenPage } from '../../model/kernel/written-page'

export type Route = (request: IncomingMessage, response: ServerResponse, path: string) => Promise<void> | void

/** Tells when an answer has left, or whoever asked hung up. */
export function whenGone(response: ServerResponse) {
  const gone = new AbortController()
  if (response.closed) gone.abort()
  else response.on('close', () => gone.abort())
  return gone.signal
}

export const sendJson = (response: ServerResponse, status: number, body: unknown) =>
  sendJsonText(response, status, JSON.stringify(body))

export const sendJsonText = (response: ServerResponse, status: number, json: string | Buffer) =>
  sendPacked(response, status, json, {
    'content-type': 'application/json; charset=utf-8',
    'cache-control': 'no-store',
  })

/** A text, small enough for a slow line where the browser takes it so. */
export function sendPacked(
  response: ServerResponse,
  status: number,
  content: string | Uint8Array,
  headers: OutgoingHttpHeaders,
) {
  const text = typeof content === 'string' ? Buffer.from(content) : content
  if (text.length < WORTH_PACKING || !takesPacked(response)) return send(text)
  const level = text.length < WORTH_HURRYING ? constants.Z_DEFAULT_COMPRESSION : constants.Z_BEST_SPEED
  gzip(text, { level }, (error, packed) => (error ? send(text) : send(packed, 'gzip')))

  function send(content: Uint8Array, encoding?: string) {
    response.setTimeout(LONGEST_PAUSE)
    response.writeHead(status, {
      ...headers,
      'content-length': content.length,
      ...(encoding && { 'content-encoding': encoding }),
    })
    response.end(content)
  }
}

/**
 * Milliseconds in which nothing of an answer is taken in. The system passes it on in steps of more than a megabyte, for which
 * the slowest phone line takes minutes.
 */
export const LONGEST_PAUSE = 300_000

/** Writes JSON as it is made, as fast as it is taken in. */
export function jsonStream(
  response: ServerResponse,
  gone: AbortSignal,
  packed: ZlibOptions | false = { level: constants.Z_BEST_SPEED },
) {
  const packer = packed && takesPacked(response) ? createGzip(packed) : undefined
  response.writeHead(200, {
    'content-type': 'application/json; charset=utf-8',
    'cache-control': 'no-store',
    ...(packer && { 'content-encoding': 'gzip' }),
  })
  packer?.pipe(response)
  const out = packer ?? response
  return {
    async write(text: string) {
      // whoever hung up takes nothing in any more
      if (!gone.aborted && !out.write(text)) await once(out, 'drain', { signal: gone }).catch(() => {})
    },
    end: () => out.end(),
  }
}

const takesPacked = ({ req }: ServerResponse) => /\bgzip\b/.test(String(req.headers['accept-encoding']))

/** Bytes: long lists shrink to a tenth, which a phone on a slow line feels. */
const WORTH_PACKING = 4000
const WORTH_HURRYING = 100_000

export function answerNothing(_request: IncomingMessage, response: ServerResponse) {
  sendJson(response, 404, { ok: false, code: 'notfound', error: 'There is nothing at this address.' })
}

export interface PlainPage {
  status: number
  title: string
  text: string
  /** what it tells, line by line */
  facts?: [label: string, value: string][]
  /** what to know about all that, in small letters */
  note?: string
}

/** For a person whose browser shows no page of the app, such as behind an expired link. */
export function sendPlainPage(
  response: ServerResponse,
  status: number,
  title: string,
  text: string,
  { facts = [], note }: Pick<PlainPage, 'facts' | 'note'> = {},
) {
  sendWrittenPage(response, {
    status,
    html: `<!doctype html>
<html lang="en">
<meta name="viewport" content="width=device-width">
<meta name="color-scheme" content="light dark">
<title>${escapeHtml(title)}</title>
<style>
  body { font: 1rem/1.5 system-ui, sans-serif; max-width: 26rem; margin: 30vh auto 0; padding: 0 1.5rem }
  h1 { font-size: 1.25rem; margin: 0 }
  dl { margin: 1.5rem 0 0; border-top: 1px solid #8884 }
  div { display: flex; gap: 1.5rem; padding: .625rem 0; border-bottom: 1px solid #8884 }
  dt { flex: 0 0 6rem; opacity: .7 }
  small { display: block; margin: 1.5rem 0; opacity: .7 }
  dd { margin: 0; font-weight: 500; overflow-wrap: anywhere }
</style>
<h1>${escapeHtml(title)}</h1>
<p>${escapeHtml(text)}</p>
${facts.length ? `<dl>${facts.map(factLine).join('')}</dl>` : ''}
${note ? `<small>${escapeHtml(note)}</small>` : ''}
</html>
`,
  })
}

/** It may stand in a frame on any website, and can load or send to nothing but its own address. */
export function sendWrittenPage(response: ServerResponse, { status, html }: WrittenPage) {
  response.writeHead(status, {
    'content-type': 'text/html; charset=utf-8',
    'content-security-policy':
      "default-src 'none'; style-src 'unsafe-inline'; form-action 'self'; base-uri 'none'",
    'cache-control': 'no-store',
    'x-content-type-options': 'nosniff',
  })
  response.end(html)
}

const factLine = ([label, value]: [string, string]) =>
  `<div><dt>${escapeHtml(label)}</dt><dd>${escapeHtml(value)}</dd></div>`
