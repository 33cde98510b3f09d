/*
 * Shows the current approval mode as a small pill and lets the person pick another from a popover.
 * The mode itself isn't kept here: it is read from the boot data of useVexo, and a pick goes out
 * through setApproval, so the pill changes once that data does. One table, APPROVAL_MODES,
 * supplies the texts and icons for both the pill and the rows.
 */
import { Check, ChevronDown, type LucideIcon, ShieldCheck, Zap } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import type { ApprovalMode } from '../../../model/assistant/conversation'
import { errorOrRetry } from '../../core/error-texts'
import { useVexo } from '../../core/vexo'
import { mergeClasses } from '../../ui/merge-classes'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'

/** How much the assistant may do without asking, where there is a choice. */
export function ApprovalModeMenu() {
  const vexo = useVexo()
  // Stands above the early return, because React needs the same hooks to run on each render.
  const [isOpen, setOpen] = useState(false)
  const approval = vexo?.boot?.approval
  // Nothing is shown while there is no boot data, where asking is the most that is allowed, or
  // where the assistant doesn't act.
  if (!vexo || !approval || approval.max === 'ask' || vexo.boot?.mode !== 'act') return null
  // An id that isn't in the table falls back to the first row, 'ask', the most careful mode, so
  // current is never undefined.
  const current = APPROVAL_MODES.find(({ id }) => id === approval.auto) ?? APPROVAL_MODES[0]
  // The popover closes only after the change has gone through. When it is refused, it stays open
  // under the toast, so the person still sees the old choice marked and can try again.
  const choose = (mode: ApprovalMode) =>
    vexo.setApproval(mode).then(
      () => setOpen(false),
      error => toast.error(errorOrRetry(error)),
    )

  return (
    <Popover modal open={isOpen} onOpenChange={setOpen}>
      <PopoverTrigger
        aria-label={`Approvals: ${current.label}`}
        className={mergeClasses(
          'inline-flex h-7 shrink-0 items-center gap-1 whitespace-nowrap rounded-full px-2 text-xs transition-colors [&_svg]:size-3.5',
          current.id === 'ask' ? 'text-muted hover:bg-hover' : 'bg-violet-soft text-violet-ink',
        )}
      >
        <current.icon aria-hidden="true" />
        {current.short}
        <ChevronDown aria-hidden="true" />
      </PopoverTrigger>
      <PopoverContent side="top" align="start" className="w-[292px] p-1">
        <h3 className="px-2 py-1.5 font-medium text-sm">What Vexo may approve by itself</h3>
        {APPROVAL_MODES.map(({ id, label, about, icon: Icon }) => (
          <button
            key={id}
            type="button"
            aria-pressed={id === current.id}
            onClick={() => choose(id)}
            className={mergeClasses(
              'flex w-full items-start gap-2 rounded-md p-2 text-left hover:bg-hover [&_svg]:mt-0.5 [&_svg]:size-4 [&_svg]:shrink-0',
              id === current.id && 'bg-hover',
            )}
          >
            <Icon aria-hidden="true" className={id === 'ask' ? 'text-muted' : 'text-violet-ink'} />
            <span className="min-w-0 grow">
              <span className="block font-medium text-sm">{label}</span>
              <span className="block text-muted text-xs">{about}</span>
            </span>
            {id === current.id && <Check aria-hidden="true" />}
          </button>
        ))}
        <p className="px-2 py-1.5 text-muted text-xs">
          Always asks, whatever you choose: changing who can see or get in, and deleting, sending or money
          right after Vexo has read something someone else wrote (a document, a lead, an applicant). Vexo
          never has more access than you.
          {!vexo.boot?.consent && ' Without an AI model, deleting, sending and money always ask.'}
        </p>
      </PopoverContent>
    </Popover>
  )
}

/**
 * One row of the menu. short stands in the pill, where space is scarce; label names the row and
 * completes the accessible name of the pill.
 */
interface Mode {
  id: ApprovalMode
  label: string
  short: string
  about: string
  icon: LucideIcon
}

/**
 * The order counts: rows appear as listed, and the first is the fallback for an unknown id. The
 * tuple type promises at least one row, so that APPROVAL_MODES[0] is a Mode even under strict
 * index checks.
 */
const APPROVAL_MODES: [Mode, ...Mode[]] = [
  {
    id: 'ask',
    label: 'Ask before acting',
    short: 'Ask first',
    about: 'A card for every step that needs your yes.',
    icon: ShieldCheck,
  },
  {
    id: 'changes',
    label: 'Approve everyday changes',
    short: 'Auto: changes',
    about: 'Edits, moves and updates run at once. Deleting, sending and money still ask.',
    icon: Zap,
  },
  {
    id: 'all',
    label: 'Approve everything',
    short: 'Auto: all',
    about: 'Deleting, sending and money run at once too, when you asked for them.',
    icon: Zap,
  },
]
