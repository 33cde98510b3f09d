/*
 * Gathers the open leads that newsAmong reports as new: the user's own and, for admins and
 * assigners, those without an owner. A change of boot.ver starts another look, which adds to the
 * ids already held. Ids become leads again at each render, so one that was closed or changed hands
 * drops out.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { useLeads } from '../data/leads-data'
import { newLeadIds, newsAmong, SEEN } from '../data/new-leads'

/** Leads that came since somebody last looked on this device, until they dismiss them. */
export function useNews() {
  const { boot, me, leads, byId } = useLeads()
  const [ids, setIds] = useState<string[]>([])
  const idsOf = (owner: string) =>
    leads.flatMap(lead => (!lead.closed && lead.owner === owner ? lead.id : []))
  const unowned = me.admin || me.assigner ? idsOf('') : []

  const look = useEffectEvent(() => {
    const news = [...newsAmong(SEEN.own, idsOf(me.id)), ...newsAmong(SEEN.unowned, unowned)]
    if (!news.length) return
    newLeadIds.add(news)
    // New ids go in front, and the Set keeps one that is already known from showing twice.
    setIds(known => [...new Set([...news, ...known])])
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: it changes with what the service tells
  useEffect(() => look(), [boot.ver])

  const still = (owner: string) =>
    ids.flatMap(id => {
      const lead = byId(id)
      return lead && !lead.closed && lead.owner === owner ? lead : []
    })
  return {
    own: still(me.id),
    toAssign: unowned.length ? still('') : [],
    unowned: unowned.length,
    dismiss: () => setIds([]),
  }
}

export type News = ReturnType<typeof useNews>
