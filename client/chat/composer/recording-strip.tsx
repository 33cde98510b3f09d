/*
 * Shows how long a voice message has been recorded, with one button to discard it and one to keep
 * it; the recording itself is run by the owner.
 */
import { Trash2 } from 'lucide-react'
import { Button } from '../../ui/button'
import { durationLabel } from '../../ui/files/duration-label'
import { ICON_BUTTON } from '../../ui/toolbar'

interface RecordingStripProps {
  /**
   * The composer shows the strip for any number, 0 included, and goes back to the field once it is
   * undefined. The five minutes named below are only text here; nothing in the strip stops at
   * them.
   */
  seconds: number
  onStop(): void
  onDiscard(): void
}

/** In place of the field while somebody speaks. */
export const RecordingStrip = ({ seconds, onStop, onDiscard }: RecordingStripProps) => (
  <div role="status" aria-label="Recording a voice message" className="flex items-center gap-2 p-1">
    <button
      type="button"
      aria-label="Throw it away"
      title="Throw it away"
      onClick={onDiscard}
      className={ICON_BUTTON}
    >
      <Trash2 />
    </button>
    <span className="size-2 shrink-0 animate-pulse rounded-full bg-bad" aria-hidden="true" />
    {/* read out once, not every second */}
    <span className="num text-sm" aria-hidden="true">
      {durationLabel(seconds)}
    </span>
    <span className="min-w-0 flex-1 truncate text-muted text-xs">Recording… up to 5 minutes</span>
    <Button size="sm" autoFocus aria-label="Stop and attach" onClick={onStop}>
      Done
    </Button>
  </div>
)
