/*
 * Keeps a job's saved copy apart from the unsaved edits, and lays the edits over the copy to get
 * the job that the checklist judges. Each server action runs through one wrapper that holds the
 * busy flag and turns a failure into a toast. Changing the job's state, copying it or archiving it
 * sends pending edits first, and stops if that gives no job back.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { Job, JobContent } from '../../../model/hiring/job'
import { publishChecklist } from '../../../model/hiring/readiness'
import { useApp } from '../../core/app-context'
import { errorOrRetry } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { useLeaveGuard } from '../../ui/leave-guard'
import { useWindowKeys } from '../../ui/use-window-keys'
import { useGuide } from '../../ui/workplace/guide/use-guide'
import { saveOver } from '../kit/save-over'
import { stillUnsaved } from '../kit/still-unsaved'
import type { EditorTab } from './editor-tabs'
import { JOB_MISSIONS } from './missions'

export type JobEditor = ReturnType<typeof useJobEditor>
type StateAct = 'publish' | 'pause' | 'close' | 'duplicate'

const GUIDE_KEYS = { done: 'vkx.hj.guide.done', state: 'vkx.hj.guide.state' }

/**
 * The full Record makes a new content field fail to compile until it has a text here. Fields may
 * share one: salaryMin and salaryMax both read 'salary'.
 */
const JOB_PARTS: Record<keyof JobContent, string> = {
  ...{ title: 'title', roleId: 'role', fn: 'team', slug: 'link name', location: 'location' },
  ...{
    workType: 'kind of work',
    closesOn: 'closing date',
    managerId: 'hiring manager',
    reviewers: 'reviewers',
  },
  ...{ salaryMin: 'salary', salaryMax: 'salary', salaryShow: 'salary' },
  ...{ about: 'description', aboutDoc: 'description', form: 'form', steps: 'steps', review: 'scoring' },
  settings: 'settings',
}

/** A job with what was changed of it and isn't saved yet. */
export function useJobEditor(loaded: Job, firstTab: EditorTab) {
  const { go, back } = useApp()
  const [saved, setSaved] = useState(loaded)
  const [edits, setEdits] = useState<Partial<JobContent>>({})
  const [busy, setBusy] = useState(false)
  const [tab, openTab] = useState(firstTab)
  const guide = useGuide(JOB_MISSIONS, GUIDE_KEYS)
  // Counts keys, not differences: a field typed back to its saved value still has its key in
  // edits, so the job stays dirty.
  const isDirty = Object.keys(edits).length > 0
  const { canEdit } = saved
  const job: Job = { ...saved, ...edits }
  const checklist = publishChecklist(job)

  useLeaveGuard(isDirty)
  useWindowKeys(event => {
    // Shift or Caps Lock gives 'S', hence the lowercasing. The browser's own save dialog is held
    // back even when there is nothing to save.
    if (event.key.toLowerCase() !== 's' || !(event.ctrlKey || event.metaKey)) return
    event.preventDefault()
    if (isDirty && canEdit && !busy) void save()
  })

  const doing = async (work: () => Promise<unknown>) => {
    setBusy(true)
    try {
      await work()
    } catch (failure) {
      toast.error(errorOrRetry(failure))
    }
    setBusy(false)
  }

  /** What was typed while it saved stays, and is still to be saved. */
  const send = async () => {
    if (!isDirty) return saved
    const next = await saveOver<Job, JobContent>({
      ...{ saved, edits, parts: JOB_PARTS },
      read: () => rpc('hiring.job.get', saved.id),
      save: ({ id, rev, title }, edits) => rpc('hiring.job.save', { id, rev, title, ...edits }),
    })
    if (!next) return undefined
    setSaved(next)
    // Here edits is what this save sent and now is what the state holds when the answer comes.
    // Without the updater form, typing done during the call would be lost.
    setEdits(now => stillUnsaved(now, edits))
    return next
  }
  const save = () =>
    doing(async () => {
      const next = await send()
      if (next) toast.success(next.status === 'open' ? 'Saved. Applicants see it now.' : 'Saved')
    })

  const act = (name: StateAct) =>
    doing(async () => {
      // Keeps the status from before the action, which picks the toast and the tab: publishing a
      // draft opens 'links', while publishing a paused job says 'Open again' and stays on the tab.
      const before = await send()
      if (!before) return
      const next = await rpc(`hiring.job.${name}`, saved.id)
      if (name === 'duplicate') {
        toast.success('Copied as a new draft')
        return go('hiring.job', { id: next.id })
      }
      setSaved(next)
      if (name === 'publish') guide.tick('publish')
      toast.success(doneText(name, before.status))
      if (name === 'publish' && before.status === 'draft') openTab('links')
    })

  const archive = () =>
    doing(async () => {
      if (!(await send())) return
      await rpc('hiring.job.archive', saved.id, true)
      toast.success('Archived. Restore it from Archived in the jobs list.')
      leave()
    })

  const leave = () => back('hiring.jobs')
  return {
    job,
    saved,
    setSaved,
    /** a function gets the job as it is by then */
    change: (part: Partial<JobContent> | ((now: Job) => Partial<JobContent>)) =>
      setEdits(now => ({ ...now, ...(part instanceof Function ? part({ ...saved, ...now }) : part) })),
    /** the job is gone, and what was typed with it */
    leaveForGood() {
      setEdits({})
      // The cleared edits reach the leave guard only with the next render, so leaving waits for a
      // timer instead of running while the guard still sees a dirty job.
      setTimeout(leave)
    },
    isDirty,
    busy,
    canEdit,
    checklist,
    isReady: checklist.every(({ ok }) => ok),
    tab,
    openTab,
    guide,
    tick: guide.tick,
    save,
    act,
    archive,
    leave,
  }
}

function doneText(name: 'publish' | 'pause' | 'close', before: Job['status']) {
  if (name === 'pause') return "Paused. The page says it isn't taking applications."
  if (name === 'close') return 'Closed'
  return before === 'paused' ? 'Open again' : 'Published. Share a link to start.'
}
