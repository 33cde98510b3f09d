import {
  CalendarClock,
  CircleCheck,
  type LucideIcon,
  PiggyBank,
  TrendingDown,
  TrendingUp,
  Umbrella,
} from 'lucide-react'
import type { ReactNode } from 'react'
import type { PeopleInsights } from '../../model/insights/people-insights'
import { percentOf, sumOf } from '../../model/numbers'
import { pluralWord } from '../../model/words'
import type { Tone } from '../ui/tones'

export interface Finding {
  tone: Tone
  icon: LucideIcon
  text: ReactNode
}

const MOST = 6

/** What the numbers say that somebody should know, the most pressing first. */
export function findingsOf({ kpis, leave, coming, months, headcount }: PeopleInsights): Finding[] {
  const findings: (Finding | false)[] = [
    leaveFinding(leave),
    owedFinding(kpis),
    kpis.attrition >= 15 && {
      tone: 'bad',
      icon: TrendingDown,
      text: (
        <>
          Attrition is <b>{kpis.attrition}%</b> over 12 months. Look at who left and when: exits often cluster
          after bonus months.
        </>
      ),
    },
    growthOf(headcount, kpis.headcount) > 0 && {
      tone: 'good',
      icon: TrendingUp,
      text: (
        <>
          The team grew <b>{growthOf(headcount, kpis.headcount)}%</b> in {months} months.
        </>
      ),
    },
    coming.probation.length > 0 && {
      tone: 'info',
      icon: CalendarClock,
      text: (
        <>
          <b>{coming.probation.length}</b>{' '}
          {pluralWord(coming.probation.length, 'probation ends', 'probations end')} in the next 30 days.
          Decide in time and tell them.
        </>
      ),
    },
  ]
  const found = findings.filter(finding => finding !== false)
  return found.length
    ? found.slice(0, MOST)
    : [
        {
          tone: 'good',
          icon: CircleCheck,
          text: 'Nothing unusual right now. Leave and headcount look steady.',
        },
      ]
}

/** Whole per cent since the first month with anybody in it. */
export function growthOf(headcount: PeopleInsights['headcount'], now: number) {
  const first = headcount.find(month => month.headcount > 0)?.headcount ?? 0
  return percentOf(now - first, first)
}

function leaveFinding({ byTeam }: PeopleInsights['leave']): Finding | false {
  const totals = byTeam.map(({ byType }) => sumOf(byType))
  const all = sumOf(totals)
  const [first] = byTeam
  if (!first || all < 5 || byTeam.length < 2) return false
  return {
    tone: 'info',
    icon: Umbrella,
    text: (
      <>
        <b>{first.team}</b> takes {percentOf(totals[0] ?? 0, all)}% of all leave this year.
      </>
    ),
  }
}

function owedFinding({ liability, headcount }: PeopleInsights['kpis']): Finding | false {
  const each = liability !== null && headcount ? liability / headcount : 0
  if (each < 8) return false
  return {
    tone: 'warn',
    icon: PiggyBank,
    text: (
      <>
        People have <b>{Math.round(each)} days</b> of earned leave each still to take. That is money owed if
        they leave: plan time off, or budget for encashment.
      </>
    ),
  }
}
