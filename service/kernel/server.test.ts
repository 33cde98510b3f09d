/*
 * Runs the HTTP service on a free port and asks it from outside, with `fetch` or with bare sockets
 * where the bytes themselves matter. Before each test a test company, a small built client in a
 * temporary folder and a service on both are made; afterwards they go again. A module called
 * `test` adds methods that tests steer through shared variables: `goOn` decides how long they
 * wait, while `written` and `closed` tell how far a written answer got. Where it matters who does
 * the work, a service with a spied crew takes the place of the first.
 */
import { randomBytes } from 'node:crypto'
import { once } from 'node:events'
import { mkdirSync, mkdtempSync, renameSync, rmSync, utimesSync, writeFileSync } from 'node:fs'
import type { IncomingMessage } from 'node:http'
import type { AddressInfo } from 'node:net'
import { connect } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { text as textOf } from 'node:stream/consumers'
import sharp from 'sharp'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { z } from 'zod'
import type { FileData } from '../../model/kernel/files'
import type { ServiceMessage } from '../../model/kernel/service-message'
import type { MethodName } from '../../model/rpc'
import { openTestCompany, type TestCompany } from '../testing'
import { APP_KEY } from './app-keys'
import { as } from './arguments'
import { crewOfOne } from './crew'
import { openedFileData } from './files/file-data'
import { linkTo } from './files/file-links'
import { keepFile } from './files/keep-file'
import { receiveFile } from './files/receive-file'
import type { FileAccess } from './files/stored-file'
import { formerParts, keepParts } from './former-parts'
import { hold, holdMore, letGo } from './held-calls'
import { publicId } from './ids'
import { mail } from './mail'
import { change, read } from './method'
import { makePrivateKey } from './private-keys'
import { refuse } from './refusal'
import { overrideGate } from './releases'
import { createService } from './server'

/**
 * Set anew before each test. `serve` also replaces `service` and `origin` in the middle of a test,
 * so an address made before a restart leads to the old port.
 */
let company: TestCompany
let service: ReturnType<typeof createService>
let client: string
let data: string
let origin: string

/** Counts for as long as somebody listens. */
const count = read({
  title: 'Count',
  may: 'guest',
  takes: [as('question', z.object({ until: z.number() }))],
  run: async function* (call, { until }) {
    // It yields before it waits, so a reader gets `n: 1` even while `goOn` stays open. `goOn` is
    // given the signal of the reader's going, which lets a test see that it arrives.
    for (let n = 1; n <= until; n++) {
      yield { n }
      await goOn(call.gone)
    }
  },
})

/** Renames somebody on its way, in the name of whoever asked. */
const renaming = read({
  title: 'Rename on the way',
  may: 'guest',
  takes: [as('question', z.object({ person: z.string() }))],
  run: async function* (call, { person }) {
    // Success and refusal both become a value that is yielded, so a forbidden rename reaches the
    // reader as `{"code":"forbidden"}` and doesn't break the stream off.
    yield call.ask('people.rename', person, 'Rafi Khan').then(
      ({ name }) => ({ name }),
      ({ code }) => ({ code }),
    )
  },
})
/**
 * Nothing resets this between tests: whichever test lets a waiting method run has to set it first.
 */
let goOn: (gone?: AbortSignal) => Promise<unknown>
/**
 * The arrow looks `goOn` up when the call comes. Handed over directly, it would be the undefined
 * value from when the module was loaded.
 */
const wait = read({ title: 'Wait', may: 'guest', takes: [], prepare: () => goOn(), run: () => 'done' })

/** Writes as many megabytes as it is asked for; of a negative number, one and then fails. */
const writeMuch = change({
  title: 'Write much',
  may: 'guest',
  takes: [as('megabytes', z.number())],
  run: (_call, megabytes: number) => megabytes,
  // The pieces join to a JSON list with one text in it. 500,000 random bytes are 1,000,000 hex
  // digits, so 3 gives a text of 3,000,000. Random digits also keep packing from shrinking the
  // answer to nearly nothing.
  *write(_call, megabytes: number) {
    yield '["'
    try {
      for (written = 0; written < Math.abs(megabytes); written++) yield randomBytes(500_000).toString('hex')
      // With -1 the loop still writes one megabyte, because it counts to the absolute value. The
      // failure therefore comes after the answer has begun.
      if (megabytes < 0) throw new Error('The disk broke')
      yield '"]'
    } finally {
      // Runs at the end, on a failure and also when the generator is closed early, which is how a
      // test learns that writing stopped after its reader left.
      closed()
    }
  },
})
/**
 * A generator goes on only when its next piece is asked for, so this number shows how much was
 * really taken from it.
 */
let written: number
const closed = vi.fn()

/** Takes what another service sends, where it knows the word. */
const hear = change({
  title: 'Hear what came of a call',
  may: { link: 'call-results' },
  takes: [
    as('key', z.string()),
    as('message', z.object({ body: z.string(), headers: z.record(z.string(), z.string()) })),
  ],
  run: (call, _key: string, { body, headers }: ServiceMessage) => {
    // This refusal comes from the method itself, after the key was accepted. Hence the sender sees
    // 403 here, but 404 for a key that opens nothing.
    if (headers['x-word'] !== 'open') refuse('Who are you?', 'forbidden')
    call.next(`heard ${body.length}`)
  },
})

const openKept = read<[string], FileData, FileData>({
  title: 'Open a file',
  may: 'guest',
  takes: [as('file', z.string())],
  prepare: (call, [file]) => openedFileData(call, file),
  run: call => call.prepared,
})

const waitByLink = change({
  title: 'Wait for somebody with a link',
  may: { link: 'call-results' },
  takes: [as('key', z.string()), as('message', z.unknown())],
  // Waits while preparing, like `test.wait`, but is reached with a private key in place of a
  // session. That lets one test compare how both kinds of waiting calls are counted.
  prepare: () => goOn(),
  run: (_call, _key: string, _message: unknown) => 'done',
})

const waitForApp = read({
  title: 'Wait for an app',
  may: 'guest',
  takes: [as('message', z.unknown())],
  run: async function* (_call, _message: unknown) {
    // The single value that it yields carries a status and a body, since an app reaches this
    // stream through the `standards` entry `POST /test/app`.
    await goOn()
    yield { status: 200, body: 'done' }
  },
})

