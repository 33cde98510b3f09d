/*
 * Holds what the form needs beyond the application itself: errors from picking, the questions
 * missed at the last submit, and whether it is leaving. Values aren't kept here: changes go to the
 * outbox and come back through the application. Messages are worked out on each render, so they go
 * away by themselves once an answer is in.
 */
import { type FormEvent, useState } from 'react'
import type { ApplicationField } from '../../../../model/careers/candidate'
import { isFileQuestion } from '../../../../model/hiring/job'
import { missingFields } from '../answered'
import { fileProblem, sendPicked } from '../kit/picked-file'
import { saveState } from '../kit/save-indicator'
import { isOnItsWay } from '../saves/save'
import type { OwnApplication } from '../use-application'

/**
 * Given to the outbox with typed text; choices give 0, since one press is a whole answer.
 */
const PAUSE = 700

/** The form saves itself; going on waits until all that was typed has arrived. */
export function useForm({ application, saves, outbox }: OwnApplication, onNext: () => void) {
  const { form, values, files, limits } = application
  const [errors, setErrors] = useState<Record<string, string>>({})
  /** the questions that kept them from going on */
  const [missed, setMissed] = useState<string[]>([])
  const [isLeaving, setLeaving] = useState(false)
  const typed = form.filter(({ kind }) => !isFileQuestion(kind)).map(({ id }) => id)
  // The first typed answer whose save failed. Files are left out, because their errors show at
  // their own question.
  const stuck = typed.map(id => saves[id]).find(save => save?.error)
  const setError = (id: string, error: string) => setErrors(errors => ({ ...errors, [id]: error }))
  const missing = missingFields(application).map(({ id }) => id)
  // Silent until a submit has missed the question, and silent again once it is filled.
  const missingText = (id: string) => {
    if (!missed.includes(id) || !missing.includes(id)) return ''
    return isOnItsWay(saves[id]) ? 'This file is still on its way to us.' : 'Please answer this.'
  }

  return {
    ...{ values, files, limits, isLeaving, stuck },
    saving: saveState(typed.map(id => saves[id])),
    // The order decides which message wins: a file refused when picked, then a failed upload, then
    // a missing answer.
    errorOf: (id: string) => errors[id] || (saves[id]?.kind === 'file' && saves[id].error) || missingText(id),
    isSending: (id: string) => isOnItsWay(saves[id]),

    change({ id, kind }: ApplicationField, value: string | string[]) {
      setError(id, '')
      outbox.write(
        { kind: 'value', question: id, value },
        ['select', 'multi', 'yesno'].includes(kind) ? 0 : PAUSE,
      )
    },
    // A refused file never reaches the outbox, and a good one clears the error of the one before.
    pick(id: string, file: File) {
      const error = fileProblem(file, limits.uploadMb)
      setError(id, error)
      if (!error) sendPicked(outbox, id, file)
    },
    async submit(event: FormEvent) {
      event.preventDefault()
      setErrors({})
      setMissed(missing)
      // Missing questions keep the order of the form, so the focus goes to the topmost one.
      const [first] = missing
      if (first) return document.getElementById(`f-${first}`)?.focus()
      setLeaving(true)
      // Waits for typed answers only, so an optional file that is still uploading doesn't hold
      // them back. If it resolves to false they stay on the form.
      const isIn = await outbox.arrived(typed)
      setLeaving(false)
      if (isIn) onNext()
    },
  }
}

export type FormState = ReturnType<typeof useForm>
