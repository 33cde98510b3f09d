/*
 * Shows how far the joiner has read, together with the key facts of the contract. Progress comes
 * in from `useReading` through the parent; the card measures nothing itself. On wide screens the
 * facts are in view, on narrow ones the head becomes a button that unfolds them. With several
 * documents a list is added, which ticks those seen to their end and scrolls to the one pressed.
 */
import { Check, ChevronDown, PenLine } from 'lucide-react'
import { useState } from 'react'
import type { JoinDocument } from '../../../../../model/hiring/join-document'
import { prefersReducedMotion } from '../../../../core/device'
import { mergeClasses } from '../../../../ui/merge-classes'
import { useMedia } from '../../../../ui/use-media'
import type { Reading } from './use-reading'

interface ReadingCardProps {
  documents: JoinDocument[]
  reading: Reading
}

/**
 * Percent from which the text counts as read to the end: 97 still shows "97% read", 98 shows "Read
 * to the end". The ring goes on to 100 regardless.
 */
const READ = 98

/** The key facts, and how much of the documents was read. */
export function ReadingCard({ documents, reading }: ReadingCardProps) {
  // Asked in code and not left to CSS, because the head is a different element in each case: a
  // plain `div` when wide, a button with `aria-expanded` when narrow.
  const isWide = useMedia('(min-width: 1024px)')
  // Has no effect while the card is wide, but is kept, so a window made narrow again finds the
  // card as it was left.
  const [isOpen, setOpen] = useState(false)
  // Summary and signers are taken from the first document alone, even when there are several.
  const [first] = documents as [JoinDocument]
  // Built once, so that the wide and the narrow card can't drift apart.
  const head = (
    <>
      <ReadRing percent={reading.percent} />
      <span className="min-w-0 grow text-left">
        <span className="block truncate font-semibold text-sm">
          {documents.length === 1 ? first.name : `${documents.length} documents`}
        </span>
        <span className="num block text-compact text-muted">
          {reading.percent >= READ ? 'Read to the end' : `${reading.percent}% read`}
        </span>
      </span>
    </>
  )
  // Folded facts aren't rendered at all, so they are out of reach for screen readers too. Labels
  // and signer names serve as keys and have to be unique within their lists.
  return (
    <section aria-label="Summary" className="rounded-lg border border-line bg-card p-4 text-sm">
      {isWide ? (
        <div className="flex items-center gap-3">{head}</div>
      ) : (
        <button
          type="button"
          aria-expanded={isOpen}
          onClick={() => setOpen(!isOpen)}
          className="flex w-full items-center gap-3"
        >
          {head}
          <ChevronDown
            aria-hidden="true"
            className={mergeClasses('size-4 text-muted transition-transform', isOpen && 'rotate-180')}
          />
        </button>
      )}
      {(isWide || isOpen) && (
        <div className="mt-4 grid gap-4 border-line border-t pt-4">
          {documents.length > 1 && <DocumentList documents={documents} read={reading.read} />}
          <dl className="grid gap-2">
            {first.summary.map(({ label, value }) => (
              <div key={label} className="flex justify-between gap-4">
                <dt className="text-muted">{label}</dt>
                <dd className="text-right font-medium">{value}</dd>
              </div>
            ))}
          </dl>
          {first.signers.length > 0 && (
            <div>
              <p className="mb-2 text-muted">Already signed for the company</p>
              <ul className="grid gap-1.5">
                {first.signers.map(({ name, title }) => (
                  <li key={name} className="flex gap-2">
                    <Check aria-hidden="true" className="mt-0.5 size-4 shrink-0 text-good" />
                    <span>
                      {name}
                      {title && <span className="text-muted">, {title}</span>}
                    </span>
                  </li>
                ))}
              </ul>
            </div>
          )}
        </div>
      )}
    </section>
  )
}

/**
 * The sections belong to `ContractReader`, so they are looked up in the page by `data-doc`.
 * `CSS.escape` keeps an id with quotes or backslashes from breaking the selector, and an id that
 * isn't found simply does nothing.
 */
const DocumentList = ({ documents, read }: { documents: JoinDocument[]; read: string[] }) => (
  <ul className="grid gap-1">
    {documents.map(({ id, name }) => (
      <li key={id}>
        <button
          type="button"
          className="flex min-h-8 w-full items-center gap-2.5 text-left hover:underline"
          onClick={() =>
            document
              .querySelector(`[data-doc="${CSS.escape(id)}"]`)
              ?.scrollIntoView({ behavior: prefersReducedMotion() ? 'instant' : 'smooth' })
          }
        >
          <span className="grid size-4 shrink-0 place-items-center">
            {read.includes(id) ? (
              <Check aria-label="Read" className="size-4 text-good" />
            ) : (
              <span className="size-1.5 rounded-full bg-line-strong" />
            )}
          </span>
          {name}
        </button>
      </li>
    ))}
  </ul>
)

/**
 * In units of the 44 by 44 view box: with half the 3.5 stroke the ring reaches 17.75 from the
 * centre, inside the 22 there are.
 */
const RADIUS = 16
/**
 * The ring's circumference, about 100.5.
 */
const LENGTH = 2 * Math.PI * RADIUS

/**
 * Draws progress as a single dash: at 25 percent it is about 25.1 long, followed by a gap of a
 * whole circumference, so no second dash appears. The quarter turn back makes it start at the top
 * and not at the right.
 */
const ReadRing = ({ percent }: { percent: number }) => (
  <span className="relative grid size-11 shrink-0 place-items-center">
    <svg viewBox="0 0 44 44" aria-hidden="true" className="absolute inset-0 -rotate-90">
      <circle cx="22" cy="22" r={RADIUS} fill="none" strokeWidth="3.5" stroke="var(--line-strong)" />
      <circle
        cx="22"
        cy="22"
        r={RADIUS}
        fill="none"
        strokeWidth="3.5"
        stroke="var(--violet)"
        strokeDasharray={`${(LENGTH * percent) / 100} ${LENGTH}`}
      />
    </svg>
    <PenLine aria-hidden="true" className="size-4 text-muted" />
  </span>
)
