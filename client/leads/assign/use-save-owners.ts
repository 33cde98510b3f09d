import { toast } from 'sonner'
import { errorString } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { useLeads } from '../data/leads-data'

/** How many leads each got, by id; those of nobody under "nobody". */
export type Given = Record<string, number>

/** Saves who works which leads, by lead, shown at once. Answers whether it worked. */
export function useSaveOwners() {
  const { me, byId, patch } = useLeads()
  const nameOf = (id: string) =>
    id === 'nobody' ? 'no owner' : (me.team.find(person => person.id === id)?.name ?? 'somebody')

  const told = (per: Given, note: string) => {
    const shares = Object.entries(per).map(([id, count]) => `${count} to ${nameOf(id)}`)
    return shares.length ? `Saved: ${shares.join(', ')}${note ? ', with your note.' : '.'}` : 'No changes.'
  }

  return async (owners: Record<string, string>, note: string, text = told) => {
    const before = Object.keys(owners).flatMap(id => byId(id) ?? [])
    for (const { id } of before) patch(id, { owner: owners[id] })
    try {
      const { per } = await rpc('legacy:apiAssign', owners, note)
      toast.success(text(per, note))
      return true
    } catch (error) {
      for (const { id, owner } of before) patch(id, { owner })
      toast.error(`Not saved: ${errorString(error)}`)
      return false
    }
  }
}
