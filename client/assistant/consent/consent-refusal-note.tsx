import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'

/** Why nothing happens after "Not now", and the way to change that. */
export const ConsentRefusalNote = ({ onAllow, className }: { onAllow(): void; className?: string }) => (
  <p className={mergeClasses('text-muted text-sm', className)}>
    Vexo needs your permission before it sends anything to an AI provider. Nothing was sent.{' '}
    <Button variant="link" className="h-auto p-0" onClick={onAllow}>
      Allow
    </Button>
  </p>
)
