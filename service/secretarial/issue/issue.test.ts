/*
 * Drives issuing, signing, undoing and voiding through RPC calls against a company opened afresh
 * for each test. The setup fills the book in a fixed order, and drafted then plays the editor: it
 * reads the book, makes the pack and copies its numbers and paper keys into a request. A request
 * is therefore only as fresh as the moment it was drafted, which the tests of changes made
 * meanwhile rely on. Time moves on with company.pass, to reach a later day or to let a signed
 * paper be filed.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { firstAnswers } from '../../../model/compliance/setup'
import { todayBd } from '../../../model/dates'
import type { BookBankAccount, DecisionAnswers, DecisionItem } from '../../../model/secretarial/book'
import type { IssueDraft } from '../../../model/secretarial/issue/draft'
import { issuePack } from '../../../model/secretarial/issue/pack'
import { unsignedOf } from '../../../model/secretarial/issue/unsigned'
import type { IssueRequest } from '../../../model/secretarial/methods'
import { People } from '../../people'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'

const PNG =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='

let company: StaffedCompany
/** Ids in the book: Ayesha is chairman, Nila a director who signs here too, and Rahima one who signs in ink. */
let ids: Record<'ayesha' | 'nila' | 'rahima' | 'karim', string>
// People come first, because offices and holdings name them by the ids returned here. The chairman
// is made a director before taking the chair.
beforeEach(async () => {
  company = openStaffedCompany()
  // Some tests issue decisions as this director too, so she is given the secretarial work.
  company.inside(call => call.records(People).change(company.ids.nila, { compliance: ['secretarial'] }))
  const known = { father: 'Abdul Karim', address: '12 Road 5, Dhaka', occupation: 'Business' }
  // Without a personId somebody stands in the book but isn't linked to a user who could be asked
  // to sign here.
  const add = async (name: string, personId = '') =>
    (await owner().rpc('cosec.person.save', { name, personId, ...known })).id
  ids = {
    ayesha: await add('Ayesha Rahman', company.ids.ayesha),
    nila: await add('Nila Das', company.ids.nila),
    rahima: await add('Rahima Begum'),
    karim: await add('Karim Uddin'),
  }
  // An allotment with no price is later expected as paid at 10, the nominal value. The general
  // meeting test raises authorised from 100,000 to 900,000.
  await owner().rpc('cosec.settings.save', { nominal: 10, authorised: 100_000, circulation: 'yes' })
  // With three directors, two are enough for a circulated resolution and one isn't, which the
  // circulation tests depend on.
  for (const holderId of [ids.ayesha, ids.nila, ids.rahima])
    await owner().rpc('cosec.setup.office', { holderId, role: 'director', from: '2020-01-05' })
  await owner().rpc('cosec.setup.office', { holderId: ids.ayesha, role: 'chairman', from: '2020-01-05' })
  const opening = { on: '2020-01-05', subscriber: false, money: 'received' } as const
  // Takes certificate 1 and shares 1 to 1000, so the first allotment in a test starts at
  // certificate 2 and share 1001.
  await owner().rpc('cosec.setup.holding', { ...opening, holderId: ids.ayesha, shares: 1000 })
  // Only these two save a signature, each as themselves. The third director has none, so her place
  // is signed in ink.
  for (const who of ['ayesha', 'nila']) await company.as(who).rpc('sign.mine.save', PNG)
})
afterEach(() => company.close())

const owner = () => company.as('ayesha')
const today = () => todayBd(company.clock.now)
const book = () => owner().rpc('cosec.boot')

/**
 * The uid is made from the key, so two items with one key would share it. A test that needs
 * several passes its own uid afterwards.
 */
const item = (key: string, answers: DecisionAnswers, more: Partial<DecisionItem> = {}) => ({
  uid: `${key}1`,
  key,
  title: '',
  wording: '',
  answers,
  ...more,
})

