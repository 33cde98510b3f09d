/*
 * Loads a job's grade and keeps what is typed over it as a separate draft. Every change goes
 * through `send`, which puts the server's answer in place of the loaded grade, or tells the
 * failure and returns undefined for the callers to stop on.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { JobGrade } from '../../../model/grades/job-grade'
import { bandPosition } from '../../../model/grades/levels'
import { errorOrRetry } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { useIdempotentSubmit } from '../../ui/use-idempotent-submit'

export interface SalaryBand {
  min: number | null
  max: number | null
}

export type EditedJobGrade = NonNullable<ReturnType<typeof useJobGrade>>

/**
 * Looked for in the error text, so it has to match the server's wording for the reason field to
 * open after a refusal.
 */
const OUTSIDE = "outside the grade's band"

/** A job's grade with the offer as it is typed; nothing until it is there. */
export function useJobGrade(job: string, onBand: (band: SalaryBand) => void) {
  const { data: grade, setData } = useLoaded(() => rpc('grades.job.get', job), [job], { live: false })
  // A missing key means the saved value holds; a null offer is a typed value, an emptied field.
  const [typed, setTyped] = useState<{ offer?: number | null; reason?: string }>({})
  const [isRefused, setRefused] = useState(false)
  const { busy, run } = useIdempotentSubmit()
  // Must stay below the hooks above, which React needs to run in the same order on each render.
  if (!grade) return undefined

  const { offer = grade.offer, reason = grade.reason } = typed
  const { min = null, max = null } = grade.band ?? {}
  // An undecided position counts as inside, while a refusal by the server outweighs the local
  // comparison.
  const isOutside = isRefused || (bandPosition(offer, min, max) ?? 'in') !== 'in'

  const send = async (work: () => Promise<JobGrade>) => {
    try {
      const next = await run(work)
      setData(next)
      return next
    } catch (failure) {
      const text = errorOrRetry(failure)
      setRefused(text.includes(OUTSIDE))
      toast.error(text)
      return undefined
    }
  }
  return {
    grade,
    offer,
    reason,
    isOutside,
    busy,
    isChanged: offer !== grade.offer || (isOutside && reason !== grade.reason),
    type(part: { offer?: number | null; reason?: string }) {
      // A new amount has not been refused yet; a changed reason alone keeps its field open.
      if ('offer' in part) setRefused(false)
      setTyped(now => ({ ...now, ...part }))
    },
    // Sends the typed offer and reason along, and leaves the draft standing.
    async setLevel(from: string, to = from) {
      const next = await send(() => rpc('grades.job.set', job, { from, to, offer, reason }))
      if (next?.band) onBand(next.band)
    },
    async saveOffer() {
      if (isOutside && !reason.trim()) return toast.error('Say why the offer is outside the band.')
      const { from, to } = grade
      if (!(await send(() => rpc('grades.job.set', job, { from, to, offer, reason })))) return
      setTyped({})
      setRefused(false)
      toast.success('Offer saved')
    },
    review: () => send(() => rpc('grades.job.review', job, grade.rev)),
  }
}
