/*
 * Offers the ways to end a rule: cancelling one that hasn't started, or ending a running one from
 * today or after today. Each choice is expressed as the last day the rule holds, confirmed with
 * the user, and sent to the server before onChanged runs.
 */
import { Ellipsis } from 'lucide-react'
import { toast } from 'sonner'
import { addDays, weekdayDate } from '../../../model/dates'
import { rpc } from '../../core/rpc'
import { ask } from '../../ui/ask'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { useStep } from '../../ui/form/use-saving'
import { ICON_BUTTON } from '../../ui/toolbar'
import type { BoardRule } from './board'

interface EndRuleMenuProps {
  rule: BoardRule
  today: string
  onChanged(): void
}

export function EndRuleMenu({ rule: { id, label, from }, today, onChanged }: EndRuleMenuProps) {
  const { step } = useStep()
  // A rule that starts today is already running, so it gets the two End choices and not Cancel.
  const isAhead = from > today
  // `lastDay` is inclusive. Yesterday means the rule stops from today; the day before its start
  // leaves a future rule no day to cover.
  const end = async (lastDay: string) => {
    const when = lastDay < today ? 'from today' : 'after today'
    const isSure = await ask({
      title: isAhead ? `Cancel ${label}?` : `End ${label} ${when}?`,
      body: 'The people it covers go back to their own patterns and are told. Their days are worked out again.',
      confirm: isAhead ? 'Cancel it' : 'End it',
      cancel: 'Keep it',
      tone: 'warn',
    })
    // Declining leaves the rule alone: no call is made and onChanged isn't run.
    if (!isSure) return
    await step('end', async () => {
      await rpc('time.patterns.rules.end', id, lastDay)
      toast.success(lastDay < today ? 'Ended.' : `Ends after ${weekdayDate(lastDay)}.`)
      onChanged()
    })
  }
  return (
    <DropdownMenu>
      <DropdownMenuTrigger className={ICON_BUTTON} aria-label={`More for ${label}`}>
        <Ellipsis />
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end">
        {isAhead ? (
          <DropdownMenuItem onSelect={() => end(addDays(from, -1))}>Cancel it</DropdownMenuItem>
        ) : (
          <>
            <DropdownMenuItem onSelect={() => end(addDays(today, -1))}>End it, from today</DropdownMenuItem>
            <DropdownMenuItem onSelect={() => end(today)}>End it after today</DropdownMenuItem>
          </>
        )}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
