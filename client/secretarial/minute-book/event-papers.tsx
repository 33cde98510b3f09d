/*
 * Shows the papers of one event as a row of chips that open the file or start an email.
 * `papersOfEvent` picks and sorts them, then `firstPapers` cuts a long list down until the user
 * asks for the rest. Emailing is passed up through `onEmail`, so the dialog doesn't depend on this
 * row staying on screen.
 */
import { FileText, Mail, MailCheck } from 'lucide-react'
import { useState } from 'react'
import type { BookPaper, CosecEvent } from '../../../model/secretarial/book'
import { LinkButton } from '../../ui/form/link-button'
import { mergeClasses } from '../../ui/merge-classes'
import { Spinner } from '../../ui/spinner'
import { SigningBadge } from '../signing-badge'
import { useBook } from '../use-book'
import { usePaperFile } from '../use-paper-file'
import { firstPapers } from './first-papers'
import { papersOfEvent } from './papers-of-event'

interface EventPapersProps {
  event: CosecEvent
  onEmail(paper: BookPaper): void
}

export function EventPapers({ event, onEmail }: EventPapersProps) {
  const { docs } = useBook().view.b
  // Goes one way: nothing here folds the list again. The state belongs to this component, so a row
  // that is mounted anew starts folded.
  const [showsAll, setShowsAll] = useState(false)
  const papers = papersOfEvent(docs, event.id)
  // Five papers with one notice and one set of minutes show those two and "+3 more". Up to three
  // papers are shown in full, and the link stays away because both lengths are equal.
  const shown = showsAll ? papers : firstPapers(papers)
  if (!papers.length) return null
  return (
    <ul aria-label="Papers" className="mt-2.5 flex flex-wrap items-center gap-2">
      {shown.map(paper => (
        <li key={paper.id} className="max-w-full">
          <PaperChip paper={paper} onEmail={() => onEmail(paper)} />
        </li>
      ))}
      {shown.length < papers.length && (
        <li className="px-1 text-compact">
          <LinkButton quiet onClick={() => setShowsAll(true)}>
            +{papers.length - shown.length} more
          </LinkButton>
        </li>
      )}
    </ul>
  )
}

/**
 * A withdrawn paper can still be opened, but its title is struck through and it loses the signing
 * badge and the email button. So a withdrawn paper can't be sent from here.
 */
function PaperChip({ paper, onEmail }: { paper: BookPaper; onEmail(): void }) {
  const { id, title, ref, sentTo, signing, void: isWithdrawn } = paper
  // `busy` disables the button while the file is being opened, so a second click doesn't start it
  // again.
  const { busy, open } = usePaperFile(id)
  // A paper sent before gets another icon and colour, and its tooltip lists the recipients. It can
  // still be sent again.
  const MailIcon = sentTo ? MailCheck : Mail
  return (
    <div className="flex h-8 items-stretch rounded-md border border-line text-compact max-sm:h-10">
      <button
        type="button"
        title={ref ? `${title} (${ref})` : title}
        disabled={busy}
        onClick={open}
        className="hit flex min-w-0 items-center gap-1.5 rounded-md px-2.5 transition-colors hover:bg-hover"
      >
        {busy ? <Spinner /> : <FileText aria-hidden="true" className="size-3.5 shrink-0 text-muted" />}
        <span className={mergeClasses('truncate', isWithdrawn && 'text-muted line-through')}>{title}</span>
        {ref && <span className="num shrink-0 text-faint max-md:hidden">{ref}</span>}
        {signing && !isWithdrawn && <SigningBadge {...signing} />}
      </button>
      {!isWithdrawn && (
        <button
          type="button"
          aria-label={`Email ${title}`}
          title={sentTo ? `Sent: ${sentTo}` : 'Email it'}
          onClick={onEmail}
          className={mergeClasses(
            'hit grid w-8 shrink-0 place-items-center rounded-r-md border-line border-l text-muted transition-colors hover:bg-hover hover:text-foreground max-sm:w-10',
            sentTo && 'text-good hover:text-good',
          )}
        >
          <MailIcon aria-hidden="true" className="size-3.5" />
        </button>
      )}
    </div>
  )
}