/** Counts its changes, and answers with more than that. */
const countUp = change({
  title: 'Count up',
  may: 'guest',
  takes: [as('most', z.number())],
  // The counter makes a second run visible. With `most` 1 the first change draws 1 and answers 1;
  // another change draws 2, which is more than 1, and is refused.
  run: (call, most: number) => ({
    count: call.next('test') <= most ? most : refuse('That is enough.'),
    all: '',
  }),
  // Completes what `run` returned with the name of whoever asked, so a test can tell that this
  // later step also took place, and for the right person.
  answer: async (call, { count }) => ({ count, all: call.me.name }),
})

beforeEach(async () => {
  const methods = {
    'test.wait': wait,
    'test.link': waitByLink,
    'test.write': writeMuch,
    'test.count': countUp,
    'test.hear': hear,
    'test.open': openKept,
  }
  // Streams are found by their path. An `incoming` entry is the start of an address with the key
  // behind it, so a post to `/in/calls/` and a key reaches `test.hear`; `standards` leads a method
  // and path to a stream.
  company = openTestCompany({
    more: [
      {
        name: 'test',
        methods,
        streams: { '/test/count': count, '/test/rename': renaming, '/test/app': waitForApp },
        standards: { 'POST /test/app': '/test/app' as MethodName },
        incoming: { 'in/calls': 'test.hear' as MethodName, 'in/hooks': 'test.link' as MethodName },
      },
    ],
  })
  data = company.office.settings.data
  client = mkdtempSync(join(tmpdir(), 'vkx-client-'))
  mkdirSync(join(client, 'assets'))
  // Each file has a text of its own, by which tests recognise what was served without looking at
  // more than the body.
  writeFileSync(join(client, 'index.html'), 'the page shell')
  writeFileSync(join(client, 'careers.html'), 'the careers site')
  writeFileSync(join(client, 'careers-pages.js'), 'export const drawPage = () => ""')
  writeFileSync(join(client, 'assets/app-1.js'), 'the app')
  await serve()
})
// The service goes first: it still answers from the company's database and from the client's
// folder, which are taken away after it.
afterEach(async () => {
  await service.close()
  company.close()
  rmSync(client, { recursive: true })
})

/**
 * The default is worked out at each call, so it belongs to the company of the present test. Tests
 * that watch how work is handed on pass their own crew.
 */
async function serve(crew = crewOfOne(company.office)) {
  const { office, clock } = company
  service = createService({
    crew,
    modules: office.modules,
    client,
    settings: office.settings,
    // Read anew each time, so a test that puts a later date into `clock.now` moves the service's
    // time as well.
    now: () => clock.now.getTime(),
  })
  // Port 0 lets the system choose a free one. It is known only once the server listens, so the
  // address can't be put together before this wait ends.
  await new Promise<void>(resolve => service.server.listen(0, resolve))
  origin = `http://localhost:${(service.server.address() as AddressInfo).port}`
}

/**
 * Stores a file the way an upload does and returns its full address. The first `inside` merely
 * lends a call to `receiveFile`, which is awaited; the second keeps the file and makes the link.
 * That link already has a query, so tests add `&w=480` to it and not `?w=480`.
 */
async function linkOf(name: string, mime: string, content: Buffer | string, access?: FileAccess) {
  const b64 = Buffer.from(content).toString('base64')
  const received = await receiveFile(
    company.inside(call => call),
    { name, mime, b64 },
  )
  return company.inside(
    call => origin + linkTo(call, keepFile(call, received, { owner: 'note:1', access })).url,
  )
}

test('another service sends with the key of its address, and learns whether to send again', async () => {
  const key = company.inside(call => makePrivateKey(call, 'call-results', 'agent', { hours: 1 }))
  const send = async (address: string, body: string, word = 'open') =>
    (await fetch(`${origin}/in/${address}`, { method: 'POST', body, headers: { 'x-word': word } })).status
  expect(await send(`calls/${key}`, '{"from": "রফিক"}')).toBe(200)
  expect(await send(`calls/${key}`, 'x'.repeat(500_000))).toBe(200)
  expect(await send(`calls/${key}`, '{}', 'guessed')).toBe(403)
  // One letter short, a key opens nothing. The next line sends the right key to an address that no
  // module registered, and the answer is the same 404.
  expect(await send(`calls/${key.slice(0, -1)}`, 'x'.repeat(500_000))).toBe(404)
  expect(await send(`mails/${key}`, '{}')).toBe(404)
  expect(await send(`calls/${key}`, 'x'.repeat(3_000_000))).not.toBe(200)
})

test('a connection that never asks anything does not keep the service from stopping', async () => {
  const { port } = service.server.address() as AddressInfo
  const idle = connect(port, 'localhost')
  await once(idle, 'connect')
  // Listens for the end before the service is closed; set up afterwards, it could miss the event
  // and wait for ever.
  const ended = once(idle, 'close')
  await service.close()
  await ended
  // Gives `afterEach` a running service to close in place of the one that was closed here.
  await serve()
})

// The file has 10 bytes, 0 to 9. `-2` means the last two: 10 - 2 = 8, up to 9. `5-99` is cut to 9.
// `10-` begins behind the last byte, where 10 > 9 makes it 416. Two ranges at once don't fit the
// pattern, so the whole file comes with 200.
test.each([
  [undefined, 200, 'abcdefghij', null],
  ['bytes=2-4', 206, 'cde', 'bytes 2-4/10'],
  ['bytes=7-', 206, 'hij', 'bytes 7-9/10'],
  ['bytes=-2', 206, 'ij', 'bytes 8-9/10'],
  ['bytes=5-99', 206, 'fghij', 'bytes 5-9/10'],
  ['bytes=10-', 416, '', 'bytes */10'],
  ['bytes=0-1,4-5', 200, 'abcdefghij', null],
])('a player that asks for %s gets %i', async (range, status, body, contentRange) => {
  const answer = await fetch(await linkOf('a.txt', 'text/plain', 'abcdefghij'), {
    headers: range ? { range } : {},
  })
  expect([answer.status, await answer.text()]).toEqual([status, body])
  expect(answer.headers.get('content-range')).toBe(contentRange)
})

