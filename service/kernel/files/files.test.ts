/*
 * Follows files from being sent to being swept: taken in whole or in parts, checked, sealed in the
 * company's folder, counted against limits, kept by a record, opened by a link. Before each test a
 * new company opens with three small methods of its own, because `receiveFile` belongs in a
 * method's `prepare` and `keepFile` in its `run`. Tests that need no rpc go through `receive` and
 * `keep`, which take the same two steps. Time is the company's clock: `company.pass` moves it, and
 * what was put off, the sweep too, happens on the way. Where a limit is too large to reach by
 * sending, a test writes the counts into the database instead.
 */
import { readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import sharp, { type Sharp } from 'sharp'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { FileData, FileRef } from '../../../model/kernel/files'
import { openTestCompany, type TestCompany } from '../../testing'
import { file, id, text } from '../arguments'
import { change } from '../method'
import type { Module } from '../module'
import { followFileLink, linkTo } from './file-links'
import { dropFile, keepFile } from './keep-file'
import { noteLoose } from './loose-files'
import { openPicture } from './open-picture'
import { pictureSize } from './picture-size'
import { contentOf, MB, PICTURES, type ReceivedFile, receiveFile } from './receive-file'
import { sealOlderFiles } from './seal-older'
import { contentSource, fileKeyOf } from './sealed-content'
import { Files } from './stored-file'

const hand = change<[string, FileData], FileRef, ReceivedFile>({
  title: 'Hand in a paper',
  may: 'member',
  takes: [id('id'), file('file')],
  // Reading and storing content is asynchronous, so it happens here; `run` finds the result as
  // `call.prepared` and has just the record left to write.
  prepare: (call, [, file]) => receiveFile(call, file, { types: PICTURES }),
  run: (call, id) => linkTo(call, keepFile(call, call.prepared, { owner: `paper:${id}` })),
})
/**
 * Its `run` does nothing, so whatever the records grow by comes from saving the call itself. The
 * tests of a full company need that.
 */
const write = change<[string], void, undefined>({
  title: 'Write a paper',
  may: 'member',
  takes: [text('text', MB)],
  run: () => {},
})
/**
 * Answers with its arguments as `run` sees them, which shows what became of the content once
 * `prepare` had taken it in.
 */
const name = change<[string, FileData], string[], ReceivedFile>({
  title: 'Name a paper',
  may: 'member',
  takes: [text('title'), file('file')],
  prepare: (call, [, file]) => receiveFile(call, file),
  run: (_call, title, { b64 }) => [title, b64],
})
const papers: Module = {
  name: 'papers',
  methods: { 'papers.hand': hand, 'papers.write': write, 'papers.name': name },
}

let company: TestCompany
beforeEach(() => {
  company = openTestCompany({ more: [papers] })
})
afterEach(() => company.close())

const PNG = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
)
const sent = (content: Buffer | string, name = 'notes.txt', mime = 'text/plain'): FileData => ({
  name,
  mime,
  b64: Buffer.from(content).toString('base64'),
})

/**
 * Its way isn't "candidate", so `noteLoose` counts what it sends with that of people at work, not
 * of applicants.
 */
const sender = { way: 'link', purpose: 'join', subject: 'rafi', key: '' } as const
/**
 * The call is handed out and used after `inside` has returned. Tests ask for a new one each time,
 * so that `now` follows the clock.
 */
const inside = () => company.inside(call => Object.assign(call, { caller: sender }))
const receive = (file: FileData, limits = {}) => receiveFile(inside(), file, limits)
const open = (link: string) => followFileLink(company.office, { link, now: company.clock.now.getTime() })

/**
 * Receiving has to be awaited before `inside`, whose callback here does its work at once. An
 * `access` left out arrives as undefined, and `keepFile` then takes "record".
 */
async function keep(file: FileData, access?: 'identity' | 'record' | 'face') {
  const received = await receive(file)
  return company.inside(call => keepFile(call, received, { owner: 'note:1', access }))
}