/** What the editor sends of a board meeting held today. */
async function drafted(
  items: IssueDraft['items'],
  change: Partial<IssueRequest> = {},
): Promise<IssueRequest> {
  const present = [ids.ayesha, ids.nila, ids.rahima]
  // Stage 'both' calls and records in one go, so a test that needs the steps apart has to pass
  // another stage.
  const draft: IssueDraft = {
    stage: 'both',
    kind: 'board',
    date: today(),
    meeting: { time: '11:00', end: '12:00', chairId: ids.ayesha, present },
    items,
    ...change,
  }
  // Uses the same issuePack as the server, on the book as it stands now, so the numbers agree
  // unless something changes before the request is sent.
  const { papers, context } = issuePack(await book(), draft, { today: today(), me: '', seal: false })
  // The change is spread twice: into the draft, so that the pack is made for it, and again at the
  // end, so that it wins over defaults such as the seal.
  return {
    ...draft,
    no: context.no,
    certs: context.certs,
    papers: papers.filter(({ on }) => on).map(({ key }) => ({ key })),
    seal: false,
    letterhead: true,
    asks: true,
    ...change,
  }
}

/**
 * Shares are sent as text, as a form would, so 500 becomes '500'. The empty price leaves them at
 * their nominal value.
 */
const allot = (holderId: string, shares: number, more = {}) =>
  item('allot', {
    lines: [{ holderId, shares: String(shares), price: '' }],
    paidFor: 'in cash, in full',
    money: 'received',
    ...more,
  })

test('a meeting is numbered, filed, signed and written into the book in one go, and undone the same way', async () => {
  const issued = await owner().rpc('cosec.issue', await drafted([allot(ids.karim, 500)]))
  // The two filings fall due 30 days apart, and each is expected as a task in the book further
  // down.
  expect(issued).toMatchObject({
    no: 1,
    signed: true,
    filings: [{ due: '2027-01-30' }, { due: '2027-03-01' }],
  })
  const after = await book()
  expect(after.events).toMatchObject([
    {
      title: '1st board meeting',
      status: 'signed',
      signedBy: 'Ayesha Rahman',
      data: { items: [{ no: '1/03/2026' }] },
    },
  ])
  // The opening holding ended at share 1000, so 500 more run from 1001 to 1500. It is second in
  // the list, after that holding.
  expect(after.shares[1]).toMatchObject({ holderId: ids.karim, certNo: 2, from: 1001, to: 1500, paid: 10 })
  // A set drops repeats, so a reference used twice would make it smaller than the number of papers
  // issued.
  expect(new Set(after.docs.map(({ ref }) => ref)).size).toBe(issued.docs.length)
  expect(after.tasks).toHaveLength(2)

  await owner().rpc('undo.now', 'cosec.decision', issued.eventId, 'Recorded twice')
  const undone = await book()
  // Undoing removes neither the event nor its papers: the papers are counted as withdrawn, and the
  // shares stay listed as voided.
  expect(undone.events).toMatchObject([{ status: 'undone', withdrawnDocs: issued.docs.length }])
  expect(undone.shares[1]).toMatchObject({ voided: true, certStatus: 'cancelled' })
  expect(undone.tasks).toEqual([])
  // The undone meeting keeps number 1, so a new one would be the 2nd.
  expect(undone.next.board).toBe(2)
  // nothing has moved after all
  const opening = { holderId: ids.rahima, shares: 5, on: '2020-01-05', subscriber: false } as const
  await owner().rpc('cosec.setup.holding', { ...opening, money: 'received' })
  // Voided shares still use up their numbers: 1001 to 1500 and certificate 2 are gone, so this
  // holding begins at 1501 on certificate 3.
  expect((await book()).shares[2]).toMatchObject({ certNo: 3, from: 1501 })
  // Unlike a voided allotment, a removed holding gives its numbers back, and the corrected
  // allotment gets certificate 3 and share 1501.
  await owner().rpc('cosec.setup.holdingRemove', (await book()).shares[2]?.id ?? '')

  // Passing the eventId records the same meeting again, so it comes back as number 1 instead of
  // becoming the 2nd.
  const again = await drafted([allot(ids.karim, 400)], { eventId: issued.eventId })
  expect(await owner().rpc('cosec.issue', again)).toMatchObject({ no: 1, eventId: issued.eventId })
  const corrected = await book()
  // 400 shares from 1501 end at 1900.
  expect(corrected.shares[2]).toMatchObject({ certNo: 3, from: 1501, to: 1900 })
  // Gives the references of withdrawn papers for true and of standing ones for false. They are
  // sorted, since only the set matters and not the order of filing.
  const refsOf = (isVoid: boolean) =>
    corrected.docs.flatMap(({ ref, void: withdrawn }) => (withdrawn === isVoid ? ref : [])).sort()
  // The corrected papers take over the references of those they replace, so both lists are the
  // same.
  expect(refsOf(false)).toEqual(refsOf(true))
})

