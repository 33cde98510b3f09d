import { toast } from 'sonner'
import { type ApproveResult, approvedText, type SortSuggestion } from '../../../model/money/sorting'
import { rpc } from '../../core/rpc'
import { useStep } from '../../ui/form/use-saving'

/** What somebody can do with a row. */
export interface RowSteps {
  /** the row that is being decided */
  busy: string
  onApprove: (() => Promise<boolean>) | undefined
  onReject: (() => Promise<boolean>) | undefined
}

/** Approves and rejects, one step at a time; the list that shows them reads again by itself. */
export function useApproving() {
  const { busy, step } = useStep()
  return {
    busy,
    approve: (name: string, items: SortSuggestion[]) =>
      step(name, async () => {
        const result = await approveIds(items.map(({ id }) => id))
        if (result.skipped.length) toast.warning(approvedText(result))
        else toast.success(result.approved === 1 ? 'Approved.' : approvedText(result))
        for (const warning of result.warnings.slice(0, 3)) toast.warning(warning, { duration: 15_000 })
      }),
    reject: ({ id }: SortSuggestion) =>
      step(id, async () => {
        await rpc('acc.suggestions.reject', id)
        toast.success("Won't be suggested again.")
      }),
  }
}

/** Others save in between. */
const AT_ONCE = 20

async function approveIds(ids: string[]) {
  const all: Required<ApproveResult> = { approved: 0, skipped: [], warnings: [] }
  for (let from = 0; from < ids.length; from += AT_ONCE) {
    const {
      approved,
      skipped,
      warnings = [],
    } = await rpc('acc.suggestions.approve', ids.slice(from, from + AT_ONCE))
    all.approved += approved
    all.skipped.push(...skipped)
    all.warnings.push(...warnings)
  }
  return all
}
