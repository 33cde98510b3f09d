import type { JobEditor } from './use-job-editor'

/** What a job's one button does, by how the job stands on the service. */
export function primaryAct({ saved: { status }, isReady }: Pick<JobEditor, 'saved' | 'isReady'>) {
  if (status === 'open') return { act: 'pause', label: 'Pause', isQuiet: true, isHeldBack: false } as const
  return {
    act: 'publish',
    label: status === 'draft' ? 'Publish' : 'Open again',
    isQuiet: status === 'closed',
    isHeldBack: !isReady,
  } as const
}
