import { useState } from 'react'
import { toast } from 'sonner'
import type { CareersSettings } from '../../../model/hiring/careers'
import { errorOrRetry } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'

/** The careers page's settings, with what was changed of them and isn't saved yet. */
export function useCareers() {
  // somebody is at work here: nothing is read again under their hands
  const loaded = useLoaded(() => rpc('hiring.careers.get'), [], { live: false })
  const jobs = useLoaded(() => rpc('hiring.jobs'), [])
  const [answer, setAnswer] = useState<typeof loaded.data>()
  const [edits, setEdits] = useState<Partial<CareersSettings>>({})
  const [busy, setBusy] = useState(false)

  const saved = answer ?? loaded.data
  const site = saved && { ...saved, ...edits }
  const isDirty = Boolean(
    saved && Object.entries(edits).some(([name, value]) => saved[name as keyof CareersSettings] !== value),
  )

  const send = async (settings: CareersSettings, done: string) => {
    const { slug, intro, accent, published, retentionMonths, recordingMonths } = settings
    setBusy(true)
    try {
      const next = await rpc('hiring.careers.save', {
        ...{ slug, intro, accent, published, retentionMonths },
        ...(recordingMonths && { recordingMonths }),
      })
      setAnswer(next)
      toast.success(done)
      return true
    } catch (failure) {
      toast.error(errorOrRetry(failure))
      return false
    } finally {
      setBusy(false)
    }
  }
  return {
    saved,
    site,
    isDirty,
    busy,
    error: loaded.error,
    openJobs: (jobs.data ?? []).filter(({ status }) => status === 'open'),
    reload() {
      void loaded.reload()
      void jobs.reload()
    },
    change: (part: Partial<CareersSettings>) => setEdits(now => ({ ...now, ...part })),
    async save() {
      // what is typed while it saves stays, and is still to be saved
      if (site && (await send(site, 'Saved')))
        setEdits(now =>
          Object.fromEntries(
            Object.entries(now).filter(([name, value]) => value !== edits[name as keyof CareersSettings]),
          ),
        )
    },
    /** at once, and without what is still being written */
    publish: (published: boolean) =>
      saved && send({ ...saved, published }, published ? 'Your careers page is live' : 'Careers page hidden'),
  }
}