test('of two decisions made at once one gets the numbers, and the other is told', async () => {
  // Both are drafted before either is sent, so each counts on certificate 2 and on shares from
  // 1001.
  const [first, second] = [await drafted([allot(ids.karim, 500)]), await drafted([allot(ids.rahima, 70)])]
  const ends = await Promise.all([
    outcome(owner().rpc('cosec.issue', first)),
    outcome(company.as('nila').rpc('cosec.issue', second)),
  ])
  // Which of them wins is left open. Exactly one has to fail, and as stale.
  expect(ends.filter(end => end === 'stale')).toHaveLength(1)
  const { events, shares } = await book()
  // One event, and two lots of shares: the opening holding and the allotment that went through.
  expect([events.length, shares.length]).toEqual([1, 2])
})

test('minutes that somebody else chaired are signed once they have signed them', async () => {
  // The chairman of the company sends the request, but the other director chaired, so the minutes
  // wait for her signature.
  const meeting = { time: '11:00', end: '12:00', chairId: ids.nila, present: [ids.nila, ids.rahima] }
  const issued = await owner().rpc(
    'cosec.issue',
    await drafted([item('policy', { what: 'the budget' })], { meeting }),
  )
  expect(issued).toMatchObject({ signed: false, asked: 1 })
  expect(issued.docs.filter(({ isOut }) => isOut)).toMatchObject([{ kind: 'minutes' }])
  const minutes = async () => (await book()).docs.find(({ kind }) => kind === 'minutes')
  expect((await minutes())?.signing).toMatchObject({ status: 'waiting', left: ['Nila Das'] })
  // Takes the first request on her list, so it works only while the minutes are at the top.
  const sign = async () => {
    const [request] = (await company.as('nila').rpc('sign.list', { group: 'toSign' })).items
    await company.as('nila').rpc('sign.decide', request?.id ?? '', 'sign', '')
  }
  await sign()
  // A signed paper is filed shortly after the signature and not within the same call, so time has
  // to pass before the book shows it.
  await company.pass({ seconds: 1 })
  expect((await book()).events).toMatchObject([{ status: 'signed', signedBy: 'Nila Das' }])
  expect(await minutes()).not.toHaveProperty('signing')

  const { eventId } = issued
  // Undoes the meeting and records it with another policy under the same id, so that a signature
  // on the old minutes could be mistaken for one on the new.
  const recordAnew = async () => {
    await owner().rpc('undo.now', 'cosec.decision', eventId, 'Wrong budget')
    const corrected = await drafted([item('policy', { what: 'the plan' })], { meeting, eventId })
    await owner().rpc('cosec.issue', corrected)
  }
  await recordAnew()
  await sign()
  // before those that she just signed are filed
  await recordAnew()
  await company.pass({ seconds: 1 })
  // The signature was for minutes that were undone before it was filed, so it doesn't count for
  // the new ones and the meeting stays held.
  expect((await book()).events).toMatchObject([{ status: 'held' }])
  const scan = { name: 'scan.pdf', mime: 'application/pdf', b64: btoa('%PDF-1.4 minutes') }
  // Filing a scan of the signed minutes settles them another way, and the request that still
  // waited for her is gone.
  await owner().rpc('cosec.sign', eventId, scan)
  expect((await company.as('nila').rpc('sign.list', { group: 'toSign' })).items).toEqual([])
})

test('a paper that nobody is asked to sign any more has a blank place, to sign in ink', async () => {
  const meeting = { time: '11:00', end: '12:00', chairId: ids.nila, present: [ids.nila, ids.rahima] }
  await owner().rpc('cosec.issue', await drafted([item('policy', { what: 'the budget' })], { meeting }))
  const minutes = async () => (await book()).docs.find(({ kind }) => kind === 'minutes')
  const { id = '', signing } = (await minutes()) ?? {}
  // Kept from before the cancelling, to compare with the file afterwards: the paper has to be
  // drawn anew, not just lose its request.
  const before = await owner().rpc('cosec.file', id)
  await owner().rpc('sign.cancel', signing?.id ?? '')
  await company.pass({ seconds: 1 })
  expect(await minutes()).not.toHaveProperty('signing')
  expect((await owner().rpc('cosec.file', id)).b64).not.toBe(before.b64)
  // Cancelling the request signs nothing, so the meeting is still only held.
  expect((await book()).events).toMatchObject([{ status: 'held' }])
})

