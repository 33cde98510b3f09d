import { useState } from 'react'
import { toast } from 'sonner'
import type { Role } from '../../../model/access'
import type { VexoCompanySettings, VexoLevelRule } from '../../../model/assistant/settings'
import { type DateRange, rangeFromPreset } from '../../core/date-ranges'
import { RpcError, rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { useVexo } from '../../core/vexo'
import { useStep } from '../../ui/form/use-saving'
import { useLeaveGuard } from '../../ui/leave-guard'
import { type CompanyEdits, editsLevel, isEdited, withEdits } from './company-edits'

/** Which usage is shown; without a level or a person, everybody's. */
export interface UsageView {
  dates: DateRange
  role: Role | ''
  person: string
}

const firstView = (): UsageView => ({ dates: rangeFromPreset('month'), role: '', person: '' })

export const isFirstView = ({ dates, role, person }: UsageView) =>
  dates.preset === 'month' && !role && !person

export function useVexoSettings() {
  const [view, setView] = useState(firstView)
  const { data, setData, error, reload } = useLoaded(
    async () => ({ view, answer: await rpc('vexo.settings', questionOf(view)) }),
    [view],
    // what isn't saved yet stands on it
    { lasting: true },
  )
  const [edits, setEdits] = useState<CompanyEdits>({})
  const { busy, step } = useStep()
  const vexo = useVexo()

  const stored = data?.answer.company
  const isChanged = Boolean(stored && isEdited(stored, edits))
  useLeaveGuard(isChanged)

  const keep = (company: VexoCompanySettings) =>
    setData(was => was && { ...was, answer: { ...was.answer, company } })

  const save = () =>
    step('save', async () => {
      if (!stored) return
      try {
        const company = await rpc('vexo.settings.save', withEdits(stored, edits))
        keep(company)
        // which model answers from now on is the service's to say
        if (company.engine !== stored.engine) void reload()
      } catch (failure) {
        // what somebody else saved shows now, with one's own changes on top of it
        if (failure instanceof RpcError && failure.code === 'stale') void reload()
        throw failure
      }
      setEdits({})
      // whoever raised their own allowance can go on at once
      vexo?.refreshBoot()
      toast.success('Vexo settings saved.')
    })

  const switchTo = (on: boolean) =>
    step('switch', async () => {
      const company = await rpc('vexo.settings.save', { on })
      keep(company)
      vexo?.refreshBoot()
      toast.success(
        company.on
          ? 'Vexo is on for everyone in the company, as each level allows.'
          : 'Vexo is off for the whole company. Nobody can use it until you switch it back on.',
      )
    })

  return {
    answer: data?.answer,
    /** as the page shows it, with what isn't saved yet */
    company: stored && withEdits(stored, edits),
    error,
    reload,
    view,
    setView,
    resetView: () => setView(firstView()),
    /** of the figures on screen */
    shownView: data?.view ?? view,
    isStale: data?.view !== view,
    isChanged,
    edit: (change: Omit<CompanyEdits, 'roles'>) => setEdits(was => ({ ...was, ...change })),
    editLevel: (level: Role, change: Partial<VexoLevelRule>) =>
      setEdits(was => editsLevel(was, level, change)),
    busy,
    save,
    switchTo,
  }
}

export type VexoSettingsState = ReturnType<typeof useVexoSettings>

const questionOf = ({ dates: { from, to }, role, person }: UsageView) => ({ from, to, role, person })
