/*
 * Listens for the event that the draft button raises and asks the assistant in its place, so the
 * button needs no wording of its own. It draws nothing, but has to be mounted within the
 * assistant's context for the event to have an effect.
 */
import { useAppEvent } from '../../core/app-events'
import { setChatTarget } from '../../core/chat-target'
import { useVexo } from '../../core/vexo'

/** Turns a message box's wish for help into a question to the assistant. */
export function ChatDraftBridge() {
  const vexo = useVexo()
  useAppEvent('vkx:chat-vexo', ({ target, where, draft }) => {
    if (!vexo) return
    setChatTarget(target)
    vexo.ask(
      draft
        ? `Help me with this message for ${where}. My draft: "${draft}". Check anything it mentions in VexoKX first (dates, names, numbers, the record it's about) and fix what's wrong. Reply with only the improved message, ready to send.`
        : `I want to write a message in ${where}. Ask me what it should say if you need to, look up anything it needs in VexoKX, then reply with only the message, ready to send.`,
    )
  })
  return null
}