// Covers a file of nothing, one with padding in its base64 and a large one. What the crew passes
// on has to stay under 200 bytes even for 200,000, whose base64 has 266,668 letters, so the
// content can't have been in it.
test.each([0, 1, 200_000])(
  'a file of %i bytes that somebody opens joins its answer only as that leaves',
  async size => {
    const crew = crewOfOne(company.office)
    const asked = vi.spyOn(crew, 'ask')
    await service.close()
    await serve(crew)
    const content = 'a'.repeat(size)
    // These letters take more bytes than characters, which would show if a length were counted in
    // the wrong unit.
    const name = 'রশিদ.txt'
    const [, id] = /\.(\w+)\?/.exec(await linkOf(name, 'text/plain', content)) ?? []
    const body = JSON.stringify({ t: company.as('ayesha').t, fn: 'test.open', args: [id] })
    // The content has to join a packed answer as well as a plain one, and both must read as the
    // same JSON.
    for (const encoding of ['gzip', 'identity']) {
      const headers = { 'accept-encoding': encoding }
      const answer = await fetch(`${origin}/api`, { method: 'POST', headers, body })
      const b64 = Buffer.from(content).toString('base64')
      expect(await answer.json()).toEqual({ ok: true, data: { name, mime: 'text/plain', b64 } })
      // The spy recorded the promise that `ask` returned, so the result of the latest call is
      // awaited once more here.
      const passed = (await asked.mock.results.at(-1)?.value) as { answer: Buffer } | undefined
      expect(passed?.answer.length).toBeLessThan(200)
    }
  },
)

// Kinds that a browser could run as a page of this origin are offered as downloads and get a
// sandbox policy besides. Text and PDF may show in the browser and carry no such policy.
test.each([
  ['text/plain', 'hello', 'inline'],
  ['application/pdf', '%PDF-1.7\n', 'inline'],
  ['text/html', '<script>alert(1)</script>', 'attachment'],
  ['image/svg+xml', '<svg onload="alert(1)"/>', 'attachment'],
  ['application/json', '{}', 'attachment'],
])('a file sent as %s never runs here', async (mime, content, shown) => {
  const { headers } = await fetch(await linkOf('Ayesha’s (1).txt', mime, content), { method: 'HEAD' })
  // The name travels percent-encoded as UTF-8. The parentheses have to be encoded too, which
  // `encodeURIComponent` alone would leave as they are.
  expect(headers.get('content-disposition')).toBe(`${shown}; filename*=UTF-8''Ayesha%E2%80%99s%20%281%29.txt`)
  expect(headers.get('x-content-type-options')).toBe('nosniff')
  expect(headers.get('content-security-policy')).toBe(
    shown === 'inline' ? null : "sandbox; default-src 'none'",
  )
})

test('a picture comes smaller when asked; an identity paper stays in no cache', async () => {
  const picture = await sharp({ create: { width: 1200, height: 600, channels: 3, background: 'red' } })
    .png()
    .toBuffer()
  const link = await linkOf('a.png', 'image/png', picture)
  // 480 and 960 are widths that the service draws. 7 is not, so the picture comes in its own width
  // of 1200 and nobody can have any number of sizes made.
  for (const [width, expected] of [
    ['480', 480],
    ['960', 960],
    ['7', 1200],
  ] as const) {
    const answer = await fetch(`${link}&w=${width}`)
    expect((await sharp(await answer.arrayBuffer()).metadata()).width).toBe(expected)
  }
  // The first 60 bytes of a PNG can't be drawn smaller. The stored bytes are then sent as they
  // are, with their own type, and the request doesn't fail.
  const damaged = await fetch(`${await linkOf('b.png', 'image/png', picture.subarray(0, 60))}&w=480`)
  expect([damaged.status, damaged.headers.get('content-type')]).toEqual([200, 'image/png'])

  const paper = await fetch(await linkOf('nid.png', 'image/png', picture, 'identity'))
  expect(paper.headers.get('cache-control')).toBe('private, no-store')
})

test('a smaller picture is made once for all who ask', async () => {
  const picture = await sharp({ create: { width: 700, height: 700, channels: 3, background: 'red' } })
    .png()
    .toBuffer()
  // Set on the prototype, because each drawing is a new `sharp` object; the count covers them all.
  const drawn = vi.spyOn(sharp.prototype, 'webp')
  const link = await linkOf('face.png', 'image/png', picture)
  // The five requests are sent together, so they may meet a picture that is still being drawn.
  // They have to share that work too, not just its finished result.
  const answers = await Promise.all(Array.from({ length: 5 }, () => fetch(`${link}&w=480`)))
  expect(answers.map(({ headers }) => headers.get('content-type'))).toEqual(Array(5).fill('image/webp'))
  expect(drawn).toHaveBeenCalledTimes(1)
})

// An unknown page address gets the shell with 200, but a missing asset or file link gets 404 and a
// sentence, as HTML in place of a script would only confuse a page. Paths that climb upwards,
// plain or encoded, must end at one of these answers and not at a file outside the client's
// folder.
test.each([
  ['/', 200, 'the page shell'],
  ['/me', 200, 'the careers site'],
  ['/careers/meghna.ltd?%', 404, 'the careers site'],
  ['/meghna', 200, 'the page shell'],
  ['/assets/app-1.js', 200, 'the app'],
  ['/assets/app-0.js', 404, 'Load the page again'],
  ['/f/1.abc?e=1&s=x', 404, 'This link has ended'],
  ['/f/%E0%A4%A', 404, 'This link has ended'],
  ['/../../etc/passwd', 200, 'the page shell'],
  ['/%2e%2e%2f%2e%2e%2fetc/passwd', 200, 'the page shell'],
  ['/assets/..%2f..%2fetc%2fpasswd', 404, 'Load the page again'],
  ['http://x/../../../../../../etc/hosts', 200, 'the page shell'],
  ['//', 200, 'the page shell'],
  ['/%?%#', 200, 'the page shell'],
  ['/assets', 200, 'the page shell'],
  [`/${'a'.repeat(9000)}`, 200, 'the page shell'],
])('GET %s answers %i', async (path, status, content) => {
  const answer = await raw(`GET ${path} HTTP/1.1\r\nhost: x\r\nconnection: close\r\n\r\n`)
  expect(answer).toMatch(new RegExp(`^HTTP/1.1 ${status} `))
  expect(answer).toContain(content)
})

/** As typed: a browser and `fetch` would tidy the address first. */
function raw(request: string) {
  // Reads until the other side closes, so a request sent this way must ask for `connection:
  // close`, or the text would not end while the server keeps the connection.
  const socket = connect((service.server.address() as AddressInfo).port)
  socket.write(request)
  return textOf(socket)
}