test('a meeting is called, then recorded with what became of it, and cancelled only before', async () => {
  const date = '2026-12-10'
  // The move takes effect ten days after the meeting, so recording it and changing the address
  // have to happen on different days.
  const moved = item('office-move', { address: '7 Lake Road, Dhaka', effective: '2026-12-20' })
  const dropped = item('policy', { what: 'the budget' })
  const called = await drafted([moved, dropped], { stage: 'call', date, meeting: { chairId: ids.ayesha } })
  const { eventId } = await owner().rpc('cosec.issue', called)
  // Sent while the meeting is still ahead: the items are the same, and only the day is wrong.
  const early = await drafted([moved, dropped], { stage: 'record', eventId, date })
  await expect(owner().rpc('cosec.issue', early)).rejects.toThrow('once that day has come')
  // The day is wrong here too, but the keys office-move,allot are compared with office-move,policy
  // first, so the refusal is about the notice.
  const another = await drafted([moved, allot(ids.nila, 5000)], { stage: 'record', eventId, date })
  await expect(owner().rpc('cosec.issue', another)).rejects.toThrow('Only what the notice')

  await company.pass({ days: 10 })
  // An item that didn't pass is still sent, marked as such, because the keys have to match those
  // of the notice.
  const items = [moved, { ...dropped, passed: false }]
  await owner().rpc('cosec.issue', await drafted(items, { stage: 'record', eventId, date }))
  // Once recorded, a meeting has to be undone before it can be cancelled, which the end of this
  // test does.
  expect(await outcome(owner().rpc('cosec.void', eventId, 'Called off'))).toBe('blocked')
  const address = async () => (await book()).company.address
  // Decided but not yet in effect: the book shows the old address until 20 December.
  expect(await address()).not.toContain('Lake Road')
  await company.pass({ days: 9 })
  expect(await address()).toBe('7 Lake Road, Dhaka')
  await owner().rpc('undo.now', 'cosec.decision', eventId, 'Wrong address')
  // Undoing also takes back a change that has already come into effect.
  expect(await address()).not.toContain('Lake Road')
  await owner().rpc('cosec.void', eventId, 'We stay where we are')
  expect((await book()).events).toMatchObject([{ status: 'void', voidReason: 'We stay where we are' }])
})

test('a decision is undone before the one that it builds on', async () => {
  const first = await owner().rpc('cosec.issue', await drafted([allot(ids.karim, 500)]))
  // The 200 shares sold come out of the 500 that the first meeting allotted, so the sale can't
  // stand without it.
  const sale = { fromId: ids.karim, toId: ids.rahima, shares: '200', consideration: '3000' }
  const second = await owner().rpc('cosec.issue', await drafted([item('transfer', sale)]))
  const undo = (event: string) => owner().rpc('undo.now', 'cosec.decision', event, 'Recorded wrongly')
  await expect(undo(first.eventId)).rejects.toThrow('The 2nd board meeting builds on it. Undo that first.')
  // The later decision goes first, and after that nothing builds on the earlier one any more.
  await undo(second.eventId)
  await undo(first.eventId)
  const { shares } = await book()
  // Only certificate 1 of the opening holding is valid again. Those of the allotment and the
  // transfer are not.
  expect(shares.filter(({ certStatus }) => certStatus === 'valid').map(({ certNo }) => certNo)).toEqual([1])
  // The owner could undo directly, while for the other director the plan says that she has to ask.
  expect((await company.as('nila').rpc('undo.plan', 'cosec.decision', first.eventId)).can).toBe('ask')
})

