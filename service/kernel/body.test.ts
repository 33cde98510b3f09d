/*
 * Feeds made-up requests to takeCall and reads some of them back with wholeCall, to check how much
 * may come in at once, whose turn it is and what is refused. No server runs: a plain Readable
 * takes the place of the request, and the test itself says which company a large call counts for.
 */
import type { IncomingMessage } from 'node:http'
import { Readable } from 'node:stream'
import { afterEach, expect, test, vi } from 'vitest'
import { isLongToRead, takeCall, wholeCall } from './body'

afterEach(() => void vi.useRealTimers())

const from = (sent: Readable, company = 1) =>
  takeCall(sent as IncomingMessage, '203.0.113.7', async () => company)

test('a company has only so much coming in at once, others on its network have room, and who stalls gives theirs back', async () => {
  // setImmediate stays real, as the loop below needs it to let the streams move on while the pause
  // stands still.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const large = Buffer.alloc(30_000_000)
  large.write('{ "t": "", "fn": "x" no more of it can be read')
  const stalled = () => {
    const sent = new Readable({ read() {} })
    sent.push(large)
    return from(sent).catch(error => error.code)
  }
  const first = Array.from({ length: 26 }, stalled)
  for (const _ of first) await new Promise(resolve => setImmediate(resolve))
  await expect(from(Readable.from([large]))).rejects.toMatchObject({ code: 'wait' })
  expect(await from(Readable.from([Buffer.from('{"fn":"versions"}')]))).toMatchObject({ fn: 'versions' })
  const sent = await from(Readable.from([large]), 2)
  // The zero bytes stand outside any text, so nearly 30,000,000 of them count as marks against
  // 524,288.
  expect(() => wholeCall(sent)).toThrow('smaller pieces')

  await vi.advanceTimersByTimeAsync(20_000)
  await Promise.all(first)
  await from(Readable.from([large]))
})

test('what comes on many connections is taken in piece by piece, and each company has its turn', async () => {
  const done: number[] = []
  const send = async (company: number) => {
    const begun = Buffer.from('{"t":"","fn":"x"'.padEnd(100_000))
    await from(Readable.from([...Array(9).fill(begun), Buffer.from('}')]), company)
    done.push(company)
  }
  await Promise.all([7, 7, 7, 7, 8].map(send))
  // Turns go by company and not by call, so 8 is done first though it begins last.
  expect(done).toEqual([8, 7, 7, 7, 7])
})

test('a large call is the one that was let in, whatever else it says', async () => {
  const begun = '{"t":"1.mine","fn":"join.upload","args":["1.key"'
  // With 20,000 letters it's over the 16,384 bytes taken from anybody, so it's let in by its
  // beginning alone.
  const whole = async (rest: string) =>
    wholeCall(await from(Readable.from([Buffer.from(`${begun},"${'A'.repeat(20_000)}"]${rest}}`)])))
  expect(await whole(',"as":"lipi"')).toMatchObject({
    t: '1.mine',
    args: ['1.key', 'A'.repeat(20_000)],
    as: 'lipi',
  })
  for (const other of ['"t":"1.theirs"', '"fn":"people.remove"', '"args":["1.other"]'])
    await expect(whole(`,${other}`)).rejects.toThrow("can't be read")
})

const sending = async (args: string) =>
  from(Readable.from([Buffer.from(`{"t":"1.mine","fn":"x","args":[${args}]}`)]))
const fields = (count: number) => `{${Array.from({ length: count }, (_, n) => `"${n}":1`)}}`

// Each field has about five marks, so 10,000 of them are over 32,768; the 12,000 quotes within the
// long text count once each and stay under.
test.each([
  ['a part of a file', `"${'A'.repeat(262_144)}"`, false],
  [
    'a long text with quotes in it',
    JSON.stringify('He said: "yes", \\"no\\" and \\\\. '.repeat(3000)),
    false,
  ],
  ['a whole file', `"${'A'.repeat(5_000_000)}"`, true],
  ['many fields', fields(10_000), true],
  ['texts that say nothing', `["\\\\"${',""'.repeat(20_000)}]`, true],
  ['nothing but room', ' '.repeat(100_000), true],
])('where a call is read depends on what that takes: %s', async (_what, args, isLong) => {
  const sent = await sending(args)
  expect(isLongToRead(sent)).toBe(isLong)
  expect(wholeCall(sent)).toMatchObject({ fn: 'x' })
})

test('more fields than anybody has to send are refused unread, and a table may have more of them', async () => {
  // These make about 750,000 marks: over the 524,288 of a call, under the 10,485,760 of one with
  // rows.
  const sent = await sending(fields(150_000))
  expect(() => wholeCall(sent)).toThrow('smaller pieces')
  expect(wholeCall(sent, true).args).toHaveLength(1)
  // About 12,000,000 marks are too many even for rows.
  const most = await sending(`[${'1,'.repeat(6_000_000)}1]`)
  expect(() => wholeCall(most, true)).toThrow('smaller pieces')
})
