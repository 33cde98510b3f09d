/*
 * Drives the files of compliance tasks through the RPC methods of a company: upload, removal,
 * restoring, sending from outside, and linking papers that already lie in Documents. The company
 * is opened anew before each test and closed after it, so tests share no tasks or files. States
 * that the tests don't reach through a method are set with `company.inside`, which works on the
 * records directly. Refusals are compared by the word that `outcome` gives, which tells a file
 * that is hidden from one that is seen but may not be changed.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { Documents } from '../../documents'
import { outcome } from '../../testing'
import { type FilingCompany, openFilingCompany, pdf } from '../testing'
import { TaskFiles } from './file-records'
import { addFiledPaper } from './files'
import { closeEarlierReturns } from './tax-returns'

let company: FilingCompany
beforeEach(async () => {
  company = await openFilingCompany()
})
afterEach(() => company.close())

/**
 * The owner sends the file, so its `by` is never Rafi: whatever Rafi does to it needs
 * `delete_files`. With an empty `doc`, notes call the file by its name.
 */
const upload = async (task: string) =>
  (await company.owner.rpc('legacy:apiKxUpload', { ...pdf(), task, doc: '', step: -1 })).id

test('only what somebody may see is put back', async () => {
  company.allow(company.ids.rafi, 'upload', 'delete_files')
  const rafi = company.as('rafi')
  const [hidden, shared, slip] = [
    await upload(await company.addTask()),
    await upload(await company.addTask({ owner: company.ids.rafi })),
    await upload(await company.addTask({ owner: company.ids.rafi })),
  ]
  // Removal has to come before the slip is marked as payroll, because `removeFile` refuses a file
  // with `priv` set. The empty reason passes as the tasks are still open.
  for (const file of [hidden, shared, slip]) await company.owner.rpc('legacy:apiKxFileDelete', file, '')
  company.inside(call => call.records(TaskFiles).change(slip, { priv: 'payroll' }))
  expect(await outcome(rafi.rpc('legacy:apiKxFileRestore', hidden))).toBe('notfound')
  expect(await outcome(rafi.rpc('legacy:apiKxFileRestore', slip))).toBe('notfound')
  // The owner gets past the check of who sees the file and is stopped by the one for pay
  // documents, hence `error` where Rafi got `notfound`.
  expect(await outcome(company.owner.rpc('legacy:apiKxFileRestore', slip))).toBe('error')
  await rafi.rpc('legacy:apiKxFileRestore', shared)
  expect((await company.boot('rafi')).files).toMatchObject([{ id: shared }])
})

test('a task tells who removed a file from it, and why', async () => {
  const task = await company.addTask()
  const file = await upload(task)
  await company.owner.rpc('legacy:apiKxTask', task, { st: 'Done' })
  expect(await outcome(company.owner.rpc('legacy:apiKxFileDelete', file, ''))).toBe('error')
  await company.pass({ minutes: 1 })
  await company.owner.rpc('legacy:apiKxFileDelete', file, 'Wrong challan')
  const { ups } = await company.owner.rpc('legacy:apiKxDetail', task)
  // The newest note comes first. The array must match in length too, so neither the refused
  // removal nor closing the task may leave a note here.
  expect(ups).toMatchObject([
    { by: 'Ayesha Rahman', text: 'Removed lease.pdf: Wrong challan' },
    { text: 'Uploaded lease.pdf', files: [file] },
  ])
})

