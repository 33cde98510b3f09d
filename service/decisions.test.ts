/*
 * Goes through each sort of thing that waits for somebody's decision. ALL holds one case for each
 * sort: how it comes to wait, who decides, what they send, what changes behind their screen, and
 * who may not decide. The long test runs each case in that order, first with a decision that has
 * gone old and then with a fresh one, and refusalOf checks that a refusal explains itself and
 * writes nothing. SEEN takes five of the same cases and checks that an approval can be undone
 * before it has any effect. Every test opens a company of its own.
 */
import sharp from 'sharp'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { NoticeSave } from '../model/notices/methods'
import type { PayoutAccount } from '../model/people/payout'
import { poisha } from '../model/poisha'
import type { ArgsOf, MethodName } from '../model/rpc'
import { signaturePlace } from '../model/signing/signature-places'
import type { WaitingItem, WaitingSort } from '../model/waiting'
import { HeldActions } from './ai-apps/records'
import type { Refusal } from './kernel/refusal'
import { openBooks } from './money/testing'
import { openPayingCompany, type PayingCompany } from './payroll/testing'
import { People } from './people'
import { createSignRequest } from './signing'
import { Attendances } from './time/attendance/attendance-records'
import { Reviews } from './time/reviews/review-records'

/**
 * One tuple for each method, joined into a union, so that a name goes with its own arguments and
 * not with another method's.
 */
type Call = { [Name in MethodName]: [fn: Name, ...args: ArgsOf<Name>] }[MethodName]

/**
 * One case of ALL. ask may run twice in a test: once at the start, and again if meanwhile took the
 * thing away, so it has to work on a company where it ran before.
 */
interface Waits {
  /** makes it wait for them */
  ask(): unknown
  /**
   * On whose list it waits; the same person sends the decision.
   */
  who: string
  /** how they answer what stands on their screen */
  answer(item: WaitingItem): Call | Promise<Call>
  /** what becomes of it behind that screen */
  meanwhile(item: WaitingItem): unknown
  /** whom it is about, and who had a hand in it: they don't decide it, People admin or not */
  concerned: string[]
  /** one more message, file or the same confirmation is no second decision */
  goesOn?: true
}

let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
})
afterEach(() => company.close())

/**
 * The cast is needed because name and arguments lose their tie once the tuple is taken apart.
 */
const as = (who: string, ...[fn, ...args]: Call) => company.as(who).rpc(fn, ...(args as never))
/**
 * Sends just what the item's own button holds, so the decision is about what was shown.
 */
const pressed = ({ act }: WaitingItem) => [act?.fn, ...(act?.args ?? [])] as Call

const MONTH = '2026-11'
const DAY = '2026-11-30'
const REASON = 'It was a mistake'
/**
 * Two places, so that a move has somewhere to go.
 */
const HOMES = [
  { lat: 23.7937, lng: 90.4066 },
  { lat: 23.87, lng: 90.396 },
]
const WALLET: PayoutAccount = {
  ...{ method: 'mfs', mfsProvider: 'bKash', mfsNumber: '01712-345678', accountName: 'Rafi Islam' },
  ...{ bank: '', branch: '', routing: '', accountNumber: '' },
}
const NOTICE: NoticeSave = {
  ...{ title: 'Fire drill', body: 'Walk to the gate.', kind: 'safety', level: 'important' },
  ...{ audience: { everyone: true }, startsAt: '', endsAt: '2026-12-08T04:00:00.000Z', ackBy: '' },
  ...{ needsSign: false, sendEmail: false, pinned: false, eventAt: '', eventPlace: '', holidayDay: '' },
}
/**
 * The content begins the way a PDF does, and the name in it makes one file differ from another.
 */
const pdf = (name: string) => ({
  ...{ name, mime: 'application/pdf' },
  b64: Buffer.from(`%PDF-1.4 ${name}`).toString('base64'),
})

/**
 * Ends at the second place, so another run starts with a move again instead of naming the same
 * place twice.
 */
const moveHome = async () => {
  for (const spot of HOMES) await as('rafi', 'time.home.set', spot, 'Moved', 'home', 'map')
}
/**
 * The time of coming is left open, so that a second request can ask for something else than the
 * first.
 */
