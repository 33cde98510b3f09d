import { act, renderHook, waitFor } from '@testing-library/react'
import type { ReactNode } from 'react'
import { expect, test, vi } from 'vitest'
import { fakeService } from '../../core/testing'
import { ProjectsContext } from '../data/use-projects'
import { bootOf, team } from '../lib/testing'
import { useTeamForm } from './use-team-form'

test('a team is saved without what its form only showed: another owner may have taken somebody out', async () => {
  const { sent } = fakeService()
  const boot = bootOf()
  const ops = team('ops', { extra: ['tanvir'], canManage: true })
  const wrapper = ({ children }: { children: ReactNode }) => (
    <ProjectsContext value={{ reload: vi.fn() } as never}>{children}</ProjectsContext>
  )
  const { result } = renderHook(
    () => useTeamForm({ ...boot, me: { ...boot.me, owner: true } }, ops, vi.fn()),
    { wrapper },
  )
  act(() => result.current.change({ color: 'red' }))
  act(() => result.current.save())
  await waitFor(() => expect(sent[0]?.args).toEqual([{ id: 'ops', color: 'red' }]))
})