test('the quarter has its board meeting while one of them stands', async () => {
  await owner().rpc('legacy:apiKxSetup', { ...firstAnswers(today()), type: 'Private limited company' })
  const isMet = async () => {
    const boot = await owner().rpc('legacy:apiKxBoot')
    // An answer without tasks counts as an empty list, so isMet is false and doesn't throw.
    const tasks = 'tasks' in boot ? boot.tasks.filter(({ rid }) => rid === 'OB-012') : []
    // Of all tasks with this rid, the one due in December 2026 belongs to the quarter that is
    // tested.
    return tasks.find(({ due }) => due.startsWith('2026-12'))?.st === 'Done'
  }
  const hold = async () =>
    (await owner().rpc('cosec.issue', await drafted([item('policy', { what: 'the budget' })]))).eventId
  const meetings = [await hold(), await hold()]
  // Read after both meetings and again after each is undone: two standing, then one, then none,
  // hence true, true, false.
  const stood = [await isMet()]
  for (const meeting of meetings) {
    await owner().rpc('undo.now', 'cosec.decision', meeting, 'Recorded wrongly')
    stood.push(await isMet())
  }
  expect(stood).toEqual([true, true, false])
})

test('an old screen brings back neither an account nor a signatory that a decision has changed since', async () => {
  // The outcome is null when the save goes through, and otherwise the code of the refusal.
  const save = (banks: BookBankAccount[]) => outcome(owner().rpc('cosec.settings.save', { banks }))
  const account = {
    id: '',
    bank: 'Delta Bank',
    branch: '',
    type: 'current',
    account: '',
    mode: '',
    since: '',
  }
  await save([{ ...account, signatories: [ids.rahima], closed: '' }])
  // These accounts are what an old screen would still hold after the decisions below.
  const { banks } = (await book()).settings
  const removed = { bankId: banks[0]?.id, remove: [ids.rahima], add: [ids.nila] }
  const opened = { bank: 'City Bank', signatories: [ids.ayesha] }
  const items = [item('bank-signatories', removed), item('bank-open', opened)]
  await owner().rpc('cosec.issue', await drafted(items))
  const now = (await book()).settings.banks
  // The first account has its signatory exchanged, and the second was opened by the same meeting.
  expect(now.map(({ signatories }) => signatories)).toEqual([[ids.nila], [ids.ayesha]])
  // Sends the first account as it was before, with the removed signatory, beside the current
  // second one.
  expect(await save([...banks, ...now.slice(1)])).toBe('stale')
  // Leaves out the account that the decision opened, which settings may not drop.
  expect(await save(now.slice(0, 1))).toBe('blocked')
  // Leaves out the account that was typed into settings in the first place, and that is allowed.
  expect(await save(now.slice(1))).toBeNull()
})

test('a circulated resolution is recorded as it was signed, by those who did', async () => {
  const items = [item('authorise', { holderId: ids.karim, purpose: 'renew the trade licence' })]
  // The meeting is empty because nobody has assented yet when a circulation is called.
  const called = await drafted(items, { kind: 'circular', stage: 'call', meeting: {} })
  const { eventId } = await owner().rpc('cosec.issue', called)
  const [request] = (await company.as('nila').rpc('sign.list', { group: 'toSign' })).items
  await company.as('nila').rpc('sign.decide', request?.id ?? '', 'decline', 'I am against it')
  const record = async (assent: string[], decided = items) =>
    owner().rpc(
      'cosec.issue',
      await drafted(decided, { kind: 'circular', stage: 'record', eventId, meeting: { assent } }),
    )
  // Has the same key as what was circulated, so checkStage lets it through, and it is the changed
  // purpose that gets it refused.
  const another = [item('authorise', { holderId: ids.karim, purpose: 'sell the land' })]
  await expect(record([ids.ayesha, ids.rahima], another)).rejects.toThrow('as it was circulated')
  const refusal = "Nila Das answered that they won't sign"
  // Two directors would be enough, but one of them has declined, and her recorded answer outweighs
  // the assent sent here.
  await expect(record([ids.ayesha, ids.nila])).rejects.toThrow(refusal)
  await record([ids.ayesha, ids.rahima])
  // the refusal outlives what was recorded
  await owner().rpc('undo.now', 'cosec.decision', eventId, 'Recorded too early')
  const meeting = { assent: [ids.ayesha, ids.nila] }
  // The event is undone by now, so the default stage 'both' is the one that fits.
  const again = await drafted(items, { kind: 'circular', eventId, meeting })
  await expect(owner().rpc('cosec.issue', again)).rejects.toThrow(refusal)
})

