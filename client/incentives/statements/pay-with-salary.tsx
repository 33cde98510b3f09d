/*
 * Switches a month between payment with the salaries and payment person by person. The checkbox
 * shows what the month says and keeps no state of its own, so it changes only once `onDone` has
 * led to a new month being passed in. Each switch is confirmed first.
 */
import { useId } from 'react'
import { toast } from 'sonner'
import { periodText } from '../../../model/dates'
import type { IncentiveMonth } from '../../../model/incentives/statement'
import { rpc } from '../../core/rpc'
import { ask } from '../../ui/ask'
import { Checkbox } from '../../ui/checkbox'
import { useStep } from '../../ui/form/use-saving'

interface PayWithSalaryProps {
  month: IncentiveMonth
  onDone(month: IncentiveMonth): void
}

/** Whether the month's salaries carry what was earned, or each person is paid apart. */
export function PayWithSalary({
  month: { month, payWithSalary, salariesApproved, people },
  onDone,
}: PayWithSalaryProps) {
  const { busy, step } = useStep()
  const box = useId()
  const name = periodText(month)
  // Holds either the reason why the choice is closed or false, so it serves both to disable the
  // box and to explain it. A separate payment is named first if both reasons apply.
  const settled = people.some(({ status }) => status === 'Paid')
    ? 'Someone is already paid separately'
    : salariesApproved && 'Its salaries are approved already'
  const togglePayWithSalary = async () => {
    const agreed = await ask(
      payWithSalary
        ? {
            title: `Pay ${name}'s incentives separately?`,
            body: "Each person is marked paid here when it's sent, and the books record each payment.",
            confirm: 'Pay separately',
          }
        : {
            title: `Pay ${name}'s incentives with salary?`,
            body: "They're paid in that month's salary instead of one by one here, and the books clear Commission to pay through the salary entry.",
            confirm: 'Pay with salary',
          },
    )
    // Declining leaves everything as it was, as nothing has been sent yet.
    if (!agreed) return
    // `payWithSalary` is still the old value throughout, so the call sends its opposite. Likewise,
    // the message says "separately" when it was true before.
    await step('change', async () => {
      onDone(await rpc('inc.payWithSalary', month, !payWithSalary))
      toast.success(`Paid ${payWithSalary ? 'separately' : 'with salary'}. The books follow.`)
    })
  }
  return (
    <label htmlFor={box} className="flex items-center gap-2 text-compact has-disabled:text-muted">
      <Checkbox
        id={box}
        checked={payWithSalary}
        disabled={Boolean(settled) || Boolean(busy)}
        onCheckedChange={togglePayWithSalary}
      />
      <span>
        Pay with {name}'s salary
        {settled && <span className="block">{settled}</span>}
      </span>
    </label>
  )
}
