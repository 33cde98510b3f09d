/*
 * Gathers one person's grade into a single answer: current entry, its place on the ladder, monthly
 * pay, a change that waits, warnings and history. The entry that holds today leads to its level,
 * and what is paid today, which Salary may have set, is divided into money on that level. Rights
 * are applied as the answer is put together: amounts need `pay`, while the band's limits, the
 * checks and removed entries need `edit`.
 */
import { todayBd } from '../../../model/dates'
import type { GradeCheck } from '../../../model/grades/grade-check'
import { isLongServing, linkedPay } from '../../../model/grades/linked-pay'
import {
  GRADE_REASONS,
  type GradeMoney,
  type PersonGrade,
  type GradeEntry as ShownEntry,
} from '../../../model/grades/person-grade'
import { noteFor } from '../../../model/letters/names-pay'
import { formatTaka } from '../../../model/money-text'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone, People } from '../../people'
import { GradeChanges, shownChange } from '../changes/grade-changes'
import { codeOf, ladders, type Standing } from '../frameworks/frameworks'
import { needGradeRights } from '../rights'
import { entryOn, GradeEntries, type GradeEntry, type GradeState } from './entries'
import { paidOn } from './paid-on'
import { bandOf, NO_BAND, type Pay, payChecks, payOf } from './pay'

/** Somebody's grade as the caller may see it: pay is for themselves and for whoever decides on it. */
export function personGrade(call: ReadCall, personId: string): PersonGrade {
  const { jobTitle, startDate } = call.records(People).need(personId)
  const { pay, edit, promote } = needGradeRights(call, personId, 'see')
  const today = todayBd(call.now)
  const all = call.records(GradeEntries).find({ personId }, { by: 'effective', down: true })
  const entries = all.filter(({ removed }) => !removed)
  // The history shows the latest day first, whereas this search gets the entries from the earliest
  // on. `toReversed` copies, so `entries` keeps its order for the history.
  const current = entryOn(entries.toReversed(), today)
  const standing = current && ladders(call).levels.get(current.level)
  const paidFrom = paidOn(call)
  const shown = entryReader(call, { today, pay, paidFrom })
  const isTheirOwn = personId === call.me.id && call.me.role !== 'owner'
  const pending = call.seen(GradeChanges).first({ personId, status: 'pending' })
  const paid = current && paidFrom(personId, today).pay
  // A gross of 0 means that nothing is agreed yet: `graded` is then falsy, and the answer has
  // neither money nor checks.
  const isAgreed = paid && paid.gross > 0
  const graded = isAgreed && standing && moneyOf(standing, current, paid, isLongServing(startDate, today))
  const fund = call.modules.list.find(module => module.providentFund)?.providentFund?.(call, personId)
  // `graded` stays as it was beside `money`, because fundChecks compares the grade's own fund
  // amount with Salary's. Given `money`, where Salary's amount has taken its place, it would never
  // find a difference.
  const money = graded && fund ? withFund(graded, fund) : graded
  return {
    person: {
      id: personId,
      name: everyone(call).nameOf(personId),
      startDate,
    },
    current: current
      ? {
          level: codeOf(call, current.framework, current.level),
          title: jobTitle || current.title,
          reasonLabel: GRADE_REASONS[current.reason],
          effective: current.effective,
        }
      : null,
    level: standing
      ? {
          track: standing.track.name,
          rank: standing.rank,
          of: standing.of,
          tone: standing.tone,
          band: { ...bandOf(standing.level), ...(!edit && NO_BAND) },
        }
      : null,
    ...(pay && money && { money }),
    can: { edit, promote: promote && !isTheirOwn },
    pending: pending ? shownChange(call, pending) : null,
    checks:
      edit && standing && graded ? [...payChecks(standing, graded.split), ...fundChecks(graded, fund)] : [],
    history: entries.map(shown),
    removed: all.flatMap(entry => {
      const { removed } = entry
      if (!removed || !edit) return []
      return [{ ...shown(entry), removed: { ...removed, by: everyone(call).nameOf(removed.by) } }]
    }),
  }
}

function moneyOf({ level }: Standing, state: GradeState, split: Pay, servedLong: boolean) {
  const graded = payOf(state)
  // Gross and basic must both agree: 30,000 with a basic of 15,000 by grade, but 18,000 by Salary,
  // counts as 'salary'. So does an entry without an amount, since payOf gives null for it.
  const isGraded = split.gross === graded?.gross && split.basic === graded.basic
  return {
    split,
    from: isGraded ? ('grade' as const) : ('salary' as const),
    linked: linkedPay(split.basic, level.benefits, servedLong),
  }
}

type Fund = { own: number; company: number }

/** Salary sheets alone keep it back. */
const withFund = (money: GradeMoney, { own, company }: Fund): GradeMoney => ({
  ...money,
  linked: { ...money.linked, pfEmployee: own, pfCompany: company },
})

function fundChecks({ linked: { pfPct, pfEmployee } }: GradeMoney, fund?: Fund): GradeCheck[] {
  // Stays silent where the level has no fund percentage or Salary gives no fund. With 1,500 by
  // grade and 1,200 kept back, it warns.
  if (!pfPct || !fund || fund.own === pfEmployee) return []
  const text = `By their grade, ${formatTaka(pfEmployee)} a month goes into their provident fund. Salary keeps back ${formatTaka(fund.own)}: change it in their pay profile there.`
  return [{ level: 'warn', code: 'fund', text }]
}

function entryReader(
  call: ReadCall,
  { today, pay, paidFrom }: { today: string; pay: boolean; paidFrom: ReturnType<typeof paidOn> },
) {
  const { nameOf } = everyone(call)
  return (entry: Rec<GradeEntry>): ShownEntry => {
    const { personId, effective, removed } = entry
    const upcoming = effective > today
    // Asks what will be paid on the entry's own day, not today. If a raise to 40,000 is still to
    // come and 42,000 is set for that day, the entry is marked and both its amounts are hidden.
    // Entries already begun keep their amounts, as they tell what was decided then.
    const isReplaced =
      upcoming && !removed && entry.gross !== null && entry.gross !== paidFrom(personId, effective).pay?.gross
    return {
      id: entry.id,
      level: codeOf(call, entry.framework, entry.level),
      title: entry.title,
      reason: entry.reason,
      reasonLabel: GRADE_REASONS[entry.reason],
      effective,
      // nothing is agreed yet where it is 0
      gross: (pay && !isReplaced && entry.gross) || null,
      basic: (pay && !isReplaced && entry.basic) || null,
      by: nameOf(entry.by),
      note: noteFor(pay, entry.note),
      letter: Boolean(entry.letter),
      upcoming,
      ...(pay && isReplaced && { isReplaced }),
    }
  }
}
