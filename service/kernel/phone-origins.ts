import type { IncomingMessage, ServerResponse } from 'node:http'

/** Where the pages of the phone app live: on the phone itself. */
const PHONE_ORIGINS = ['https://localhost', 'capacitor://localhost']

/** Lets the phone app's pages call the service. */
export function admitPhoneApp({ headers: { origin } }: IncomingMessage, response: ServerResponse) {
  if (!origin || !PHONE_ORIGINS.includes(origin)) return
  response.setHeader('access-control-allow-origin', origin)
  response.setHeader('access-control-allow-credentials', 'true')
  response.setHeader('vary', 'origin')
}

/** What a browser asks before the first call from another origin. */
export function answerPreflight(_request: IncomingMessage, response: ServerResponse) {
  response.writeHead(204, {
    'access-control-allow-methods': 'GET, POST',
    'access-control-allow-headers': 'content-type, x-vkx-app',
    'access-control-max-age': '86400',
  })
  response.end()
}
