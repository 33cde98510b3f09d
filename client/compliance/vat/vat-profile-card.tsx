/*
 * Sums up how the company stands with the VAT office: its status, kind, BIN and exemption, and
 * which registers the month in the book has. The profile tells of the company today, while the
 * book's own kind and registers tell of the month, and keptText weighs one against the other. The
 * sheet for editing is mounted just while it is open, so each opening starts from the profile as
 * it is then.
 */
import { useState } from 'react'
import { shortDate } from '../../../model/dates'
import { VAT_KIND_LABELS, VAT_STATUS_LABELS, type VatBook } from '../../../model/money/vat'
import { hasMoneyAccess } from '../../core/access'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { VatExemptionNote } from './vat-exemption-note'
import { VatProfileSheet } from './vat-profile-sheet'

/** How the company stands with the VAT office. */
export function VatProfileCard({ book, onSaved }: { book: VatBook; onSaved(): void }) {
  const { profile } = book
  const { user } = useApp()
  const [isOpen, setOpen] = useState(false)
  const { status, kind, bin, exemption } = profile
  return (
    <section data-tour="vat-profile" className="rounded-lg border border-line bg-card px-4 py-3">
      <div className="flex flex-wrap items-center gap-x-4 gap-y-3">
        <div className="min-w-0 grow basis-60">
          <p className="font-medium text-sm">
            {[VAT_STATUS_LABELS[status], VAT_KIND_LABELS[kind], bin && `BIN\u00a0${bin}`]
              .filter(Boolean)
              .join(' · ')}
          </p>
          <p className="text-compact text-muted">
            {keptText(book)}
            {exemption && ` · Exempt under SRO ${exemption.sro} from ${shortDate(exemption.from)}`}
          </p>
        </div>
        {hasMoneyAccess(user, 'admin') && (
          <Button variant="outline" size="sm" onClick={() => setOpen(true)}>
            VAT profile
          </Button>
        )}
      </div>
      <VatExemptionNote profile={profile} />
      {isOpen && <VatProfileSheet profile={profile} onClose={() => setOpen(false)} onSaved={onSaved} />}
    </section>
  )
}

/** The month has the registers of its own time, whatever the company is today. */
function keptText({ profile: { status, kind }, kind: then, registers }: VatBook) {
  // Read in the branches that have registers: forms 6.1 and 6.2 give "Mushak 6.1, 6.2".
  const forms = `Mushak ${registers.map(({ form }) => form).join(', ')}`
  // Comes before the plain wording, because a company that changed its kind since then would
  // otherwise seem to keep these forms today. A company with status none skips this and gets the
  // "Was registered" text, even if the kinds differ too.
  if (registers.length && status !== 'none' && kind !== then)
    return `${VAT_KIND_LABELS[then]} in this month: ${forms}`
  if (registers.length) return status === 'none' ? `Was registered in this month: ${forms}` : `Keeps ${forms}`
  return status === 'none'
    ? "No VAT registers are kept for a company that isn't registered."
    : 'The company wasn’t registered in this month, so it has no VAT registers.'
}
