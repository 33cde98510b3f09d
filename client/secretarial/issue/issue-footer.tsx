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
  const { count, obstacle, pictures, busy, onClose, onIssue, onBlocked } = props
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
        {busy ? 'Working…' : count ? `Issue ${plural(count, 'document')}` : 'Record it'}
      </Button>
    </>
  )
}

function IssueStatus({ count, obstacle, example, pictures, busy }: IssueFooterProps) {
  if (busy)
    return (
      <p role="status">
        {count
          ? `Numbering, signing and filing ${plural(count, 'document')}…`
          : 'Recording it in the minute book…'}
      </p>
    )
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
  if (!count) return <p role="status">Recorded in the minute book.</p>
  return <p role="status">Numbered when issued, like {example}. Filed in the company folder.</p>
}