test('a newer build takes the place of the one that is served', async () => {
  writeFileSync(join(client, 'assets/late-1.js'), 'a page nobody opened yet')
  expect(await textAt('/')).toBe('the page shell')
  expect(await textAt('/assets/app-1.js')).toBe('the app')

  rmSync(join(client, 'assets'), { recursive: true })
  expect(await textAt('/')).toBe('the page shell')
  // Nobody asked for this part while its file was there, so it is gone. `app-1.js` was asked for
  // above, and is still answered at the end although its file went at the same moment.
  expect((await fetch(`${origin}/assets/late-1.js`)).status).toBe(404)
  mkdirSync(join(client, 'assets'))
  writeFileSync(join(client, 'assets/app-2.js'), 'the newer app')
  writeFileSync(join(client, 'index.html'), 'the newer page shell')
  expect(await textAt('/')).toBe('the newer page shell')
  expect(await textAt('/assets/app-2.js')).toBe('the newer app')
  expect(await textAt('/assets/app-1.js')).toBe('the app')
})

test('a page that is open over an update and a restart finds the parts of its build for a week', async () => {
  const { data } = company.office.settings
  await keepParts(client, data)
  // Plays the next build: the old name disappears from the client's folder and a new one comes.
  // The restart after it matters, since the new service has not served `app-1.js` before and must
  // find it among the kept parts.
  renameSync(join(client, 'assets/app-1.js'), join(client, 'assets/app-2.js'))
  await service.close()
  await serve()
  await keepParts(client, data)
  expect(await textAt('/assets/app-1.js')).toBe('the app')
  // Eight days, one more than the week. Both copies are made that old, yet `app-2.js` is still
  // answered below, because it belongs to the present build.
  const longAgo = new Date(Date.now() - 8 * 86_400_000)
  for (const part of ['app-1.js', 'app-2.js']) utimesSync(join(formerParts(data), part), longAgo, longAgo)
  await service.close()
  await serve()
  writeFileSync(join(data, 'client-parts.json'), '')
  await keepParts(client, data)
  expect((await fetch(`${origin}/assets/app-1.js`)).status).toBe(404)
  expect(await textAt('/assets/app-2.js')).toBe('the app')
})

const textAt = async (path: string) => (await fetch(origin + path)).text()

test('a missing build is said plainly', async () => {
  await service.close()
  rmSync(client, { recursive: true })
  // The folder is there but empty, as before a first build. The service must still start and name
  // the command that is needed.
  mkdirSync(client)
  await serve()
  const answer = await fetch(origin)
  expect([answer.status, await answer.text()]).toEqual([503, expect.stringContaining('npm run build')])
})

test('a phone app older than the release asks for can do nothing but update', async () => {
  const from = (build: string) => ({ headers: { 'x-vkx-app': build } })
  const call = (path: string, build: string) =>
    fetch(origin + path, { method: 'POST', body: '{"t":"","fn":"versions","args":[]}', ...from(build) })
  // Without a release there is nothing to update to, so even build 1 may call.
  expect((await fetch(`${origin}/app/android.json`)).status).toBe(404)
  expect((await fetch(`${origin}/app/vexokx-android.apk`)).status).toBe(404)
  expect((await call('/api', 'android/1')).status).toBe(200)

  mkdirSync(join(data, 'app'))
  writeFileSync(join(data, 'app/vexokx-android.apk'), 'the app')
  // The oldest build still let in is 122, so 121 has to update and 122 itself does not. A request
  // that names no build is not held to it. The size of 7 in the answer is the length of the file's
  // text, `the app`.
  const release = { versionCode: 125, versionName: '1.25', minVersionCode: 122 }
  writeFileSync(join(data, 'app/android.json'), JSON.stringify(release))
  expect(await (await fetch(`${origin}/app/android.json`)).json()).toEqual({ ...release, size: 7 })
  for (const [build, update] of [
    ['android/121', true],
    ['android/122', false],
    ['', false],
  ] as const) {
    expect(await (await fetch(`${origin}/app/gate`, from(build))).json()).toEqual({ update })
    for (const path of ['/api', '/live/stream']) {
      const answer = await call(path, build)
      // Compares just whether the status is 426. These calls carry no session and may be refused
      // for that, which is not the question here.
      expect(answer.status === 426).toBe(update)
      if (update) expect(await answer.json()).toMatchObject({ ok: false, code: 'update', update: release })
    }
  }
  // Asks for 999 while the newest build on offer is 125. Build 125 must still get in, or no phone
  // could ever satisfy the release.
  writeFileSync(join(data, 'app/android.json'), JSON.stringify({ ...release, minVersionCode: 999 }))
  expect(await (await fetch(`${origin}/app/gate`, from('android/125'))).json()).toEqual({ update: false })

  // the app holds itself to it as well, so an operator's word must reach it
  overrideGate(data, { android: 120 })
  // The file still says 999; the answer has to carry the 120 of the override in its place.
  expect(await (await fetch(`${origin}/app/android.json`)).json()).toMatchObject({ minVersionCode: 120 })
})

test('the phone app’s pages may call from where they live, others’ may not', async () => {
  const ask = async (from: string) => {
    const answer = await fetch(`${origin}/api`, { method: 'OPTIONS', headers: { origin: from } })
    return [
      answer.headers.get('access-control-allow-origin'),
      answer.headers.get('access-control-allow-headers'),
    ]
  }
  expect(await ask('https://localhost')).toEqual(['https://localhost', 'content-type, x-vkx-app'])
  // Without this header a browser doesn't let a page of another origin read the answer.
  expect((await ask('https://elsewhere.test'))[0]).toBeNull()
})

test('the assistant explains a chart to who is signed in, as a stream', async () => {
  const ask = (body: object) =>
    fetch(`${origin}/vexo/explain`, {
      method: 'POST',
      body: JSON.stringify({ title: 'Leads', text: '', ...body }),
    })
  const { t } = company.as('ayesha')
  const answer = await ask({ t, cols: ['Source', 'Leads'], rows: [['Website', 3]] })
  expect(answer.headers.get('content-type')).toBe('text/event-stream')
  expect(await answer.text()).toBe('data: {"t":"text","d":"**Website**: 3.\\n"}\n\n')

  // A refusal comes before the stream has begun, so it can still be plain JSON with status 400. A
  // chart whose columns are a text, or are left out, is refused in the same way as a missing
  // session, under another code.
  for (const [body, code] of [
    [{ t: '', cols: [], rows: [] }, 'auth'],
    [{ t, cols: 'Source' }, 'error'],
    [{ t }, 'error'],
  ] as const) {
    const refused = await ask(body)
    expect([refused.status, await refused.json()]).toEqual([
      400,
      expect.objectContaining({ ok: false, code }),
    ])
  }
})

