/*
 * Shows a row for each working person with their basic and joining month, and next to it either
 * the bonus due or why there is none. The choice isn't made here: it arrives as `noBonus` on each
 * profile, and the amount due is simply the basic.
 */
import { monthLater, periodText } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import type { NoBonus } from '../../../model/payroll/festival-bonus'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import { typedTaka } from '../../../model/payroll/salary-line'
import { Badge } from '../../ui/badge'
import { PanelPeople } from './panel-people'
import { OpenSheetButton, ProfilesButton, SalaryPanelFrame } from './salary-panel-frame'

/** To whom a bonus is due before the next Eid. */
export function BonusPanel({ working, today }: { working: PayProfile[]; today: string }) {
  // An empty `noBonus` means that a bonus is due. Otherwise its value picks the label from
  // `WHY_NONE`, and only `unknown` gets the neutral tone, as it asks for a check instead of giving
  // a reason.
  return (
    <SalaryPanelFrame
      title="Festival bonus, from the profiles"
      actions={
        <>
          <OpenSheetButton month={monthLater(today, -1)} />
          <ProfilesButton />
        </>
      }
    >
      <p>
        A festival bonus is usually one month's basic, after one year's service. Add it in the Bonus column of
        the month it is paid, so its TDS is worked out with the rest.
      </p>
      <PanelPeople
        label="Bonuses"
        people={working}
        render={({ name, amounts, start, noBonus }) => (
          <>
            <span className="min-w-0 grow">
              <span className="block truncate text-foreground">{name}</span>
              <span className="num text-compact">
                Basic {formatTaka(typedTaka(amounts.basic))} ·{' '}
                {start ? `joined ${periodText(start)}` : 'joining month not set'}
              </span>
            </span>
            {noBonus ? (
              <Badge tone={noBonus === 'unknown' ? 'neutral' : 'warn'}>{WHY_NONE[noBonus]}</Badge>
            ) : (
              <Badge tone="good">Due: {formatTaka(typedTaka(amounts.basic))}</Badge>
            )}
          </>
        )}
      />
    </SalaryPanelFrame>
  )
}

/**
 * A reason added to `NoBonus` won't compile until it has a label here.
 */
const WHY_NONE: Record<NoBonus, string> = {
  new: 'Under a year',
  leaves: 'Leaves before',
  grade: 'Not with their grade',
  unknown: 'Check',
}
