import { type Ask, ChangeCall, ReadCall } from './call'
import { type Caller, subjectOf } from './caller'
import type { Company } from './company'
import { attemptOf, recall, remember } from './idempotency'
import { report } from './log'
import { type InnerMethod, linkOf, type Method } from './method'
import { type News, newsOf } from './news'
import type { Office } from './office'
import type { PresenceReport } from './presence'
import { Outdated, refuse, refuseEndedLink, refuseStranger } from './refusal'
import { checkMayCall } from './rights'
import { checkRoomForChange } from './room'
import { isSessionStale, touchSession } from './sessions'

interface Act {
  company: Company
  /** asked again after anything that waits, as rights may have gone meanwhile */
  caller(): Caller
  now: Date
  idem?: string | undefined
  gone?: AbortSignal | undefined
  ask?: Ask | undefined
  half?: Half | undefined
}

/** A change with a long answer is made on one thread and answered on another, so that nobody else's save waits for it. */
export type Half = 'change' | { changed: unknown }

interface Performed {
  data: unknown
  news?: News
  presence?: PresenceReport
}

/** Of a change that others overtake while it is prepared. */
const MOST_TRIES = 5

/** The one door to every method inside a company: for people, links, buttons in messages, and the assistant. */
export async function perform(office: Office, act: Act, name: string, args: unknown[]): Promise<Performed> {
  const method = innerMethod(office.modules.methods.get(name))
  const call = new ReadCall(act.company, office, act.now, act.caller())
  Object.assign(call, { gone: act.gone, ask: act.ask ?? call.ask })
  admit(call, name, method)
  const values = method.takes.map((argument, index) => argument.check(args[index], call))
  if (act.half instanceof Object) return { data: await method.answer?.(call, act.half.changed, values) }
  return method.kind === 'read'
    ? runRead(call, name, method, values)
    : runChange(office, act, call, name, method, values)
}

function admit(call: ReadCall, name: string, method: InnerMethod) {
  const { caller } = call
  const purpose = linkOf(method)
  if (purpose) {
    if (caller.way !== 'link' || caller.purpose !== purpose) refuseEndedLink()
  } else if (caller.way === 'member') {
    checkMayCall(call, name, method)
    if (caller.viewer && method.kind !== 'read')
      refuse('You are only looking. End “view as” to change something.', 'forbidden')
  } else refuseStranger()
}

async function runRead(call: ReadCall, name: string, method: InnerMethod, values: unknown[]) {
  const prepared = await method.prepare?.(call, values)
  const { db } = call.company
  const answer = db.snapshot(() => method.run(Object.assign(call, { prepared }) as never, ...values))
  leaveMark(call, name, method, values)
  const data = method.answer ? await method.answer(call, answer, values) : answer
  return { data, presence: call.effects.presence }
}

function leaveMark(
  read: ReadCall,
  name: string,
  { mark, markViewAs, mustMark, markMayFail }: InnerMethod,
  values: unknown[],
) {
  const { caller } = read
  if (!mark || (caller.way === 'member' && caller.viewer && !markViewAs) || mustMark?.(read) === false) return
  try {
    noteDown(read, name, call => mark(call, ...values))
  } catch (error) {
    if (!markMayFail) throw error
    report(`the mark of ${name}`, error)
  }
}

/** Writes something small while reading. No open page hears of it. */
export function noteDown<T>(
  { company, caller, now, office }: ReadCall,
  name: string,
  work: (call: ChangeCall) => T,
) {
  const call = new ChangeCall(new ReadCall(company, office, now, caller), name)
  return company.db.transaction(() => work(call))
}

async function runChange(
  office: Office,
  act: Act,
  call: ReadCall,
  name: string,
  method: InnerMethod,
  values: unknown[],
) {
  checkRoomForChange(call, values)
  // what is written is read anew each time: `run` notes who gets it
  const attempt = act.idem && !method.write && attemptOf(act.idem, subjectOf(call.caller), name, values)
  if (!attempt) return changeOnce()

  const earlier = recall(call, attempt)
  if (earlier) return { data: await answered(earlier.answer) }
  if (office.running.has(attempt.hash)) refuse('Still saving this. Give it a moment.', 'conflict')
  office.running.add(attempt.hash)
  try {
    return await changeOnce()
  } finally {
    office.running.delete(attempt.hash)
  }

  async function changeOnce(tries = 1): Promise<Performed> {
    const prepared = await method.prepare?.(call, values)
    const done = unlessOutdated(tries, () =>
      inTransaction(act, office, name, changing => {
        admit(changing, name, method)
        const answer = method.run(Object.assign(changing, { prepared }) as never, ...values)
        if (isSessionStale(changing)) touchSession(changing)
        if (attempt) remember(changing, attempt, answer)
        return answer
      }),
    )
    return done ? { data: await answered(done.answer), news: done.news } : changeOnce(tries + 1)
  }

  async function answered(answer: unknown) {
    return method.answer && act.half !== 'change' ? method.answer(call, answer, values) : answer
  }
}

function unlessOutdated<T>(tries: number, work: () => T) {
  try {
    return work()
  } catch (error) {
    if (error instanceof Outdated && tries < MOST_TRIES) return undefined
    throw error
  }
}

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