test('one session is answered only so much at once, and none waits for calls that were given up', async () => {
  // The `resolve` is brought outside, so that one `open()` later ends the waiting of all calls
  // together.
  let open = () => {}
  const opened = new Promise<void>(resolve => {
    open = resolve
  })
  const answering = vi.fn(() => opened)
  goOn = answering
  const ask = async (t: string, signal?: AbortSignal) => {
    const body = JSON.stringify({ t, fn: 'test.wait', args: [] })
    const answer = await fetch(`${origin}/api`, { method: 'POST', body, ...(signal && { signal }) })
    return answer.json()
  }
  company.add({ name: 'Farhana Akter', role: 'admin' })
  const [t, other] = [company.as('ayesha').t, company.as('farhana').t]
  const leaving = new AbortController()
  const left = Array.from({ length: 20 }, () => ask(t, leaving.signal).catch(() => 'left'))
  // Of twenty calls of one session twelve are at work and eight wait for a place.
  await vi.waitFor(() => expect(answering).toHaveBeenCalledTimes(12))
  const others = [...Array.from({ length: 20 }, () => ask(t)), ask(other)]
  // The thirteenth belongs to the other session, which has places of its own. The twenty new calls
  // of the first one stay behind its twelve.
  await vi.waitFor(() => expect(answering).toHaveBeenCalledTimes(13))
  leaving.abort()
  await Promise.all(left)
  // Giving up frees no place by itself: the twelve are still being prepared until `open` is
  // called, so no further call may begin here. After that the twenty that stayed are answered,
  // without the abandoned ones holding them up.
  expect(answering).toHaveBeenCalledTimes(13)
  open()
  for (const answer of await Promise.all(others)) expect(answer).toEqual({ ok: true, data: 'done' })
})

test('a long answer flows as it is made, and ends when its reader goes or it has no end', async () => {
  const ask = async (until: number, signal?: AbortSignal) =>
    fetch(`${origin}/test/count`, {
      method: 'POST',
      body: JSON.stringify({ t: company.as('ayesha').t, until }),
      ...(signal && { signal }),
    })
  const heardOf = vi.fn()
  // Ends its wait only when the reader is gone, so the stream stays at its first number and
  // `heardOf` proves that the signal reached the method.
  goOn = gone => once(gone as AbortSignal, 'abort').then(heardOf)
  const leaving = new AbortController()
  const reader = (await ask(9, leaving.signal)).body?.getReader()
  expect(new TextDecoder().decode((await reader?.read())?.value)).toBe('data: {"n":1}\n\n')
  leaving.abort()
  await vi.waitFor(() => expect(heardOf).toHaveBeenCalled())

  goOn = async () => {}
  expect(await (await ask(2)).text()).toBe('data: {"n":1}\n\ndata: {"n":2}\n\n')
  vi.spyOn(console, 'error').mockReturnValue()
  // With nothing to wait for, a billion numbers would run on and on. The service breaks off, and
  // the reader gets an error, not a shorter answer that looks complete.
  await expect(ask(1e9).then(answer => answer.text())).rejects.toThrow()
})

test('three long answers of one session are made at once, the next when one has ended, and none for who left', async () => {
  const { t } = company.as('ayesha')
  const ends: (() => void)[] = []
  goOn = () => new Promise<void>(resolve => ends.push(resolve))
  const ask = async (signal?: AbortSignal) => {
    const body = JSON.stringify({ t, until: 1 })
    return (await fetch(`${origin}/test/count`, { method: 'POST', body, ...(signal && { signal }) })).text()
  }
  const first = [ask(), ask(), ask()]
  // Three answers are open, each holding its place until its entry in `ends` is called.
  await vi.waitFor(() => expect(ends).toHaveLength(3))
  const leaving = new AbortController()
  const left = ask(leaving.signal).catch(() => 'left')
  const last = ask()
  // Nothing can be waited for when the point is that nothing happens, so a tenth of a second gives
  // the two further requests time to arrive.
  const moment = () => new Promise(resolve => setTimeout(resolve, 100))
  await moment()
  leaving.abort()
  expect(await left).toBe('left')
  await moment()
  expect(ends).toHaveLength(3)
  ends[0]?.()
  // The place that came free goes to `last`, although `left` had asked before it: whoever hung up
  // must not be served, nor block those behind.
  await vi.waitFor(() => expect(ends).toHaveLength(4))
  // The first entry is called a second time here, which does nothing to a promise that is already
  // resolved.
  for (const end of ends) end()
  expect(await Promise.all([...first, last])).toEqual(Array(4).fill('data: {"n":1}\n\n'))
})

test('an answer in parts changes things on its way only with the rights of whoever asked', async () => {
  const person = company.add({ name: 'Rafi Islam', role: 'member' }).id
  const lipi = company.add({ name: 'Lipi Akter', role: 'member' }).id
  // Without `as` the key drops out of the JSON. With it, somebody who may rename asks in the place
  // of a member who may not, and the lesser rights must hold for the rename on the way too.
  const ask = async (who: string, as?: string) => {
    const body = JSON.stringify({ t: company.as(who).t, as, person })
    return (await fetch(`${origin}/test/rename`, { method: 'POST', body })).text()
  }
  expect(await ask('lipi')).toBe('data: {"code":"forbidden"}\n\n')
  expect(await ask('ayesha', lipi)).toBe('data: {"code":"forbidden"}\n\n')
  expect(await ask('ayesha')).toBe('data: {"name":"Rafi Khan"}\n\n')
})

test('what writes only to take it back does so where its company saves', async () => {
  const crew = crewOfOne(company.office)
  const asked = vi.spyOn(crew, 'ask')
  await serve(crew)
  const args = [JSON.stringify({ kind: 'tranche', party: 'ayesha', total_p: 100 })]
  const body = JSON.stringify({ t: company.as('ayesha').t, fn: 'acc.sort.preview', args })
  const answer = await fetch(`${origin}/api`, { method: 'POST', body })
  expect(await answer.json()).toMatchObject({ ok: true, data: { entries: [] } })
  // The preview keeps nothing, yet its order says `changes` and not `reads`: it writes for a
  // moment, which has to happen where the company's other changes are made.
  const where = { changes: company.number, much: false, behind: false }
  expect(asked).toHaveBeenLastCalledWith('answerCall', expect.anything(), where, expect.anything())
})