const fixDay = (came: string) => as('rafi', 'time.fix.request', DAY, came, '18:00', 'The phone was empty')
/**
 * Puts an open review straight into the records, with what these cases need of it, and returns its
 * id.
 */
const openReview = () =>
  company.inside(call => {
    const about = { personId: company.ids.rafi, day: DAY, period: 'day' }
    return call.records(Reviews).add({ ...about, status: 'open', reasons: [], thread: [] } as never).id
  })
const askForAccount = () => as('rafi', 'people.payout.request', '', WALLET)
const stopAccount = ({ id }: WaitingItem) => as('rafi', 'people.payout.cancel', id, REASON)
/**
 * With an id it changes that notice; without one it makes a new one.
 */
const saveNotice = (more = {}) => company.as('tanvir').rpc('notices.save', { ...NOTICE, ...more })
/**
 * Changes one person's loan and leaves the other lines alone, so two saves with different loans
 * give two different months.
 */
const saveMonth = (loan: number) =>
  company.save(MONTH, lines => lines.map(line => (line.name === 'Rafi Islam' ? { ...line, loan } : line)))

/**
 * The type asks for a case for each sort that it knows; the first test compares the same keys with
 * what the modules really bring.
 */
const ALL: Record<WaitingSort, Waits> = {
  'time.leave': {
    async ask() {
      // Ids of leave types are looked up by their code, as they belong to the company at hand.
      const { types } = await company.as('rafi').rpc('time.boot')
      const typeId = types.find(({ code }) => code === 'CL')?.id ?? ''
      const days = { start: '2026-12-08', end: '2026-12-09', half: 'none' } as const
      await as('rafi', 'time.leave.request', { ...days, typeId, reason: 'A wedding' })
    },
    who: 'tanvir',
    answer: pressed,
    // Two days become six, 8 to 13 December, so a yes to the two says nothing about the longer
    // leave.
    async meanwhile({ id }) {
      const { typeId } = await company.as('rafi').rpc('time.leave.get', id)
      const days = { start: '2026-12-08', end: '2026-12-13', half: 'none' } as const
      await as('rafi', 'time.leave.amend', id, { ...days, typeId, reason: 'Two weddings' })
    },
    concerned: ['rafi'],
  },
  'time.fix': {
    ask: () => fixDay('09:00'),
    who: 'tanvir',
    answer: pressed,
    // Asks for 08:00 where the decider saw 09:00.
    meanwhile: () => fixDay('08:00'),
    concerned: ['rafi'],
  },
  'time.place': {
    ask: moveHome,
    who: 'ayesha',
    answer: pressed,
    meanwhile: moveHome,
    concerned: ['rafi'],
  },
  'time.review': {
    ask: openReview,
    who: 'tanvir',
    async answer({ id }) {
      // The rev is read along with the item. The reply in meanwhile comes after it, so dismissing
      // with this rev must fail.
      const { rev } = await company.as('tanvir').rpc('time.reviews.get', id)
      return ['time.reviews.dismiss', id, 'other', 'They were ill', rev]
    },
    meanwhile: ({ id }) => as('rafi', 'time.reviews.reply', id, 'I was at a client'),
    concerned: ['rafi'],
  },
  'time.deduction': {
    async ask() {
      company.inside(call => {
        const about = { personId: company.ids.rafi, day: DAY }
        const atWork = { in: { at: 540, source: 'manual' }, out: { at: 1080, source: 'manual' } } as const
        // On a second run the day has its attendance already, and must not get another.
        if (!call.records(Attendances).count(about))
          call.records(Attendances).add({ ...about, ...atWork, breaks: [] })
      })
      const time = { personId: company.ids.rafi, day: DAY, minutes: 30, reason: 'A long lunch' }
      await as('tanvir', 'time.deductions.add', time)
    },
    who: 'ayesha',
    answer: pressed,
    // Takes the deduction away altogether, so the second round begins by asking for a new one.
    meanwhile: ({ id }) => as('tanvir', 'time.deductions.withdraw', id, REASON),
    concerned: ['rafi', 'tanvir'],
  },
  'time.question': {
    // Each question gets a review of its own, since meanwhile dismisses the one before.
    ask: () => as('tanvir', 'time.reviews.ask', openReview(), 'Where were you?'),
    who: 'rafi',
    answer: ({ id }) => ['time.reviews.reply', id, 'At a client'],
    meanwhile: ({ id }) => as('tanvir', 'time.reviews.dismiss', id, 'other', 'Somebody saw them'),
    concerned: [],
    goesOn: true,
  },
  'time.warning': {
    ask() {
      const about = { personId: company.ids.rafi, topic: 'conduct', level: 'notice' } as const
      return as('tanvir', 'warnings.issue', { ...about, reason: 'Left the gate open.', facts: [] })
    },
    who: 'rafi',
    answer: ({ id }) => ['warnings.ack', id, ''],
    meanwhile: ({ id }) => as('tanvir', 'warnings.withdraw', id, REASON),
    concerned: [],
  },
  'people.joiner': {
    async ask() {
      const email = 'sadia@mail.test'
      await as('farhana', 'people.invite', {
        name: 'Sadia Afrin',
        email,
        fn: 'Production',
        title: 'Inspector',
      })
      // Skips the form that a joiner fills in and writes down its result: the status and the
      // moment of sending.
      company.inside(call => {
        const { id = '', joining = {} } = call.records(People).first({ email }) ?? {}
        const sent = { ...joining, submittedAt: call.now.toISOString() }
        call.records(People).change(id, { status: 'Submitted', joining: sent })
      })
    },
    who: 'ayesha',
    // The rev goes along, so a yes counts for the person as shown; the new job title below makes
    // it old.
    answer: ({ id }) => ['people.approve', id, company.inside(call => call.records(People).need(id).rev)],
    meanwhile: ({ id }) => company.inside(call => call.records(People).change(id, { jobTitle: 'Director' })),
    concerned: ['farhana'],
  },
  'people.payout.check': {
    ask: askForAccount,
    who: 'farhana',
    answer: ({ id }) => ['people.payout.verify', id, 'Called him'],
    meanwhile: stopAccount,
    concerned: ['rafi'],
  },
  'people.payout.approval': {
    async ask() {
      // The answer is a list, and the change to verify is its first entry.
      const [change] = await company.as('rafi').rpc('people.payout.request', '', WALLET)
      // Whoever checked the account had a hand in it, which is why she stands among the concerned.
      await as('farhana', 'people.payout.verify', change?.id ?? '', 'Called him')
    },
    who: 'ayesha',
    answer: ({ id }) => ['people.payout.approve', id],
    meanwhile: stopAccount,
    concerned: ['rafi', 'farhana'],
  },
  'docs.confirm': {
    ask: () =>
      as('ayesha', 'docs.send', {
        ...{ title: 'Leave policy', note: '', kind: 'policy', needsAck: true },
        ...{ audience: { people: [company.ids.rafi] }, file: pdf('leave.pdf') },
      }),
    who: 'rafi',
    answer: pressed,
    // The document's id is the first argument of the button, not the id of the item.
    meanwhile: ({ act }) => as('ayesha', 'docs.archive', String(act?.args[0]), true),
    concerned: [],
    goesOn: true,
  },
  'docs.request': {
    ask: () => as('rafi', 'docs.request.ask', 'employment', {}, ''),
    who: 'farhana',
    answer: ({ id }) => ['docs.request.decline', id, REASON],
    meanwhile: ({ id }) => as('rafi', 'docs.request.cancel', id),
    concerned: ['rafi'],
  },
  'grades.proposal': {
    ask() {
      const promotion = { kind: 'promotion', effective: '2027-01-01', gross: null, title: '' } as const
      return as('tanvir', 'grades.change.propose', company.ids.rafi, {
        ...promotion,
        reason: 'Leads the shift',
      })
    },
    who: 'farhana',
    answer: pressed,
    // The first argument may be one id or a list of them; flattening gives the first id in both
    // cases.
    meanwhile: ({ act }) => as('tanvir', 'grades.change.withdraw', [act?.args[0]].flat()[0] as string),
    concerned: ['rafi', 'tanvir'],
  },
  'grades.offer': {
    async ask() {
      const { current } = await company.as('ayesha').rpc('grades.boot')
      const level = current?.data.tracks[0]?.levels[0]
      if (!current || !level) throw new Error('There is no level')
      // A level without an upper limit gets 40 000, so that the offer of 60 000 lies above it.
      if (!level.pay.max) {
        level.pay.max = 40_000
        await as('ayesha', 'grades.framework.save', current)
      }
      // A new job each time, so a second run doesn't meet the offer of the first.
      const { id } = await company
        .as('ayesha')
        .rpc('hiring.job.save', { id: '', title: 'Guard', managerId: company.ids.tanvir })
      const offer = { from: level.code, to: '', offer: 60_000, reason: 'Hard to find' }
      await as('tanvir', 'grades.job.set', id, offer)
    },
    who: 'farhana',
    answer: pressed,
    async meanwhile({ params: { id = '' } }) {
      // The level is read back and kept, so that the amount is what differs: 70 000 instead of 60
      // 000.
      const { from } = await company.as('tanvir').rpc('grades.job.get', id)
      await as('tanvir', 'grades.job.set', id, { from, to: '', offer: 70_000, reason: 'Harder still' })
    },
    concerned: ['tanvir'],
  },
  'sign.request': {
    async ask() {
      // A plain rectangle serves as the signature, which is saved before the request so that there
      // is one to sign with.
      const drawn = sharp({ create: { width: 200, height: 60, channels: 4, background: '#1c2b5a' } }).png()
      const picture = (await drawn.toBuffer()).toString('base64')
      await as('rafi', 'sign.mine.save', `data:image/png;base64,${picture}`)
      company.inside(call =>
        createSignRequest(call, {
          paper: {
            ...{ title: 'Resolution', margins: { left: 60, right: 60, top: 60, bottom: 60 } },
            blocks: [signaturePlace(company.ids.rafi)],
            look: { family: 'sans', size: 10, weight: 400, ink: '#1B1726', lead: 1.5 },
          },
          ...{ signers: [company.ids.rafi], title: 'Resolution 7', by: company.ids.farhana },
          filing: { type: 'resolution', personId: '', module: 'docs' },
        }),
      )
    },
    who: 'rafi',
    // The request's id comes from the item's params here, as it does for cancelling.
    answer: ({ params: { id = '' } }) => ['sign.decide', id, 'sign', ''],
    meanwhile: ({ params: { id = '' } }) => as('farhana', 'sign.cancel', id),
    concerned: [],
  },
  'undo.request': {
    async ask() {
      const { run } = await company.load(MONTH)
      // After a withdrawn request the month is still approved, so a second run goes straight to
      // asking.
      if (run?.status !== 'approved') {
        await company.save(MONTH)
        await company.approve(MONTH)
      }
      await as('farhana', 'undo.ask', 'payroll.approval', MONTH, 'A bonus was forgotten')
    },
    who: 'ayesha',
    answer: ({ id }) => ['undo.approve', id],
    meanwhile: ({ id }) => as('farhana', 'undo.withdraw', id),
    concerned: ['farhana'],
  },
  'money.approval': {
    async ask() {
      const { farhana } = company.ids
      // A failure is let go, as ask runs again after a decline and finds the books open.
      await openBooks(company).catch(() => undefined)
      // Gives her the rights in accounting that drafting an entry takes.
      await as('ayesha', 'people.access.rules', farhana, { areas: { accounting: 'admin' }, deny: [] })
      // Both lines take the same amount, one as D and one as C, so the entry balances.
      const line = { amount_p: poisha(900_00), text: '' }
      await as('farhana', 'acc.manual.draft', {
        ...{ date: DAY, kind: 'adjusting', memo: 'Rent of a quarter' },
        lines: [
          { ...line, account_id: '6020', dc: 'D' },
          { ...line, account_id: '6090', dc: 'C' },
        ],
      })
    },
    who: 'ayesha',
    answer: ({ id }) => ['acc.manual.approve', id],
    meanwhile: ({ id }) => as('farhana', 'acc.manual.decline', id, REASON),
    concerned: ['farhana'],
  },
  'payroll.approval': {
    async ask() {
      await saveMonth(100)
      await as('farhana', 'payroll.requestApproval', MONTH)
    },
    who: 'ayesha',
    async answer() {
      // The seq is read while the item is on the screen, so the approval stands for that month and
      // not for the one saved with another loan.
      return ['payroll.approve', MONTH, (await company.load(MONTH)).run?.seq ?? 0]
    },
    meanwhile: () => saveMonth(200),
    concerned: ['farhana'],
  },
  'notices.approval': {
    ask: () => saveNotice(),
    who: 'ayesha',
    answer: pressed,
    // The same notice under another title, so an approval of the old wording must not carry over.
    meanwhile: ({ id }) => saveNotice({ id, title: 'Fire drill at 4' }),
    concerned: ['tanvir'],
  },
  'ai.action': {
    ask: () =>
      company.inside(call =>
        call.records(HeldActions).add({
          ...{
            personId: company.ids.rafi,
            connection: 'claude',
            app: 'Claude',
            what: '',
            title: 'Tell Lipi',
          },
          ...{ acts: [], at: call.now.toISOString(), state: 'waiting' },
        }),
      ),
    who: 'rafi',
    answer: ({ id }) => ['ai.confirm.decide', id, true],
    // The same person says no elsewhere, so the yes on the old screen comes too late.
    meanwhile: ({ id }) => as('rafi', 'ai.confirm.decide', id, false),
    concerned: [],
  },
  'document.request': {
    ask() {
      const paper = { type: 'certificate', title: '', note: '', due: '' }
      return as('tanvir', 'documents.ask', { ...paper, people: [company.ids.rafi] })
    },
    who: 'rafi',
    // askId ties the file to the request that it answers; without it the upload would name none.
    answer: ({ id }) => ['documents.upload', { ...pdf('certificate.pdf'), askId: id }],
    meanwhile: ({ id }) => as('tanvir', 'documents.ask.cancel', id),
    concerned: [],
    goesOn: true,
  },
}

