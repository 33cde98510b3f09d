import type { WaitingRowProps } from '../../core/client-module'
import { useDeciding } from './use-deciding'
import { WaitingAction } from './waiting-action'

/** The same in a list of everything that waits for its reader. */
export function WaitingActionRow({ record, onDone }: WaitingRowProps<'ai.action'>) {
  const deciding = useDeciding(onDone)
  return (
    <li data-item="" className="border-line border-t first:border-t-0">
      <WaitingAction action={record} deciding={deciding} />
    </li>
  )
}