test('whoever was asked to sign a circulation here, and hasn’t, is known until they do', async () => {
  const items = [item('authorise', { holderId: ids.karim, purpose: 'renew the trade licence' })]
  const called = await drafted(items, { kind: 'circular', stage: 'call', meeting: {} })
  const { eventId } = await owner().rpc('cosec.issue', called)
  const unsigned = async () => {
    const { declined, waiting } = unsignedOf(await book(), eventId)
    return { declined: declined.map(({ id }) => id), waiting: waiting.map(({ id }) => id) }
  }
  // The chairman sent it out herself and the third director signs in ink, so only one answer is
  // awaited.
  expect(await unsigned()).toEqual({ declined: [], waiting: [ids.nila] })
  const [request] = (await company.as('nila').rpc('sign.list', { group: 'toSign' })).items
  await company.as('nila').rpc('sign.decide', request?.id ?? '', 'decline', 'I am against it')
  // Declining is an answer too: she moves from one list to the other.
  expect(await unsigned()).toEqual({ declined: [ids.nila], waiting: [] })
})

test('what an earlier meeting decided and is recorded late puts nothing back that was decided since', async () => {
  // Puts both meeting days in the past, so that each can be recorded.
  await company.pass({ days: 40 })
  const account = {
    id: '',
    bank: 'Delta Bank',
    branch: '',
    type: 'current',
    account: '',
    mode: '',
    since: '',
  }
  const banks = [{ ...account, signatories: [ids.ayesha], closed: '' }]
  await owner().rpc('cosec.settings.save', { banks })
  const bankId = (await book()).settings.banks[0]?.id
  const record = async (date: string, md: string, address: string, signatories: DecisionAnswers) => {
    const decided = [
      item('md-appoint', { holderId: md }),
      item('office-move', { address }),
      item('bank-signatories', { bankId, ...signatories }),
    ]
    await owner().rpc('cosec.issue', await drafted(decided, { date }))
  }
  // The meeting of 20 December is recorded before that of 10 December, so the order of recording
  // is the reverse of the order of deciding.
  await record('2026-12-20', ids.nila, '9 Lake Road, Dhaka', { remove: [ids.rahima], add: [ids.nila] })
  await record('2026-12-10', ids.rahima, '1 Old Road, Dhaka', { add: [ids.rahima, ids.karim] })
  const { offices, company: particulars, settings } = await book()
  const terms = offices.filter(({ role }) => role === 'managing_director')
  // The appointment recorded late gets an end, on the day the later one began, and doesn't end
  // that one.
  expect(terms).toMatchObject([
    { holderId: ids.nila, from: '2026-12-20', to: '' },
    { holderId: ids.rahima, from: '2026-12-10', to: '2026-12-20' },
  ])
  expect(particulars.address).toBe('9 Lake Road, Dhaka')
  // From the chairman alone, the later meeting removes the third director and adds the second. The
  // late one then asks for the third and for one more, but the third was removed since, so only
  // the other is added.
  expect(settings.banks[0]?.signatories).toEqual([ids.ayesha, ids.nila, ids.karim])
})

test('nobody is authorised whom somebody else removed from the book meanwhile', async () => {
  // Drafted while he is still in the book, as on a screen left open, and sent only after he is
  // removed.
  const authorised = await drafted([item('authorise', { holderId: ids.karim, purpose: 'sign the lease' })])
  await owner().rpc('cosec.person.remove', ids.karim)
  await expect(owner().rpc('cosec.issue', authorised)).rejects.toThrow('removed from the company book')
})

test('who sat on the board when it met decides, and who does now certifies', async () => {
  await company.pass({ days: 30 })
  const leaves = item('director-leave', { holderId: ids.nila, how: 'resigned', effective: today() })
  await owner().rpc('cosec.issue', await drafted([leaves]))
  // Hers is the only office with an end, as the others still run.
  const ended = (await book()).offices.find(({ to }) => to)?.id ?? ''
  // The office was ended by a decision, so it can't be removed by way of the setup.
  expect(await outcome(owner().rpc('cosec.setup.officeRemove', ended))).toBe('blocked')
  // Now she has left, while the meeting recorded below is dated 5 December, when she still sat on
  // the board and could chair it.
  await company.pass({ days: 2 })
  const meeting = { time: '11:00', end: '12:00', chairId: ids.nila, present: [ids.nila, ids.rahima] }
  const early = await drafted([item('custom', { title: 'A branch', text: 'RESOLVED THAT so be it.' })], {
    date: '2026-12-05',
    meeting,
  })
  const { asked } = await owner().rpc('cosec.issue', early)
  // Nila's minutes; the certified copy is Ayesha's and Rahima's
  expect(asked).toBe(1)
})

