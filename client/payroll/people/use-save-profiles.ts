import { toast } from 'sonner'
import { rpc } from '../../core/rpc'
import { useStep } from '../../ui/form/use-saving'
import { keepProfiles, refresh, useSalary } from '../salary/salary-store'
import { dropEdits, type WorkingProfile } from './profile-edits'

/** Saves profiles that were changed by hand; a month that nobody has saved yet is filled in from them again. */
export function useSaveProfiles() {
  const { busy, step } = useStep()
  const { answer } = useSalary()
  const save = (profiles: WorkingProfile[], done = 'Profiles saved. New months start from them.') =>
    step('save', async () => {
      const { emps } = await rpc(
        'legacy:apiPayEmpSave',
        profiles.map(({ key: _key, ...draft }) => draft),
      )
      dropEdits(profiles)
      keepProfiles(emps)
      toast.success(done)
      if (!answer?.saved) await refresh()
    })
  return { busy: busy !== '', save }
}
