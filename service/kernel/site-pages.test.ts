import { once } from 'node:events'
import { createServer } from 'node:http'
import { type AddressInfo, connect, type Socket } from 'node:net'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { Crew, Where } from './crew'
import { KnownSites } from './known-sites'
import { sitePages } from './site-pages'
import { Untaken } from './untaken'

/**
 * At 300 MiB it doesn't fit into the sockets' buffers, so an unread answer stays unfinished.
 */
const PAGE = new Uint8Array(300 * 1024 * 1024)
const COMPANIES: Record<string, number> = { padma: 1, meghna: 2 }

const untaken = new Untaken()
let asked: Where
const crew = {
  async ask(_name: string, { url }: { url: string }, where: Where) {
    asked = where
    const [, , site = ''] = url.split('/')
    return { whose: { site, company: COMPANIES[site] }, status: 200, html: PAGE }
  },
} as unknown as Crew
const serve = sitePages(crew, {
  ...{ client: '', policy: '', untaken, sites: new KnownSites(), now: Date.now },
  senderOf: () => ({ ip: '203.0.113.7' }),
})
const server = createServer((request, response) => serve(request, response, ''))
const lines: Socket[] = []
beforeEach(async () => {
  await once(server.listen(0), 'listening')
})
afterEach(() => {
  for (const line of lines) line.destroy()
  server.close()
})

/** Takes in how the answer begins, and nothing more. */
async function look(site: string) {
  const line = connect((server.address() as AddressInfo).port)
  lines.push(line)
  line.write(`GET /careers/${site} HTTP/1.1\r\nHost: localhost\r\n\r\n`)
  const [begun] = await once(line, 'data')
  line.pause()
  // "HTTP/1.1 " takes nine bytes, so 9 to 11 hold the status.
  return String(begun.subarray(9, 12))
}

test('whoever leaves the pages of a careers site unread makes others wait there, and nowhere else', async () => {
  expect(await look('padma')).toBe('200')
  expect(await look('padma')).toBe('503')
  await look('meghna')
  expect(asked.hasRoom?.(false)).not.toBe(false)
  // Padma is company 1: its visitors are counted apart from its own people, who still have room.
  expect(untaken.hasRoom(1)).toBe(true)

  for (const line of lines.splice(0)) line.destroy()
  // The server learns of closed sockets a little later, hence the polling.
  await expect.poll(() => look('padma')).toBe('200')
})
