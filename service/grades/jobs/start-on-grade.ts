import { todayBd } from '../../../model/dates'
import { bandPosition } from '../../../model/grades/levels'
import { type ContractTerms, monthlyPay } from '../../../model/hiring/job-contract'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { beginOfStay, People } from '../../people'
import { ladders } from '../frameworks/frameworks'
import { addEntry, correctEntry, entriesOf } from '../history/entries'
import { paidOn, payInParts } from '../history/paid-on'
import { lawfulPay, NO_PAY, type Pay } from '../history/pay'
import { isOfferChecked, offeredPay } from './offer'

/** What somebody was promised with a job: it may offer the next one something else. */
export interface PromisedGrade {
  job: string
  /** id of the level; empty where the job has no grade */
  level: string
  pay: Pay | null
  isOutOfBand: boolean
  probationMonths?: number | undefined
  /** when: pay that is typed in Salary later takes its place; the first ones don't tell it */
  at?: string
}

/**
 * What a job's grade and its contract promised at a moment; pay that is typed for the contract counts first. Nothing of the
 * grade where it is another one since.
 */
export function promisedGrade(
  call: ReadCall,
  job: string,
  terms: ContractTerms,
  at: string,
): PromisedGrade | undefined {
  const found = offeredPay(call, job)
  const { level = '', band, pay: offer = null } = found && found.since <= at ? found : {}
  const gross = monthlyPay(terms)
  const { basic = 0, houseRent = 0, medical = 0, conveyance = 0, other = 0 } = terms
  const pay = gross ? payInParts({ gross, basic, houseRent, medical, conveyance, other }) : offer
  if (!level && !pay) return undefined
  const position = pay && band && bandPosition(pay[band.basis], band.min, band.max)
  const isOutOfBand = (position ?? 'in') !== 'in'
  return { job, level, pay, isOutOfBand, probationMonths: terms.probationMonths, at }
}

/** Who promised it, and when. */
type Promised = PromisedGrade & { by: string; at: string }

/**
 * Whoever was hired for a job with a grade starts on it, unless somebody put down another one since. Pay outside its band
 * that nobody checked is left to those who decide on pay, also of somebody who earned something else before.
 */
export function startOnGrade(call: ChangeCall, personId: string, promised: Promised) {
  const { level, pay, by, at } = promised
  const on = ladders(call).levels.get(level)
  const { startDate, jobTitle, formerStays } = call.records(People).need(personId)
  const takenOn = beginOfStay(call, personId)?.at ?? ''
  const isKnown = entriesOf(call, personId).some(entry => entry.effective >= startDate || entry.at > takenOn)
  if (!on || isKnown) return
  const unagreed = pay && formerStays.length ? NOTHING_YET : NO_PAY
  addEntry(call, {
    ...{ personId, framework: on.framework.id, version: on.framework.version, level },
    ...{ title: jobTitle || on.level.titles[0] || '', reason: 'hire', effective: startDate, note: '' },
    ...(pay && isAgreed(call, promised, pay) ? lawfulPay(on, pay) : unagreed),
    ...{ by, at },
  })
}

const NOTHING_YET: Pay = { gross: 0, basic: 0, lines: [] }

const isAgreed = (call: ReadCall, { job, isOutOfBand }: PromisedGrade, { gross }: Pay) =>
  !isOutOfBand || isOfferChecked(call, job, gross)

/** Who began before somebody found their pay good gets it from their first day, unless they were given other pay since. */
export function payOnceChecked(call: ChangeCall, personId: string, promised: PromisedGrade) {
  const { level, pay } = promised
  const on = ladders(call).levels.get(level)
  const hired = entriesOf(call, personId).findLast(({ reason }) => reason === 'hire')
  if (!on || !pay || !isAgreed(call, promised, pay) || hired?.level !== level || hired.gross) return
  if (paidOn(call)(personId, todayBd(call.now)).pay?.gross) return
  const at = call.now.toISOString()
  correctEntry(call, hired, { ...lawfulPay(on, pay), at }, 'Their pay was found good')
}
