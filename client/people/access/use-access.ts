import { toast } from 'sonner'
import type { AccessPerson } from '../../../model/people/access-page'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { useStep } from '../../ui/form/use-saving'

/** Who may do what in the company: its people, roles and departments. */
export type AccessBoard = Awaited<ReturnType<typeof readBoard>>

/** Changes something for one person and says what was done, once the page shows it; answers whether it was. */
export type SaveForPerson = (
  person: AccessPerson,
  done: string,
  change: () => Promise<unknown>,
) => Promise<boolean>

export function useAccess() {
  const { data: board, error, reload } = useLoaded(readBoard)
  const { busy, step } = useStep()
  const save: SaveForPerson = ({ id }, done, change) =>
    step(id, async () => {
      await change()
      await reload()
      toast.success(done)
    })
  return { board, error, reload, busyPerson: busy, save }
}

async function readBoard() {
  const [people, roles, departments, asked] = await Promise.all([
    rpc('people.access'),
    rpc('people.profiles'),
    rpc('people.depts'),
    rpc('compliance.access'),
  ])
  return { people, roles, departments, asked }
}
