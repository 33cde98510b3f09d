/*
 * Holds the whole state of taking a course: which part is on screen, which card stands before the
 * next one, and what is saved. With an assignment, each step goes to the server and the progress
 * it returns goes up through change; in a preview, the same steps fill seenHere and resultsHere.
 * continueStep is the centre: it saves what is pending, passes teaching parts, then checks a test,
 * sends a lesson or moves on. Part views share the refs pending, drafts and watched with it.
 */
import { useRef, useState } from 'react'
import { toast } from 'sonner'
import type { CourseBlock } from '../../../model/training/blocks'
import { familyOf, lockedLessons } from '../../../model/training/lessons'
import {
  type CourseProgress,
  type CourseView,
  isClosed,
  type LessonCheckpoint,
  type PartAnswer,
  type TestResult,
} from '../../../model/training/progress'
import { useApp } from '../../core/app-context'
import { celebrate } from '../../core/celebrate'
import { errorString } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { useLeaveGuard } from '../../ui/leave-guard'
import { coursePath, coursePoints } from './path'

export type Player = ReturnType<typeof usePlayer>

/** What stands in the way of the next part, until they go on. */
type Card =
  | { kind: 'test'; lesson: string; result: Omit<TestResult, 'progress' | 'course'> & { preview?: true } }
  | { kind: 'sent'; lesson: string }
  | { kind: 'complete'; lesson: string }

