/*
 * Keeps which suggestions are ticked and approves the ticked ones with one call each, in turn.
 * Approval first looks for ticked suggestions whose rule does not fit their frequency. If there
 * are some, the days overlay opens and is handed approvePackItems as its onSaid; if not,
 * approvePackItems runs at once with no answers. After the calls the store is reloaded, the ticks
 * are cleared and one toast sums up.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { fitsFrequency } from '../../../model/compliance/due-code'
import type { Suggestion } from '../../../model/compliance/suggestion'
import { addDays } from '../../../model/dates'
import { rpc } from '../../core/rpc'
import { complianceStore } from '../data/compliance-store'
import { useCompliance } from '../data/use-compliance'
import type { DueDays } from '../overlays/overlay'

/** Days in which something that is done once is to be done, where nothing says by when. */
const TIME_FOR_ONE_OFFS = 30

/** Ticks among the suggestions of industry packs, and their approval one after another. */
export function usePackApproval(suggestions: Suggestion[], today: string) {
  const { setOverlay } = useCompliance()
  const [ids, setIds] = useState<string[]>([])
  const [isAdding, setAdding] = useState(false)
  // An id that is not among the suggestions drops out here, and the order is that of ticking.
  const ticked = ids.flatMap(id => suggestions.find(one => one.id === id) ?? [])

  function approve() {
    const undated = ticked.filter(({ repeats, due_rule }) => !isDated(repeats, due_rule))
    if (!undated.length) return approvePackItems({})
    const others = ticked.length - undated.length
    setOverlay({ kind: 'days', suggestions: undated, others, onSaid: approvePackItems })
  }

  async function approvePackItems(days: DueDays) {
    setAdding(true)
    let added = 0
    for (const { id, deadline, repeats: usual, due_rule } of ticked) {
      const { repeats, rule } = days[id] ?? { repeats: usual, rule: due_rule }
      // What still has no fitting rule is passed over and counts as left: with 5 ticked and 3
      // added, the toast says that 2 need a closer look.
      if (!isDated(repeats, rule)) continue
      const isOnce = repeats === 'Once'
      // A deadline of today or later stands; a past one gives way to the day 30 days from now.
      const soon = deadline >= today ? deadline : addDays(today, TIME_FOR_ONE_OFFS)
      // For something done once the rule is itself the due day, so it moves into due and the rule
      // is sent empty.
      const approval = { owner: '', due: (isOnce && rule) || soon, repeats, rule: isOnce ? '' : rule }
      // A failed call is swallowed so that the rest still get their turn; it only leaves the count
      // of added lower.
      await rpc('legacy:apiKxSuggApprove', id, approval).then(
        () => added++,
        () => undefined,
      )
    }
    await complianceStore.reload()
    setIds([])
    setAdding(false)
    const left = ticked.length - added
    const closer = left ? `. ${left} need a closer look: open them to set the date.` : '.'
    const text = `${added} added to your calendar${closer}`
    if (added) toast.success(`${text} Assign owners from Tasks.`)
    else toast.warning(text)
  }

  return {
    count: suggestions.length,
    ticked,
    isAdding,
    isTicked: (id: string) => ids.includes(id),
    tick: (id: string) => setIds(ids.includes(id) ? ids.filter(one => one !== id) : [...ids, id]),
    tickAll: () => setIds(ticked.length === suggestions.length ? [] : suggestions.map(({ id }) => id)),
    approve,
  }
}

const isDated = (repeats: Suggestion['repeats'], rule: string) =>
  repeats === 'Once' || fitsFrequency(repeats, rule)

export type PackApproval = ReturnType<typeof usePackApproval>
