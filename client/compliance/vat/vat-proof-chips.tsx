/*
 * Draws the papers behind a VAT record as a row of buttons, or nothing when there are none. A
 * click hands the paper's id to the caller, which does the opening and passes back the id under
 * way, so that chip swaps its icon for a spinner.
 */
import { FileText } from 'lucide-react'
import type { VatRecord } from '../../../model/money/vat'
import { mergeClasses } from '../../ui/merge-classes'
import { Spinner } from '../../ui/spinner'

export interface OpensProofs {
  /**
   * Gets the id of the proof, not of the record it belongs to.
   */
  openProof(id: string): void
  /** the one that is on its way */
  opening: string
}

interface VatProofChipsProps extends OpensProofs {
  proofs: VatRecord['proofs']
  className?: string
}

/** The papers behind a record. */
export function VatProofChips({ proofs, openProof, opening, className }: VatProofChipsProps) {
  if (!proofs.length) return null
  return (
    <ul className={mergeClasses('flex flex-wrap gap-2', className)}>
      {proofs.map(({ id, title }) => (
        <li key={id} className="min-w-0">
          <button
            type="button"
            aria-label={`Open ${title}`}
            onClick={() => openProof(id)}
            className="hit flex h-7 max-w-full items-center gap-1.5 rounded-full border border-line px-2.5 text-muted text-xs hover:bg-hover [&_svg]:size-3.5 [&_svg]:shrink-0"
          >
            {opening === id ? <Spinner /> : <FileText aria-hidden="true" />}
            <span className="truncate">{title}</span>
          </button>
        </li>
      ))}
    </ul>
  )
}
