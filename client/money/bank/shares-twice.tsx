/*
 * Lists manual journals whose share capital is also posted from the company book, and offers to
 * undo each of them. The pairs come in ready through `twins`, and nothing here works out which
 * journals match. Whoever lacks the finance right sees the list without the buttons.
 */
import { toast } from 'sonner'
import type { ReviewInbox } from '../../../model/money/bank-review'
import { formatMoney } from '../../../model/money-text'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { useMoneyRights } from '../kit/money-section'

/** Somebody wrote a journal for shares that the company book brings in by itself. */
export function SharesTwice({ twins }: Pick<ReviewInbox, 'twins'>) {
  const { finance } = useMoneyRights()
  // Each undo runs under the id of its journal, so only the button of that row is disabled by it.
  const { busy, step } = useStep()
  // Stands below the hooks, because React needs the same hooks on each render, and `twins` may be
  // empty on one and filled on the next.
  if (!twins.length) return null
  return (
    <section className="mb-6">
      <h2 className="mb-3 font-semibold text-base">Shares counted twice?</h2>
      <ul className="divide-y divide-line overflow-clip rounded-lg border border-line bg-card">
        {twins.map(({ journal_id, no, amount_p, matches }) => (
          <li key={journal_id} className="flex flex-wrap items-center gap-3 px-4 py-3 text-sm">
            <span data-vexo-money="" className="min-w-0 grow basis-64">
              {no} credits share capital {formatMoney(amount_p)}
              <span className="block text-compact text-muted">
                The same as {matches}, which Company secretarial now posts. Undo the manual journal so the
                shares are counted once.
              </span>
            </span>
            {finance && (
              <Button
                variant="outline"
                size="sm"
                disabled={busy === journal_id}
                onClick={() =>
                  step(journal_id, async () => {
                    // Awaited before the toast, so a refused undo isn't reported as done.
                    await rpc(
                      'acc.journal.undo',
                      journal_id,
                      `Counted twice: Company secretarial posts ${matches}`,
                    )
                    toast.success(`${no} undone`)
                  })
                }
              >
                Undo {no}
              </Button>
            )}
          </li>
        ))}
      </ul>
    </section>
  )
}