test('a method takes a file in, and a resent call gets the same answer', async () => {
  const { rpc } = company.as('ayesha', { idem: 'k1' })
  const call = rpc as (...call: unknown[]) => Promise<unknown>
  const handIn = () => call('papers.hand', '7', sent(PNG, 'a/b.png'))
  const answer = await handIn()
  expect(answer).toMatchObject({ name: 'a b.png', mime: 'image/png', size: PNG.length })
  // Both calls carry the idem key "k1". The second gets the first one's answer, and the count
  // below shows that no second record was made.
  expect(await handIn()).toEqual(answer)
  expect(company.inside(call => call.records(Files).count({ owner: 'paper:7' }))).toBe(1)
})

test('whoever saves gets no long file again that was taken in, and whatever else was written as it stands', async () => {
  const rpc = company.as('ayesha').rpc as (fn: string, ...args: unknown[]) => Promise<unknown>
  const saved = (title: string, b64: string) =>
    rpc('papers.name', title, { name: 'a.txt', mime: 'text/plain', b64 })
  expect(await saved('', '')).toEqual(['', ''])
  // "Plan" is valid base64 and the title as well. Were short content noted in `taken`, the title
  // would be replaced along with it.
  expect(await saved('Plan', 'Plan')).toEqual(['Plan', 'Plan'])
  // 4000 letters are more than the 3000 of `LONG`, so `sentContent` adds them to `taken`, and
  // "taken in" stands in their place.
  expect(await saved('Plan', 'Plan'.repeat(1000))).toEqual(['Plan', 'taken in'])
})

test('a file sent in parts, some of them twice, arrives as it was', async () => {
  // The pattern repeats every 251 bytes, which doesn't divide the length of a part, so parts in
  // the wrong order would show.
  const content = Buffer.from(Array.from({ length: 500_000 }, (_, index) => (index * 7) % 251))
  const { rpc } = company.as('ayesha')
  let id = ''
  // 196,608 divides by three, so a full part is base64 without padding. The 500,000 bytes make two
  // full parts and one of 106,784.
  for (let start = 0; start < content.length; start += 196_608) {
    const part = { id, b64: content.subarray(start, start + 196_608).toString('base64') }
    // A repeat under the same id must not add its bytes again. The first part is sent once, since
    // without an id it would begin another upload.
    if (id) await rpc('files.part', part)
    id = (await rpc('files.part', part)).id
  }
  const file = await receive({ name: 'film.bin', mime: '', b64: `part:${id}` })
  expect(file.size).toBe(content.length)
  const path = join(inside().company.files, file.sha256)
  expect(readFileSync(path).includes(content.subarray(0, 200))).toBe(false)
  const { size, read } = await contentSource(path, fileKeyOf(inside().company.key))
  expect(size).toBe(content.length)
  // Both ends are included, hence the `end + 1` below: ten bytes from the start, a single one, and
  // a stretch from the middle to the very last byte.
  for (const [start, end] of [
    [0, 9],
    [17, 17],
    [163_845, 499_999],
  ] as const)
    expect(Buffer.concat(await read(start, end).toArray())).toEqual(content.subarray(start, end + 1))
  expect(content.equals(await contentOf(inside().company, file))).toBe(true)

  await company.pass({ days: 1 })
  await expect(receive({ name: 'film.bin', mime: '', b64: `part:${id}` })).rejects.toThrow(
    /Send the file again/,
  )
})

test('what an older build stored as it came is sealed, and opens as before', async () => {
  const file = await keep(sent('an identity card'))
  const { company: opened } = inside()
  const path = join(opened.files, file.sha256)
  writeFileSync(path, 'an identity card')
  // The second round meets a file that is sealed already and has to leave it readable; sealed
  // twice, it would no longer open as before.
  for (let start = 0; start < 2; start++) await sealOlderFiles(company.office, { company: 1 })
  expect(readFileSync(path, 'latin1')).not.toContain('identity')
  expect(String(await contentOf(opened, file))).toBe('an identity card')
})

