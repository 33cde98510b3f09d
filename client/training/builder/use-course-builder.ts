/*
 * Holds a course while it is edited: saved is what the server last returned, course is the working
 * copy, and the two differ while something is unsaved. Edits go through functional setCourse
 * updates, so several in a row build on each other. Saving and publishing both run through send,
 * which brings the two copies together again without dropping edits made meanwhile. Removals keep
 * what they took out and offer an undo that puts it into the course as it is by then.
 */
import { useEffect, useRef, useState } from 'react'
import { toast } from 'sonner'
import {
  BLOCK_KINDS,
  type BlockData,
  type BlockType,
  blockType,
  type CourseBlock,
  newBlock,
  randomId,
} from '../../../model/training/blocks'
import type { CertificateRules, Course, CourseLesson, CourseRules } from '../../../model/training/course'
import { blocksOf } from '../../../model/training/lessons'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useSaving } from '../../ui/form/use-saving'
import { useLeaveGuard } from '../../ui/leave-guard'
import { useWindowKeys } from '../../ui/use-window-keys'
import { insertBlock } from './move-blocks'
import { type Change, withChange } from './with-change'

export type CourseBuilder = ReturnType<typeof useCourseBuilder>

/** A course with what was changed of it and isn't saved yet. */
export function useCourseBuilder(loaded: Course) {
  const { go, back } = useApp()
  const [saved, setSaved] = useState(loaded)
  const [course, setCourse] = useState(loaded)
  const [chosenLesson, selectLesson] = useState('')
  const [openBlock, setOpenBlock] = useState('')
  const [showsCertificate, setShowsCertificate] = useState(false)
  const [isPreview, setPreview] = useState(false)
  const [isChoosing, setChoosing] = useState(false)
  const { busy, error, save: saving } = useSaving()
  // Compared by identity, which is why edits must make a new object and why a save without later
  // edits sets both to the same one.
  const isDirty = course !== saved
  const openLesson = (id: string) => {
    selectLesson(id)
    setShowsCertificate(false)
  }
  // Falls back to the first lesson when none was chosen or the chosen one is gone. The cast holds
  // only while the course has a lesson.
  const lesson = (course.lessons.find(({ id }) => id === chosenLesson) ?? course.lessons[0]) as CourseLesson

  useLeaveGuard(isDirty)
  // a new one is opened by its own address only once nothing is left that was typed while it saved
  const isNew = useRef(!saved.id)
  useEffect(() => {
    if (!isNew.current || !saved.id || isDirty) return
    isNew.current = false
    go('training.builder', { id: saved.id }, { replace: true })
  }, [saved.id, isDirty, go])
  useWindowKeys(event => {
    if (event.key.toLowerCase() !== 's' || !(event.ctrlKey || event.metaKey)) return
    // Comes before the check for changes, so the browser's own save dialog stays away even when
    // there is nothing to save.
    event.preventDefault()
    if (isDirty && !busy) void save()
  })

  const send = (publish: boolean, fix = false) => {
    setChoosing(false)
    return saving(
      () => rpc('training.course.save', contentOf(course), blocksInOrder(course), publish, false, fix),
      ({ course: next }) => {
        // The course in this closure is the one that was sent. If it is still current, next
        // replaces it and nothing is dirty; otherwise the newer edits stay and take over just the
        // standing, such as a first id or a new version.
        setSaved(next)
        // what was typed while it saved stays, and is still to be saved
        setCourse(now => (now === course ? next : { ...now, ...standingOf(next) }))
        toast.success(doneText(publish, fix))
      },
    )
  }
  const save = () => send(false)

  const change = (part: Change<Course>) => setCourse(now => withChange(now, part))
  const setBlocks = (next: (blocks: CourseBlock[]) => CourseBlock[]) =>
    setCourse(now => ({ ...now, blocks: next(now.blocks) }))
  const leave = () => back('training.courses')

  return {
    ...{ course, saved, lesson, isDirty, busy, error, save, leave, change, setBlocks },
    ...{ selectLesson: openLesson, showsCertificate },
    openCertificate: () => setShowsCertificate(true),
    ...{ openBlock, setOpenBlock, isPreview, setPreview, isChoosing },
    cancelChoice: () => setChoosing(false),
    /** who is part-way is asked about first */
    publish: () =>
      saved.status === 'Published' && saved.stats?.assigned ? setChoosing(true) : void send(true),
    publishAs: (fix: boolean) => void send(true, fix),
    changeRules: (part: Change<CourseRules>) =>
      setCourse(now => ({ ...now, rules: withChange(now.rules, part) })),
    changeCertificate: (part: Change<CertificateRules>) =>
      setCourse(now => {
        // A certificate part without any key is dropped from the rules instead of being kept as an
        // empty object.
        const cert = withChange(now.rules.cert ?? {}, part)
        return { ...now, rules: withChange(now.rules, { cert: Object.keys(cert).length ? cert : undefined }) }
      }),
    changeLesson: (id: string, part: Change<CourseLesson>) =>
      setCourse(now => ({
        ...now,
        lessons: now.lessons.map(one => (one.id === id ? withChange(one, part) : one)),
      })),
    changeBlock: (id: string, part: Change<BlockData>) =>
      setBlocks(blocks =>
        blocks.map(one => (one.id === id ? { ...one, data: withChange(one.data, part) } : one)),
      ),
    addBlock(type: BlockType, to = lesson.id, before = '') {
      // Made outside the state update, since its id is needed below to open it.
      const block = newBlock(type, to)
      setBlocks(blocks => insertBlock(blocks, block, before))
      openLesson(to)
      setOpenBlock(block.id)
      setPreview(false)
    },
    copyBlock(block: CourseBlock) {
      // A deep clone, so that the copy and the original share no nested data; the new id keeps the
      // two apart in lookups.
      const copy = { ...structuredClone(block), id: randomId('b') }
      setBlocks(blocks => blocks.toSpliced(blocks.indexOf(block) + 1, 0, copy))
      setOpenBlock(copy.id)
    },
    removeBlock(block: CourseBlock) {
      const own = blocksOf(course.blocks, block.lesson)
      // Remembered before the removal, as the neighbour tells undo where to insert. For the last
      // block of a lesson it is undefined, and insertBlock appends. The same happens if the
      // neighbour has been removed or moved to another lesson by then.
      const next = own[own.indexOf(block) + 1]?.id
      setBlocks(blocks => blocks.filter(({ id }) => id !== block.id))
      offerUndo(`${BLOCK_KINDS[blockType(block.type)].label} removed`, () =>
        setBlocks(blocks => insertBlock(blocks, block, next)),
      )
    },
    addLesson() {
      const id = randomId('l')
      setCourse(now => ({
        ...now,
        lessons: [...now.lessons, { id, t: `Lesson ${now.lessons.length + 1}` }],
      }))
      openLesson(id)
    },
    removeLesson(lesson: CourseLesson) {
      const { id, t } = lesson
      // The undo inserts at this index, and toSpliced uses the end if the list has become shorter.
      // The lesson's blocks are simply appended: what counts is their order among themselves, and
      // blocksInOrder groups them by lesson when saving.
      const at = course.lessons.indexOf(lesson)
      const own = blocksOf(course.blocks, id)
      setCourse(now => ({
        ...now,
        lessons: now.lessons.filter(one => one.id !== id),
        blocks: now.blocks.filter(block => block.lesson !== id),
      }))
      offerUndo(`“${t || 'Lesson'}” removed`, () => {
        setCourse(now => ({
          ...now,
          lessons: now.lessons.toSpliced(at, 0, lesson),
          blocks: [...now.blocks, ...own],
        }))
        openLesson(id)
      })
    },
    async remove() {
      await rpc('training.course.delete', course.id)
      // Drops unsaved edits, so the leave guard has nothing left to hold on to. If the delete call
      // rejects, this isn't reached and the edits stay.
      setCourse(saved)
    },
  }
}

