/*
 * Lists the details of one confirm, folded beyond the first eight, with a line below on what the
 * run will use.
 */
import type { Pair } from '../../../../model/assistant/conversation'
import { useFoldedList } from '../../../ui/use-folded-list'
import { PairList } from '../pair-list'

const FIRST = 8

/** The very details that something will run with. */
export function ConfirmDetails({ args }: { args: Pair[] }) {
  // While folded, shown is shorter than args, and that adds '(all of them)': with 8 of 10 in view,
  // all 10 still count.
  const { shown, link } = useFoldedList(args, FIRST, `Show all ${args.length} details`)
  return (
    <div className="space-y-2">
      <PairList pairs={shown} />
      {link && <p className="text-xs">{link}</p>}
      <p className="text-faint text-xs">
        Runs exactly with these details{shown.length < args.length && ' (all of them)'}.
      </p>
    </div>
  )
}
