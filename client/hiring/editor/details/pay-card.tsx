/*
 * Edits the monthly salary range of a job and whether the job page shows it. The amounts and the
 * switch are separate fields, so hiding the salary leaves the range as it was.
 */
import { isTurned } from '../../../../model/hiring/readiness'
import { NumberInput } from '../../../ui/form/number-input'
import { InfoTip } from '../../../ui/info-tip'
import { Switch } from '../../../ui/switch'
import { TitledCard } from '../../../ui/titled-card'
import type { JobTabProps } from '../editor-tabs'

export function PayCard({ editor: { job, change } }: JobTabProps) {
  // An emptied amount is stored as null, never undefined, so the change still carries a value that
  // says there is no amount.
  const { salaryMin, salaryMax, salaryShow } = job
  // A turned range only brings up a warning; the amounts are neither swapped nor held back. With
  // 35,000 as the lowest and 25,000 as the highest, both stay as typed and the note appears until
  // one of them is changed to fit.
  return (
    <div data-tour="hd-salary">
      <TitledCard
        title="Salary a month"
        info={
          <InfoTip label="About the salary">
            Jobs that show the salary get more, better-matched applicants. You can hide it and still use it
            for reports.
          </InfoTip>
        }
        action={
          <span className="flex items-center gap-2">
            <label htmlFor="salary-show">Show it</label>
            <Switch
              id="salary-show"
              aria-label="Show the salary on the job page"
              checked={salaryShow}
              onCheckedChange={shown => change({ salaryShow: shown })}
            />
          </span>
        }
      >
        <div className="flex items-center gap-2 text-sm">
          <NumberInput
            grouped
            step={1}
            prefix="৳"
            label="Lowest salary"
            placeholder="25,000"
            value={salaryMin}
            onChange={amount => change({ salaryMin: amount ?? null })}
            className="min-w-0 grow"
          />
          to
          <NumberInput
            grouped
            step={1}
            prefix="৳"
            label="Highest salary"
            placeholder="35,000"
            value={salaryMax}
            onChange={amount => change({ salaryMax: amount ?? null })}
            className="min-w-0 grow"
          />
        </div>
        {isTurned(salaryMin, salaryMax) && (
          <p role="alert" className="mt-2 text-compact text-warn">
            The highest is below the lowest.
          </p>
        )}
      </TitledCard>
    </div>
  )
}
