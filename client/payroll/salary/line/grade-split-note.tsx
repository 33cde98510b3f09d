/*
 * Compares a salary line with what the person's grade pays for the month, and offers to take over
 * the grade's split. The split is loaded by person and date, turned into amounts per pay head, and
 * checked against what is typed on the line. Nothing is written here: the button passes the heads
 * to `onUse`, and the next render, with the changed line, shows them as matching.
 */
import { Plus } from 'lucide-react'
import { monthEnd } from '../../../../model/dates'
import { formatTaka } from '../../../../model/money-text'
import { headsOf, type PayrollGradeLine } from '../../../../model/payroll/graded-pay'
import { type PayHead, typedTaka } from '../../../../model/payroll/salary-line'
import { rpc } from '../../../core/rpc'
import { useLoaded } from '../../../core/use-loaded'
import { LevelChip } from '../../../grades'
import { Button } from '../../../ui/button'
import type { WorkingLine } from '../working-line'

interface GradeSplitNoteProps {
  line: WorkingLine
  month: string
  isLocked: boolean
  onUse(heads: Partial<Record<PayHead, number>>): void
}

/** What their grade pays, beside what the line says. */
export function GradeSplitNote({ line, month, isLocked, onUse }: GradeSplitNoteProps) {
  // The grade is asked for as of the month's last day.
  const day = monthEnd(`${month}-01`)
  // A line without an id makes no request and resolves to null, which hides the note just as
  // loading does.
  const { data } = useLoaded(
    async () => (line.id ? rpc('grades.payroll', line.id, day) : null),
    [line.id, day],
  )
  if (!data) return null
  // Of the checks, `basic_share` is shown at any level and the others only when they block. That
  // filter has a `level` of its own, which is the check's and not the grade level taken out here.
  const { level, splitName, gross, lines, linked, checks } = data
  const heads = headsOf(lines, gross)
  // Looks only at the heads that the grade pays. Another head with an amount on the line doesn't
  // stop it from matching.
  const isSame = Object.entries(heads).every(
    ([head, amount]) => typedTaka(line.amounts[head as PayHead]) === amount,
  )
  // the split is of a whole month, which this line isn't due
  const isPart = line.part || line.raised || line.attendance?.cut || line.recovery
  return (
    <div className="mt-4 grid gap-1.5 rounded-lg border border-line px-4 py-3 text-compact">
      <div className="flex flex-wrap items-center gap-2">
        <LevelChip size="sm" code={level} />
        <span className="grow">
          Split from their grade{splitName && ` (${splitName})`}
          {isSame && <span className="text-good"> · matches their usual pay</span>}
        </span>
        {!isSame && !isPart && !isLocked && (
          <Button size="sm" variant="outline" onClick={() => onUse(heads)}>
            <Plus />
            Use this split
          </Button>
        )}
      </div>
      <p className="num">
        {[...lines.map(({ label, amount }) => `${label} ${formatTaka(amount)}`)].join(' · ')} ={' '}
        {formatTaka(gross)}
      </p>
      <p className="num text-muted">{followsFromBasic(linked)}</p>
      {checks
        .filter(({ code, level }) => code === 'basic_share' || level === 'block')
        .map(({ code, text }) => (
          <p key={code} className="text-warn">
            {text}
          </p>
        ))}
    </div>
  )
}

/**
 * Sums up what depends on basic pay. A zero rate or amount reads as "off" for PF, gratuity and
 * festival bonus, while overtime has no such case and shows its hourly amount even at 0.
 */
const followsFromBasic = (linked: PayrollGradeLine['linked']) =>
  `On basic: ${[
    `PF ${linked.pfPct ? `${formatTaka(linked.pfEmployee)} each side` : 'off'}`,
    `gratuity ${linked.gratuityPerYear ? `${formatTaka(linked.gratuityPerYear)} a year` : 'off'}`,
    `festival bonus ${linked.festivalBonusCap ? `up to ${formatTaka(linked.festivalBonusCap)}` : 'off'}`,
    `overtime ${formatTaka(linked.overtimeHourly)} an hour`,
  ].join(' · ')}`
