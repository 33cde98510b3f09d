import type { ComplianceGuide } from '../../../model/compliance/guide'
import type { ComplianceTask } from '../../../model/compliance/task'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'

export type OpenedTask = ReturnType<typeof useTaskDetail>

/** What only an open task needs: how it is done, what happened, and what people said. */
export function useTaskDetail({ id, rid }: ComplianceTask) {
  const detail = useLoaded(() => rpc('legacy:apiKxDetail', id), [id])
  const guide = useLoaded<ComplianceGuide | undefined>(
    async () => (rid ? rpc('legacy:apiKxGuide', rid) : undefined),
    [rid],
    { seenAs: `kx.guide.${rid}` },
  )
  return {
    ...detail,
    guide: guide.data,
    guideError: guide.error,
    reloadGuide: guide.reload,
    /** still on its way */
    awaitsGuide: Boolean(rid) && !guide.data,
  }
}
