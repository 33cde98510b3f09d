/*
 * Builds one reader that knows single addresses and a range as proxies, and checks in a table whom
 * it takes for the sender.
 */
import type { IncomingMessage } from 'node:http'
import { expect, test } from 'vitest'
import { senderReader } from './sender'

const senderOf = senderReader('127.0.0.1, ::1, 172.18.0.0/16')

// The search goes from the connection backwards through the header and stops at the first address
// that is no proxy, so what a stranger wrote further left doesn't count.
test.each([
  ['a stranger', '203.0.113.7', undefined, '203.0.113.7'],
  ['a stranger who claims another address', '203.0.113.7', '198.51.100.1', '203.0.113.7'],
  ['somebody on our network who does', '192.168.0.9', '198.51.100.1', '192.168.0.9'],
  ['our proxy', '::ffff:127.0.0.1', '203.0.113.7', '203.0.113.7'],
  ['our proxy, of a stranger who claims another', '172.18.0.2', '198.51.100.1, 203.0.113.7', '203.0.113.7'],
  ['a stranger with many addresses', '2001:db8:7:1::5', undefined, '2001:db8:7:1'],
  ['the same one', '2001:db8:7:1:a:b:c:d', undefined, '2001:db8:7:1'],
  ['two of our proxies', '127.0.0.1', '203.0.113.7, 172.18.0.2', '203.0.113.7'],
  ['this machine', '::1', undefined, '::1'],
])('a request from %s', (_who, remoteAddress, forwarded, ip) => {
  const request = { socket: { remoteAddress }, headers: { 'x-forwarded-for': forwarded } }
  expect(senderOf(request as unknown as IncomingMessage).ip).toBe(ip)
})
