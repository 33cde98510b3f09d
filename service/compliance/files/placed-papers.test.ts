/*
 * Follows papers from their text to the task they prove: a paper is uploaded to Documents,
 * accepted, and then linked to a matching task or left waiting for somebody who may decide. Every
 * test starts with two open tax tasks for November 2026, so a paper has to name both the tax and
 * the period to find its place. The tests then vary the sender's rights, the paper's version and
 * who takes a filing back. Links on the document and files on the task are often read side by
 * side, because a proof has to appear on, and vanish from, both together.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { outcome } from '../../testing'
import { Tasks } from '../tasks/task-records'
import { type FilingCompany, openFilingCompany } from '../testing'

let company: FilingCompany
beforeEach(async () => {
  company = await openFilingCompany()
  await company.addTask({ rid: 'OB-002', t: 'Pay the salary tax · Nov 2026' })
  await company.addTask({ rid: 'OB-007', t: 'Pay tax deducted from suppliers and rent · Nov 2026' })
})
afterEach(() => company.close())

/**
 * The sender also accepts the paper, so `who` decides whose rights and whose view of the tasks the
 * placement has to meet.
 */
const upload = async (text: string, who = 'ayesha') => {
  const sender = company.as(who)
  const file = { name: 'scan.txt', mime: 'text/plain', b64: Buffer.from(text).toString('base64') }
  const added = await sender.rpc('documents.upload', file)
  const id = 'id' in added ? added.id : ''
  await company.pass({ minutes: 1 })
  await sender.rpc('documents.accept', [id])
  return id
}

const SALARY_TAX =
  'Treasury challan\nTax kept from salaries for the month of November 2026\nChallan No. T-991\nTotal Tk 9,000.00'

const linksOf = async (id: string) =>
  (await company.owner.rpc('documents.get', id)).links.map(({ kind, label }) => [kind, label])

// The third paper names the month but no tax, so either task could be meant and it goes to
// neither. The fourth names the salary tax, but for 2019, a period that has no task.
test.each([
  [SALARY_TAX, 'Pay the salary tax · Nov 2026'],
  [
    'Treasury challan\nTax kept from suppliers and rent for the month of November 2026\nTotal Tk 9,000.00',
    'Pay tax deducted from suppliers and rent · Nov 2026',
  ],
  ['Treasury challan\nfor the month of November 2026\nTotal Tk 9,000.00', undefined],
  ['Treasury challan\nTax kept from salaries for the month of November 2019\nTotal Tk 9,000.00', undefined],
])('a paper goes to the task whose period it names: %s', async (text, task) => {
  expect(await linksOf(await upload(text))).toEqual(task ? [['comp_task', task]] : [])
})

test('a licence that was renewed is valid as long as its new version says, and proves the renewal', async () => {
  // The first version runs out on 30 June 2026, before the task is due on 30 December, and proves
  // nothing. The second is valid until 30 June 2027 and does.
  await company.addTask({ rid: 'OB-015', t: 'Renew the trade licence', due: '2026-12-30' })
  const licence = (issued: string, until: string) =>
    `Trade licence\nLicence No. 47/11\nDate of issue: ${issued}\nValid until ${until}`
  const id = await upload(licence('1 July 2025', '30 June 2026'))
  expect(await linksOf(id)).toEqual([])
  const { id: newest } = await company.owner.rpc('documents.version', id, {
    ...{ name: 'scan 2.txt', mime: 'text/plain' },
    b64: Buffer.from(licence('20 November 2026', '30 June 2027')).toString('base64'),
  })
  await company.pass({ minutes: 1 })
  // Nobody accepts the new version: its dates are read and its link is made without that step.
  expect(await company.owner.rpc('documents.get', newest)).toMatchObject({
    ...{ issued: '2026-11-20', expires: '2027-06-30' },
    links: [{ label: 'Renew the trade licence' }],
  })
})