test('what belongs to no record can only be so much for each person and day', async () => {
  const { rpc } = company.as('ayesha')
  // A person may have 500 MB loose, which is 524,288,000 bytes, so this row leaves 88,000. The
  // three bytes of "YWJj" count as 65,536 and still fit; the 180,000 bytes after them don't.
  company.inside(({ company: { db }, now }) =>
    db.run(
      "INSERT INTO loose_file SELECT 'earlier', id, 524200000, ? FROM rec_person WHERE email = 'ayesha@meghna.test'",
      now.toISOString(),
    ),
  )
  const send = (b64: string) => rpc('files.part', { id: '', b64 })
  expect(await send('YWJj')).toHaveProperty('id')
  await expect(send('YWJj'.repeat(60_000))).rejects.toMatchObject({ code: 'wait' })
  await company.pass({ days: 1 })
  expect(await send('YWJj'.repeat(60_000))).toHaveProperty('id')
})

test('whatever a few applicants send, others and people at work go on sending', async () => {
  // Calls `noteLoose` directly, so hundreds of megabytes are counted without being sent. 499 MB
  // stays just under what one person may have.
  const send = (applicant: string, size = 499 * MB) =>
    company.inside(call => {
      const candidate = { id: applicant, email: '', name: '', phone: '' }
      const caller = { way: 'candidate', candidate, from: { ip: '', device: '' } } as const
      // A spread copies only an object's own enumerable properties, so what `noteLoose` needs is
      // also given by name.
      noteLoose(
        { ...call, company: call.company, office: call.office, now: call.now, caller },
        applicant,
        size,
      )
    })
  for (let applicant = 0; applicant < 10; applicant++) send(`applicant${applicant}`)
  // Ten times 499 MB is 4990 of the 5000 that applicants share, so one more is refused. The 60 MB
  // below are under `LITTLE`, for which four times as much is shared, and pass.
  expect(() => send('one more')).toThrow('go on tomorrow')
  send('somebody with a recording', 60 * MB)
  expect(await company.as('ayesha').rpc('files.part', { id: '', b64: 'YWJj' })).toHaveProperty('id')

  await company.pass({ days: 1 })
  // Written after the day has passed, because a sweep sets this counter anew. 41 GB must lie
  // between the 0.8 of the room that applicants may fill and the whole of it, which is open to
  // people at work.
  inside().company.db.run(
    "INSERT OR REPLACE INTO counter (name, value) VALUES ('files:bytes', ?)",
    41 * 1024 * MB,
  )
  expect(() => send('another')).toThrow('are full')
  expect(await company.as('ayesha').rpc('files.part', { id: '', b64: 'YWJj' })).toHaveProperty('id')
})

test('what records keep has a limit for each person and day as well', async () => {
  const [scan, other] = [await keep(sent('scan')), await keep(sent('another'))]
  // Both files have records, so they count towards the tenfold limit of 5,242,880,000 bytes. Twice
  // 2.6 billion leaves room for a small file, twice 2.63 billion is over.
  const came = (size: number) =>
    company.inside(({ company: { db } }) =>
      db.run('UPDATE loose_file SET size = ? WHERE name IN (?, ?)', size, scan.sha256, other.sha256),
    )
  came(2_600_000_000)
  expect(await receive(sent('one'))).toHaveProperty('sha256')
  came(2_630_000_000)
  await expect(receive(sent('one more'))).rejects.toThrow('Go on tomorrow')
})

