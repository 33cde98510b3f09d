import type { IncomingMessage, ServerResponse } from 'node:http'

export type Route = (request: IncomingMessage, response: ServerResponse, path: string) => Promise<void> | void

export function sendJson(response: ServerResponse, status: number, body: unknown) {
  const text = JSON.stringify(body)
  response.writeHead(status, {
    'content-type': 'application/json; charset=utf-8',
    'content-length': Buffer.byteLength(text),
    'cache-control': 'no-store',
  })
  response.end(text)
}

/** For a person whose browser shows no page of the app, such as behind an expired link. */
export function sendPlainPage(response: ServerResponse, status: number, title: string, text: string) {
  response.writeHead(status, {
    'content-type': 'text/html; charset=utf-8',
    'content-security-policy': "default-src 'none'; style-src 'unsafe-inline'",
    'cache-control': 'no-store',
    'x-content-type-options': 'nosniff',
  })
  response.end(`<!doctype html>
<html lang="en">
<meta name="viewport" content="width=device-width">
<meta name="color-scheme" content="light dark">
<title>${title}</title>
<style>
  body { font: 1rem/1.5 system-ui, sans-serif; max-width: 26rem; margin: 30vh auto 0; padding: 0 1.5rem }
  h1 { font-size: 1.25rem; margin: 0 }
</style>
<h1>${title}</h1>
<p>${text}</p>
</html>
`)
}
