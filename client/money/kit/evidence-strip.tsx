/*
 * Shows how many documents are read and what waits for a person, out of one summary from the
 * server. A page that has counted its matches already passes them in, and its count replaces the
 * one in the summary. Whoever may record money also gets the button for sorting, with the page's
 * scope.
 */
import type { EvidenceCounts } from '../../../model/money/evidence'
import type { SortScope } from '../../../model/money/sorting'
import { plural, pluralWord } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { HeldPlace } from '../../ui/held-place'
import { mergeClasses } from '../../ui/merge-classes'
import { ProgressRing } from '../../ui/progress'
import { SortButton } from '../sorting/sort-button'
import { useMoneyRights } from './money-section'

/**
 * Keeps the counts readable until the first answer, while HeldPlace waits for data.
 */
const NONE: EvidenceCounts = {
  ...{ docs: { total: 0, read: 0, reading: false } },
  ...{ to_approve: 0, unsupported: 0, missing: 0, linked: 0 },
}

interface EvidenceStripProps {
  scope?: SortScope
  /** how many wait for a yes, where the page has worked it out already */
  matches?: number
  className?: string
}

/** How far the papers of the books are read, and what waits because of them. */
export function EvidenceStrip({ scope = 'all', matches, className }: EvidenceStripProps) {
  const { records } = useMoneyRights()
  const asks = matches === undefined
  // The flag is part of the name too, so a summary asked with it and one asked without it are kept
  // apart.
  const { data, error } = useLoaded(() => rpc('acc.evidence.summary', asks), [asks], {
    seenAs: `money:evidence-summary:${asks}`,
  })
  // An error hides the strip only if there is nothing to show; figures from an earlier load stay.
  if (error && !data) return null
  const found = data ?? NONE
  // With ?? a passed 0 counts as an answer and isn't replaced by the summary's number.
  const counts = { ...found, to_approve: matches ?? found.to_approve }
  const { total, read } = counts.docs
  // No documents count as complete, which avoids 0 / 0. The ring rounds down, so 199 of 200 shows
  // 99 and not a full 100.
  const part = total ? Math.min(1, read / total) : 1
  return (
    <HeldPlace until={data}>
      <div
        className={mergeClasses(
          'flex flex-wrap items-center gap-3 rounded-lg border border-line bg-card px-4 py-3 text-sm',
          className,
        )}
      >
        {total > 0 && (
          <ProgressRing
            value={Math.floor(part * 100)}
            size={36}
            stroke={3}
            color={part === 1 ? 'var(--good-fill)' : 'var(--c1)'}
            label={`${read} of ${total} read`}
          />
        )}
        <p role="status" className="min-w-0 grow basis-52">
          <Headline {...counts.docs} />
          <span className="block text-compact text-muted">{waitingText(counts)}</span>
        </p>
        {records && <SortButton scope={scope} />}
      </div>
    </HeldPlace>
  )
}

function Headline({ total, read, reading }: EvidenceCounts['docs']) {
  if (!total) return 'No documents yet: add statements and receipts and Vexo reads them'
  const documents = pluralWord(total, 'document')
  // Both conditions matter: while reading is still on, even equal counts get the text below.
  if (!reading && read === total) return `Vexo has read all ${total} ${documents}`
  return (
    <>
      {`Vexo has read ${read} of ${total} ${documents}`}
      {reading && <span className="text-muted"> · reading the rest</span>}
    </>
  )
}

function waitingText({ to_approve, unsupported, missing, linked }: EvidenceCounts) {
  // A count of 0 leaves a 0 that the filter drops. With 2 to approve, 1 unsupported and 0 missing,
  // two phrases are joined.
  const waiting = [
    to_approve && `${plural(to_approve, 'match', 'matches')} ready for you`,
    unsupported && `${plural(unsupported, 'payment')} ${pluralWord(unsupported, 'needs', 'need')} evidence`,
    missing && `${plural(missing, 'document')} still to add`,
  ].filter(Boolean)
  // What is linked already is mentioned only when nothing waits.
  if (waiting.length) return waiting.join(' · ')
  return [
    'Nothing waiting',
    linked && `${plural(linked, 'document')} ${pluralWord(linked, 'proves', 'prove')} what's in the books`,
  ]
    .filter(Boolean)
    .join(' · ')
}
