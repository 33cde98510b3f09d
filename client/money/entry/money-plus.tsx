/*
 * Listens for requests to record money and opens what each asks for: the menu, the sheet that
 * drafts, or the entry sheet. One start value decides which of them is open, and clearing it
 * closes them all. A receipt takes a path of its own, from the hidden file input into state and on
 * to the entry sheet. On a desktop's home page the plus button shows as well, and it comes back
 * here through the same event.
 */
import {
  ArrowDownLeft,
  ArrowUpRight,
  Camera,
  HandCoins,
  type LucideIcon,
  Repeat2,
  Sparkles,
} from 'lucide-react'
import { useRef, useState } from 'react'
import { useApp } from '../../core/app-context'
import { type MoneyEntryStart, useAppEvent } from '../../core/app-events'
import { translate } from '../../core/strings'
import { DialogFor } from '../../ui/dialog-for'
import { FileInput } from '../../ui/form/file-input'
import { FormModal } from '../../ui/form/form-modal'
import { useIsDesktop } from '../../ui/use-media'
import { HomeButton } from './home-button'
import { type ProofItem, proofFromFile } from './proof-item'
import { QuickEntrySheet } from './quick-entry-sheet'
import { VexoDraftSheet } from './vexo-draft-sheet'

/** Records money over any page: another part of the app says what, and it opens. */
export function MoneyPlus() {
  const [start, setStart] = useState<MoneyEntryStart>()
  // Kept apart from start, because the file arrives only after the sheet has been asked for, or
  // not at all if the chooser is cancelled.
  const [receipt, setReceipt] = useState<ProofItem>()
  const camera = useRef<HTMLInputElement>(null)
  // Events and menu choices both come through here. The old receipt is dropped first, so that it
  // cannot end up on the next entry. The click must stay in this function: moved into an effect or
  // behind an await, it could fall outside the press.
  const begin = (next: MoneyEntryStart) => {
    setStart(next)
    setReceipt(undefined)
    // Safari opens a camera only within the press that asks for it
    if (next.mode === 'snap') camera.current?.click()
  }
  const close = () => setStart(undefined)
  const { route } = useApp()
  const isDesktop = useIsDesktop()
  useAppEvent('vkx:money', begin)
  // A drafted entry goes straight to setStart, as it needs no camera. The key is made from the
  // contents of the start, so going from mode in to mode out builds a fresh sheet instead of
  // reusing typed values. The file input is rendered all the time, since begin needs its ref
  // before any sheet is open.
  return (
    <>
      {isDesktop && route.page === 'home' && <HomeButton />}
      <RecordMoneyMenu open={start?.mode === 'menu'} onClose={close} onPick={mode => begin({ mode })} />
      <VexoDraftSheet open={start?.mode === 'vexo'} onClose={close} onDrafted={setStart} />
      <DialogFor value={start?.mode === 'menu' || start?.mode === 'vexo' ? undefined : start}>
        {(shown, open) => (
          <QuickEntrySheet
            key={JSON.stringify(shown)}
            start={shown}
            receipt={receipt}
            open={open}
            onClose={close}
          />
        )}
      </DialogFor>
      <FileInput
        ref={camera}
        hidden
        accept="image/*,application/pdf"
        capture="environment"
        onPick={([file]) => setReceipt(proofFromFile(file, 'receipt'))}
      />
    </>
  )
}

/**
 * The menu cannot offer itself, so its own mode is left out.
 */
type Mode = Exclude<MoneyEntryStart['mode'], 'menu'>

/**
 * Shown in this order. The labels are translated once, when the module loads.
 */
const CHOICES: [mode: Mode, label: string, Icon: LucideIcon][] = [
  ['in', translate('money.in'), ArrowDownLeft],
  ['out', translate('money.out'), ArrowUpRight],
  ['snap', translate('entry.snap'), Camera],
  ['vexo', translate('entry.vexo'), Sparkles],
  ['move', translate('entry.move'), Repeat2],
  ['founder', 'Money a founder put in', HandCoins],
]

interface RecordMoneyMenuProps {
  open: boolean
  onClose(): void
  onPick(mode: Mode): void
}

/**
 * It need not close itself after a choice: the picked mode replaces menu in the parent's start,
 * and that makes open false.
 */
const RecordMoneyMenu = ({ open, onClose, onPick }: RecordMoneyMenuProps) => (
  <FormModal open={open} onClose={onClose} title={translate('money.plus')} guard={false}>
    <div className="grid gap-2 pb-6">
      {CHOICES.map(([mode, label, Icon]) => (
        <button
          key={mode}
          type="button"
          onClick={() => onPick(mode)}
          className="flex h-14 items-center gap-3 rounded-lg border border-line px-4 font-medium text-sm transition-colors hover:bg-hover"
        >
          <Icon className="size-5 text-muted" aria-hidden="true" />
          {label}
        </button>
      ))}
    </div>
  </FormModal>
)
