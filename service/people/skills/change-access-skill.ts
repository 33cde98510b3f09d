/*
 * Answers a wish to give or take away access with directions alone: a link to “Roles and access”
 * and, if a person was named, the hint to choose them there. Without `who` the answer still holds.
 */
import { skill, somebody } from '../../kernel/skill'

export const changeAccess = skill({
  name: 'access_change',
  title: 'Find where access is given',
  module: 'people',
  by: 'people.access',
  guides: true,
  asked: [
    'Give {who} access to Money',
    "Remove {who}'s access to Leads",
    'Make {who} an admin',
    '{who} should see the salaries',
    'Take away the admin role from {who}',
    '{who} কে অ্যাডমিন বানাও',
    '{who} এর অ্যাক্সেস বন্ধ করো',
  ],
  takes: { who: somebody('whose access') },
  run: async (work, { who }) => ({
    text: `You give and take access in ${work.link('Roles and access', 'access')}${who ? `: choose ${who.name} there` : ''}. I change nobody's access.`,
  }),
})
