import { ListTodo } from 'lucide-react'
import type { PersonMessage } from '../../../model/assistant/conversation'

/** What somebody asked, and what they took along. */
export const PersonBubble = ({ text, att }: PersonMessage) => (
  <div className="flex flex-col items-end gap-1.5">
    {att && (
      <p className="flex max-w-[85%] items-center gap-1.5 rounded-md bg-violet-soft px-2 py-1 text-violet-ink text-xs">
        <ListTodo aria-hidden="true" className="size-3.5 shrink-0" />
        <span className="min-w-0 truncate">{att}</span>
      </p>
    )}
    <p className="wrap-anywhere max-w-[85%] whitespace-pre-wrap rounded-xl rounded-br-sm bg-violet px-3.5 py-2 text-on-violet text-sm">
      {text}
    </p>
  </div>
)
