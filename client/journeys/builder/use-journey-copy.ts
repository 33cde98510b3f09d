import { useEffect, useRef, useState } from 'react'
import { toast } from 'sonner'
import type { Journey } from '../../../model/journeys/journey'
import type { JourneysAnswer } from '../../../model/journeys/methods'
import { rpc } from '../../core/rpc'
import { useStep } from '../../ui/form/use-saving'
import { useLeaveGuard } from '../../ui/leave-guard'
import { useIdempotentSubmit } from '../../ui/use-idempotent-submit'
import { contentOf, draftOf, isSameDraft, type JourneyDraft } from './draft'

interface CopyOptions {
  journey: Journey
  onAnswer(answer: JourneysAnswer): void
  /** it stands there as the service has it now */
  onFresh(journey: Journey): void
}

/** A journey with what was changed of it, which is kept whole or not at all. */
export function useJourneyCopy({ journey, onAnswer, onFresh }: CopyOptions) {
  const [draft, setDraft] = useState(() => draftOf(journey))
  const { busy, step: doing } = useStep()
  const { run } = useIdempotentSubmit()
  const isDirty = !isSameDraft(draft, draftOf(journey))
  const latest = useRef(draft)
  useEffect(() => {
    latest.current = draft
  })
  useLeaveGuard(isDirty)

  const begin = (answer: JourneysAnswer) => {
    const fresh = answer.templates.find(({ id }) => id === journey.id)
    onAnswer(answer)
    if (!fresh) return
    setDraft(draftOf(fresh))
    onFresh(fresh)
  }

  const send = async () => {
    const { id, version } = journey
    const content = { id, version, name: draft.name, data: contentOf(journey, draft) }
    const answer = await run(() => rpc('onb.template.save', content))
    // what was changed while it saved stays, and is still to be saved
    if (latest.current === draft) begin(answer)
    else onAnswer(answer)
    toast.success('Journey saved. New joiners get this version.')
  }

  return {
    draft,
    isDirty,
    isBusy: busy !== '',
    /** the service changes the journey itself: nothing can be changed here meanwhile */
    isHeld: busy === 'act',
    change: (part: (now: JourneyDraft) => Partial<JourneyDraft>) =>
      setDraft(now => ({ ...now, ...part(now) })),
    save: () => doing('save', send),
    /** The service works on what is saved, so that comes first. */
    async runJourneyAction<Answer extends JourneysAnswer>(work: (journey: string) => Promise<Answer>) {
      const done: { answer?: Answer } = {}
      await doing('act', async () => {
        if (isDirty) await send()
        done.answer = await work(journey.id)
        begin(done.answer)
      })
      return done.answer
    },
  }
}