test('a meeting whose minutes would fill a shelf is not issued', async () => {
  // The sentence has 24 characters, so each wording has 48,000 and 25 of them make 1,200,000.
  const wording = 'RESOLVED THAT so be it. '.repeat(2000)
  const items = Array.from({ length: 25 }, (_one, at) => ({
    ...item('custom', { title: 'A matter', text: 'x' }, { wording }),
    uid: `item${at}`,
  }))
  await expect(owner().rpc('cosec.issue', await drafted(items))).rejects.toThrow('too long for one meeting')
})

// In each row the first object changes the draft itself and the second only its meeting, and the
// last text is part of the refusal expected.
test.each([
  ['no end time', {}, { end: '' }, 'Give the time the meeting ended'],
  ['a chair who was absent', {}, { present: [] }, 'Ayesha Rahman chaired, so mark them as present.'],
  ['an end before its start', {}, { end: '10:00' }, 'The meeting ends (10:00) before it starts (11:00)'],
  ['a day that is still to come', { date: '2026-12-24' }, {}, 'Record its decisions once that day has come.'],
  ['shares dated before the last', { date: '2019-12-24' }, {}, 'Shares last moved on 5 January 2020'],
])('a meeting with %s is not recorded', async (_what, change, wrong, message) => {
  // A meeting that would pass, over which the fault of the row is spread, so that one thing at a
  // time is wrong.
  const right = { time: '11:00', end: '12:00', chairId: ids.ayesha, present: [ids.ayesha, ids.nila] }
  const request = await drafted([allot(ids.karim, 5)], { ...change, meeting: { ...right, ...wrong } })
  await expect(owner().rpc('cosec.issue', request)).rejects.toThrow(message)
  // A refused request leaves no event behind, not even one that is only called.
  expect((await book()).events).toEqual([])
})

test('letters and certified copies are numbered, filed where they belong, and withdrawn with their number', async () => {
  const look = { seal: false, letterhead: true, asks: false }
  const letter = { ...look, template: 'noc-general', signerId: ids.ayesha }
  // With no answers the letter has gaps, and it is refused before any paper is written.
  await expect(owner().rpc('cosec.letter.issue', { ...letter, answers: {} })).rejects.toThrow('Fill in: ')
  const { eventId } = await owner().rpc(
    'cosec.issue',
    await drafted([item('policy', { what: 'the budget' })]),
  )
  const copy = await owner().rpc('cosec.letter.issue', { ...look, copyOf: { event: eventId, item: 0 } })
  expect(copy.docs).toMatchObject([{ kind: 'extract', folder: '2026/Certified copies' }])
  const { eventId: id } = copy
  await owner().rpc('cosec.void', id, 'The bank wants another')
  const { docs, events } = await book()
  expect(events.find(event => event.id === id)).toMatchObject({ kind: 'letter', no: 1, status: 'void' })
  // The entry is letter 1 while its reference ends in 003, because entries and references are
  // counted separately.
  expect(docs.find(paper => paper.eventId === id)).toMatchObject({ void: true, ref: 'MEGHNA/LTR/2026/003' })
  const [withdrawn] = (await owner().rpc('documents.list', { view: 'withdrawn' })).items
  // The withdrawn copy can still be found, with its reference and the reason given.
  expect(withdrawn?.withdrawn).toMatchObject({ ref: 'MEGHNA/LTR/2026/003', why: 'The bank wants another' })

  const another = await owner().rpc('cosec.letter.issue', { ...look, copyOf: { event: eventId, item: 0 } })
  await owner().rpc('undo.now', 'cosec.decision', eventId, 'It was never decided')
  // The copy names the meeting in copyOf, so undoing the meeting voids the copy as well.
  expect((await book()).events.find(event => event.id === another.eventId)?.status).toBe('void')
})