test('a company keeps as much as the operator gives it, and room comes from what is deleted', async () => {
  const { folder, db } = inside().company
  // else what was written so far comes into the file in the middle of this
  db.get('PRAGMA wal_checkpoint(TRUNCATE)')
  const records = statSync(join(folder, 'company.db')).size
  // The setting is in gigabytes. Beside the records there is room for 2 MB of files: two scans of
  // 0.95 MB fit, a third doesn't.
  company.office.settings.roomForCompany = (records + 2 * MB) / 1024 ** 3
  const scan = (content: string) => sent(Buffer.alloc(0.95 * MB, content))
  const first = await keep(scan('one'))
  await keep(scan('two'))
  await expect(receive(scan('three'))).rejects.toThrow('whoever runs VexoKX')
  // 240,000 letters are 180,000 bytes, more than the tenth of a megabyte that is left. Parts are
  // held to the room as whole files are.
  await expect(
    company.as('ayesha').rpc('files.part', { id: '', b64: scan('three').b64.slice(0, 240_000) }),
  ).rejects.toThrow('whoever runs VexoKX')

  // Now the files alone put the company over its room. A short call is still saved, a long one is
  // refused.
  company.office.settings.roomForCompany = records / 1024 ** 3
  const { rpc } = company.as('ayesha')
  const write = (length: number) =>
    (rpc as (...call: unknown[]) => Promise<unknown>)('papers.write', 'a'.repeat(length))
  await write(50_000)
  await expect(write(150_000)).rejects.toThrow('whoever runs VexoKX')

  company.office.settings.roomForCompany = (records + 2 * MB) / 1024 ** 3
  company.inside(call => dropFile(call, first.id))
  // Dropping takes away the record and its links, but the content still counts until a sweep has
  // removed it. Then one more scan fits, and not two.
  await company.pass({ days: 2 })
  expect(await receive(scan('three'))).toHaveProperty('sha256')
  await expect(receive(scan('four'))).rejects.toThrow('whoever runs VexoKX')
})

test('however small its calls are, a full company saves only so much in a day', async () => {
  const { rpc } = company.as('ayesha')
  const write = () => (rpc as (...call: unknown[]) => Promise<unknown>)('papers.write', 'a')
  const { settings } = company.office
  const { roomForCompany } = settings
  // Sets the day's count back by a gigabyte, which looks as if the records had grown by as much,
  // without writing it.
  const grow = () =>
    company.inside(({ company: { db } }) =>
      db.run("UPDATE counter SET value = value - ? WHERE name LIKE 'records on %'", 1024 * MB),
    )
  await write()
  grow()
  settings.roomForCompany = 0
  // what came in while there was room doesn't count
  await write()
  grow()
  await expect(write()).rejects.toThrow('Go on tomorrow')
  // Room given for a moment lets a call through but doesn't clear the day's count: as soon as it
  // is gone, the refusal is back.
  settings.roomForCompany = roomForCompany
  await write()
  settings.roomForCompany = 0
  await expect(write()).rejects.toThrow('Go on tomorrow')
  // After this the count begins anew, so a write passes, and it takes another gigabyte to be
  // refused.
  company.inside(({ company }) => company.bringUpToDate(1, [], {}))
  await write()
  grow()
  await expect(write()).rejects.toThrow('Go on tomorrow')
  await company.pass({ days: 1 })
  await write()
})

test('an upload counts with all that lies there, and an empty one counts as well', async () => {
  const { rpc } = company.as('ayesha')
  const send = async (id: string, length: number) =>
    (await rpc('files.part', { id, b64: Buffer.alloc(length).toString('base64') })).id
  const id = await send(await send('', 150_000), 150_000)
  // Sends three bytes to the beginning of the upload that has 300,000. Its row must stay at
  // 300,000, or sending over the start again would make room for more.
  await send(id.replace(/-.*/, '-0'), 3)
  await send('', 0)
  const { db } = inside().company
  // Two rows for four calls: an upload has one row, replaced with each part, and the empty one
  // counts as `LEAST`, a sixteenth of a megabyte.
  expect(db.all('SELECT size FROM loose_file ORDER BY size')).toEqual([{ size: 65_536 }, { size: 300_000 }])
})

test('once a record keeps a file, nothing stays of how it was sent', async () => {
  const { db, uploads } = inside().company
  const loose = () => db.all<{ name: string }>('SELECT name FROM loose_file').map(({ name }) => name)
  const { rpc } = company.as('ayesha')
  const { id } = await rpc('files.part', { id: '', b64: PNG.toString('base64') })
  const stored = await keep({ name: 'me.png', mime: 'image/png', b64: `part:${id}` })
  // `keepFile` puts off dropping the upload, so it is still there. The draft of the stored content
  // was in this folder too, but has been renamed away.
  expect(readdirSync(uploads)).toHaveLength(1)
  await company.pass({ seconds: 1 })
  expect(readdirSync(uploads)).toEqual([])
  expect(loose()).toEqual([stored.sha256])
  await company.pass({ days: 1 })
  expect(loose()).toEqual([])
})

