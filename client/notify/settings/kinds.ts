/*
 * Gives the kinds of notification their words and their order on the page. Both work from the
 * prefs received, so a kind that has no entry in the tables here still gets a name and a place.
 */
import type { KindPref, NotifyPrefs } from '../../../model/notify/methods'

interface KindText {
  name: string
  /** in place of the service's own words */
  desc?: string
}

/**
 * A new entry here also needs a place in GROUPS, or its kind is listed under "Other".
 */
const KINDS: Record<string, KindText> = {
  assigned: { name: 'Given to you', desc: 'A task or step is given to you' },
  projects: { name: 'Project items' },
  review: { name: 'Reviews' },
  decision: { name: 'Decisions' },
  overdue: { name: 'Overdue' },
  due: { name: 'Due soon' },
  mention: { name: 'Mentions and notes' },
  time: { name: 'Leave and attendance' },
  documents: { name: 'Documents' },
  hiring: { name: 'Hiring' },
  interview: { name: 'Interviews' },
  chat: { name: 'Chat' },
  progress: { name: 'People you watch' },
  team: { name: 'Team news', desc: 'Announcements to your team' },
  gate: { name: 'Milestones', desc: 'Someone finishes an onboarding stage' },
  leads: { name: 'Leads' },
  general: { name: 'Everything else', desc: 'Anything not listed above' },
  security: { name: 'Security' },
}

/**
 * Sets the order of the groups and of the kinds within each.
 */
const GROUPS = [
  {
    title: 'Your work',
    kinds: ['assigned', 'review', 'decision', 'overdue', 'due', 'mention', 'projects', 'leads'],
  },
  { title: 'Requests and hiring', kinds: ['time', 'documents', 'hiring', 'interview'] },
  { title: 'Conversations', kinds: ['chat'] },
  { title: 'People and news', kinds: ['progress', 'team', 'gate', 'general'] },
  { title: 'Account', kinds: ['security'] },
]

export function kindText(kind: string, { label, locked }: KindPref) {
  // A kind without an entry falls back to its key and the service's label: visitors is named
  // "visitors". One with a desc of its own, such as team, doesn't use the label.
  const { name = kind, desc = label } = KINDS[kind] ?? {}
  // For a locked kind the reason takes the place of any description.
  return { name, desc: locked ?? desc }
}

/** The kinds somebody can receive; those of a newer service come last. */
export function kindGroups(prefs: NotifyPrefs['prefs']) {
  const present = Object.keys(prefs)
  // Taken from the full groups, so that "Other" gets just the kinds that no group names.
  const known = GROUPS.flatMap(({ kinds }) => kinds)
  // Groups left without a kind are dropped at the end, "Other" included.
  return [
    ...GROUPS.map(({ title, kinds }) => ({ title, kinds: kinds.filter(kind => present.includes(kind)) })),
    { title: 'Other', kinds: present.filter(kind => !known.includes(kind)) },
  ].filter(({ kinds }) => kinds.length)
}
