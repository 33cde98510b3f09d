import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'

/** Stands where somebody writes to the assistant after they said "Not now". */
export const ConsentRefusalNote = ({ onAllow, className }: { onAllow(): void; className?: string }) => (
  <p role="note" className={mergeClasses('text-compact text-muted', className)}>
    Vexo needs your permission before it sends anything to an AI provider. Nothing was sent.{' '}
    <Button variant="link" className="h-auto p-0 text-compact text-violet-ink" onClick={onAllow}>
      Allow
    </Button>
  </p>
)