test('a change is answered where nobody saves, and made once however often it is sent', async () => {
  const crew = crewOfOne(company.office)
  const asked = vi.spyOn(crew, 'ask')
  await serve(crew)
  const { t } = company.as('ayesha')
  // `idem` names the change, not the request: the same word sent twice means one change, another
  // word means a new one, even with equal arguments.
  const send = (most: number, idem: string) =>
    fetch(`${origin}/api`, {
      method: 'POST',
      body: JSON.stringify({ t, fn: 'test.count', args: [most], idem }),
    }).then(response => response.json())
  const answer = { ok: true, data: { count: 1, all: 'Ayesha Rahman' } }
  expect([await send(1, 'first'), await send(1, 'first')]).toEqual([answer, answer])
  expect(await send(1, 'second')).toMatchObject({ ok: false, error: 'That is enough.' })
  // Three sendings, two savings: `first` once, and `second`, which the counter refuses only when
  // it is run.
  const changed = asked.mock.calls
    .filter(([name]) => name === 'savePrepared')
    .map(([, , where]) => where?.changes)
  // the second sending of the first one saves nothing
  expect(changed).toEqual([company.number, company.number])
})

test('an answer that is written while it is read waits for its reader, and is known when it breaks off', async () => {
  const { t } = company.as('ayesha')
  const ask = (megabytes: number, signal?: AbortSignal) =>
    fetch(`${origin}/api`, {
      method: 'POST',
      body: JSON.stringify({ t, fn: 'test.write', args: [megabytes] }),
      ...(signal && { signal }),
    })
  const { data, ok } = await (await ask(3)).json()
  expect([ok, data[0].length]).toEqual([true, 3_000_000])

  const leaving = new AbortController()
  // Asks for a thousand megabytes and reads none of them. Once the buffers on the way are full,
  // the service must stop taking pieces, so after half a second far fewer than 100 may have been
  // written.
  const unread = await ask(1000, leaving.signal)
  await new Promise(resolve => setTimeout(resolve, 500))
  expect(written).toBeLessThan(100)
  // The answer of three megabytes already called `closed` at its end; cleared here, it can only
  // tell of the one that is being left.
  closed.mockClear()
  leaving.abort()
  await vi.waitFor(() => expect(closed).toHaveBeenCalled(), 10_000)
  await expect(unread.text()).rejects.toThrow()

  vi.spyOn(console, 'error').mockReturnValue()
  // The answer began well before the disk broke, so no refusal can be sent any more. A broken
  // connection is what tells the reader that it is incomplete.
  await expect(ask(-1).then(answer => answer.text())).rejects.toThrow()
})

test('calls with an invented session are no work of the company that they name', async () => {
  const crew = crewOfOne(company.office)
  const asked = vi.fn(crew.ask)
  await service.close()
  await serve({ ...crew, ask: asked as typeof crew.ask })
  // Keeps the company's number before the dot and replaces the rest, so the session names a real
  // company without belonging to it.
  const t = company.as('ayesha').t.replace(/\..*/, '.invented')
  const send = (path: string, body: object) =>
    fetch(origin + path, { method: 'POST', body: JSON.stringify({ ...body, t }) }).then(answer =>
      answer.text(),
    )
  for (const fn of ['versions', 'people.rename', 'export.pdf'])
    expect(await send('/api', { fn, args: [] })).toContain('Please sign in')
  for (const path of ['/test/count', '/live/stream']) expect(await send(path, {})).toContain('Please sign in')
  expect(asked).toHaveBeenCalledTimes(5)
  // A text in `reads` means that the work was not put down to the company, whose number would be a
  // number. A filled `changes` would fail here as well.
  for (const [, , where] of asked.mock.calls) expect(where).toEqual({ reads: expect.any(String) })
})

test('what names a company or its careers site is the work of whoever asks, until that is known to be there', async () => {
  const crew = crewOfOne(company.office)
  const asked = vi.spyOn(crew, 'ask')
  await service.close()
  await serve(crew)
  const site = publicId(company.number)
  // Asks for the page and then for its data, and returns under whose name each was done.
  // `splice(0)` also empties the spy's list, so the next round starts from nothing.
  const askFor = async (site: string) => {
    await fetch(`${origin}/careers/${site}`)
    const body = JSON.stringify({ t: '', fn: 'cand.careers', args: [site] })
    await fetch(`${origin}/api`, { method: 'POST', body })
    return asked.mock.calls.splice(0).map(([, , where]) => where?.reads)
  }
  await fetch(`${origin}/f/${company.number}.invented?e=1&s=1`)
  const [address] = asked.mock.calls.splice(0).map(([, , where]) => where?.reads)
  expect(address).toMatch(/^[\d.:a-f]+$/)
  expect(await askFor('invented')).toEqual([address, address])
  // Well formed, but no company has this number, so it must fare like an invented one.
  expect(await askFor(publicId(999))).toEqual([address, address])
  // The page is still counted for the visitor's address. By then the site is known to exist, so
  // the call after it counts for the visitors of that company, and in the next round both do.
  expect(await askFor(site)).toEqual([address, `visitors of ${company.number}`])
  expect(await askFor(site)).toEqual(Array(2).fill(`visitors of ${company.number}`))
})

test('a paper that is drawn for strangers keeps nobody from the short reads of pages', async () => {
  const crew = crewOfOne(company.office)
  const asked = vi.spyOn(crew, 'ask')
  await service.close()
  await serve(crew)
  for (const fn of ['cert.check', 'cert.check.pdf'])
    await fetch(`${origin}/api`, { method: 'POST', body: JSON.stringify({ t: '', fn, args: ['1-none'] }) })
  // Checking a paper is short and drawing it as PDF is long. The mark keeps the two apart, so that
  // drawing can't take the place of quick reads.
  expect(asked.mock.calls.map(([, , where]) => where?.long)).toEqual([false, true])
})