test('the same content is stored once, however it comes', async () => {
  const { b64 } = sent(PNG)
  // Both are received at the same time, so each may find nothing stored and write a draft. The
  // name is the hash of the content, so the later rename lands on the same file.
  const files = [b64, `data:image/png;base64,${b64}`].map(b64 =>
    receive({ name: 'a.png', mime: 'image/png', b64 }),
  )
  const [one, other] = await Promise.all(files)
  expect(one).toEqual(other)
  expect(readdirSync(inside().company.files)).toEqual([one?.sha256])
})

// A sentence given as a string has to occur in the message, a pattern has to match it. The text is
// one byte over its limit, and a path in place of an id gets the same answer as an unknown upload.
test.each([
  ['damaged base64', { ...sent(''), b64: 'ab$cd!ef' }, {}, /damaged/],
  ['endless padding', { ...sent(''), b64: `${'='.repeat(500_000)}x` }, {}, /damaged/],
  ['a file over the limit', sent('x'.repeat(2 * MB + 1)), { most: 2 * MB }, 'That file is over 2 MB.'],
  [
    'a text that is called a picture',
    sent('<script>', 'a.png', 'image/png'),
    { types: PICTURES },
    /kind of file/,
  ],
  ['an upload that never was', { ...sent(''), b64: 'part:abcdefghijkmnpqr-5' }, {}, /Send the file again/],
  ['a path in place of an upload', { ...sent(''), b64: 'part:../company.db-5' }, {}, /Send the file again/],
])('refuses %s', async (_, file, limits, sentence) => {
  await expect(receive(file, limits)).rejects.toThrow(sentence)
})

/** One that shows step by step, and goes over the picture so many times more. */
async function jpegOf({ size = 40, more = 0 }) {
  const red = sharp({ create: { width: 40, height: 40, channels: 3, background: 'red' } })
  const jpeg = await red.jpeg({ progressive: true }).toBuffer()
  // Finds the header of a progressive frame. Height stands 5 bytes on and width 7, where
  // `jpegSize` reads them too, so the file claims another size while its data stays that of 40 by
  // 40.
  const frame = jpeg.indexOf(Buffer.from([0xff, 0xc2]))
  for (const side of [5, 7]) jpeg.writeUInt16BE(size, frame + side)
  // The last scan, without the two bytes that end the file. Copies of it go in before that end,
  // each one more pass over the picture for `scansIn` to count.
  const last = jpeg.subarray(jpeg.lastIndexOf(Buffer.from([0xff, 0xda])), -2)
  return Buffer.concat([jpeg.subarray(0, -2), ...Array(more).fill(last), jpeg.subarray(-2)])
}

test('a picture that takes too much to draw is not taken in, nor drawn where an older build did', async () => {
  // what reads pictures stops counting before the second size
  for (const too of [{ size: 9000 }, { size: 17_000 }, { more: 100 }]) {
    // 9000 squared is 81 million dots, over the 70 million of `MOST_DOTS`; 17,000 squared is 289
    // million, beyond sharp's own default limit. The third is small, but has over 100 scans.
    const picture = await jpegOf(too)
    await expect(receive(sent(picture, 'me.jpg', 'image/jpeg'))).rejects.toThrow(/too wide and high/)
    // Sharp opens its input when output is asked for, so the failure comes from `toBuffer` and not
    // from `openPicture`.
    await expect(openPicture(picture).webp().toBuffer()).rejects.toThrow()
  }
  const photo = await jpegOf({})
  expect((await receive(sent(photo, 'me.jpg', 'image/jpeg'))).size).toBe(photo.length)
  expect((await openPicture(photo).metadata()).width).toBe(40)
  // a stranger's drawing could take hours
  await expect(openPicture(Buffer.from('<svg width="9" height="9"/>')).metadata()).rejects.toThrow()
})

