/*
 * Puts a button on a chart that opens a popover with the assistant's overview of it. Opening goes
 * through `change`, which asks for consent where it is needed, and then `begin`, which shows the
 * popover and starts `explain`. `useExplanation` holds the state, text and error, and the popover
 * draws whichever of them there is. Closing it calls `stop`.
 */
import { RefreshCw } from 'lucide-react'
import { type RefObject, useState } from 'react'
import { getViewAs } from '../../core/identity'
import { useVexo } from '../../core/vexo'
import { Popover, PopoverContent, PopoverTrigger } from '../popover'
import { VexoMark } from '../vexo-mark'
import { WorkingLabel } from '../working-label'
import type { ChartTable } from './chart-table'
import { ExplainedText } from './explained-text'
import { useExplanation } from './use-explanation'

interface ChartExplainProps {
  title: string
  desc?: string
  /**
   * When given, its full columns and rows are sent, not the shortened ones of the card's
   * attribute.
   */
  table?: ChartTable
  /** read where there is no table */
  figure: RefObject<HTMLElement | null>
}

/** The assistant tells in a few lines what a chart shows. */
export function ChartExplain({ title, desc, table, figure }: ChartExplainProps) {
  // May be missing, as outside a provider: then no consent is asked and no follow-up question is
  // offered. This hook and those below come before the early return, so their order stays the same
  // when that applies.
  const vexo = useVexo()
  const [open, setOpen] = useState(false)
  // Handed over as a function because the figure's text can be read only once it is in the
  // document. The drawn text is used only without a table, and cut at 6000 characters.
  const { state, text, error, explain, stop } = useExplanation(() => ({
    title,
    desc,
    cols: table?.cols,
    rows: table?.rows,
    // biome-ignore lint/performance/useDomNodeTextContent: only this keeps labels and figures on lines of their own
    text: table ? '' : (figure.current?.innerText ?? '').slice(0, 6000),
    page: vexo?.page,
  }))
  const mark = state === 'run' ? 'think' : 'idle'

  // it would answer with the rights of whoever looks, not of the person they look as
  if (getViewAs() || (vexo?.boot && !vexo.boot.ready)) return null

  // Starts a request only from `idle`. A finished text or an error is shown again as it stands,
  // and "Write it again" is the way to a new one.
  function begin() {
    setOpen(true)
    if (state === 'idle') void explain()
  }
  // Without consent the popover stays closed: `begin` is handed to `askConsent`, and nothing is
  // opened or sent until that calls it.
  function change(opens: boolean) {
    if (!opens) {
      setOpen(false)
      stop()
    } else if (vexo && !vexo.consentOk) vexo.askConsent(begin)
    else begin()
  }

  return (
    <Popover open={open} onOpenChange={change}>
      <PopoverTrigger
        aria-label={`Ask Vexo about ${title}`}
        title="Explain with Vexo"
        className="vexo-explain-btn hit grid size-8 place-items-center rounded-md transition-colors hover:bg-hover"
      >
        <VexoMark size={15} state={mark} />
      </PopoverTrigger>
      <PopoverContent align="end" sideOffset={6} className="w-[340px] max-w-[calc(100vw-24px)] p-0">
        <div className="flex h-11 items-center gap-2 border-line border-b px-4">
          <VexoMark size={16} state={mark} />
          <p className="min-w-0 grow truncate font-semibold text-compact">{title}</p>
          {(state === 'done' || state === 'error') && (
            <button
              type="button"
              aria-label="Write it again"
              title="Write it again"
              onClick={() => explain({ again: true })}
              className="hit -mr-2 grid size-7 place-items-center rounded-md text-faint transition-colors hover:bg-hover hover:text-foreground"
            >
              <RefreshCw className="size-3.5" aria-hidden="true" />
            </button>
          )}
        </div>
        <p aria-live="polite" className="sr-only">
          {state === 'done' ? "Vexo's overview is ready." : state === 'error' ? error : ''}
        </p>
        <div aria-busy={state === 'run'} className="quiet-scroll max-h-80 overflow-y-auto px-4 py-3">
          {state === 'run' && !text && <WorkingLabel>Reading the chart</WorkingLabel>}
          <ExplainedText text={text} />
          {state === 'error' && <p className="text-compact text-muted not-first:mt-2">{error}</p>}
        </div>
        {state === 'done' && vexo && (
          <div className="border-line border-t px-4 py-2.5">
            <button
              type="button"
              className="font-medium text-compact text-violet-ink underline-offset-4 hover:underline"
              onClick={() => {
                // Closes without `change`, and so without `stop`; this button exists only when the
                // text is done, so no request is running.
                setOpen(false)
                vexo.ask(
                  `Tell me more about the "${title}" chart. Here's the overview you gave me:\n${text.trim()}`,
                )
              }}
            >
              Ask Vexo more about this
            </button>
          </div>
        )}
      </PopoverContent>
    </Popover>
  )
}
