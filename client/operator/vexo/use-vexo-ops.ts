import { useState } from 'react'
import { toast } from 'sonner'
import type { VexoPlatform } from '../../../model/operator/vexo'
import { type DateRange, rangeFromPreset } from '../../core/date-ranges'
import { errorString } from '../../core/error-texts'
import { RpcError, rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { useStep } from '../../ui/form/use-saving'
import { useLeaveGuard } from '../../ui/leave-guard'
import { opsErrorText } from '../formats'
import { pingText } from './ping-text'

/** Which use is shown; without a company, that of all. */
export interface OpsView {
  dates: DateRange
  company: string
}

/** What isn't saved yet; an emptied amount is none, and never 0. */
export type PlatformEdits = { [Name in keyof VexoPlatform]?: VexoPlatform[Name] | undefined }

export function useVexoOps() {
  const [view, setView] = useState<OpsView>({ dates: rangeFromPreset('month'), company: '' })
  const [edits, setEdits] = useState<PlatformEdits>({})
  const [tested, setTested] = useState('')
  const { busy, step } = useStep()
  const { data, setData, error, reload } = useLoaded(load, [view], { live: false, lasting: true })

  async function load() {
    const { from, to } = view.dates
    try {
      return { view, report: await rpc('vexo.ops', { from, to, company: view.company }) }
    } catch (failure) {
      // the last figures stay on the screen
      if (data) toast.error(errorString(failure))
      throw failure
    }
  }

  const stored = data?.report.platform
  const draft = stored && { ...stored, ...edits }
  const isChanged = Boolean(stored) && JSON.stringify(draft) !== JSON.stringify(stored)
  useLeaveGuard(isChanged)

  const save = () =>
    step('save', async () => {
      if (!isWhole(draft)) return
      try {
        const platform = await rpc('vexo.ops.save', draft)
        setData(was => was && { ...was, report: { ...was.report, platform } })
      } catch (failure) {
        // what somebody else saved shows now, with one's own changes on top of it
        if (failure instanceof RpcError && failure.code === 'stale') void reload()
        throw failure
      }
      setEdits({})
      toast.success('Saved.')
    })

  const test = () =>
    step('test', async () => {
      setTested('')
      setTested(await rpc('vexo.ops.ping').then(pingText, opsErrorText))
    })

  return {
    report: data?.report,
    error,
    reload,
    view,
    setView,
    /** of the figures on screen */
    shownView: data?.view ?? view,
    isLoading: data?.view !== view && !error,
    /** as the page shows it, with what isn't saved yet */
    draft,
    edit: (change: PlatformEdits) => setEdits(was => ({ ...was, ...change })),
    canSave: isChanged && isWhole(draft),
    busy,
    save,
    test,
    tested,
  }
}

export type VexoOpsState = ReturnType<typeof useVexoOps>

const isWhole = (draft?: PlatformEdits): draft is VexoPlatform =>
  draft !== undefined && Object.values(draft).every(value => value !== undefined)
