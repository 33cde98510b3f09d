import { act, render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { announceChange } from '../../core/changed-areas'
import { LiveAreas } from '../../core/page-areas'
import { fakeScreen, fakeService } from '../../core/testing'
import { ProjectsContext } from '../data/use-projects'
import { bootOf } from '../lib/testing'
import { MyWorkPage } from './my-work-page'

vi.mock('../../core/app-context', () => ({ useApp: () => ({ go: vi.fn() }) }))

test('what waits in another module comes and goes by itself', async () => {
  const leave = { key: 'leave', icon: '', tone: '', text: 'Rafi asks for leave', verb: 'Open', page: 'time' }
  fakeScreen()
  let waiting = [leave]
  fakeService(() => ({ ok: true, data: { items: [], waiting } }))
  const boot = bootOf()
  const projects = { boot: { ...boot, me: { ...boot.me, staff: false } }, issues: [] }
  render(
    <LiveAreas value={['projects']}>
      <ProjectsContext value={projects as never}>
        <MyWorkPage />
      </ProjectsContext>
    </LiveAreas>,
  )
  expect(await screen.findByText('Rafi asks for leave')).toBeTruthy()
  waiting = []
  act(() => void announceChange(['time']))
  expect(await screen.findByText('All clear')).toBeTruthy()
})
