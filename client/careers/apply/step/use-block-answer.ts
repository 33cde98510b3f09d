/*
 * Reads the current answer to one question and queues new ones in the outbox, with the seconds
 * since the question was shown.
 */
import { useEffect, useState } from 'react'
import type { AskedBlock } from '../../../../model/careers/candidate'
import type { StepAnswer } from '../../../../model/hiring/application'
import type { OwnApplication } from '../use-application'

/** Typed answers leave when their writer pauses, and at once when the question does. */
export function useBlockAnswer({ application, saves, outbox }: OwnApplication, { id }: AskedBlock) {
  const [shownAt] = useState(Date.now)
  // Returned as the cleanup, so it runs when the question leaves the screen.
  useEffect(() => outbox.flush, [outbox])
  const save = saves[id]
  // An answer still in the saves goes before the one the service sent.
  return {
    save,
    value: save?.kind === 'answer' ? save.value : application.answers[id]?.answer,
    write(value: StepAnswer['answer'], pauseMs = 0) {
      const seconds = Math.round((Date.now() - shownAt) / 1000)
      outbox.write({ kind: 'answer', question: id, value, seconds }, pauseMs)
    },
  }
}

export type BlockAnswerState = ReturnType<typeof useBlockAnswer>