test('each sort of thing that waits has its case', () => {
  // The modules register their sorts when the office starts, which no type can check, so a sort
  // without a case shows up here.
  expect(Object.keys(ALL).sort()).toEqual([...company.office.modules.waits.keys()].sort())
})

test.each(Object.entries(ALL))(
  '%s is decided once, as it was on the screen, and by nobody whom it concerns',
  async (name, { ask, who, answer, meanwhile, concerned, goesOn }) => {
    const sort = name as WaitingSort
    async function onScreen() {
      const waiting = async () => (await company.as(who).rpc('waits.list', sort, {})).items[0]
      // A changed thing still waits and is taken as it now is; one that was withdrawn is asked for
      // anew.
      if (!(await waiting())) await ask()
      const item = await waiting()
      if (!item) throw new Error(`Nothing waits for ${who}`)
      // The decision is made up at once, so a rev or a seq in it is the one of this moment.
      return { item, decision: await answer(item) }
    }
    const { item, decision } = await onScreen()
    // Somebody who has nothing to do with it.
    expect(await refusalOf('lipi', decision)).toMatch(NOT_THEIRS)
    // Made admin for the attempt, so the refusal comes from their part in it and not from a lack
    // of rights.
    for (const person of concerned)
      expect(await asAdmin(person, () => refusalOf(person, decision))).toMatch(NOT_THEIRS)

    await meanwhile(item)
    // The decision from before the change. Which code it gets depends on the sort, so just the
    // refusal and its wording are checked.
    await refusalOf(who, decision)

    // What waits now, with a decision that fits it: this one goes through, and the same one again
    // is too late unless the case goes on.
    const now = await onScreen()
    await as(who, ...now.decision)
    if (!goesOn) expect(await refusalOf(who, now.decision)).toMatch(/^(stale|conflict)$/)
  },
)

