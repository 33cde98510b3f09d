import { useSyncExternalStore } from 'react'
import { toast } from 'sonner'
import type { PayProfileDraft } from '../../../model/payroll/pay-profile'
import { asSent, type Sent } from '../../../model/payroll/short-names'
import { listeners } from '../../core/listeners'
import { rpc, withIdem } from '../../core/rpc'
import { uuid } from '../../core/uuid'
import { useStep } from '../../ui/form/use-saving'
import { isUnsettledSave } from '../../ui/use-idempotent-submit'
import { refresh, useSalaryPage } from '../salary/salary-store'
import { readProfiles, showProfiles } from './pay-profiles'
import { dropEdits, typedEdit, type WorkingProfile } from './profile-edits'

/** The list and the sheet over it save the same people: one at a time, or somebody new is there twice. */
let isSaving = false
const changes = listeners()

function setSaving(saving: boolean) {
  isSaving = saving
  changes.tell()
}

/** A save of which nobody knows whether it went through: it goes again as it was, under its key. */
let unsettled: { key: string; edits: WorkingProfile[]; drafts: Sent<PayProfileDraft>[] } | undefined

/** Saves profiles that were changed by hand; a month that nobody has saved yet is filled in from them again. */
export function useSaveProfiles() {
  const { step } = useStep()
  const busy = useSyncExternalStore(changes.add, () => isSaving)
  const { answer } = useSalaryPage()
  async function save(profiles: WorkingProfile[], done = 'Profiles saved. New months start from them.') {
    if (isSaving) return false
    setSaving(true)
    const isSaved = await step(
      'save',
      async () => {
        await send(profiles)
        await readProfiles()
        dropEdits(profiles)
        toast.success(done)
        if (!answer?.saved) await refresh()
      },
      'Not saved',
    )
    setSaving(false)
    // where somebody else was first, it shows what they did
    if (!isSaved && !unsettled) showProfiles()
    return isSaved
  }
  return { busy, save }
}

async function send(profiles: WorkingProfile[]) {
  const edits = profiles.map(typedEdit)
  const isSameAgain =
    unsettled &&
    unsettled.edits.length === edits.length &&
    edits.every(edit => unsettled?.edits.includes(edit))
  const attempt = (isSameAgain && unsettled) || {
    key: uuid(),
    edits,
    drafts: profiles.map(({ key: _key, from: _from, ...draft }) => asSent(draft)),
  }
  try {
    const answer = await withIdem(attempt.key, () => rpc('legacy:apiPayEmpSave', attempt.drafts, true))
    unsettled = undefined
    return answer
  } catch (error) {
    unsettled = isUnsettledSave(error) ? attempt : undefined
    throw error
  }
}
