import { isDeepStrictEqual } from 'node:util'
import type { CompanyOnPaper, VatDate, VatStanding } from '../../model/company/details'
import { firstAnswers, type SetupAnswers } from '../../model/compliance/setup'
import { monthStart, nextQuarter, quarterStart, todayBd } from '../../model/dates'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { companyDetails, saveVatStanding, vatStanding, vatStandings } from '../kernel/company-details'
import { refuse } from '../kernel/refusal'
import { saveOnPaper } from './company-facts'
import { knownAnswers } from './known-answers'
import { remindLater } from './reminders'
import { may } from './rights'
import { isOwed, rulesOf } from './rules/rules'
import { type Pays, settings, setupAnswers } from './settings'
import { begunTasks, dropFutureTasks, followRule, makeTasks, openTasks } from './tasks/make-tasks'
import { beganOtherwise, filesMonthly, returnsAfter, turnsAfter } from './turns'

const MOST_YEARS = 10

/** What a company says of itself decides which obligations it has. */
export function answerSetup(call: ChangeCall, answers: SetupAnswers) {
  if (!mayAnswer(call)) refuse('An owner answers these questions.', 'forbidden')
  if (!answers.type) refuse('Pick the kind of business first.')
  // thousands of late tasks that nobody can delete would come of a mistyped year
  if (answers.trackFrom < monthStart(todayBd(call.now), -12 * MOST_YEARS))
    refuse(`Start tracking at most ${MOST_YEARS} years back.`)
  const { type, vat, incorporated, yearEnd, bin, tin, licenceFrom, ...own } = answers
  const before = settings.get(call).answers
  // who pays turnover tax isn't registered either, and has a number as well
  const isEnlisted = !vat && vatStanding(call) === 'enlisted'
  followingRules(call, () => {
    saveOnPaper(call, {
      legalForm: type,
      incorporated,
      yearEnd,
      ...(!isEnlisted && { bin: vat ? bin : '' }),
      tin,
      tradeLicenceFrom: licenceFrom,
    })
    if (!isEnlisted) saveVatStanding(call, vat ? 'registered' : 'none')
    // who files no returns isn't asked how often: what they said of earlier ones stands
    settings.save(call, { answers: { ...own, ...(!vat && before && { vatReturns: before.vatReturns }) } })
  })
  if (own.trackFrom !== before?.trackFrom) makeTasks(call, own.trackFrom)
  remindLater(call)
}

/** With what is known by then, for whoever was asked one thing after another. */
export const startTracking = (call: ChangeCall, last: Pick<SetupAnswers, 'trackFrom' | 'vatReturns'>) =>
  answerSetup(call, {
    ...firstAnswers(todayBd(call.now)),
    ...knownAnswers(call),
    ...setupAnswers(call),
    ...last,
  })

export const changePapers = (call: ChangeCall, papers: CompanyOnPaper, how?: How) =>
  followingRules(call, () => saveOnPaper(call, papers), how)

/** The setup proposes what was said before it. */
export function changePays(call: ChangeCall, pays: Pays) {
  const { answers } = settings.get(call)
  if (answers) followingRules(call, () => settings.save(call, { answers: { ...answers, ...pays } }))
  else settings.save(call, { pays })
}

/** Sales, registers and obligations all follow from it. */
export const changeVatStanding = (call: ChangeCall, status: VatStanding) =>
  followingRules(call, () => saveVatStanding(call, status))

/** Tasks and the books go by the same answer; the setup proposes what the books were told before it. */
export function changeVatReturns(call: ChangeCall, vatReturns: SetupAnswers['vatReturns'], how?: How) {
  const { answers, said = { turns: [{ on: '', from: '' }] } } = settings.get(call)
  if (answers)
    return followingRules(call, () => settings.save(call, { answers: { ...answers, vatReturns } }), how)
  const turns = returnsAfter(todayBd(call.now), said.turns, said, { vatReturns })
  settings.save(call, { said: { vatReturns, turns } })
}

/** The answers decide the obligations, and are details of the company as well. */
export const mayAnswer = (call: ReadCall) => may(call, 'rules') && may(call, 'company')

interface How {
  /** somebody named the day from which it holds: what was said for the time before isn't put right by it */
  isDated?: boolean
  vatDate?: VatDate | undefined
}

/** Answers whether an answer was put right that had held from the beginning. */
function noteTurns(call: ChangeCall, was: SetupAnswers | undefined, is: SetupAnswers, how?: How) {
  const { turns: before, said } = settings.get(call)
  const today = todayBd(call.now)
  const returnsFrom = is.vat && !was?.vat ? registeredAnew(call, today) : nextQuarter(today)
  const turns = turnsAfter(today, before, was, is, { returnsFrom, ...how })
  if (!was && said && filesMonthly(said) === filesMonthly(is)) turns.vatReturns = said.turns
  if (!isDeepStrictEqual(turns, before)) settings.save(call, { turns })
  if (is.vat && !(was?.vat && filesMonthly(was) === filesMonthly(is)))
    call.tell('compliance.vatreturns', { returns: is.vatReturns ?? 'quarterly' })
  if (was?.yearEnd !== is.yearEnd)
    call.tell('compliance.yearend', { yearEnd: is.yearEnd, from: turns.yearEnd.at(-1)?.from ?? '' })
  return beganOtherwise(before, turns, was, is)
}

/** From when on a new registration has its own returns; empty for the first one, which nothing goes before. */
function registeredAnew(call: ChangeCall, today: string) {
  const { vat = [] } = companyDetails(call)
  const at = vat.findLastIndex(({ status }) => status === 'registered')
  // it ended earlier the same day, by mistake
  if (vat[at]?.since !== today) return nextQuarter(today)
  const quarter = quarterStart(today)
  if (!vat.slice(0, at).some(({ status }) => status === 'registered')) return ''
  return (vat[at - 1]?.since ?? '') < quarter ? quarter : nextQuarter(today)
}

/** Changes what obligations follow from: tasks go, come back and move with them. */
export function followingRules(call: ChangeCall, change: () => void, how?: How) {
  const before = new Map(rulesOf(call).map(rule => [rule.id, rule]))
  const said = setupAnswers(call)
  const standings = vatStandings(call)
  change()
  if (standings.length && !isDeepStrictEqual(standings, vatStandings(call)))
    call.tell('compliance.vatstanding', { before: standings, vatDate: how?.vatDate })
  const says = setupAnswers(call)
  // what fell due meanwhile by the right answer is owed as well
  const from = says && noteTurns(call, said, says, how) ? '' : todayBd(call.now)
  for (const rule of rulesOf(call)) {
    const was = before.get(rule.id)
    if (!was || isDeepStrictEqual(was, rule)) continue
    // what an obligation left open when it ended is still owed once it applies again
    if (isOwed(rule) || rule.times)
      followRule(call, rule, { kept: isOwed(was) ? undefined : openTasks(call, rule), from })
    else if (isOwed(was)) dropFutureTasks(call, rule.id, begunTasks(call, was))
    if (!from && (was.times || was.yearEnd)) makeTasks(call, from, [rule])
  }
  makeTasks(call)
}
