/*
 * Draws the bar under a letter: a line of status, Cancel and Issue. A running issue, pictures that
 * haven't come and an obstacle each disable Issue, and the status names the first of them in that
 * order. When nothing stands in the way, it says where the letter will be filed.
 */
import type { CompanyBook, PaperKind } from '../../../model/secretarial/book'
import type { PaperSpec } from '../../../model/secretarial/event-paper'
import { Button } from '../../ui/button'
import { PicturesNotice } from '../book/pictures-notice'

interface LetterFooterProps {
  book: CompanyBook
  letter: { paper: PaperSpec }
  /** what still stops it, if anything */
  obstacle: string
  busy: boolean
  picsFailed: boolean
  onRetryPictures(): void
  onClose(): void
  onIssue(): void
}

export function LetterFooter(props: LetterFooterProps) {
  const { book, obstacle, busy, onClose, onIssue } = props
  return (
    <>
      <div className="min-w-0 grow text-compact text-muted max-sm:basis-full">
        <LetterStatus {...props} />
      </div>
      <Button variant="ghost" className="max-sm:hidden" onClick={onClose}>
        Cancel
      </Button>
      <Button
        className="max-sm:grow"
        disabled={Boolean(obstacle) || busy || !book.pictures}
        onClick={onIssue}
      >
        {busy ? 'Working…' : 'Issue'}
      </Button>
    </>
  )
}

function LetterStatus({ book, letter, obstacle, busy, picsFailed, onRetryPictures }: LetterFooterProps) {
  if (busy) return <p role="status">Numbering, signing and filing…</p>
  // Comes before the obstacle, so a letter with gaps still shows first that its pictures are
  // loading or failed.
  if (!book.pictures) return <PicturesNotice failed={picsFailed} onRetry={onRetryPictures} />
  return (
    <p role="status" className={obstacle && 'text-warn'}>
      {obstacle || `Numbered when issued and filed in ${SECTIONS[letter.paper.kind] ?? 'Letters'}.`}
    </p>
  )
}

/**
 * Kinds that aren't listed are filed under the fallback: 'extract' gives "Certified copies",
 * 'letter' gives "Letters".
 */
const SECTIONS: Partial<Record<PaperKind, string>> = {
  extract: 'Certified copies',
  application: 'Applications',
  'official-notice': 'Notices',
}
