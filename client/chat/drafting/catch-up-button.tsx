/*
 * Offers a button that asks the assistant to sum up a conversation. It renders nothing until the
 * assistant is ready, and is disabled while an answer is running.
 */
import { setChatTarget } from '../../core/chat-target'
import { useVexo, useVexoReady } from '../../core/vexo'
import { Button } from '../../ui/button'
import { VexoMark } from '../../ui/vexo-mark'

/** The assistant tells what was said, and may answer into the same conversation. */
export function CatchUpButton({ target, where }: { target: string; where: string }) {
  const vexo = useVexo()
  // `useVexoReady` stands first so that this hook runs on each render, whatever `vexo` is.
  if (!useVexoReady() || !vexo) return null
  const catchUp = () => {
    // Set before asking, because an answer put into the chat goes to the target kept here.
    setChatTarget(target)
    vexo.ask(
      `Catch me up on ${where}: the main points, decisions made, and anything that needs me. Read the conversation with the chat action first.`,
    )
  }
  return (
    <Button
      variant="ghost"
      aria-label="Catch me up"
      title="Vexo summarises what was said and what needs you"
      disabled={vexo.running}
      onClick={catchUp}
      className="px-2"
    >
      <VexoMark size={16} />
      <span className="max-xl:hidden @max-md:hidden">Catch me up</span>
    </Button>
  )
}
