import { useEffect, useEffectEvent, useState } from 'react'
import { personalStorage } from '../../core/personal-storage'
import { useLeads } from '../data/leads-data'
import { newLeadIds } from '../data/new-leads'

const OWN = 'leads.seen.own'
const UNOWNED = 'leads.seen.unowned'

/** Leads that came since somebody last looked on this device, until they dismiss them. */
export function useNews() {
  const { boot, me, leads, byId } = useLeads()
  const [ids, setIds] = useState<string[]>([])
  const idsOf = (owner: string) =>
    leads.flatMap(lead => (!lead.closed && lead.owner === owner ? lead.id : []))
  const unowned = me.admin || me.assigner ? idsOf('') : []

  const look = useEffectEvent(() => {
    const news = [...newsAmong(OWN, idsOf(me.id)), ...newsAmong(UNOWNED, unowned)]
    if (!news.length) return
    newLeadIds.add(news)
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

/** Whoever adds a lead themselves needn't be told that it came. */
export const markSeen = (id: string) => {
  for (const key of [OWN, UNOWNED])
    personalStorage.set(key, [...(personalStorage.get<string[]>(key) ?? []), id])
}

/** At the first look nothing is new. */
function newsAmong(key: string, ids: string[]) {
  const seen = personalStorage.get<string[]>(key)
  personalStorage.set(key, ids)
  const known = new Set(seen ?? ids)
  return ids.filter(id => !known.has(id))
}
