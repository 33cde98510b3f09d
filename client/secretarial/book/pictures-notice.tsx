/*
 * Says why papers can't be issued without their letterhead: a status while it loads, or an alert
 * once loading failed, with Retry where a handler is given.
 */
import { LinkButton } from '../../ui/form/link-button'

interface PicturesNoticeProps {
  failed: boolean
  onRetry?: () => void
}

/** Why nothing can be issued yet. */
export const PicturesNotice = ({ failed, onRetry }: PicturesNoticeProps) =>
  failed ? (
    <p role="alert" className="text-bad text-compact">
      Letterhead didn't load, so nothing can be issued yet.{' '}
      {onRetry && <LinkButton onClick={onRetry}>Retry</LinkButton>}
    </p>
  ) : (
    <p role="status" className="text-compact text-muted">
      Loading the letterhead and signatures…
    </p>
  )