test('people outside send tables and texts, but nothing that runs where it is opened', async () => {
  await company.ask(await company.addTask(), [{ email: 'karim@audit.test' }])
  await company.pass({ minutes: 1 })
  const outside = company.with({})
  const key = company.linkOf('karim@audit.test')
  const send = (name: string, content: string) =>
    outcome(outside.rpc('req.upload', key, { name, b64: Buffer.from(content, 'latin1').toString('base64') }))
  // Written as latin1, each character becomes one byte, so the escapes arrive as they stand. The
  // `x` makes the second file 601 bytes against 600, so the two differ in content.
  const old = '\xd0\xcf\x11\xe0\xa1\xb1\x1a\xe1'.padEnd(600, '\0')
  for (const [name, content] of [
    ['July.CSV', 'day,amount'],
    ['note.txt', 'Paid'],
    ['old.xls', old],
    ['old.doc', `${old}x`],
  ] as const)
    expect(await send(name, content)).toMatchObject({ st: 'Open' })
  // An allowed ending isn't enough: `report.txt` is taken as `text/plain`, which is on the list,
  // and is still refused for what it holds.
  for (const [name, content] of [
    ['page.html', '<script>alert(1)</script>'],
    ['picture.svg', '<svg xmlns="http://www.w3.org/2000/svg"/>'],
    ['report.txt', 'MZ\x90\0\x03\0\0\0\x04\0'],
  ] as const)
    expect(await send(name, content)).toBe('error')
})

test('a paper of the company that lies in Documents needs no second upload, for those who see it there', async () => {
  const b64 = Buffer.from('Trade Licence\nTrade licence number 118. Valid until 30/06/2027.').toString(
    'base64',
  )
  const file = { name: 'Trade licence.txt', mime: 'text/plain', b64 }
  const added = await company.owner.rpc('documents.upload', { ...file, type: 'trade_licence' })
  const id = 'id' in added ? added.id : ''
  const inDocuments = async (who: string) => (await company.boot(who)).inDocuments
  expect(await inDocuments('ayesha')).toEqual([])
  await company.owner.rpc('documents.save', { id, title: 'Licence of 2026', access: 'managers' })
  expect(await inDocuments('ayesha')).toEqual([{ record: 'Trade licence', id, title: 'Licence of 2026' }])
  // Both now hold the `records` right, so what differs is the paper's own access: Tanvir is
  // offered it and Rafi isn't.
  company.allow(company.ids.rafi, 'records')
  company.allow(company.ids.tanvir, 'records')
  expect([await inDocuments('rafi'), (await inDocuments('tanvir'))?.length]).toEqual([[], 1])
})

test('a paper that everybody reads names no task to whoever doesn’t see it', async () => {
  const task = await company.addTask({ t: 'Answer the tax office’s questions' })
  await upload(task)
  const [paper] = (await company.owner.rpc('documents.list', {})).items
  const id = paper?.id ?? ''
  // `keepProof` files the paper with access `hr`. Opening it to everyone lets Lipi read it, while
  // the task it proves stays hidden from her.
  company.inside(call => call.records(Documents).change(id, { access: 'everyone' }))
  const named = async (who: string) => {
    const { links } = await company.as(who).rpc('documents.get', id)
    return links.map(({ label }) => label)
  }
  expect([await named('ayesha'), await named('lipi')]).toEqual([['Answer the tax office’s questions'], []])
})

test('a paper of Documents isn’t deleted while it proves a task, and one that once was can leave the task', async () => {
  const task = await company.addTask({ rid: 'OB-107', t: 'Collect proofs of return' })
  const paper = await company.owner.rpc('documents.upload', pdf())
  const id = 'id' in paper ? paper.id : ''
  company.inside(call => addFiledPaper(call, task, id))
  expect(await outcome(company.owner.rpc('documents.delete', id, 'Wrong one'))).toBe('error')
  // as older builds let it go
  company.inside(call => call.records(Documents).remove(id))
  // Has to run through although the file's document is gone. The removal below must work as well:
  // `isOwnPaper` finds no document then, and the link is what gets removed.
  company.inside(closeEarlierReturns)
  const [file] = (await company.boot('ayesha')).files
  await company.owner.rpc('legacy:apiKxFileDelete', file?.id ?? '', '')
  expect((await company.boot('ayesha')).files).toEqual([])
})
