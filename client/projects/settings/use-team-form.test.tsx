/*
 * Tests useTeamForm through a rendered hook, with a fake service that records what is sent and a
 * context whose reload does nothing. One test checks which fields a save sends, the other how a
 * new team gets its code.
 */
import { act, renderHook, waitFor } from '@testing-library/react'
import type { ReactNode } from 'react'
import { expect, test, vi } from 'vitest'
import type { WorkTeam } from '../../../model/projects/work'
import { fakeService } from '../../core/testing'
import { ProjectsContext } from '../data/use-projects'
import { bootOf, team } from '../lib/testing'
import { useTeamForm } from './use-team-form'

const formOf = (team?: WorkTeam) => {
  // The user is made an owner, so the form may also choose people.
  const { me, ...boot } = bootOf()
  const wrapper = ({ children }: { children: ReactNode }) => (
    <ProjectsContext value={{ reload: vi.fn() } as never}>{children}</ProjectsContext>
  )
  return renderHook(() => useTeamForm({ ...boot, me: { ...me, owner: true } }, team, vi.fn()), { wrapper })
    .result
}

// The team has somebody in extra, but only the color is changed, so extra must be missing from the
// call.
test('a team is saved without what its form only showed: another owner may have taken somebody out', async () => {
  const { sent } = fakeService()
  const result = formOf(team('ops', { extra: ['tanvir'], canManage: true }))
  act(() => result.current.change({ color: 'red' }))
  act(() => result.current.save())
  await waitFor(() => expect(sent[0]?.args).toEqual([{ id: 'ops', color: 'red' }]))
})

test("a new team's code comes from its name, and is one that no other team has", () => {
  const result = formOf()
  const codeOf = (name: string) => {
    act(() => result.current.rename(name))
    return result.current.values.key
  }
  // A name with no Latin letters gives an empty code.
  expect(['Finance', 'Ops at night', 'কাটিং'].map(codeOf)).toEqual(['FIN', 'OPS2', ''])
})
