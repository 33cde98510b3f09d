/*
 * Joins three sources into one row per seller: the period's figures, the commission report and the
 * onboarding board. The board is asked for only if the reader may see it, and rows appear before
 * it or the report has loaded. Sorting is a separate pure function, so a new order loads nothing.
 */
import type { JoinerBoardRow } from '../../../model/journeys/plan'
import type { CommissionReport } from '../../../model/leads/commission'
import type { LeadsFigures, PersonFigures } from '../../../model/leads/figures'
import { percentOf } from '../../../model/numbers'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'

export interface Seller extends PersonFigures {
  /** per cent of their calls that reached somebody, and of their new leads that paid */
  reach: number
  conversion: number
  /** taka; nothing where the reader may not see it */
  commission: number | undefined
  /** while they are still joining */
  plan: JoinerBoardRow | undefined
}

export type SellerOrder =
  'name' | 'calls' | 'reach' | 'demos' | 'won' | 'conversion' | 'selfFound' | 'commission'

/** Who sells or has something to sell, with what the period brought them. */
export function useSellers({ people }: LeadsFigures, report: CommissionReport | undefined): Seller[] {
  const { allows } = useApp()
  const seesJoiners = allows('training.board')
  const { data: board } = useLoaded(
    async () => (seesJoiners ? await rpc('onb.board') : undefined),
    [seesJoiners],
    { ...(seesJoiners && { seenAs: 'onb.board' }) },
  )
  const plans = board?.plans.filter(({ status }) => status === 'Active') ?? []
  // People without an id are dropped first. The last filter runs after the join, so an active plan
  // or a commission alone keeps someone in the list.
  return people
    .filter(({ id }) => id)
    .map(person => {
      const { id, calls, answered, cameIn, converted } = person
      // A seller the reader may see but who has no line in the report gets 0; one hidden from the
      // reader stays undefined.
      const isShown = report && (report.everyone || report.visible.includes(id))
      return {
        ...person,
        ...{ reach: percentOf(answered, calls), conversion: percentOf(converted, cameIn) },
        plan: plans.find(({ pid }) => pid === id),
        commission: isShown ? (report.people.find(one => one.id === id)?.total ?? 0) : undefined,
      }
    })
    .filter(({ calls, cameIn, paying, open, plan, commission }) =>
      Boolean(calls || cameIn || paying || open || plan || commission),
    )
}

export function sortSellers(sellers: Seller[], by: SellerOrder, up: boolean) {
  // A hidden commission counts as -1 and so ranks below an earned 0.
  const order = (one: Seller, other: Seller) =>
    by === 'name' ? one.name.localeCompare(other.name) : (one[by] ?? -1) - (other[by] ?? -1)
  // Sorts a copy; descending swaps the two arguments.
  return sellers.toSorted((one, other) => (up ? order(one, other) : order(other, one)))
}