test('a live stream ends with its session, and counts no longer than its page, also while it opens', async () => {
  const crew = crewOfOne(company.office)
  let meanwhile = async () => {}
  await service.close()
  await serve({
    ...crew,
    // Runs `meanwhile` after the stream was opened but before the service hears of it. `finally`
    // waits for that promise and then passes the original result on, so something can happen
    // exactly in between.
    ask: (name, ...order) =>
      crew.ask(name, ...order).finally(() => (name === 'openStream' ? meanwhile() : undefined)),
  })
  const { t } = company.as('ayesha')
  const open = (signal?: AbortSignal) =>
    fetch(`${origin}/live/stream`, { method: 'POST', body: JSON.stringify({ t }), ...(signal && { signal }) })
  const heard = (await open()).text()

  // Twenty-five pages hang up while their stream opens. If these went on counting, the first
  // stream, which is still open, could be ended as one too many, with `full` in its text.
  for (let count = 0; count < 25; count++) {
    const hangUp = new AbortController()
    meanwhile = async () => {
      hangUp.abort()
      // Gives the service time to notice the closed connection before the opened stream is handed
      // to it.
      await new Promise(resolve => setTimeout(resolve, 20))
    }
    await open(hangUp.signal).catch(() => {})
  }
  // Signs out while the stream opens. It has to end by itself, or reading its text below would not
  // finish.
  meanwhile = async () => {
    await company.with({ t }).rpc('auth.out')
  }
  expect(await (await open()).text()).not.toContain('"t":"v"')
  await service.close()
  expect(await heard).not.toContain('full')
  await serve()
})

test('a fault in the app is counted for each person, without what is private in it', async () => {
  const { t } = company.as('ayesha')
  const tell = (report: object) =>
    fetch(`${origin}/api/client-errors`, {
      method: 'POST',
      body: JSON.stringify({ kind: 'error', ...report }),
    })
  // Holds the three things that may not be stored: a mail address, a phone number and a session.
  const msg = `TypeError: rahim@meghna.test (+880 1712-345678) can’t use ${t}`
  for (const report of [{ t, msg }, { t, msg }, { msg }, { t: 'x', msg: 'y'.repeat(9000), stack: 7 }])
    expect((await tell(report)).status).toBe(204)

  const { db } = company.office.accounts
  const rows = db.all<{ msg: string; stack: string; company: number; count: number }>(
    'SELECT * FROM client_error',
  )
  // Two equal reports of one session share a row with count 2. Without a valid session a report
  // goes to company 0. The long message is cut to 500 letters, and a stack that is no text is left
  // out.
  expect(rows).toMatchObject([
    { company: company.number, count: 2, msg: 'TypeError: (email) ((number)) can’t use 1.(key)' },
    { company: 0, person: '', count: 1 },
    { company: 0, msg: 'y'.repeat(500), stack: '' },
  ])
  expect(JSON.stringify(rows)).not.toContain(t.slice(2))

  // Seventy different faults must not fill the table, which stays below 65 rows with the three
  // from above among them.
  for (let more = 0; more < 70; more++) await tell({ msg: `fault ${more}` })
  expect(db.all('SELECT 1 FROM client_error').length).toBeLessThan(65)
  // After 31 days the next report clears away what is older, so it stands alone.
  company.clock.now = new Date(company.clock.now.getTime() + 31 * 86_400_000)
  await tell({ msg })
  expect(db.all('SELECT 1 FROM client_error')).toHaveLength(1)
})

test('who works on a record is told to those who may open it, and to nobody else', async () => {
  company.add({ name: 'Farhana Akter', role: 'admin' })
  const rafi = company.add({ name: 'Rafi Islam', role: 'member' })
  const meet = async (who: string) => {
    const call = { t: company.as(who).t, fn: 'presence.get', args: [`offboard:${rafi.id}`] }
    const { data } = await (
      await fetch(`${origin}/api`, { method: 'POST', body: JSON.stringify(call) })
    ).json()
    return data?.people.map(({ name }: { name: string }) => name)
  }
  // The order counts, as the calls are awaited one after another and asking is what makes somebody
  // present. The first sees nobody; the second may not open the record and gets no data; the third
  // sees the first, and not the one who was refused.
  expect([await meet('ayesha'), await meet('rafi'), await meet('farhana')]).toEqual([
    [],
    undefined,
    ['Ayesha Rahman'],
  ])
})

test('many changes at once send each mail once', async () => {
  const { t } = company.as('ayesha')
  const addresses = Array.from({ length: 8 }, (_, place) => `new${place}@meghna.test`)
  const invite = (email: string) =>
    fetch(`${origin}/api`, {
      method: 'POST',
      body: JSON.stringify({ t, fn: 'people.invite', args: [{ name: 'Rafi Islam', email, fn: 'Sales' }] }),
    })
  await Promise.all(addresses.map(invite))
  const { db } = company.inside(call => call.company)
  // No mail job left means that every sending is over. Counted earlier, a mail that goes out twice
  // could be overlooked.
  await vi.waitFor(() => expect(db.all("SELECT 1 FROM job WHERE name = 'mail'")).toEqual([]), 5000)
  expect(addresses.map(address => company.mailsTo(address).length)).toEqual(addresses.map(() => 1))
})

test('a mail that could not be noted as sent waits until it can', async () => {
  const { db } = company.inside(call => call.company)
  const to = 'rafi@meghna.test'
  company.inside(call => mail(call, { to, subject: 'Hello', lines: [] }))
  // SQLite now refuses to write. A mail sent in this state could not be marked as sent and would
  // go out again, so it must not go out at all.
  db.script('PRAGMA query_only = ON')
  service.alarm.set(company.number, company.clock.now.toISOString())
  await service.alarm.ring()
  expect(company.mailsTo(to)).toEqual([])
  db.script('PRAGMA query_only = OFF')
  // A minute later the mail is due for another try, and the database can be written again.
  company.clock.now = new Date(company.clock.now.getTime() + 60_000)
  await service.alarm.ring()
  await vi.waitFor(() => expect(company.mailsTo(to)).toHaveLength(1))
})

// `{"toString":1}` throws when it is made into a text, and ten thousand nested lists can exhaust a
// recursive check. Both must end in a refusal with a code, not in the sentence for a fault of the
// service.
test.each([
  ['/api', '[]'],
  ['/api', '{"fn":"legacy","args":[{"toString":1}]}'],
  ['/api', '{"fn":"join.load","args":[{"toString":1}]}'],
  ['/api', `{"fn":"people.dir","args":${'['.repeat(10_000)}${']'.repeat(10_000)}}`],
  ['/api/client-errors', '[]'],
  ['/live/stream', '{"t":{"toString":1}}'],
  ['/vexo/explain', '{"t":{"toString":1}}'],
])('%s refuses %.40s in a plain sentence', async (path, body) => {
  const { code, error } = await (await fetch(origin + path, { method: 'POST', body })).json()
  expect(error).not.toContain('on our side')
  expect(code).toBeTruthy()
})

