/*
 * Opens a popover from the editor with two ways to get help: tick what should be checked and run
 * it, or go on to writing a letter. The ticks live in `Checks`, which starts from the last pick,
 * stores the new one when it is run and passes it up. `ImproveButton` then closes the popover and
 * tells its caller, which does the actual work.
 */
import { FileText, PenLine, Scale, SpellCheck, TextCursorInput } from 'lucide-react'
import { useId, useState } from 'react'
import { ASSIST_ACTIONS, type AssistAction } from '../../../../model/hiring/contract-help'
import { Button } from '../../../ui/button'
import { Checkbox } from '../../../ui/checkbox'
import { Popover, PopoverContent, PopoverTrigger } from '../../../ui/popover'
import { useIsPhone } from '../../../ui/use-media'
import { VexoMark } from '../../../ui/vexo-mark'
import { keepPick, lastPick } from './last-pick'

/**
 * Looked up by action id, so every entry in `ASSIST_ACTIONS` needs an icon here; without one there
 * would be no component to render for its row.
 */
const ICONS = { spelling: SpellCheck, structure: FileText, fields: TextCursorInput, law: Scale }

interface ImproveButtonProps {
  onRun(actions: AssistAction[]): void
  onWrite(): void
}

export function ImproveButton({ onRun, onWrite }: ImproveButtonProps) {
  // Controlled here rather than left to the popover, because both choices inside have to close it
  // themselves.
  const [isOpen, setOpen] = useState(false)
  const isPhone = useIsPhone()
  return (
    <Popover open={isOpen} onOpenChange={setOpen}>
      <PopoverTrigger asChild>
        <Button
          variant="outline"
          title="Vexo suggests changes you accept one by one; your words are never removed"
        >
          <VexoMark size={16} />
          {isPhone ? 'Vexo' : 'Improve with Vexo'}
        </Button>
      </PopoverTrigger>
      <PopoverContent align="end" className="grid w-[340px] max-w-[calc(100vw-24px)] gap-3">
        <Checks
          onRun={actions => {
            // Closes the popover as the caller is told, so that it doesn't stay open over the
            // window that comes next.
            setOpen(false)
            onRun(actions)
          }}
        />
        <button
          type="button"
          onClick={() => {
            setOpen(false)
            onWrite()
          }}
          className="no-hit -mx-2 flex gap-2.5 rounded-md px-2 py-2 text-left transition-colors hover:bg-hover"
        >
          <PenLine aria-hidden="true" className="mt-0.5 size-4 shrink-0 text-violet-ink" />
          <span>
            <span className="block font-medium text-sm">Write a letter with Vexo</span>
            <span className="block text-compact text-muted">
              Appointment, offer, confirmation, increment, transfer, experience, salary certificate, leave.
            </span>
          </span>
        </button>
      </PopoverContent>
    </Popover>
  )
}

function Checks({ onRun }: Pick<ImproveButtonProps, 'onRun'>) {
  // `lastPick` is passed, not called, so React runs it once when `Checks` mounts and not on each
  // render.
  const [picked, setPicked] = useState(lastPick)
  // One prefix for the whole list; with the action added, as in `${id}-law`, each checkbox gets an
  // id its label can point to.
  const id = useId()
  // Works from the latest state, so quick clicks in a row don't overwrite each other. A newly
  // ticked action goes to the end, which leaves the list in the order of clicking.
  const toggle = (action: AssistAction) =>
    setPicked(now => (now.includes(action) ? now.filter(one => one !== action) : [...now, action]))
  return (
    <div className="grid gap-3 border-line border-b pb-3">
      <div>
        <p className="font-medium text-sm">Improve with Vexo</p>
        <p className="text-compact text-muted">
          Vexo suggests small edits. You accept or reject each one, and nothing you wrote is removed.
        </p>
      </div>
      <fieldset className="grid gap-1">
        <legend className="mb-1 text-compact text-muted">What Vexo checks</legend>
        {ASSIST_ACTIONS.map(({ id: action, label, hint }) => {
          const Icon = ICONS[action]
          return (
            <label
              key={action}
              htmlFor={`${id}-${action}`}
              className="-mx-2 flex cursor-pointer gap-2.5 rounded-md px-2 py-1.5 transition-colors hover:bg-hover"
            >
              <Checkbox
                id={`${id}-${action}`}
                checked={picked.includes(action)}
                onCheckedChange={() => toggle(action)}
                className="mt-0.5"
              />
              <span>
                <span className="flex items-center gap-1.5 text-sm">
                  <Icon aria-hidden="true" className="size-3.5 text-muted" />
                  {label}
                </span>
                <span className="block text-compact text-muted">{hint}</span>
              </span>
            </label>
          )
        })}
      </fieldset>
      <Button
        disabled={!picked.length}
        onClick={() => {
          // Puts the pick back into the order of `ASSIST_ACTIONS`: ticking law first and spelling
          // second still gives spelling, then law. What is stored and what is run is this same
          // list.
          const actions = ASSIST_ACTIONS.map(({ id }) => id).filter(action => picked.includes(action))
          // Stored only on a run, so ticks that were changed and then abandoned aren't remembered
          // for the next time.
          keepPick(actions)
          onRun(actions)
        }}
      >
        Check and suggest
      </Button>
    </div>
  )
}
