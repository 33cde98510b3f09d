import type { MouseEvent } from 'react'
import type { VexoTask } from '../../model/assistant/conversation'
import { useVexo, useVexoReady } from '../core/vexo'
import { askDiscard } from './ask'
import { useLayerHandle } from './back-layer'
import { Button } from './button'
import { mergeClasses } from './merge-classes'
import { Tooltip, TooltipContent, TooltipTrigger } from './tooltip'
import { VexoMark } from './vexo-mark'

interface AskVexoButtonProps {
  item: VexoTask
  label?: string
  /** the mark alone */
  compact?: boolean
  className?: string
}

/** Takes a record along to the assistant; nothing where that can't be asked. */
export function AskVexoButton({ item, label = 'Ask Vexo', compact, className }: AskVexoButtonProps) {
  const vexo = useVexo()
  const isReady = useVexoReady()
  const around = useLayerHandle()
  if (!vexo || !isReady) return null

  async function attach(event: MouseEvent) {
    // it may stand in a row or link of its own
    event.preventDefault()
    event.stopPropagation()
    // nobody could write to the assistant beneath an open sheet
    if (around?.dirty.current && !(await askDiscard())) return
    around?.close()
    vexo?.attach(item)
  }
  if (!compact)
    return (
      <Button
        size="sm"
        variant="outline"
        onClick={attach}
        className={mergeClasses('border-violet/30 text-violet-ink hover:bg-violet-soft', className)}
      >
        <VexoMark size={13} />
        {label}
      </Button>
    )
  return (
    <Tooltip>
      <TooltipTrigger asChild>
        <button
          type="button"
          aria-label={`Ask Vexo about ${item.title}`}
          onClick={attach}
          className={mergeClasses(
            'hit grid size-8 shrink-0 place-items-center rounded-md transition-colors hover:bg-violet-soft active:bg-violet-soft',
            className,
          )}
        >
          <VexoMark size={14} />
        </button>
      </TooltipTrigger>
      <TooltipContent side="bottom">Ask Vexo about this</TooltipContent>
    </Tooltip>
  )
}