test('a long answer travels packed to who can open it', async () => {
  for (let n = 0; n < 40; n++)
    company.add({ name: `Colleague ${n}`, role: 'member', email: `colleague${n}@meghna.test` })
  const body = JSON.stringify({ t: company.as('ayesha').t, fn: 'people.dir', args: [] })
  const ask = (encoding: string) =>
    fetch(`${origin}/api`, { method: 'POST', body, headers: { 'accept-encoding': encoding } })
  const [packed, plain] = [await ask('gzip, br'), await ask('identity')]
  expect([packed, plain].map(({ headers }) => headers.get('content-encoding'))).toEqual(['gzip', null])
  const [length, whole] = [packed, plain].map(({ headers }) => Number(headers.get('content-length')))
  expect(length).toBeLessThan((whole as number) / 4)
  // `fetch` unpacks by itself, so equal JSON shows that packing changed the way and not the
  // content.
  expect(await packed.json()).toEqual(await plain.json())
})

test('a large body comes in only from who has a session or a private link, and the others hear why', async () => {
  const key = company.inside(call => makePrivateKey(call, 'join', 'somebody', { hours: 1 }))
  const { t } = company.as('ayesha')
  const large = 'A'.repeat(200_000)
  goOn = async () => {}
  const send = async (path: string, body: object) =>
    (await fetch(origin + path, { method: 'POST', body: JSON.stringify(body) })).text()
  const upload = (key: string) => ({
    t: '',
    fn: 'join.upload',
    args: [key, 'photo', 'me.png', large, 'image/png'],
  })
  // The sentence tells how far each body got. `no such person` and the one about the kind of file
  // come from methods that received it; `Please sign in`, `expired` and `too large` stop it
  // before. The list of 300,000 small values is refused for its many pieces, even with a session.
  for (const [path, body, answer] of [
    ['/api', upload(key), "This kind of file can't be used here"],
    ['/api', upload(`${key}x`), 'expired'],
    ['/api', { t, fn: 'people.rename', args: ['nobody', large] }, 'no such person'],
    ['/api', { t: '', fn: 'people.rename', args: ['nobody', 'A'.repeat(20_000_000)] }, 'Please sign in'],
    ['/api', { t: '', fn: 'cand.careers', args: ['meghna-knit', large] }, 'too large'],
    ['/api', { t, fn: 'people.rename', args: ['nobody', 'A', Array(300_000).fill(1)] }, 'in smaller pieces'],
    ['/test/count', { until: 1, large, t }, 'data: {"n":1}'],
    ['/test/count', { until: 1, large, t: '' }, 'Please sign in'],
    ['/api/client-errors', { msg: large }, 'too large'],
  ] as const)
    expect(await send(path, body)).toContain(answer)
})

test.each(['call', 'private link', 'hook', 'question', 'app'] as const)(
  'a company has only so much waiting here, whichever way it came: %s',
  async way => {
    const person = company.add({ name: 'Farhana Akter', role: 'admin' }).id
    const { t } = company.as('farhana')
    const [key, app] = company.inside(call => [
      makePrivateKey(call, 'call-results', 'agent', { hours: 1 }),
      makePrivateKey(call, APP_KEY, 'app', { hours: 1, data: { person } }),
    ])
    const large = 'A'.repeat(1_000_000)
    // Each way brings a large body to a method that waits in `goOn`, so its room stays taken until
    // the test lets it end. The hook and the app send the latter half of the text.
    const [path, body, headers = {}] = {
      call: ['/api', { t, fn: 'test.wait', args: [large] }],
      'private link': ['/api', { t: '', fn: 'test.link', args: [key, large] }],
      hook: [`/in/hooks/${key}`, large.slice(500_000)],
      question: ['/test/count', { t, until: 1, large }],
      app: ['/test/app', large.slice(500_000), { authorization: `Bearer ${app}` }],
    }[way] as [string, unknown, Record<string, string>?]
    const send = async () =>
      (await fetch(origin + path, { method: 'POST', body: JSON.stringify(body), headers })).text()
    const ends: (() => void)[] = []
    goOn = () => new Promise<void>(resolve => ends.push(resolve))

    const others = {} as IncomingMessage
    // Links and hooks are counted under a name of their own, apart from what the company's people
    // and apps send, so the filling has to go to the same account as the request.
    const isFromOutside = way === 'private link' || way === 'hook'
    hold(others, isFromOutside ? `outside ${company.number}` : company.number)
    // Fills the account so far that one of these bodies still fits and a second doesn't.
    holdMore(others, 766.5 * 1024 * 1024)
    const first = send()
    await vi.waitFor(() => expect(ends).toHaveLength(1))
    expect(await send()).toContain('Too much is coming')
    ends[0]?.()
    expect(await first).not.toContain('Too much')
    // The first one's room must be free again as soon as it is answered, or this one would be
    // refused like the second.
    const next = send()
    await vi.waitFor(() => expect(ends).toHaveLength(2))
    ends[1]?.()
    await next
    // What is held is kept for the whole process, not per service, so the filling would otherwise
    // still weigh on later tests.
    letGo(others)
  },
)

const FILE = 'GET /assets/app-1.js HTTP/1.1\r\nhost: x\r\n\r\n'
/**
 * Each letter travels in a chunk of its own: six bytes for one, 100,000 times over. The closing
 * chunk is left out, so the body doesn't come to an end.
 */
const CRUMBS = `HTTP/1.1\r\nhost: x\r\ntransfer-encoding: chunked\r\n\r\n${'1\r\nA\r\n'.repeat(100_000)}`

test.each([
  ['a call a moment before the last is answered', FILE.repeat(2), 2],
  ['calls without waiting for answers', FILE.repeat(500), 0],
  ['a call in crumbs', `POST /api ${CRUMBS}`, 0],
])('whoever would keep the thread busy is cut off: %s', async (_what, sent, answers) => {
  const socket = connect((service.server.address() as AddressInfo).port)
  let heard = ''
  socket.on('data', data => {
    heard += data
    // Two answers split the text into three parts. The test then hangs up itself, since these
    // requests leave the connection open.
    if (heard.split('the app').length === 3) socket.end()
  })
  // Being cut off can arrive as an error, which would end the test run if nobody listened for it.
  socket.on('error', () => {})
  socket.write(sent)
  await new Promise(resolve => socket.on('close', resolve))
  expect(heard.split('HTTP/1.1').length - 1).toBe(answers)
})
