import { monthLater, periodText } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { hasBonusDue } from '../../../model/payroll/festival-bonus'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import { typedTaka } from '../../../model/payroll/salary-line'
import { Badge } from '../../ui/badge'
import { PanelPeople } from './panel-people'
import { OpenSheetButton, ProfilesButton, SalaryPanelFrame } from './salary-panel-frame'

/** Whose festival bonus is due: after a year of service. */
export function BonusPanel({ working, today }: { working: PayProfile[]; today: string }) {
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
        render={({ name, amounts, start }) => (
          <>
            <span className="min-w-0 grow">
              <span className="block truncate text-foreground">{name}</span>
              <span className="num text-compact">
                Basic {formatTaka(typedTaka(amounts.basic))} ·{' '}
                {start ? `joined ${periodText(start)}` : 'joining month not set'}
              </span>
            </span>
            <Due basic={typedTaka(amounts.basic)} start={start} today={today} />
          </>
        )}
      />
    </SalaryPanelFrame>
  )
}

function Due({ basic, start, today }: { basic: number; start: string; today: string }) {
  if (!start) return <Badge>Check</Badge>
  return hasBonusDue(start, today) ? (
    <Badge tone="good">Due: {formatTaka(basic)}</Badge>
  ) : (
    <Badge tone="warn">Under a year</Badge>
  )
}
