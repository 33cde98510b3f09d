/*
 * Sends three bodies down one in-memory line, cut elsewhere than they were sent, and checks that
 * their sizes alone give each order its own bytes back.
 */
import { PassThrough } from 'node:stream'
import { expect, test } from 'vitest'
import { besideOrders, takeOut } from './beside-orders'

test('each order gets what was sent with it, however it is cut on the way and whatever came before', async () => {
  const line = new PassThrough()
  const putBack = besideOrders(line)
  const orders = [300_000, 5, 70_000].map((size, at) => {
    const sent = Buffer.alloc(size, `${at}`)
    const envelope = { t: 'a', fn: 'x', args: [], unread: [sent.subarray(0, 3), sent.subarray(3)] }
    return { size, sent, ...takeOut({ now: at, envelope }) }
  })
  expect(orders[0]?.data).toEqual({ now: 0, envelope: { t: 'a', fn: 'x', args: [] } })
  const all = Buffer.concat(orders.flatMap(({ pieces }) => pieces))
  // The first five pieces end at 300,000, where the first body does, so the sixth holds all 5
  // bytes of the second and the first 59,995 of the third.
  for (let at = 0; at < all.length; at += 60_000) line.write(all.subarray(at, at + 60_000))
  const put = orders.map(({ data, size }) => putBack(data, size))
  for (const [at, { sent }] of orders.entries()) {
    const { now, envelope } = (await put[at]) as unknown as { now: number; envelope: { unread: Buffer[] } }
    expect([now, envelope.unread[0]?.equals(sent)]).toEqual([at, true])
  }
})
