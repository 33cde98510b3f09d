import { toast } from 'sonner'
import { plural } from '../../../model/words'
import { Button } from '../../ui/button'
import { LinkButton } from '../../ui/form/link-button'
import { mergeClasses } from '../../ui/merge-classes'
import { PicturesNotice } from '../book/pictures-notice'
import type { Obstacle } from './obstacle-of'

interface IssueFooterProps {
  /** papers in the pack */
  count: number
  /** there are none to choose: it only goes into the minute book */
  isPaperless: boolean
  /** what still stops them */
  obstacle: Obstacle | undefined
  /** a reference such as theirs */
  example: string
  /** nothing is issued without the letterhead */
  pictures: { loaded: boolean; failed: boolean; onRetry(): void }
  busy: boolean
  onClose(): void
  onIssue(): void
  /** pressed while something stops them */
  onBlocked(): void
}

export function IssueFooter(props: IssueFooterProps) {
  const { count, isPaperless, obstacle, pictures, busy, onClose, onIssue, onBlocked } = props
  const explain = () => {
    toast.warning(obstacle?.text)
    onBlocked()
  }
  return (
    <>
      <div className="min-w-0 grow text-compact text-muted max-sm:basis-full">
        <IssueStatus {...props} />
      </div>
      <Button variant="ghost" className="max-sm:hidden" onClick={onClose}>
        Cancel
      </Button>
      <Button
        disabled={busy || !pictures.loaded}
        onClick={obstacle ? explain : onIssue}
        // looks as if it couldn't be pressed, and says why when it is
        className={mergeClasses(
          'max-sm:w-full',
          obstacle && 'bg-surface text-muted shadow-none hover:bg-surface',
        )}
      >
        {busy ? 'Working…' : isPaperless ? 'Record it' : `Issue ${plural(count, 'document')}`}
      </Button>
    </>
  )
}

function IssueStatus({ count, isPaperless, obstacle, example, pictures, busy }: IssueFooterProps) {
  if (busy && !isPaperless)
    return <p role="status">Numbering, signing and filing {plural(count, 'document')}…</p>
  if (obstacle)
    return (
      <p role="status" className="text-warn">
        {obstacle.text}
        {obstacle.wayOut && (
          <>
            {' '}
            <LinkButton onClick={obstacle.wayOut.take}>{obstacle.wayOut.label}</LinkButton>
          </>
        )}
      </p>
    )
  if (!pictures.loaded) return <PicturesNotice {...pictures} />
  if (isPaperless) return <p role="status">Goes into the minute book. No paper follows from it.</p>
  return <p role="status">Numbered when issued, like {example}. Filed in the company folder.</p>
}
