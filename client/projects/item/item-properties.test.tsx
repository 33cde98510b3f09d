/*
 * Checks that an item whose project isn't in the boot data is still shown as belonging to one, and
 * that its unknown milestone gets no row. The panel reads the list of issues from ProjectsContext,
 * hence the wrapper.
 */
import { render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { fakeScreen } from '../../core/testing'
import { ProjectsContext } from '../data/use-projects'
import { bootOf, item } from '../lib/testing'
import { ItemPropertyPanel } from './item-properties'

test("an item of a project that is closed to its reader doesn't look like one without", () => {
  fakeScreen()
  const hidden = item('1', { projectId: 'secret', milestoneId: 'first' })
  render(
    <ProjectsContext value={{ issues: [] } as never}>
      <ItemPropertyPanel boot={bootOf()} item={hidden as never} onChange={vi.fn()} />
    </ProjectsContext>,
  )
  expect(screen.getByText('Another project')).toBeTruthy()
  expect(screen.queryByText('Milestone')).toBeNull()
})
