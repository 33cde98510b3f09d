/*
 * Offers what can be done with one person's line: make it their usual pay, open the pay slip, take
 * it off the month, or mark the person as left. Taking a line off changes just the page until the
 * month is saved, whereas usual pay and leaving go to the server at once. Both ways of taking
 * someone off close the line and offer an undo in the toast, built on the function that `takeOff`
 * returns.
 */
import { Ellipsis } from 'lucide-react'
import { toast } from 'sonner'
import { periodText } from '../../../../model/dates'
import { usualSum } from '../../../../model/payroll/graded-pay'
import type { PayProfileDraft } from '../../../../model/payroll/pay-profile'
import { asSent, inWords } from '../../../../model/payroll/short-names'
import { errorOr } from '../../../core/error-texts'
import { rpc } from '../../../core/rpc'
import { Button } from '../../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../../ui/dropdown-menu'
import { openPaySlip } from '../../documents/open-pay-docs'
import { keptOf } from '../../people/profile-edits'
import { askToReplace, replacedPay } from '../../people/replaced-pay'
import { isDirty, takeOff, useSalaryPage } from '../salary-store'
import type { WorkingLine } from '../working-line'
import { usualPay } from './usual-pay'

interface LineMenuProps {
  line: WorkingLine
  isLocked: boolean
  onClose(): void
}

export function LineMenu({ line, isLocked, onClose }: LineMenuProps) {
  const salary = useSalaryPage()
  const { month, answer } = salary
  const { id, name } = line
  // The pay slip is offered only when the month is saved and the page has no changes waiting, so
  // it can't differ from the amounts on screen.
  const isSaved = answer?.saved && !isDirty(salary)

  function notThisMonth() {
    // Taken before closing, because this function is what the toast's Undo needs to put the row
    // back.
    const undo = takeOff(line)
    onClose()
    toast(`${name.trim() || 'The row'} is off ${periodText(month)}. Save to keep it that way.`, {
      action: { label: 'Undo', onClick: undo },
    })
  }
  return (
    <DropdownMenu>
      <DropdownMenuTrigger asChild>
        <Button data-tour="line-more" variant="ghost" size="icon" aria-label="More for this person">
          <Ellipsis />
        </Button>
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end" side="top">
        <DropdownMenuItem onSelect={() => void saveUsualPay(line)}>
          Make this their usual pay
        </DropdownMenuItem>
        {id && isSaved && (
          <DropdownMenuItem onSelect={() => openPaySlip({ id, name, month })}>Pay slip</DropdownMenuItem>
        )}
        <DropdownMenuSeparator />
        {!isLocked && <DropdownMenuItem onSelect={notThisMonth}>Not paid this month</DropdownMenuItem>}
        {id && (
          <DropdownMenuItem className="text-bad" onSelect={() => void markAsLeft(line, isLocked, onClose)}>
            Left the company
          </DropdownMenuItem>
        )}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

/**
 * Works in three steps: read the profile, write it with this month's amounts, and read it again to
 * see what was kept. Every refusal ends with a toast or a declined question before anything is
 * written.
 */
async function saveUsualPay(line: WorkingLine) {
  const amounts = usualPay(line)
  if (!amounts)
    return void toast(
      `This month isn't like others for ${line.name}. Change their usual pay in Salary › People instead.`,
    )
  // The profile is found by id, which a new row doesn't have yet.
  if (!line.id) return void toast('Save the month first, then make this their usual pay.')
  try {
    const profile = inWords(await rpc('payroll.profiles.get', line.id))
    const replaced = replacedPay(profile, amounts)
    // If these amounts would replace pay that was already planned, the user has to agree first.
    // Declining ends here with nothing saved.
    if (replaced && !(await askToReplace(`${line.name} was to earn ${replaced}.`))) return
    // Spread first below, so that the line's amounts, name and TIN win over the profile's while
    // its other fields stay. An empty comment on the line falls back to the one already there.
    const kept = keptOf(profile)
    const usual: PayProfileDraft = {
      ...kept,
      amounts,
      name: line.name,
      tin: line.tin,
      comment: line.comment || kept.comment,
    }
    await rpc('legacy:apiPayEmpSave', [asSent(usual)], true)
    // Read back because the call can succeed without the new amounts becoming the usual pay. The
    // totals are compared, and a difference is reported instead of a success.
    const saved = inWords(await rpc('payroll.profiles.get', line.id))
    // a month from before a raise doesn't undo it
    if (usualSum(saved.amounts) !== usualSum(amounts))
      return void toast(
        `${line.name}’s pay has changed since this month, and stays as it is. Change it in Salary › People instead.`,
      )
    toast.success(`Usual pay saved for ${line.name.trim() || 'them'}. Next months start from it.`)
  } catch (error) {
    toast.error(`Not saved: ${errorOr(error, 'Something went wrong.')}`)
  }
}

/** An approved month keeps its line: only months to come start without them. */
async function markAsLeft(line: WorkingLine, isLocked: boolean, onClose: () => void) {
  // Both directions in one call, so Undo sends exactly what marking sent, with the flag turned
  // round.
  const setLeft = (left: boolean) => rpc('legacy:apiPayEmpStatus', line.id, left, true)
  try {
    // The server goes first: if it refuses, the row is still on the page and the line stays open.
    await setLeft(true)
  } catch (error) {
    return void toast.error(`Not saved: ${errorOr(error, 'Something went wrong.')}`)
  }
  // Has to come after the server's yes and before the toast, whose Undo calls it. For a locked
  // month there is no row to put back, so it does nothing.
  const putBack = isLocked ? () => {} : takeOff(line, { hasLeft: true })
  onClose()
  toast(
    `${line.name} is marked as left, so new months start without them.${isLocked ? '' : ' Save this month too.'}`,
    { duration: 7000, action: { label: 'Undo', onClick: undo } },
  )

  // Keeps the same order as marking: the row returns only after the server has taken the person
  // back. If that fails, the page still shows them as gone, which matches what is stored.
  async function undo() {
    try {
      await setLeft(false)
      putBack()
      toast.success(`${line.name} works here again.`)
    } catch (error) {
      toast.error(`Not undone: ${errorOr(error, 'Something went wrong.')}`)
    }
  }
}
