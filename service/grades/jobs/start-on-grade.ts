import { bandPosition } from '../../../model/grades/levels'
import { type ContractTerms, monthlyPay } from '../../../model/hiring/job-contract'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { beginOfStay, People } from '../../people'
import { ladders } from '../frameworks/frameworks'
import { addEntry, entriesOf } from '../history/entries'
import { paidOn, payInParts } from '../history/paid-on'
import { lawfulPay, NO_PAY, type Pay } from '../history/pay'
import { beginProbation } from '../history/record-entry'
import { isOfferChecked, offeredPay } from './offer'

/** What somebody was promised with a job that has a grade: the job may offer the next one something else. */
export interface PromisedGrade {
  job: string
  /** id of the level */
  level: string
  pay: Pay | null
  isOutOfBand: boolean
  probationMonths?: number | undefined
}

/** What a job's grade and its contract promise now; pay that is typed for the contract counts first. */
export function promisedGrade(
  call: ReadCall,
  job: string,
  terms: ContractTerms = {},
): PromisedGrade | undefined {
  const offered = offeredPay(call, job)
  if (!offered) return undefined
  const { level, band, pay: offer } = offered
  const gross = monthlyPay(terms)
  const { basic = 0, houseRent = 0, medical = 0, conveyance = 0, other = 0 } = terms
  const pay = gross ? payInParts({ gross, basic, houseRent, medical, conveyance, other }) : offer
  const position = pay && band && bandPosition(pay[band.basis], band.min, band.max)
  const isOutOfBand = (position ?? 'in') !== 'in'
  return { job, level, pay, isOutOfBand, probationMonths: terms.probationMonths }
}

/**
 * Whoever was hired for a job with a grade starts on it, unless somebody put down another one since. Pay outside its band
 * that nobody checked is left to those who decide on pay.
 */
export function startOnGrade(
  call: ChangeCall,
  personId: string,
  { job, level, pay, isOutOfBand, probationMonths }: PromisedGrade,
) {
  const on = ladders(call).levels.get(level)
  const { startDate, jobTitle, formerStays } = call.records(People).need(personId)
  const takenOn = beginOfStay(call, personId)?.at ?? ''
  const isKnown = entriesOf(call, personId).some(
    ({ effective, at }) => effective >= startDate || at > takenOn,
  )
  if (!on?.framework.active || isKnown) return
  // whoever is new has pay in Salary only where somebody typed it after they were promised this
  const isSet = !formerStays.length && paidOn(call)(personId, startDate).pay
  const isAgreed = pay && !isSet && (!isOutOfBand || isOfferChecked(call, job, pay.gross))
  addEntry(call, {
    ...{ personId, framework: on.framework.id, version: on.framework.version, level },
    ...{ title: jobTitle || on.level.titles[0] || '', reason: 'hire', effective: startDate, note: '' },
    ...(isAgreed ? lawfulPay(on, pay) : NO_PAY),
  })
  beginProbation(call, personId, startDate, {
    probationMonths: probationMonths ?? on.level.probationMonths,
  })
}
