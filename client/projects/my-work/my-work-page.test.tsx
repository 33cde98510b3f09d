/*
 * Draws the My work page against a fake service and checks what it says when things from other
 * modules arrive, fail to load or ask for an answer. Items come in through the projects context,
 * while the rest comes from the service. Caches are cleared before each test, as an answer kept
 * from an earlier one could otherwise be shown.
 */
import { act, render, screen, within } from '@testing-library/react'
import { beforeEach, expect, test, vi } from 'vitest'
import type { WorkItem } from '../../../model/projects/work'
import { announceChange } from '../../core/changed-areas'
import { LiveAreas } from '../../core/page-areas'
import { clearReadCache } from '../../core/read-cache'
import { sessionCacheSet } from '../../core/session-cache'
import { fakeScreen, fakeService } from '../../core/testing'
import { ProjectsContext } from '../data/use-projects'
import { bootOf, item } from '../lib/testing'
import { MyWorkPage } from './my-work-page'

vi.mock('../../core/app-context', () => ({ useApp: () => ({ go: vi.fn() }) }))

beforeEach(() => {
  fakeScreen()
  clearReadCache()
  sessionCacheSet('mywork', undefined)
})

test('what waits in another module comes and goes by itself', async () => {
  const leave = { key: 'leave', icon: '', tone: '', text: 'Rafi asks for leave', verb: 'Open', page: 'time' }
  let waiting = [leave]
  // The reply reads waiting at each call, so emptying that variable later changes the next answer.
  fakeService(() => ({ ok: true, data: { items: [], waiting } }))
  show()
  expect(await screen.findByText('Rafi asks for leave')).toBeTruthy()
  waiting = []
  // The page must read again for a change in 'time', although show() puts it under the area
  // 'projects'. The void keeps act from getting a return value, so it runs as a synchronous call.
  act(() => void announceChange(['time']))
  expect(await screen.findByText('All clear')).toBeTruthy()
})

test("nothing is called in time while the rest of somebody's work is unknown", async () => {
  const failure = { ok: false as const, code: 'error', error: 'Something went wrong.' }
  const service = fakeService(() => failure)
  // Due in 2100, so the item itself can't be late.
  show([item('plan', { assigneeId: 'me', due: '2100-01-01' })])
  expect(await screen.findByText("What else waits for you didn't load")).toBeTruthy()
  // Checked after the failure is on screen, as before that the text could be missing just because
  // nothing had loaded. queryByText gives null where getByText would throw.
  expect(screen.queryByText(/Nothing late/)).toBeNull()
  service.reply = () => ({ ok: true, data: { items: [], waiting: [] } })
  act(() => screen.getByRole('button', { name: 'Try again' }).click())
  expect(await screen.findByText(/Nothing late/)).toBeTruthy()
})

test('notices that ask for something stand apart, and nothing is all clear beside them', async () => {
  const notice = {
    id: 'n1',
    title: 'Fire drill',
    kind: 'safety',
    open: true,
    status: 'overdue',
    ackBy: '2020-01-01',
  }
  // The same notice comes a second time as a task, with the same source and id, and the page has
  // to show it once.
  const task = { ...{ source: 'notices', id: 'n1', title: 'Fire drill', due: '2020-01-01' }, params: {} }
  fakeService(({ fn }) => ({
    ok: true,
    data: fn === 'notices.mine' ? [notice] : { items: [task], waiting: [] },
  }))
  show()
  const section = within(await screen.findByRole('region', { name: 'Notices waiting on you' }))
  expect(section.getByText('A notice needs you')).toBeTruthy()
  expect(screen.getAllByText('Fire drill')).toHaveLength(1)
  expect(screen.queryByText('All clear')).toBeNull()
})

/**
 * Only boot and issues are filled in, and the cast hides that from the type check: a page that
 * read anything else from the context would find undefined.
 */
function show(issues: WorkItem[] = []) {
  const boot = bootOf()
  const projects = { boot: { ...boot, me: { ...boot.me, staff: false } }, issues }
  render(
    <LiveAreas value={['projects']}>
      <ProjectsContext value={projects as never}>
        <MyWorkPage />
      </ProjectsContext>
    </LiveAreas>,
  )
}
