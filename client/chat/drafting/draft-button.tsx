import { doubtfulDay, tidyMessage } from '../../../model/chat/tidy-message'
import { todayBd } from '../../../model/dates'
import { raise } from '../../core/app-events'
import { useVexo, useVexoReady } from '../../core/vexo'
import { Button } from '../../ui/button'
import { VexoMark } from '../../ui/vexo-mark'

interface DraftButtonProps {
  /** the message box */
  target: string
  /** words that name the conversation */
  where: string
  text: string
}

/** Lets the assistant write a message or put one right; not there where it would change nothing. */
export function DraftButton({ target, where, text }: DraftButtonProps) {
  const vexo = useVexo()
  const draft = text.trim()
  if (!useVexoReady() || !vexo || (draft && !vexo.boot?.consent && !hasFaults(draft))) return null
  const words = draft ? 'Improve with Vexo' : 'Write with Vexo'
  return (
    <Button
      variant="ghost"
      size="icon"
      aria-label={words}
      title={words}
      disabled={vexo.running}
      onClick={() => raise('vkx:chat-vexo', { target, where, ...(draft && { draft }) })}
    >
      <VexoMark size={16} state={vexo.running ? 'think' : 'idle'} />
    </Button>
  )
}

/** What the built-in answers can mend; a model, which goes with a consent, finds more. */
const hasFaults = (draft: string) => tidyMessage(draft) !== draft || Boolean(doubtfulDay(draft, todayBd()))