test('what was linked to a task by itself comes off it again, and stays in Documents', async () => {
  const id = await upload('Treasury challan\nTax kept from salaries for the month of November 2026\nTk 9,000')
  const shown = async () => (await company.owner.rpc('documents.router.list')).filed
  const [placed] = (await shown()).filter(({ target }) => target === 'compliance')
  expect(placed).toMatchObject({ docId: id, area: 'Compliance', status: 'filed', can: true })
  const [file] = (await company.boot('ayesha')).files ?? []
  expect(file).toMatchObject({ name: 'scan.txt' })
  // Rafi doesn't see the task, so the entry is `notfound` for him and not `forbidden`.
  expect(await outcome(company.as('rafi').rpc('documents.router.undo', placed?.id ?? ''))).toBe('notfound')
  // Undoing by the entry's id takes the paper off the task only. The document stays `filed`, and
  // the entry stays in the list as `undone`.
  await company.owner.rpc('documents.router.undo', placed?.id ?? '')
  expect(await linksOf(id)).toEqual([])
  expect((await company.owner.rpc('documents.get', id)).status).toBe('filed')
  expect((await shown()).find(one => one.id === placed?.id)?.status).toBe('undone')

  // whoever puts it back on the task links it anew
  await company.owner.rpc('legacy:apiKxFileRestore', file?.id ?? '')
  expect(await linksOf(id)).toEqual([['comp_task', 'Pay the salary tax · Nov 2026']])
})

test('who may put proof on no task has it wait for somebody who may, and can’t change it afterwards', async () => {
  // Rafi hasn't been given the `upload` right here, so accepting his paper leaves it waiting and
  // no file appears on the task yet.
  const id = await upload(SALARY_TAX, 'rafi')
  expect(await linksOf(id)).toEqual([])
  expect((await company.boot('ayesha')).files).toEqual([])
  const [waiting] = (await company.owner.rpc('documents.router.list')).review
  expect(waiting).toMatchObject({ docId: id, area: 'Compliance', can: true })
  expect((await company.owner.rpc('documents.boot')).counts.filing).toBe(1)
  await company.owner.rpc('documents.router.accept', waiting?.id ?? '')
  expect(await linksOf(id)).toEqual([['comp_task', 'Pay the salary tax · Nov 2026']])

  const rafi = company.as('rafi')
  // Once it proves a task, the paper is closed to its sender: he can neither rename it nor take
  // its filing back.
  expect((await rafi.rpc('documents.get', id)).canEdit).toBe(false)
  expect(await outcome(rafi.rpc('documents.save', { id, title: 'Another challan' }))).toBe('forbidden')
  expect(await outcome(rafi.rpc('documents.router.undo', id))).toBe('forbidden')
})

test.each([
  ['nobody’s', ''],
  ['their own', 'rafi'],
])('a paper files itself only on a task that its sender sees: %s', async (_, owner) => {
  const { rafi } = company.ids
  company.allow(rafi, 'upload')
  const [task] = company.inside(call => call.records(Tasks).find({ rid: 'OB-002', isOpen: true }))
  const give = (to: string) => company.owner.rpc('legacy:apiKxTask', task?.id ?? '', { owner: to })
  // Rafi has the `upload` right in both cases, so only the task's owner differs. For "nobody's",
  // `owner && rafi` gives the empty string and leaves the task without an owner.
  await give(owner && rafi)
  const id = await upload(SALARY_TAX, 'rafi')
  expect(await linksOf(id)).toHaveLength(owner ? 1 : 0)
  if (owner) return

  const sender = company.as('rafi')
  const [waiting] = (await sender.rpc('documents.router.list')).review
  // The sender learns that his paper waits, but the label doesn't name the task he can't see.
  expect(waiting).toMatchObject({ label: 'One of its records', can: false })
  expect(await outcome(sender.rpc('documents.router.accept', waiting?.id ?? ''))).toBe('forbidden')
  const counted = async () => (await sender.rpc('documents.boot')).counts.filing
  // The count holds only what this person can settle. It turns from 0 to 1 when the task becomes
  // his, although the paper itself hasn't changed.
  expect(await counted()).toBe(0)
  await give(rafi)
  expect(await counted()).toBe(1)
})

test('a paper that files itself is the one that the task asks for, from whoever sent it', async () => {
  company.allow(company.ids.rafi, 'upload', 'see_all')
  await upload(SALARY_TAX, 'rafi')
  const { files } = await company.boot('ayesha')
  // `doc` is the name that the task's guide asks for, found by `paperToKeep`, and not the
  // document's own title. `by` remains the sender, whoever looks.
  expect(files).toMatchObject([{ doc: 'Salary tax challan', by: company.ids.rafi }])
})

