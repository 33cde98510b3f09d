import { toast } from 'sonner'
import { errorString } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { useLeads } from '../data/leads-data'

/** Saves who works which leads, by lead, shown at once. Answers whether it worked. */
export function useSaveOwners() {
  const { me, byId, patch } = useLeads()
  const nameOf = (id: string) =>
    id === 'nobody' ? 'no owner' : (me.team.find(person => person.id === id)?.name ?? 'somebody')

  /** `per` says how many leads each got; those of nobody stand under "nobody" */
  const told = (per: Record<string, number>, note: string) => {
    const shares = Object.entries(per).map(([id, count]) => `${count} to ${nameOf(id)}`)
    return shares.length ? `Saved: ${shares.join(', ')}${note ? ', with your note.' : '.'}` : 'No changes.'
  }

  return async (owners: Record<string, string>, note: string) => {
    const before = Object.keys(owners).flatMap(id => byId(id) ?? [])
    for (const { id } of before) patch(id, { owner: owners[id] })
    try {
      const { per } = await rpc('legacy:apiAssign', owners, note)
      toast.success(told(per, note))
      return true
    } catch (error) {
      for (const { id, owner } of before) patch(id, { owner })
      toast.error(`Not saved: ${errorString(error)}`)
      return false
    }
  }
}
