/*
 * Links a step to one of the courses in the builder's answer and warns when joiners can't open it.
 * The choice goes through withCourse, so it can change the step's kind too: a to-do becomes a
 * course.
 */
import { useApp } from '../../../core/app-context'
import { LinkButton } from '../../../ui/form/link-button'
import { NativeSelect } from '../../../ui/form/native-select'
import { TipField } from '../../../ui/form/tip-field'
import { withCourse } from './change-step'
import type { StepFieldsProps } from './step-fields-props'

export function CourseField({ step, builder, set }: StepFieldsProps) {
  const { go } = useApp()
  const { answer, canDesign } = builder
  // Undefined both for a step without a course and for one whose course is gone; `step.course`
  // tells the two apart below.
  const linked = answer.courses.find(({ id }) => id === step.course)
  // A published course gives false and an empty `course` gives an empty string, and neither shows
  // a line. For a course that's gone the select falls back to "No course", while the step keeps
  // the old id until another choice is made.
  const warning = linked
    ? linked.status !== 'Published' && "Draft: joiners can open it once it's published."
    : step.course && "The course this step used isn't in VexoKX any more. Pick one, or build one."
  return (
    <div data-tour="jb-step-course" className="grid gap-1.5">
      <TipField
        label="Linked course"
        tip="The joiner opens the course from this step, and the step ticks itself when they pass."
      >
        <NativeSelect
          disabled={!canDesign}
          value={linked?.id ?? ''}
          onChange={course => set(withCourse(step, course))}
        >
          <option value="">No course</option>
          {answer.courses.map(({ id, title, status }) => (
            <option key={id} value={id}>
              {title}
              {status !== 'Published' && ' · draft'}
            </option>
          ))}
        </NativeSelect>
      </TipField>
      {warning && <p className="text-compact text-warn">{warning}</p>}
      {canDesign && (
        <div className="flex gap-4 text-compact">
          {linked && (
            <LinkButton onClick={() => go('training.builder', { id: linked.id })}>Open course</LinkButton>
          )}
          <LinkButton onClick={() => go('training.builder', { id: 'new' })}>Build a new course</LinkButton>
        </div>
      )}
    </div>
  )
}
