import type { PageTarget } from '../../../model/assistant/conversation'
import { useVexo } from '../../core/vexo'
import { PanelWelcome } from '../panel/panel-welcome'

/** What was said so far. */
export function ConversationView(_: { onShow(target: PageTarget): void }) {
  const { msgs = [] } = useVexo() ?? {}
  return (
    <div className="quiet-scroll flex min-h-0 flex-1 flex-col overflow-y-auto overscroll-contain">
      {msgs.length ? (
        <ol className="grid gap-4 p-4 text-sm">
          {msgs.map(({ id, text }) => (
            <li key={id} className="whitespace-pre-wrap">
              {text}
            </li>
          ))}
        </ol>
      ) : (
        <PanelWelcome />
      )}
    </div>
  )
}
