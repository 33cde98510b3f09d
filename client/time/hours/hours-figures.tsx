/*
 * Sums up the report in four tiles. The first three take their lines from one measureLines call,
 * the last from the flagged totals. A null share is passed to a tile's pct as 0, while the
 * attendance and on-time values give the null itself to percentText.
 */
import type { HoursReport } from '../../../model/time/hours'
import { plural, pluralWord } from '../../../model/words'
import { FigureTile } from '../../ui/figure-tile'
import { jumpTo } from '../../ui/jump-to'
import { HOW_COUNTED, hoursText, isOftenLate, measureLines, percentText } from './hours-words'

/** The period in four figures. */
export function HoursFigures({ report: { totals, flagged, overtimeOn } }: { report: HoursReport }) {
  const lines = measureLines(totals, overtimeOn)
  // With 40 came and 36 onTime this gives '4 late'; at 0 the tile has no detail.
  const late = totals.came - totals.onTime
  // The last tile counts two things: its value is the number of flags, its line the number of
  // people, as one person can have several.
  return (
    <div className="grid grid-cols-2 gap-3 lg:grid-cols-4">
      <FigureTile
        label="Hours worked"
        line={lines.hours}
        value={hoursText(totals.workedMin)}
        pct={totals.hoursPct ?? 0}
        info="Check-in to check-out, less unpaid breaks: the minutes the month sheet and payroll use. Expected, for days finished so far: set hours, each working day's hours; weekly hours, the week's target spread over its working days. A day with no check-out counts in neither."
      />
      <FigureTile
        label="Attendance"
        line={lines.attendance}
        value={percentText(totals.attendanceRate)}
        detail={totals.absent ? `${totals.absent} absent` : undefined}
        pct={totals.attendanceRate ?? 0}
        info={HOW_COUNTED.attendance}
      />
      <FigureTile
        label="On time"
        line={lines.onTime}
        value={percentText(totals.punctuality)}
        detail={late ? `${late} late` : undefined}
        pct={totals.punctuality ?? 0}
        warn={isOftenLate(totals.punctuality)}
        info={HOW_COUNTED.onTime}
      />
      <FigureTile
        label="Needs attention"
        line={
          flagged.people
            ? `${plural(flagged.people, 'person', 'people')} over the company's policy`
            : 'Everyone is within the policy'
        }
        value={String(flagged.flags)}
        detail={flagged.flags ? pluralWord(flagged.flags, 'flag') : undefined}
        warn={flagged.flags > 0}
        {...(flagged.flags > 0 && {
          // Spread in only when there are flags, so that otherwise the tile gets no onClick at
          // all. The name is the id on the FlaggedPeople card.
          onClick: () => jumpTo('att-attention'),
        })}
      />
    </div>
  )
}
