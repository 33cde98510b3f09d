/*
 * Summarises the journey a joiner would get: its name, its counts of steps and courses, and the
 * course titles. `WhatTheyGet` draws the frame and the notes that apply either way, and hands over
 * to `Contents` when there is a journey. It reads no job data itself, so the caller decides which
 * journey counts and whether it is the default.
 */
import { Check } from 'lucide-react'
import type { JourneyOption } from '../../../../model/journeys/methods'
import { plural } from '../../../../model/words'
import { useApp } from '../../../core/app-context'
import { LinkButton } from '../../../ui/form/link-button'

interface WhatTheyGetProps {
  /**
   * Undefined covers a job without a choice or default, a chosen journey that is gone, and options
   * still loading; all three show "No onboarding plan".
   */
  journey: JourneyOption | undefined
  /** it comes from the company, not from the job */
  isDefault: boolean
}

/**
 * `isDefault` has an effect just when a journey is given. The caller sets it whenever the job has
 * no choice of its own, even if the company has no default.
 */
export function WhatTheyGet({ journey, isDefault }: WhatTheyGetProps) {
  return (
    <section
      aria-label="What the joiner gets"
      className="grid gap-4 rounded-lg border border-line bg-card p-4 md:p-5 xl:sticky xl:top-6"
    >
      {journey ? (
        <Contents journey={journey} isDefault={isDefault} />
      ) : (
        <h3 className="font-semibold text-base">No onboarding plan</h3>
      )}
      <div className="grid gap-2 border-line border-t pt-4 text-compact text-muted">
        <p>
          Their plan starts when their joining is approved, with the journey's courses in their My learning.
        </p>
        <p>Their “You're approved” email lists those courses, with their signed contract attached.</p>
      </div>
    </section>
  )
}

/**
 * Draft courses are listed and counted like published ones, and marked so that someone can see
 * what isn't out yet. With no courses the list is left out, and the count line still shows zero.
 */
function Contents({
  journey: { id, name, steps, courses },
  isDefault,
}: {
  journey: JourneyOption
  isDefault: boolean
}) {
  // The link to the journey appears where `training.journey` is allowed, so nobody is offered a
  // page they can't open.
  const { go, allows } = useApp()
  return (
    <>
      <div>
        <h3 className="font-semibold text-base">
          {name}
          {isDefault && ' (company default)'}
        </h3>
        <p className="num text-compact text-muted">
          {plural(steps, 'step')} · {plural(courses.length, 'course')}
        </p>
      </div>
      {courses.length > 0 && (
        <ul className="grid gap-2 text-sm">
          {courses.map(({ id, title, published }) => (
            <li key={id} className="flex items-start gap-2">
              <Check aria-hidden="true" className="mt-0.5 size-4 shrink-0 text-good" />
              <span className="min-w-0 grow">{title}</span>
              {!published && <span className="text-compact text-warn">draft</span>}
            </li>
          ))}
        </ul>
      )}
      {allows('training.journey') && (
        <p className="text-sm">
          <LinkButton onClick={() => go('training.journey', { id })}>Open journey</LinkButton>
        </p>
      )}
    </>
  )
}
