/*
 * Hands a task to the assistant at the press of a button. The button is there once the assistant
 * is ready and its mode is act; while it runs, the button stays in place but is disabled, so that
 * no second task comes in between.
 */
import type { VexoTask } from '../../../model/assistant/conversation'
import { useVexo, useVexoReady } from '../../core/vexo'
import { Tooltip, TooltipContent, TooltipTrigger } from '../../ui/tooltip'
import { VexoMark } from '../../ui/vexo-mark'

/** At the end of a row; its place stays free where the assistant can't act, so that rows line up. */
export function HandToVexoButton({ task }: { task: VexoTask }) {
  const vexo = useVexo()
  const isReady = useVexoReady()
  if (!isReady || vexo?.boot?.mode !== 'act') return <span className="size-7 shrink-0" />
  return (
    <Tooltip>
      <TooltipTrigger asChild>
        <button
          type="button"
          aria-label={`Hand “${task.title}” to Vexo`}
          disabled={vexo.running}
          onClick={event => {
            // In a row that opens when pressed, the click would go on to it and open the item as
            // well.
            event.stopPropagation()
            vexo.handover(task)
          }}
          onKeyDown={event => event.stopPropagation()}
          className="grid size-7 shrink-0 place-items-center rounded-sm hover:bg-hover disabled:opacity-40"
        >
          <VexoMark size={14} />
        </button>
      </TooltipTrigger>
      <TooltipContent>Hand it to Vexo</TooltipContent>
    </Tooltip>
  )
}
