import { toast } from 'sonner'
import type { Application } from '../../../model/hiring/application'
import { Button } from '../../ui/button'
import { PicksBar } from '../../ui/picks-bar'
import type { Ticks } from './use-ticks'

/** What can be done with those that are ticked. */
export function TickedBar({ ticks }: { ticks: Ticks }) {
  const { ticked, clear, ask } = ticks
  if (!ticked.size) return null
  const turnDown = () => {
    const all = [...ticked.values()]
    const waiting = all.filter(canTurnDown)
    const [first] = waiting
    if (!first)
      return toast.info(
        all.some(({ canDecide }) => !canDecide)
          ? "Only their job's hiring manager can turn these down."
          : 'Those are already decided.',
      )
    const { name, jobTitle, blind } = first
    ask({
      ...{ ids: waiting.map(({ id }) => id), decision: 'reject' },
      ...(waiting.length === 1 && { name, jobTitle, blind }),
    })
  }
  return (
    <div data-tour="hc-bulk">
      <PicksBar text={`${ticked.size} selected`} onClear={clear}>
        <Button variant="destructive" onClick={turnDown}>
          Turn down {ticked.size}
        </Button>
      </PicksBar>
    </div>
  )
}

const canTurnDown = ({ canDecide, status }: Application) =>
  canDecide && (status === 'submitted' || status === 'in_review' || status === 'started')