/** A course taken part by part; without an assignment nothing is saved. */
export function usePlayer({ course, progress }: CourseView, change: (next: Partial<CourseView>) => void) {
  const { back } = useApp()
  const { lessons, blocks } = course
  const assignment = progress?.assignment
  const [seenHere, setSeenHere] = useState<string[]>([])
  const [resultsHere, setResultsHere] = useState<Record<string, LessonCheckpoint>>({})
  // An index into blocks; blocks.length stands for the end screen.
  const [at, setAt] = useState(() => firstPart(course, progress))
  const [shown, setShown] = useState(course)
  // Adjusts the state during render, so no part is drawn from the new course at the old index. A
  // new course object with the same version leaves the place alone.
  if (shown !== course) {
    setShown(course)
    // a fix that reaches them may have moved the part that they are at, or taken it away
    if (shown.version !== course.version) setAt(placeAfter(shown.blocks[at], course, progress))
  }
  const [card, setCard] = useState<Card>()
  const [busy, setBusy] = useState(false)
  const [error, setError] = useState('')
  const [ranOut, setRanOut] = useState<string[]>([])
  // The highest share of each video seen so far, in percent. A ref, since playback reports should
  // not cause renders.
  const watched = useRef<Record<string, number>>({})
  /** saves what was changed on the part and isn't saved yet */
  const pending = useRef<() => Promise<boolean>>(undefined)
  /** by part, so that looking back at a lesson loses none */
  const drafts = useRef<Record<string, PartAnswer | undefined>>({})
  // Mirrors drafts as state, because writing to a ref alone would not render again and switch the
  // leave guard.
  const [hasDrafts, setHasDrafts] = useState(false)
  useLeaveGuard(hasDrafts && assignment !== undefined)

  const results = progress?.checkpoints ?? resultsHere
  // With progress, having an entry among the answers is what makes a part done, whatever the
  // answer holds.
  const isPartDone = (id: string) => (progress ? id in progress.answers : seenHere.includes(id))
  const hasPassed = (id: string) => Boolean(results[id]?.passed)
  const locked = progress?.locked ?? lockedLessons(lessons, blocks, results)
  const path = coursePath(course, { isPartDone, hasPassed, locked })
  const closed = assignment ? isClosed(assignment.status) : false
  const part = blocks[at]
  // Undefined at the end of the course, where there is no part.
  const lesson = path.find(({ id }) => id === part?.lesson)
  const next = blocks[at + 1]
  // Relies on the parts of a lesson standing next to each other in blocks. The last part of the
  // course counts too.
  const isLastOfLesson = Boolean(part && next?.lesson !== part.lesson)
  const result = part && results[part.lesson]
  const endsTest = isLastOfLesson && Boolean(lesson?.test) && !result?.passed && !closed
  // A lesson that waits for review, is passed or is out of tries is not sent again; one that was
  // sent back or failed can be.
  const endsScored =
    isLastOfLesson &&
    Boolean(lesson?.isScored) &&
    !closed &&
    !(result?.passed || result?.status === 'submitted' || result?.status === 'needs coaching')

  // Every change of part goes through here. Emptying pending matters: otherwise the save of the
  // part just left could run on the next one. With 5 parts, move(5) gives the end screen and
  // move(9) is held at 5.
  const move = (to: number) => {
    setError('')
    setCard(undefined)
    pending.current = undefined
    setAt(Math.min(blocks.length, Math.max(0, to)))
  }
  const openLesson = (id: string) => move(blocks.findIndex(block => block.lesson === id))

  /** One call at a time; what went wrong is said under the part. */
  const attempt = async (work: () => Promise<void>) => {
    setBusy(true)
    setError('')
    try {
      await work()
      return true
    } catch (failure) {
      // The failure becomes false instead of being thrown, which is how continueStep and timeUp
      // know to stay on the part.
      setError(errorString(failure))
      return false
    } finally {
      setBusy(false)
    }
  }

  const save = (block: CourseBlock, answer: PartAnswer) => {
    if (!assignment) {
      // The answer itself is dropped; a preview just remembers that the part was done.
      setSeenHere(now => [...now, block.id])
      return Promise.resolve(true)
    }
    return attempt(async () =>
      change({ progress: await rpc('training.answer', assignment.id, block.id, answer) }),
    )
  }

  /** Seen is all that these ask for; a video may have to be watched. */
  const passOn = (block: CourseBlock) => {
    const { watchPct = 0 } = block.data
    const seen = watched.current[block.id] ?? 0
    // With 80 asked and 63.4 seen, the part stays open and the message says 63%. A part that asks
    // for nothing has 0 here and passes.
    if (assignment && seen < watchPct) {
      setError(
        watchPct === 100
          ? 'Watch the video to the end first.'
          : `Watch at least ${watchPct}% of the video first (you're at ${Math.round(seen)}%).`,
      )
      return Promise.resolve(false)
    }
    // The share is sent just for parts that ask for one; spreading 0 adds no field.
    return save(block, { seen: true, ...(watchPct && { watched: Math.round(seen) }) })
  }

  const checkTest = (id: string, passMark: number) => {
    if (assignment)
      return attempt(async () => {
        // Takes the progress and course out of the reply and leaves the test result for the card.
        // The course from the reply replaces the outer one within this block.
        const { progress, course, ...result } = await rpc('training.checkpoint', assignment.id, id)
        change({ progress, course })
        // the next try has its own time
        setRanOut(now => now.filter(part => course.blocks.every(one => one.id !== part || one.lesson !== id)))
        setCard({ kind: 'test', lesson: id, result })
      })
    // A preview passes any test with full marks, and the flag lets the card tell it apart from a
    // real result.
    passHere(id)
    const result = { passed: true, score: 100, passMark, wrong: 0, mustKnowMissed: 0, reviewLessons: [] }
    return setCard({ kind: 'test', lesson: id, result: { ...result, preview: true } })
  }

  const sendLesson = (id: string) => {
    if (assignment)
      return attempt(async () => {
        change({ progress: await rpc('training.lesson.submit', assignment.id, id) })
        setCard({ kind: 'sent', lesson: id })
      })
    passHere(id)
    return setCard({ kind: 'sent', lesson: id })
  }

  // Fills a checkpoint as the server would, so that locks, badges and points follow the same path
  // in a preview.
  const passHere = (id: string) =>
    setResultsHere(now => ({
      ...now,
      [id]: { passed: true, score: 100, tries: 1, at: '', status: 'passed' },
    }))

  const leave = () => back('training.home')
  const isShut = (block?: CourseBlock) => Boolean(block && locked.includes(block.lesson))

  /** The one button that goes on, whatever stands on the screen. */
  const continueStep = async () => {
    // Stops a second press while a call is still running.
    if (busy) return
    if (card?.kind === 'test') {
      if (card.result.passed) return move(at + 1)
      // Exactly 0 tries left leads out of the course. An undefined count means there is no limit
      // to run into, and the lesson opens again from its first part.
      return card.result.triesLeft === 0 ? leave() : openLesson(card.lesson)
    }
    // Has to come before the next line, which would move into the shut lesson.
    if (card?.kind === 'sent' && isShut(next)) return leave()
    if (card || !part || !lesson) return move(at + 1)

    // Holds whether there is something to save; once the next line is past, it has been saved. A
    // failed save ends the step there, with the answer still on screen.
    const isSaved = pending.current && !closed
    if (isSaved && !(await pending.current?.())) return
    const isTeaching = familyOf(part) === 'teach'
    if (isTeaching && !isPartDone(part.id) && !closed && !(await passOn(part))) return
    if (endsTest) return checkTest(lesson.id, lesson.test?.passMark ?? 0)
    if (endsScored) return sendLesson(lesson.id)
    // Going through a lesson again while it waits for review shows the "sent" card instead of
    // walking into a shut lesson.
    if (isLastOfLesson && isShut(next) && result?.status === 'submitted')
      return setCard({ kind: 'sent', lesson: lesson.id })
    // isPartDone still answers from the render in which the button was pressed, so the part that
    // was just saved has to be added by hand.
    const isPartNowDone = (id: string) => isPartDone(id) || (id === part.id && (isTeaching || isSaved))
    // The card marks the step from one lesson to the next, so a course with one lesson, or the
    // last part of all, goes straight on.
    if (isLastOfLesson && next && path.length > 1 && lesson.parts.every(({ id }) => isPartNowDone(id)))
      return setCard({ kind: 'complete', lesson: lesson.id })
    move(at + 1)
  }

  const sendCourse = () =>
    assignment &&
    attempt(async () => {
      const progress = await rpc('training.submit', assignment.id)
      change({ progress })
      // All time limits start over after sending, for a course that has to be taken again.
      setRanOut([])
      const { status } = progress.assignment
      if (status === 'Passed')
        celebrate({
          title: 'Passed. Well done.',
          sub: progress.cert
            ? 'Your certificate is ready.'
            : "It's on your record, and your manager can see it.",
          page: 'training.courses',
        })
      else
        toast.success(
          status === 'Pending review'
            ? 'Sent. Your reviewer will score it.'
            : 'Not this time. Have a look at the answers.',
        )
    })

  const timeUp = async (block: CourseBlock) => {
    // a dropped line costs nobody what they had by then: it can still be saved
    if (assignment && (await pending.current?.()) === false)
      return toast.error("Time's up, and your answer isn't saved yet. Save it once you're back online.")
    // Reached when nothing was pending or the save worked; a preview skips the save. The mark
    // removes the countdown.
    setRanOut(now => [...now, block.id])
    toast(assignment ? "Time's up. What you had is saved." : "Time's up (preview).")
  }

  // These two set how far ahead may be opened. With parts 0 to 2 and 5 done, firstOpen is 3 and
  // lastDone 5, so places up to 6 may be opened unless their lesson is shut. With nothing done,
  // lastDone is -1 and place 0 is open.
  const firstOpen = firstPart(course, progress)
  const lastDone = blocks.findLastIndex(({ id }) => isPartDone(id))
  return {
    ...{ course, progress, assignment, results, path, closed, at, part, lesson, next, card, busy, error },
    ...{
      endsTest,
      endsScored,
      locked,
      pending,
      drafts,
      move,
      openLesson,
      save,
      continueStep,
      sendCourse,
      leave,
      timeUp,
    },
    points: coursePoints(course, { isPartDone, hasPassed }),
    isPartDone,
    isEnd: at >= blocks.length,
    hasRunOut: (id: string) => ranOut.includes(id),
    /** parts further on open once those before them are done */
    mayOpen: (to: number) => to <= Math.max(firstOpen, lastDone + 1) && !isShut(blocks[to]),
    /** an answer that isn't saved yet, or none any more */
    keepDraft(id: string, answer: PartAnswer | undefined) {
      // An undefined answer keeps its key, which is why the next line looks at the values.
      drafts.current[id] = answer
      setHasDrafts(Object.values(drafts.current).some(Boolean))
    },
    noteWatched(id: string, share: number) {
      // Keeps the maximum, so seeking back in a video takes nothing away.
      watched.current[id] = Math.max(watched.current[id] ?? 0, share)
    },
  }
}

/**
 * Finds the same part by id in the new course: one that moved from place 3 to 4 is followed there.
 * Someone on the end screen stays at the end, and a part that is gone leads to where they left
 * off.
 */
function placeAfter(part: CourseBlock | undefined, course: CourseView['course'], progress?: CourseProgress) {
  if (!part) return course.blocks.length
  const place = course.blocks.findIndex(({ id }) => id === part.id)
  return place < 0 ? firstPart(course, progress) : place
}

/** Where they left off; a shut lesson is met from the part before it. */
function firstPart({ blocks }: CourseView['course'], progress?: CourseProgress) {
  // A preview and a passed course begin at the start.
  if (!progress || progress.assignment.status === 'Passed') return 0
  // The first part without an answer; when all have one, findIndex gives -1 and this becomes 0.
  const open = Math.max(
    0,
    blocks.findIndex(({ id }) => !(id in progress.answers)),
  )
  const shut = blocks.findIndex(({ lesson }) => progress.locked.includes(lesson))
  // With parts 0 to 3 done and a shut lesson starting at 4, open is 4 and the result is 3. If the
  // shut lesson is the very first, there is no part before it and open is used.
  return shut > 0 && open >= shut ? shut - 1 : open
}