/** It puts back what went, and leaves what was written since. */
const offerUndo = (done: string, undo: () => void) =>
  toast(done, { action: { label: 'Undo', onClick: undo } })

/**
 * Sorts by lesson first, then by place within it: c of l2 before a of l1 is sent as a, c. A block
 * whose lesson isn't in the list is left out.
 */
const blocksInOrder = ({ lessons, blocks }: Course) => lessons.flatMap(({ id }) => blocksOf(blocks, id))

/**
 * Names the fields that are sent, so a new field of the course has to be added here or it won't be
 * saved. Blocks travel as their own argument, and status, version and stats aren't sent at all.
 */
const contentOf = ({ blocks: _blocks, ...course }: Course) => {
  const { id, kind, title, titleBn, summary, track, jobId, jobTitle, passMark, rules, lessons, updatedAt } =
    course
  return withChange({ id, kind, title, summary, track, passMark, rules, lessons, updatedAt }, {
    titleBn,
    jobId,
    jobTitle,
  } as object)
}

/**
 * What a save may change on a course that has been edited since. A missing unpublished becomes
 * false so that it overwrites an earlier true, whereas missing stats are left out and the known
 * ones stay.
 */
const standingOf = ({ id, status, version, unpublished = false, updatedAt, updatedBy, stats }: Course) => ({
  ...{ id, status, version, unpublished, updatedAt, updatedBy },
  ...(stats && { stats }),
})

function doneText(publish: boolean, fix: boolean) {
  if (!publish) return 'Saved as a draft'
  return fix
    ? 'Published as a fix. Everyone part-way now has it.'
    : 'Published. New starters get this version; people part-way keep theirs.'
}
