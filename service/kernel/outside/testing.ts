import { once } from 'node:events'
import type { IncomingHttpHeaders } from 'node:http'
import { createServer, globalAgent } from 'node:https'
import type { AddressInfo, LookupFunction } from 'node:net'
import { buffer } from 'node:stream/consumers'

interface Received {
  path: string
  headers: IncomingHttpHeaders
  body: Buffer
}

/**
 * A service outside, to which the real one posts as it would to any other. As it runs on this machine, its tests begin with
 * `vi.mock('../kernel/outside/public-address', () => import('../kernel/outside/testing'))`.
 */
export async function startReceiver(answer: (received: Received) => { status: number; text?: string }) {
  globalAgent.options.ca = CERTIFICATE
  const received: Received[] = []
  const server = createServer({ cert: CERTIFICATE, key: KEY }, async (request, response) => {
    const one = { path: request.url ?? '', headers: request.headers, body: await buffer(request) }
    received.push(one)
    const { status, text = '' } = answer(one)
    response.writeHead(status, { location: '/elsewhere' }).end(text)
  })
  await once(server.listen(0, '127.0.0.1'), 'listening')
  const { port } = server.address() as AddressInfo
  return {
    url: `https://receiver.example.com:${port}`,
    received,
    close: () => {
      server.closeAllConnections()
      server.close()
    },
  }
}

/** In place of the checks that keep calls away from this machine. */
export const isPublicAddress = () => true
export class InsideAddress extends Error {}
export const lookUpPublic: LookupFunction = (_name, { all }, done) =>
  all ? done(null, [{ address: '127.0.0.1', family: 4 }]) : done(null, '127.0.0.1', 4)

/** For receiver.example.com alone, and known to nobody but tests. */
const CERTIFICATE = `-----BEGIN CERTIFICATE-----
MIIB0DCCAXagAwIBAgIUa99u+iGOQIna54nnuN8e1JigMsowCgYIKoZIzj0EAwIw
HzEdMBsGA1UEAwwUcmVjZWl2ZXIuZXhhbXBsZS5jb20wIBcNMjYxMjI1MDEwMDQ1
WhgPMjEyNjEyMDEwMTAwNDVaMB8xHTAbBgNVBAMMFHJlY2VpdmVyLmV4YW1wbGUu
Y29tMFkwEwYHKoZIzj0CAQYIKoZIzj0DAQcDQgAEdPAaP8qrQ+Pc8DFZqAwCd8jH
iI2FShgGqNL231aa+rFyeMN3i2aQGIRIHcKwASGNBfUE1hTx9itYVhTDWzR3JKOB
jTCBijAdBgNVHQ4EFgQUAsuJwKenHekyUCsnPflFOJiaD3IwHwYDVR0jBBgwFoAU
AsuJwKenHekyUCsnPflFOJiaD3IwDwYDVR0TAQH/BAUwAwEB/zA3BgNVHREEMDAu
ghRyZWNlaXZlci5leGFtcGxlLmNvbYIWKi5yZWNlaXZlci5leGFtcGxlLmNvbTAK
BggqhkjOPQQDAgNIADBFAiEA6m92bTqg2NWgG50r5Xl6bQyMGTZ6NJEOFR87i5VT
y/ACIHAq0OcCYhFgx1BLPC5vPBggKcj+j6AFDqLbAHdR2lCP
-----END CERTIFICATE-----`
const KEY = `-----BEGIN PRIVATE KEY-----
MIGHAgEAMBMGByqGSM49AgEGCCqGSM49AwEHBG0wawIBAQQg5FhoxcBA/HtMtsdB
rpWJg7swo4N2DVKwsAWYehJj6SqhRANCAAR08Bo/yqtD49zwMVmoDAJ3yMeIjYVK
GAao0vbfVpr6sXJ4w3eLZpAYhEgdwrABIY0F9QTWFPH2K1hWFMNbNHck
-----END PRIVATE KEY-----`
