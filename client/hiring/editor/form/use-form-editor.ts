/*
 * Keeps the state and handlers behind a job's question list, while the list itself lives in
 * job.form and is replaced through change. New and copied questions both go through insert, which
 * also opens them. A drag stores its id in dragged, and from that id the hook works out whether a
 * palette tile or a question is being carried. That decides the hit test, what a drop does and
 * what lifted holds.
 */
import { closestCenter, type DndContextProps, rectIntersection, type UniqueIdentifier } from '@dnd-kit/core'
import { arrayMove } from '@dnd-kit/sortable'
import { useReducedMotion } from 'motion/react'
import { useState } from 'react'
import { toast } from 'sonner'
import { type JobQuestion, QUESTION_KINDS, type QuestionKind } from '../../../../model/hiring/job'
import { randomId } from '../../../../model/training/blocks'
import { announcements, DROP, useSortSensors } from '../../../ui/sorting'
import { kindOfTile } from '../../../ui/workplace/palette'
import type { JobEditor } from '../use-job-editor'
import { newQuestion } from './new-question'

/** The form's questions: added, dragged, copied and taken away. */
export function useFormEditor({ job, change, tick }: JobEditor) {
  const { form } = job
  const [open, setOpen] = useState('')
  const [dragged, setDragged] = useState<UniqueIdentifier>()
  const still = useReducedMotion()
  const placeOf = (id: unknown) => form.findIndex(question => question.id === id)

  const insert = (question: JobQuestion, at = form.length) => {
    change({ form: form.toSpliced(at, 0, question) })
    setOpen(question.id)
  }
  const add = (kind: QuestionKind, before?: UniqueIdentifier) => {
    // With no before, or an id that isn't a question, placeOf gives -1 and the new question goes
    // last. Dropped on the question at index 2, it takes index 2 and pushes that one down.
    const at = placeOf(before)
    insert(newQuestion(kind), at < 0 ? form.length : at)
    tick('field')
  }

  const remove = (question: JobQuestion) => {
    const at = placeOf(question.id)
    change({ form: form.toSpliced(at, 1) })
    setOpen('')
    toast(`Deleted "${question.label || 'question'}"`, {
      // what was changed meanwhile stays
      action: {
        label: 'Undo',
        onClick: () => change(now => ({ form: now.form.toSpliced(at, 0, question) })),
      },
    })
  }

  const tile = kindOfTile(dragged) as QuestionKind | undefined
  const nameOf = (id: UniqueIdentifier) =>
    form[placeOf(id)]?.label || QUESTION_KINDS[kindOfTile(id) as QuestionKind]?.label || 'the form'
  const dragging: DndContextProps = {
    sensors: useSortSensors(6),
    // a tile that is let go beside the form adds nothing
    collisionDetection: args => (kindOfTile(args.active.id) ? rectIntersection : closestCenter)(args),
    accessibility: { announcements: announcements(nameOf) },
    onDragStart: ({ active }) => setDragged(active.id),
    onDragCancel: () => setDragged(undefined),
    onDragEnd({ active, over }) {
      setDragged(undefined)
      if (!over) return
      // setDragged above only asks for a new render, so tile still has the kind this handler was
      // made with.
      if (tile) return add(tile, over.id)
      const [from, to] = [placeOf(active.id), placeOf(over.id)]
      if (from === to || to < 0) return
      change({ form: arrayMove(form, from, to) })
      tick('drag')
    },
  }
  return {
    open: form.find(({ id }) => id === open),
    setOpen,
    add,
    copy: (question: JobQuestion) =>
      insert({ ...structuredClone(question), id: randomId('f') }, placeOf(question.id) + 1),
    remove,
    change(question: JobQuestion) {
      const at = placeOf(question.id)
      change({ form: form.with(at, question) })
      // form is still the list from before change, so form[at] is the old question. Rules are
      // compared by reference: a question handed back with the same rules array doesn't tick.
      if (question.rules?.length && question.rules !== form[at]?.rules) tick('knockout')
    },
    dragging,
    lifted: tile ? { kind: tile } : form[placeOf(dragged)],
    dropAnimation: still ? null : DROP,
  }
}