test.each(['that version', 'a newer one'])(
  'the proof of a finished task goes and comes back with the filing, by %s',
  async version => {
    const first = await upload(SALARY_TAX)
    const { owner } = company
    // Kept whole for comparison: after each round the file must equal this in every field, which a
    // newly added proof with another id wouldn't.
    const [before] = (await company.boot('ayesha')).files ?? []
    const task = before?.task ?? ''
    company.inside(call => call.records(Tasks).change(task, { st: 'Done' }))
    // The added full stop makes the content differ from the first version.
    const newer = {
      name: 'new.txt',
      mime: 'text/plain',
      b64: Buffer.from(`${SALARY_TAX}.`).toString('base64'),
    }
    const id = version === 'that version' ? first : (await owner.rpc('documents.version', first, newer)).id
    await company.pass({ minutes: 1 })

    // The second round shows that a proof which was put back is marked afresh when its filing is
    // taken back again.
    for (const _ of ['once', 'twice']) {
      await owner.rpc('documents.sort.reclaim', id)
      expect((await company.boot('ayesha')).files).toEqual([])
      expect(await linksOf(id)).toEqual([])
      await owner.rpc('documents.accept', [id])
      // Also holds for a newer version: `proofsBefore` finds the old proof among all versions, and
      // its record still points to the first one.
      expect((await company.boot('ayesha')).files).toEqual([before])
      expect(await linksOf(id)).toEqual([['comp_task', 'Pay the salary tax · Nov 2026']])
    }
    const notes = (await owner.rpc('legacy:apiKxDetail', task)).ups.map(({ text }) => text)
    const [back, off] = [
      'Put back Salary tax challan',
      'Removed Salary tax challan: Its filing was taken back in Documents',
    ]
    // Newest first: two rounds of removing and putting back, then the first link. That one uses
    // the document's title, the others the name that the task asks for.
    expect(notes).toEqual([back, off, back, off, 'Linked Challan'])
  },
)

test('a filing is taken back with the proof that rests on it, or not at all', async () => {
  const farhana = company.as('farhana')
  const id = await upload(SALARY_TAX, 'farhana')
  // Read before the undo and used after the paper is accepted again, so the waiting entry has to
  // return under the same id.
  const [waiting] = (await company.owner.rpc('documents.router.list')).review
  // nobody agreed yet: it goes with the filing, and comes with the next one
  await farhana.rpc('documents.router.undo', id)
  const { review } = await company.owner.rpc('documents.router.list')
  expect(review.filter(({ area }) => area === 'Compliance')).toEqual([])
  await farhana.rpc('documents.accept', [id])
  await company.owner.rpc('documents.router.accept', waiting?.id ?? '')

  // After the owner agreed, Farhana can't take the filing back, and the refusal must leave both
  // sides untouched: still `filed`, still linked.
  expect(await outcome(farhana.rpc('documents.router.undo', id))).toBe('forbidden')
  expect(await farhana.rpc('documents.get', id)).toMatchObject({
    status: 'filed',
    links: [{ kind: 'comp_task' }],
  })
  await company.owner.rpc('documents.router.undo', id)
  expect(await farhana.rpc('documents.get', id)).toMatchObject({ status: 'review', links: [] })
  expect((await company.boot('ayesha')).files).toEqual([])

  // nobody said that it doesn't belong there
  await company.owner.rpc('documents.accept', [id])
  expect(await linksOf(id)).toEqual([['comp_task', 'Pay the salary tax · Nov 2026']])
})

test('what was closed with nothing to show for it still needs a paper, for whoever answers for it', async () => {
  const needed = async (who: string) =>
    Object.fromEntries(
      (await company.as(who).rpc('documents.router.list')).needs.map(({ key, count }) => [key, count]),
    )
  const task = await company.addTask()
  expect(await needed('ayesha')).toMatchObject({ filings: 0 })
  await company.owner.rpc('legacy:apiKxTask', task, { st: 'Done' })
  expect(await needed('ayesha')).toMatchObject({ filings: 1 })
  company.allow(company.ids.rafi, 'see_all', 'upload')
  // Seeing every task and being allowed to upload isn't enough: the task isn't Rafi's, so he is
  // asked for nothing. `toEqual` also fixes that there are no other kinds of need.
  expect(await needed('rafi')).toEqual({ to_sort: 0, asked: 0, filings: 0 })

  const file = { name: 'lease.txt', mime: 'text/plain', b64: 'YWJj' }
  await company.owner.rpc('legacy:apiKxUpload', { ...file, task, doc: '', step: -1 })
  expect(await needed('ayesha')).toMatchObject({ filings: 0 })
})
