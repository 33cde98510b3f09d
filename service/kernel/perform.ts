import { type Ask, ChangeCall, ReadCall } from './call'
import { type Caller, subjectOf } from './caller'
import type { Company } from './company'
import { checkCompanyOpen } from './company-state'
import type { StoredContent } from './files/sealed-content'
import { attemptOf, recall, remember } from './idempotency'
import { hashOf } from './ids'
import { report } from './log'
import { type InnerMethod, linkOf, type Method, siteCallerOf } from './method'
import { type News, newsOf } from './news'
import type { Office } from './office'
import type { PresenceReport } from './presence'
import { Outdated, refuse, refuseEndedLink, refuseStranger } from './refusal'
import { checkMayCall } from './rights'
import { checkGrowth, checkRoomForChange } from './room'
import { isSessionStale, touchSession } from './sessions'

export interface Act {
  company: Company
  /** asked again after anything that waits, as rights may have gone meanwhile */
  caller(): Caller
  now: Date
  /** with which a member calls */
  token?: string
  idem?: string | undefined
  gone?: AbortSignal | undefined
  ask?: Ask | undefined
  joinsContent?: boolean | undefined
  /** saves what was prepared here in the process that changes the company; without it that is this one */
  save?: ((prepared: unknown, kept: Kept) => Promise<Saved | undefined>) | undefined
}

/** What is left of a change's arguments once it is prepared, and the mark of all of them, by which it is known when it comes again. */
interface Kept {
  args: unknown[]
  mark: string | undefined
}

/** Plain data, which goes from process to process. */
export interface Saved {
  answer: unknown
  news?: News
}

export interface Performed {
  data: unknown
  news?: News
  presence?: PresenceReport | undefined
  counted?: Counted | undefined
  /** of the file that was answered without it */
  content?: StoredContent | undefined
}

/** What a read adds one to, such as the visits of a job on a day. */
export interface Counted {
  company: number
  /** the method that was read, which also writes it down */
  fn: string
  of: unknown
}

/** Of a change that others overtake while it is prepared. */
const MOST_TRIES = 5

/** The one door to every method inside a company: for people, links, buttons in messages, and the assistant. */
export async function perform(office: Office, act: Act, name: string, args: unknown[]): Promise<Performed> {
  const method = innerMethod(office.modules.methods.get(name))
  const call = new ReadCall(act.company, office, act.now, act.caller())
  Object.assign(call, { gone: act.gone, ask: act.ask ?? call.ask, joinsContent: act.joinsContent })
  admit(call, name, method)
  const values = method.takes.map((argument, index) => argument.check(args[index], call))
  return method.kind === 'read'
    ? runRead(call, name, method, values)
    : runChange(office, act, call, name, method, values, args)
}

function admit(call: ReadCall, name: string, method: InnerMethod) {
  checkCompanyOpen(call.company, name)
  const { caller } = call
  const purpose = linkOf(method)
  const site = siteCallerOf(method)
  if (site) {
    if (caller.way !== 'candidate' && caller.way !== site) refuseStranger()
  } else if (purpose) {
    if (caller.way !== 'link' || caller.purpose !== purpose) refuseEndedLink()
  } else if (caller.way === 'member') {
    checkMayCall(call, name, method)
    if (caller.viewer && method.kind !== 'read')
      refuse('You are only looking. End “view as” to change something.', 'forbidden')
    if (caller.app && method.kind === 'danger')
      refuse('No app does this without a yes in VexoKX.', 'forbidden')
  } else refuseStranger()
}

async function runRead(
  call: ReadCall,
  name: string,
  method: InnerMethod,
  values: unknown[],
): Promise<Performed> {
  const prepared = await method.prepare?.(call, values)
  const { db } = call.company
  const answer = db.snapshot(() => method.run(Object.assign(call, { prepared }) as never, ...values))
  leaveMark(call, name, method, values)
  const data = method.answer ? await method.answer(call, answer, values) : answer
  const counted = method.counts && {
    ...{ company: call.company.number, fn: name },
    of: method.counts.of(call, ...values),
  }
  return { data, presence: call.effects.presence, counted, content: call.content }
}

function leaveMark(
  read: ReadCall & { prepared?: unknown },
  name: string,
  { mark, markViewAs, mustMark, markMayFail }: InnerMethod,
  values: unknown[],
) {
  const { caller } = read
  if (!mark || (caller.way === 'member' && caller.viewer && !markViewAs) || mustMark?.(read) === false) return
  try {
    noteDown(read, name, call => mark(Object.assign(call, { prepared: read.prepared }), ...values))
  } catch (error) {
    if (!markMayFail) throw error
    report(`the mark of ${name}`, error)
  }
}

/**
 * Writes something small while reading. No open page hears of it; those who run VexoKX do. `isAhead` of a change that will
 * still be saved, it needn't be on disk before that.
 */
export function noteDown<T>(
  { company, caller, now, office }: ReadCall,
  name: string,
  work: (call: ChangeCall) => T,
  { isAhead = false } = {},
) {
  const call = new ChangeCall(new ReadCall(company, office, now, caller), name)
  const answer = company.db[isAhead ? 'transactionAhead' : 'transaction'](() => {
    const answer = work(call)
    // also where the service stops before anything else is saved
    if (call.effects.hasOrders) office.accounts.setDue(company.number, company.nextDue())
    return answer
  })
  const { hasOrders, writes } = call.effects
  if (hasOrders || office.modules.outlined.some(name => writes.has(name))) office.noted.add(company.number)
  return answer
}

