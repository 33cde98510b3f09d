/*
 * Asks whether a new publication also reaches people who are part-way, and is open while the
 * builder's isChoosing is set. Both buttons end in publishAs, with true for a fix and false for a
 * new version. That clears isChoosing before the save begins, so the dialog closes at once;
 * closing it by hand runs cancelChoice and sends nothing.
 */
import { plural } from '../../../model/words'
import { Button } from '../../ui/button'
import { FormModal } from '../../ui/form/form-modal'
import type { CourseBuilder } from './use-course-builder'

/** Asked where people are part-way: whether they go on with what they began. */
export function PublishDialog({ builder }: { builder: CourseBuilder }) {
  const { isChoosing, cancelChoice, saved, busy, publishAs } = builder
  // Counted from the saved course, the same figure that made publish ask.
  const assigned = saved.stats?.assigned ?? 0
  return (
    <FormModal
      open={isChoosing}
      onClose={cancelChoice}
      wide
      title="Publish this version"
      desc={`${plural(assigned, 'person has', 'people have')} this course.`}
      footer={
        <>
          <Button variant="outline" disabled={busy} onClick={() => publishAs(true)}>
            It's a fix: give it to everyone
          </Button>
          <Button disabled={busy} onClick={() => publishAs(false)}>
            New version
          </Button>
        </>
      }
    >
      <p className="text-sm">
        <b className="font-semibold">New version.</b> People part-way finish the version they started, so
        nothing changes under them. New starters get this one.
      </p>
      <p className="text-sm">
        <b className="font-semibold">A fix.</b> A typo, a wrong answer key, a broken link: everyone part-way
        moves to this version now.
      </p>
    </FormModal>
  )
}
