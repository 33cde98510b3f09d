/*
 * Renders the tasks page with 3000 tasks and checks that the count covers them all while only a
 * small part reaches the document.
 */
import { render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import type { ComplianceBoot } from '../../../model/compliance/boot'
import type { ComplianceTask } from '../../../model/compliance/task'
import { fakeScreen } from '../../core/testing'
import { ComplianceContext } from '../data/use-compliance'
import { TasksPage } from './tasks-page'

test('of ten years of tasks only the first are drawn, and all are counted', () => {
  fakeScreen()
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      /**
       * The stub never reports anything as visible, so a list that grows on scrolling stays at its
       * first portion.
       */
      observe() {}
      disconnect() {}
    },
  )
  // Due on 2026-11-15 with today at 2026-12-01, so each copy is past its date.
  const late: ComplianceTask = {
    id: '',
    rid: '',
    t: 'VAT return',
    cat: 'VAT',
    owner: '',
    due: '2026-11-15',
    st: 'To do',
    doneOn: '',
    doneBy: '',
    createdBy: '',
    backlog: false,
    per: '',
    note: '',
    proof: '',
    details: '',
    sd: [],
  }
  // Copies differ only in their id, t0 to t2999, which keeps them apart as list items.
  const boot = {
    me: { id: 'p1', admin: true, perms: [] },
    today: '2026-12-01',
    tasks: Array.from({ length: 3000 }, (_, place) => ({ ...late, id: `t${place}` })),
    rules: [],
    reqs: [],
    files: [],
    team: [],
    cats: ['VAT'],
  } as Partial<ComplianceBoot> as ComplianceBoot
  const compliance = { boot, nameOf: () => '', openTask() {}, setOverlay() {} }
  render(
    <ComplianceContext value={compliance}>
      <TasksPage />
    </ComplianceContext>,
  )
  // The text proves the full count, the number of list items the limit on drawing.
  expect(screen.getByText('3000 tasks')).toBeTruthy()
  expect(screen.getAllByRole('listitem').length).toBeLessThan(100)
})
