/*
 * Holds a queue of questions, each with the function that settles its asker's promise, and shows
 * the first in a dialog. While mounted it is the host that ask hands its requests to. An answer
 * settles the first question and removes it, which brings up the next.
 */
import { type KeyboardEvent, useEffect, useState } from 'react'
import { type AskRequest, setAskHost } from './ask'
import { Button } from './button'
import { Dialog, DialogContent, DialogFooter } from './dialog'
import { QuestionHeader } from './question-header'
import { useLingering } from './use-lingering'

interface Waiting extends AskRequest {
  answer(yes: boolean): void
}

/** Shows the questions of `ask`, one at a time. */
export function ConfirmHost() {
  const [queue, setQueue] = useState<Waiting[]>([])
  const shown = useLingering(queue[0])

  useEffect(() => {
    // The promise's own resolve function becomes the request's answer, so the asker waits until
    // its question has had its turn.
    setAskHost(request => new Promise(answer => setQueue(waiting => [...waiting, { ...request, answer }])))
    return () => setAskHost(undefined)
  }, [])

  // Closing the dialog without a button also comes here, as a no.
  const answer = (yes: boolean) => {
    const [asked] = queue
    asked?.answer(yes)
    // Removed by identity, not by position, so a second call from the same render can't drop the
    // next question unanswered.
    setQueue(waiting => waiting.filter(request => request !== asked))
  }
  const confirmByEnter = (event: KeyboardEvent) => {
    // A focused button handles Enter by its own click; without this, Enter on the cancel button
    // would count as a yes.
    if (event.key !== 'Enter' || event.target instanceof HTMLButtonElement) return
    event.preventDefault()
    answer(true)
  }
  // Before the first question there may be nothing to show, so an empty title stands in.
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