/**
 * Either will do: some may know of the thing but not decide it, others don't get to see it.
 */
const NOT_THEIRS = /^(forbidden|notfound)$/

async function asAdmin<T>(who: string, work: () => Promise<T>) {
  const id = company.ids[who as keyof typeof company.ids]
  const { role } = company.inside(call => call.records(People).need(id))
  company.inside(call => call.records(People).change(id, { role: 'admin' }))
  // The old role returns even when the work fails, so the next person is tried in a company as it
  // was.
  return work().finally(() => company.inside(call => call.records(People).change(id, { role })))
}

/** Who can, or what to do instead; of what isn't theirs to see, nobody learns more. */
const WAY_OUT =
  /\b(Open it again|Look at it again|nothing left to do|Ask|waits for|approves it)\b|no longer open to you/

/** The code of a refusal that tells the way out, and leaves nothing behind. */
async function refusalOf(who: string, [fn, ...args]: Call): Promise<string> {
  const { rpc } = company.as(who)
  // The rows of written, taken before and after the attempt: if they are equal, the refused call
  // saved nothing.
  const written = () => company.inside(({ company: { db } }) => db.all('SELECT kind, seq FROM written'))
  const before = written()
  // Both handlers go into one then. With a catch after it, the failure raised when the call
  // succeeds would be taken for the refusal.
  const refusal = await rpc(fn, ...(args as never)).then(
    () => expect.fail(`${fn} lets ${who} decide`),
    (error: Refusal) => error,
  )
  expect(refusal.message).toMatch(WAY_OUT)
  expect(written()).toEqual(before)
  return refusal.code
}

