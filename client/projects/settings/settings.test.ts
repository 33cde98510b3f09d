/*
 * Checks the helpers of team settings: which starter labels a team is offered, how its audience
 * reads as a sentence, and what a typed code becomes.
 */
import { expect, test } from 'vitest'
import type { TeamAudience } from '../../../model/projects/work'
import { label } from '../lib/testing'
import { missingStarterLabels } from './starter-labels'
import { teamAudienceText } from './team-audience-text'
import { teamCode } from './use-team-form'

test.each([
  [{ name: 'Web dev' }, 'Bug'],
  [{ name: 'IT' }, 'Bug'],
  [{ name: 'Digital', dept: 'Marketing' }, 'Lead follow-up'],
  [{ name: 'Administration' }, 'Hiring'],
  [{ name: 'Accounts' }, 'Invoice'],
  // words count whole: neither "it" nor "hr" nor "bd"
  [{ name: 'Kitchen threads' }, 'Request'],
])('%o starts with the labels of its kind of work', (team, first) => {
  // No labels exist yet, so nothing is filtered out and the first result shows which list was
  // chosen. The spread comes last, letting a row replace the empty dept.
  const [starter] = missingStarterLabels({ labels: [] }, { id: 't', dept: '', ...team })
  expect(starter?.name).toBe(first)
})

test('a team is offered only what it can not use yet', () => {
  const labels = [
    label('1', 'tax'),
    { ...label('2', 'Audit'), teamId: 'other' },
    { ...label('3', 'Invoice'), kind: 'project' as const },
    { ...label('4', 'Payment'), teamId: 't' },
  ]
  // Of the four finance labels, Tax is known despite its small letter and Payment is the team's
  // own. Invoice exists only for projects and Audit only for another team, so both are still
  // offered, in list order.
  const missing = missingStarterLabels({ labels }, { id: 't', dept: 'Finance', name: 'Books' })
  expect(missing.map(({ name }) => name)).toEqual(['Invoice', 'Audit'])
})

const closed: TeamAudience = { mode: 'members', depts: ['Sales'], roles: [], profiles: [], people: [] }

test.each<[Partial<TeamAudience>, string]>([
  [{ mode: 'everyone' }, 'Everyone in the company sees it'],
  // what was chosen before its work was closed counts no more
  [{ mode: 'members' }, 'Its members and owners see it'],
  [
    { mode: 'custom', roles: ['manager'], people: ['a', 'b'] },
    'Its members, Sales, managers, 2 more people and owners see it',
  ],
  [
    { mode: 'custom', depts: [], roles: ['admin'], people: ['a'], profiles: ['p'] },
    'Its members, People admins, 1 more person, 1 access profile and owners see it',
  ],
])('says who sees a team with %o', (see, text) => {
  // Rows that leave out depts keep Sales from closed, which is why the first custom row names it
  // and the members row must not.
  expect(teamAudienceText({ ...closed, ...see })).toBe(text)
})

test('a code keeps the letters and digits that fit', () => {
  // The hyphen and exclamation mark go, the letters turn to capitals, and six characters of
  // OPS2024 stay.
  expect(teamCode('ops-2024!')).toBe('OPS202')
})
