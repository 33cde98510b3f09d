/*
 * Checks what the service is asked to add when a line is typed, by Enter or by the Add button. The
 * service and the projects context are fakes, while the box, its parsing and its defaults are
 * real. Every test ends by comparing the first argument of the first call sent.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react'
import { beforeEach, expect, test, vi } from 'vitest'
import type { ProjectsBoot } from '../../../model/projects/boot'
import { fakeScreen, fakeService } from '../../core/testing'
import { ProjectsContext } from '../data/use-projects'
import { bootOf, label, team } from '../lib/testing'
import { AddHereButton } from './add-here-button'
import type { ItemDefaults } from './item-defaults'
import { QuickAdd } from './quick-add'

beforeEach(() => fakeScreen())

/** What the service is asked to add once somebody typed a line. */
async function added(line: string, defaults: ItemDefaults, fields: Partial<ProjectsBoot>) {
  const { sent } = fakeService()
  // Just the three functions that adding needs; the cast to never lets this part stand in for the
  // whole context.
  const projects = { add: vi.fn(), replace: vi.fn(), remove: vi.fn() }
  render(
    <ProjectsContext value={projects as never}>
      <QuickAdd boot={bootOf(fields)} defaults={defaults} />
    </ProjectsContext>,
  )
  const box = screen.getByLabelText('Add an item')
  fireEvent.change(box, { target: { value: line } })
  fireEvent.keyDown(box, { key: 'Enter' })
  // Adding is asynchronous, so the call may come after the key press has returned.
  await waitFor(() => expect(sent).not.toEqual([]))
  return sent[0]?.args[0]
}

test("a label that several teams have is the item's team's", async () => {
  // Two labels share the name and ops comes first, so a search by name alone could pick the wrong
  // one. The default team web has to decide it.
  const labels = ['ops', 'web'].map(teamId => ({ ...label(`${teamId}-problem`, 'Problem'), teamId }))
  expect(await added('Broken link #problem', { teamId: 'web' }, { labels })).toEqual({
    teamId: 'web',
    title: 'Broken link',
    labelIds: ['web-problem'],
  })
})

test("a step of work in a closed team and project goes to the person's own team", async () => {
  // The person is limited in web, and no project called secret is in boot, so openDefaults drops
  // both. The parentId is kept, and ops is the team left to take the item.
  const teams = [team('ops'), team('web', { limited: true })]
  const lease = { teamId: 'web', projectId: 'secret', parentId: 'lease' }
  expect(await added('Ask the lawyer', lease, { teams })).toEqual({
    teamId: 'ops',
    parentId: 'lease',
    title: 'Ask the lawyer',
  })
})

test('Add adds also in Safari, where a pressed button gets no focus', async () => {
  const { sent } = fakeService()
  render(
    <ProjectsContext value={{ add: vi.fn(), replace: vi.fn(), remove: vi.fn() } as never}>
      <AddHereButton boot={bootOf({})} defaults={{ teamId: 'ops' }} />
    </ProjectsContext>,
  )
  fireEvent.click(screen.getByLabelText('Add here'))
  const box = screen.getByLabelText('Add an item')
  fireEvent.change(box, { target: { value: 'Needles' } })
  const button = screen.getByLabelText('Add')
  // This finds the wrapper with tabIndex -1 that AddHereButton puts around the box.
  const around = button.closest<HTMLElement>('[tabindex]')
  // Plays the press by hand, since fireEvent.click moves no focus. Focus that lands on the wrapper
  // stays within it and the box remains open; without a wrapper the box would just blur, close,
  // and take the button away before the click.
  act(() => (around ? around.focus() : box.blur()))
  fireEvent.click(button)
  await waitFor(() => expect(sent[0]?.args[0]).toEqual({ teamId: 'ops', title: 'Needles' }))
})
