/*
 * Checks that a link can change the look of 'team' and 'security', and that an unknown kind falls
 * back to 'Update'.
 */
import { expect, test } from 'vitest'
import { notifyKindOf } from './notify-kinds'

test('news of the team about a lead is a win', () => {
  const labels = [
    notifyKindOf('team', 'leads.lead?id=1'),
    notifyKindOf('team', 'people.profile'),
    notifyKindOf('security', 'notices?id=n1'),
    notifyKindOf('security', 'account'),
    notifyKindOf('odd'),
  ].map(({ label }) => label)
  expect(labels).toEqual(['Win', 'Team', 'Urgent', 'Security', 'Update'])
})