async function runChange(
  office: Office,
  act: Act,
  call: ReadCall,
  name: string,
  method: InnerMethod,
  values: unknown[],
  args: unknown[],
): Promise<Performed> {
  checkRoomForChange(call, values)
  const attempt = attemptAt(act, call, name, method, values)
  const earlier = attempt && recall(call, attempt)
  if (earlier) return { data: await answered(earlier.answer) }
  for (let tries = 1; tries <= MOST_TRIES; tries++) {
    const prepared = await method.prepare?.(call, values)
    const unsaved = method.unsaved?.(prepared)
    if (unsaved !== undefined) return { data: unsaved }
    const rest = method.keeps?.(values, prepared) ?? withoutTaken(args, call.taken)
    const saved = await (act.save?.(prepared, { args: rest as unknown[], mark: attempt?.arguments }) ??
      save(office, act, { name, method, values, attempt }, prepared))
    if (saved) return { data: await answered(saved.answer), ...(saved.news && { news: saved.news }) }
  }
  throw new Outdated()

  async function answered(answer: unknown) {
    return method.answer ? method.answer(call, answer, values) : answer
  }
}

/** What was sent without the files that `prepare` took in: whoever saves would wait while they are read again. */
function withoutTaken(sent: unknown, taken: Set<string>): unknown {
  if (typeof sent === 'string') return taken.has(sent) ? TAKEN : sent
  if (!taken.size || !sent || typeof sent !== 'object') return sent
  if (Array.isArray(sent)) return sent.map(one => withoutTaken(one, taken))
  return Object.fromEntries(Object.entries(sent).map(([name, one]) => [name, withoutTaken(one, taken)]))
}

const TAKEN = 'taken in'

/** The second half of a change that was prepared elsewhere. */
export function saveChange(
  office: Office,
  act: Act,
  name: string,
  args: unknown[],
  { found, mark }: { found: unknown; mark?: string | undefined },
) {
  const method = innerMethod(office.modules.methods.get(name))
  const call = new ReadCall(act.company, office, act.now, act.caller())
  const values = method.takes.map((argument, index) => argument.check(args[index], call))
  const attempt = attemptAt(act, call, name, method, values)
  const whole = attempt && { ...attempt, ...(mark && { arguments: mark }) }
  return save(office, act, { name, method, values, attempt: whole }, found)
}

interface Change {
  name: string
  method: InnerMethod
  values: unknown[]
  attempt: ReturnType<typeof attemptAt>
}

/** The change's own transaction; nothing where what was prepared is outdated. */
function save(
  office: Office,
  act: Act,
  { name, method, values, attempt }: Change,
  prepared: unknown,
): Saved | undefined {
  try {
    return inTransaction(act, office, name, changing => {
      admit(changing, name, method)
      // sent again while it was prepared, and saved by now
      const earlier = attempt && recall(changing, attempt)
      if (earlier) return earlier.answer
      checkGrowth(changing)
      const answer = method.run(Object.assign(changing, { prepared }) as never, ...values)
      if (isSessionStale(changing)) touchSession(changing)
      if (attempt) remember(changing, attempt, answer)
      if (attempt && endedItself(changing)) remember(changing, lastAttempt(act, name), answer)
      return answer
    })
  } catch (error) {
    if (error instanceof Outdated) return undefined
    throw error
  }
}

const endedItself = ({ caller, effects }: ChangeCall) =>
  caller.way === 'member' && effects.ended.has(caller.session)

/** Whoever ended their own session by a change, and heard no answer, has nothing but its token to ask again with. */
const lastAttempt = ({ idem = '', token = '' }: Act, name: string) => attemptOf(idem, hashOf(token), name, [])

/** What the last change of a session answered, for whoever sends it once more. */
export const lastAnswer = (office: Office, act: Act, name: string) =>
  act.idem && act.token
    ? recall(new ReadCall(act.company, office, act.now), lastAttempt(act, name))
    : undefined

/**
 * None for what is written piece by piece: that is read anew each time, as `run` notes who gets it. Nor for whoever comes from
 * the careers site, but where `answer` reads it anew: a script that saves all night would fill the company with its answers.
 */
const attemptAt = (
  { idem }: Act,
  { caller }: ReadCall,
  name: string,
  { write, answer }: InnerMethod,
  values: unknown[],
) =>
  idem && !write && ((caller.way !== 'candidate' && caller.way !== 'visitor') || answer)
    ? attemptOf(idem, subjectOf(caller), name, values)
    : undefined

/** Runs a change to the end or not at all, and gathers what others must hear of it. */
export function inTransaction<T>(
  { company, caller, now }: Pick<Act, 'company' | 'caller' | 'now'>,
  office: Office,
  name: string,
  work: (call: ChangeCall) => T,
): { answer: T; news: News } {
  return company.db.transaction(() => {
    const call = new ChangeCall(new ReadCall(company, office, now, caller()), name)
    const answer = work(call)
    const news = newsOf(call)
    // Noted above before the commit: to wake a company for nothing is harmless, to forget one isn't.
    office.accounts.setDue(company.number, news.due)
    return { answer, news }
  })
}

function innerMethod(method?: Method): InnerMethod {
  if (!method || method.kind === 'outer') return refuse("The service doesn't know this yet.", 'unknown')
  return method
}