test('a picture tells its size at once, whatever its kind', async () => {
  const [clear, full] = [4, 3].map(channels =>
    sharp({ create: { width: 300, height: 20, channels: channels as 3 | 4, background: '#0a7d5580' } }),
  ) as [Sharp, Sharp]
  const still = [clear.png(), clear.gif(), clear.jpeg(), clear.jpeg({ progressive: true })]
  // WebP says its size in three ways, and these reach all of them: with transparency, plain, and
  // lossless. 300 by 20 would also show sides that were swapped.
  const files = [...still, clear.webp(), full.webp(), full.webp({ lossless: true })]
  const sizes = (await Promise.all(files.map(file => file.toBuffer()))).map(pictureSize)
  expect(sizes).toEqual(files.map(() => [300, 20]))
  // The first is shorter than the 30 bytes of `HEAD`; the second is long enough, but doesn't begin
  // as a JPEG does.
  expect([pictureSize(Buffer.from('none')), pictureSize(Buffer.alloc(99))]).toEqual([undefined, undefined])
})

// Each row has the type that was claimed, the one that is stored, and the content. What the bytes
// tell wins, except that a voice in a film's container stays audio, without its codecs. A claimed
// picture whose bytes don't show one becomes plain bytes, and so does a text that isn't UTF-8.
test.each([
  ['text/html', 'image/png', PNG],
  ['image/png', 'application/pdf', '%PDF-1.7\n'],
  ['image/svg+xml', 'application/octet-stream', '<svg xmlns="http://www.w3.org/2000/svg"/>'],
  ['image/svg+xml', 'application/xml', '<?xml version="1.0"?><svg/>'],
  ['text/csv', 'text/csv', 'a,b'],
  ['text/plain', 'application/octet-stream', Buffer.from([0, 255, 254, 1])],
  [
    'audio/webm;codecs=opus',
    'audio/webm',
    Buffer.from('1a45dfa3a34286810142f7810142f2810442f381084282847765626d', 'hex'),
  ],
  ['nonsense', 'application/octet-stream', 'x'],
])('knows content %# sent as %s for %s', async (mime, real, content) => {
  expect((await receive(sent(content, 'file', mime))).mime).toBe(real)
})

// The second time is added to the first, so the links are tried after 10 and 40 minutes, 24 and 73
// hours, 20 and 43 days.
test.each([
  ['identity', { minutes: 10 }, { minutes: 30 }],
  ['record', { hours: 24 }, { hours: 49 }],
  ['face', { days: 20 }, { days: 23 }],
] as const)(
  'the link to a file of access "%s" works for %j, and no longer after %j',
  async (access, works, ended) => {
    const { url } = linkTo(inside(), await keep(sent(PNG, 'me.png'), access))
    await company.pass(works)
    expect(open(url)).toMatchObject({ name: 'me.png', mime: 'image/png' })
    await company.pass(ended)
    expect(open(url)).toBeUndefined()
  },
)

test('a link stays the same for a while, and opens nothing once it is changed or its file is gone', async () => {
  const [file, other] = [await keep(sent('one')), await keep(sent('two'))]
  const { url } = linkTo(inside(), file)
  await company.pass({ hours: 5 })
  expect(linkTo(inside(), file).url).toBe(url)

  // Another file's id, a changed `e` or an emptied `s` each spoil the link. Following it gives
  // undefined and doesn't throw.
  for (const changed of [
    url.replace(file.id, other.id),
    url.replace(/e=\d/, 'e=9'),
    url.replace(/s=.*/, 's='),
    '/f/x',
  ])
    expect(open(changed)).toBeUndefined()
  // The content is still in the folder, as no sweep has run yet; the link ends with the record.
  company.inside(call => dropFile(call, file.id))
  expect(open(url)).toBeUndefined()
})

test('what belongs to no record is gone after a day, with its smaller copies', async () => {
  const { files } = inside().company
  const kept = await keep(sent(PNG))
  const dropped = await keep(sent('dropped'))
  await receive(sent('refused'))
  writeFileSync(join(files, `${dropped.sha256}-480`), '')
  company.inside(call => dropFile(call, dropped.id))

  await company.pass({ hours: 23 })
  // The four are the kept file, the dropped one, its smaller copy, and the one that was received
  // but never kept. An hour later the day is full, and what has a record is left.
  expect(readdirSync(files)).toHaveLength(4)
  await company.pass({ hours: 1 })
  expect(readdirSync(files)).toEqual([kept.sha256])
})