test('directors resolve by circulation, and members at a general meeting', async () => {
  const assent = [ids.ayesha, ids.nila]
  const signatories = item('authorise', { holderId: ids.karim, purpose: 'renew the trade licence' })
  const circular = { kind: 'circular', meeting: { assent } } as const
  // One director alone, the same one twice, and one with somebody who is no director: each counts
  // as a single assent.
  for (const tooFew of [[ids.nila], [ids.nila, ids.nila], [ids.nila, ids.karim]])
    await expect(
      owner().rpc('cosec.issue', await drafted([signatories], { ...circular, meeting: { assent: tooFew } })),
    ).rejects.toThrow('Not enough directors have signed')
  await owner().rpc('cosec.issue', await drafted([signatories], circular))

  // Marked special, so it brings a second filing, Form VIII, besides the one for the increase of
  // capital.
  const capital = item('gm-capital', { authorised: '900000', clause: 'V' }, { special: true })
  const meeting = { time: '11:00', end: '12:00', chairId: ids.ayesha, members: [ids.ayesha] }
  const nobody = await drafted([capital], { kind: 'egm', meeting: { ...meeting, members: [] } })
  await expect(owner().rpc('cosec.issue', nobody)).rejects.toThrow('Mark the members who were present.')
  const { filings } = await owner().rpc('cosec.issue', await drafted([capital], { kind: 'egm', meeting }))
  expect(filings.map(({ t }) => t)).toEqual([
    'Form IV (increase of share capital) to RJSC',
    'Form VIII (special resolution) to RJSC',
  ])
  const { events, settings } = await book()
  // The answer was the text '900000', and the book keeps it as a number.
  expect(settings.authorised).toBe(900_000)
  // The newest event comes first, so the general meeting stands before the circulation that was
  // recorded earlier.
  expect(events).toMatchObject([
    { title: '1st Extraordinary General Meeting', status: 'signed', signedBy: 'Ayesha Rahman' },
    { title: 'Resolution by Circulation No. 1', status: 'signed', signedBy: 'Ayesha Rahman and Nila Das' },
  ])
})

test('a paper that somebody signs in ink isn’t signed by everyone once it is signed here', async () => {
  const signatories = item('authorise', { holderId: ids.karim, purpose: 'renew the trade licence' })
  // All three assent, but the third has no saved signature, so the paper isn't complete with those
  // given here.
  const meeting = { assent: [ids.ayesha, ids.nila, ids.rahima] }
  await owner().rpc('cosec.issue', await drafted([signatories], { kind: 'circular', meeting }))
  const nila = company.as('nila')
  const { items } = await nila.rpc('sign.list', { group: 'toSign' })
  // Picked by its title, as other papers of the same decision may wait for her too.
  const request = items.find(({ title }) => title.startsWith('Resolution'))
  expect((await nila.rpc('sign.get', request?.id ?? '')).inInk).toEqual(['Rahima Begum'])
  await nila.rpc('sign.decide', request?.id ?? '', 'sign', '')
  await company.pass({ seconds: 1 })
  // The notice has to name who still signs in ink, or the paper would pass for finished.
  expect((await owner().rpc('notify.list')).items[0]?.text).toBe(
    `Signed here and filed: ${request?.title}. Rahima Begum signs it in ink.`,
  )
})

test('a circulation from which no paper follows is recorded all the same', async () => {
  const policy = [item('policy', { what: 'the leave policy' })]
  const called = await drafted(policy, { kind: 'circular', stage: 'call' })
  const { eventId } = await owner().rpc('cosec.issue', called)
  const meeting = { assent: [ids.ayesha, ids.nila] }
  const signed = await drafted(policy, { kind: 'circular', stage: 'record', eventId, meeting })
  // Nothing is switched on by default for a leave policy, so the request goes out with no papers
  // at all.
  expect(signed.papers).toEqual([])
  expect(await owner().rpc('cosec.issue', signed)).toMatchObject({ eventId, docs: [] })
  // A circulation counts as signed by those who assented. standingOf doesn't look at papers for
  // it, so having none changes nothing.
  expect((await book()).events).toMatchObject([{ status: 'signed', signedBy: 'Ayesha Rahman and Nila Das' }])
})
