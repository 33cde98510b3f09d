/*
 * Draws one placement as a row: an icon for the kind of target, the document's title, the place,
 * the main reason and, on demand, the remaining reasons and checks. The row holds only whether
 * those checks are unfolded; opening the document and the buttons at the end come from the parent.
 * Status decides the tile colour and whether a confidence badge or the person and date are shown.
 */
import {
  BookOpen,
  CalendarCheck,
  Check,
  Dot,
  FileText,
  Library,
  type LucideIcon,
  User,
  X,
} from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { dayMonthShort } from '../../../../model/dates'
import { type FilingPlacement, type FilingTarget, shortPlace } from '../../../../model/documents/sorting'
import { Badge } from '../../../ui/badge'
import { LinkButton } from '../../../ui/form/link-button'
import { mergeClasses } from '../../../ui/merge-classes'
import { OutsideText } from '../../../ui/outside-text'

/**
 * Typed as a full record, so a new filing target won't compile until it has an icon here.
 */
const FILING_TARGET_ICONS: Record<FilingTarget, LucideIcon> = {
  money: BookOpen,
  compliance: CalendarCheck,
  person: User,
  shelf: Library,
}

/**
 * Keyed by placement status and looked up without a fallback, so a new status needs its own entry.
 */
const TILES = {
  review: 'bg-violet-soft text-violet-ink',
  undone: 'border border-line-strong text-muted',
  filed: 'bg-info-soft text-info',
}

interface FilingRowProps {
  placement: FilingPlacement
  /**
   * Only dims the row. The buttons passed in actions have to be disabled by whoever builds them.
   */
  isBusy: boolean
  onOpen(): void
  actions: ReactNode
}

/** Where one document went or may belong, and why. */
export function FilingRow({ placement, isBusy, onOpen, actions }: FilingRowProps) {
  // The score counts only under review: 45 shows "Unsure", 65 shows "Not sure", and from 80 up
  // there is no badge. For the other statuses the row shows who and when, with at cut to its first
  // ten characters for the date.
  const { title, target, area, label, reason, checks, status, score, by, at } = placement
  const [isOpen, setOpen] = useState(false)
  const Icon = FILING_TARGET_ICONS[target]
  // Semicolons separate the reasons: "Number matches; same person" gives main "Number matches" and
  // more ["same person"]. The first is always visible, with anything from "Waiting:" onwards cut
  // off below; the rest appear with the checks.
  const [main = '', ...more] = reason.split(/;\s*/)
  // When shortening changed the label, the full one is repeated at the top of the unfolded checks,
  // since the title tooltip is of no use on touch screens.
  const short = shortPlace(label)
  return (
    <div className={mergeClasses('flex gap-3 px-4 py-3 text-sm transition-opacity', isBusy && 'opacity-50')}>
      <span className={mergeClasses('grid size-9 shrink-0 place-items-center rounded-md', TILES[status])}>
        <Icon className="size-4.5" aria-hidden="true" />
      </span>
      <div className="min-w-0 grow">
        <button
          type="button"
          onClick={onOpen}
          className="flex max-w-full items-center gap-1.5 text-left font-medium underline-offset-4 hover:underline"
        >
          <FileText className="size-4 shrink-0 text-muted" aria-hidden="true" />
          <OutsideText className="truncate">{title}</OutsideText>
        </button>
        <p title={label}>
          <span className="text-muted">{area}:</span> {short}
        </p>
        <p className="line-clamp-2 text-compact text-muted">{main.replace(/\s*Waiting:.*$/s, '')}</p>
        <LinkButton aria-expanded={isOpen} onClick={() => setOpen(!isOpen)}>
          {isOpen ? 'Hide checks' : 'Checks'}
        </LinkButton>
        {isOpen && (
          <ul className="mt-1 grid gap-1 text-compact">
            {short !== label && <li>{label}</li>}
            {more.map(text => (
              <li key={text}>{text}</li>
            ))}
            {checks.map(({ ok, label }) => (
              <li key={label} className="flex items-center gap-1.5">
                <CheckMark ok={ok} />
                {label}
              </li>
            ))}
          </ul>
        )}
      </div>
      <div className="flex shrink-0 flex-wrap items-center justify-end gap-2 self-start max-sm:flex-col max-sm:items-end">
        {status === 'review' && score < 80 && <Badge tone="warn">{score < 50 ? 'Unsure' : 'Not sure'}</Badge>}
        {status !== 'review' && (
          <span className="text-compact text-muted max-sm:hidden">
            {by === 'Vexo filing' ? 'By Vexo' : by}
            {at && `, ${dayMonthShort(at.slice(0, 10))}`}
          </span>
        )}
        {actions}
      </div>
    </div>
  )
}

function CheckMark({ ok }: { ok: boolean | undefined }) {
  // Has to come before the test for truth: undefined means neither yes nor no and would otherwise
  // be drawn as a cross.
  if (ok === undefined) return <Dot className="size-4 text-muted" aria-hidden="true" />
  return ok ? (
    <Check className="size-4 text-good" aria-label="Yes" />
  ) : (
    <X className="size-4 text-bad" aria-label="No" />
  )
}
