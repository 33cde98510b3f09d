import { CircleHelp, Trash2, TriangleAlert } from 'lucide-react'
import { type KeyboardEvent, type ReactNode, useEffect, useState } from 'react'
import { type AskRequest, setAskHost } from './ask'
import { Button } from './button'
import { Dialog, DialogContent, DialogDescription, DialogFooter, DialogHeader, DialogTitle } from './dialog'
import { mergeClasses } from './merge-classes'

interface Waiting extends AskRequest {
  answer(yes: boolean): void
}

/** Shows the questions of `ask`, one at a time. */
export function ConfirmHost() {
  const [queue, setQueue] = useState<Waiting[]>([])
  const shown = useLingering(queue[0])

  useEffect(() => {
    setAskHost(request => new Promise(answer => setQueue(waiting => [...waiting, { ...request, answer }])))
    return () => setAskHost(undefined)
  }, [])

  const answer = (yes: boolean) => {
    const [asked] = queue
    asked?.answer(yes)
    setQueue(waiting => waiting.filter(request => request !== asked))
  }
  const confirmByEnter = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' || event.target instanceof HTMLButtonElement) return
    event.preventDefault()
    answer(true)
  }
  const { title, body, confirm = 'Continue', cancel = 'Cancel', tone = 'neutral' } = shown ?? { title: '' }

  return (
    <Dialog open={queue.length > 0} onOpenChange={open => !open && answer(false)}>
      <DialogContent className="sm:max-w-[440px]" halo={HALOS[tone]} onKeyDown={confirmByEnter}>
        <QuestionHeader tone={tone} title={title}>
          {body}
        </QuestionHeader>
        <DialogFooter>
          <Button variant="ghost" onClick={() => answer(false)}>
            {cancel}
          </Button>
          <Button
            variant={tone === 'danger' ? 'destructive' : 'default'}
            autoFocus
            onClick={() => answer(true)}
          >
            {confirm}
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}

const HALOS = { danger: 'danger', warn: 'warn', neutral: 'violet' } as const
const CHIPS = {
  danger: { icon: Trash2, look: 'bg-bad-soft text-bad' },
  warn: { icon: TriangleAlert, look: 'bg-warn-soft text-warn' },
  neutral: { icon: CircleHelp, look: 'bg-violet-soft text-violet-ink' },
}

/** The head of every dialog that asks before a step. */
export function QuestionHeader({
  tone,
  icon,
  title,
  children,
}: {
  tone: keyof typeof CHIPS
  icon?: typeof Trash2
  title: string
  children?: ReactNode
}) {
  const Icon = icon ?? CHIPS[tone].icon
  return (
    <DialogHeader className="gap-3">
      <span className={mergeClasses('grid size-11 place-items-center rounded-lg', CHIPS[tone].look)}>
        <Icon className="size-5" aria-hidden="true" />
      </span>
      <DialogTitle>{title}</DialogTitle>
      {children && (
        <DialogDescription asChild={typeof children !== 'string'}>
          {typeof children === 'string' ? children : <div>{children}</div>}
        </DialogDescription>
      )}
    </DialogHeader>
  )
}

/** Keeps the last value while its dialog closes, so that the text doesn't vanish before the panel does. */
export function useLingering<Value>(value: Value | undefined) {
  const [last, setLast] = useState(value)
  if (value !== undefined && value !== last) setLast(value)
  return value ?? last
}