/** What Rafi sees of what was asked for, and would see once it counts. */
const SEEN = {
  // Cut down to the status and who decided, the two that an approval changes.
  async 'time.leave'() {
    const { items } = await company
      .as('rafi')
      .rpc('time.leave.list', { scope: 'mine', status: '', typeId: '' })
    return items.map(({ status, decidedBy }) => [status, decidedBy])
  },
  'time.fix': async () => [
    await company.as('rafi').rpc('time.fix.mine'),
    company.inside(call => call.records(Attendances).find({ personId: company.ids.rafi, day: DAY })),
  ],
  'time.place': () => company.as('rafi').rpc('time.home.get'),
  'time.deduction': () => company.as('rafi').rpc('time.deductions.list', {}),
  'grades.proposal': () => company.as('rafi').rpc('grades.person.get', company.ids.rafi),
}

test.each(Object.entries(SEEN))(
  'an approval of %s can be undone until it is told, and nothing comes of it before',
  async (name, seen) => {
    const sort = name as keyof typeof SEEN
    const { who, ask } = ALL[sort]
    const { rpc } = company.as(who)
    const waiting = async () => (await rpc('waits.list', sort, {})).items
    await ask()
    const [item] = await waiting()
    // Reads the item again each time and sends the arguments meant for an approval with Undo,
    // instead of the plain ones.
    async function approve() {
      const [now] = await waiting()
      if (!now?.act?.undo) throw new Error(`${sort} is answered with no Undo`)
      return rpc(now.act.fn, ...(now.act.undo.args as never))
    }
    // The method and the id come from the item as first read, so they have to hold for the second
    // approval too.
    const takeBack = (by = who) =>
      company.as(by).rpc(item?.act?.undo?.fn as MethodName, ...([item?.act?.undo?.id] as never))
    // What both have been told so far; an approval must not reach either of them early.
    const bells = () =>
      Promise.all(
        ['rafi', 'tanvir'].map(async asker => (await company.as(asker).rpc('notify.list', 9)).items),
      )
    // Taken after the asking, so that what the request itself told doesn't count as a change.
    const before = [await seen(), await bells()]

    expect(await approve()).toMatchObject({ undoSeconds: 10 })
    expect(await waiting()).toEqual([])
    // It's off the decider's list, yet whoever asked sees and hears nothing so far.
    expect([await seen(), await bells()]).toEqual(before)
    // Another person can't take it back, not even as an admin.
    await expect(asAdmin('lipi', () => takeBack('lipi'))).rejects.toMatchObject({ code: 'forbidden' })
    await takeBack()
    expect(await waiting()).toMatchObject([{ id: item?.id, title: item?.title }])
    // One second more than the ten, so an approval that was merely hidden and not undone would
    // show by now.
    await company.pass({ seconds: 11 })
    expect([await seen(), await bells()]).toEqual(before)

    // The same again, this time left alone: after the ten seconds it counts, people are told, and
    // taking it back is refused.
    await approve()
    await company.pass({ seconds: 11 })
    expect(await seen()).not.toEqual(before[0])
    expect(await bells()).not.toEqual(before[1])
    await expect(takeBack()).rejects.toThrow(/told already\. .+\./)
  },
)
