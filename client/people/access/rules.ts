import type { AccessArea, AccessRules } from '../../../model/access'
import type { AccessSection } from '../../../model/people/access-page'
import { normText, plural } from '../../../model/words'

type Level = NonNullable<AccessRules['areas'][AccessArea]>
type Action = AccessSection['actions'][number]

/** What a set of rules changes, in a line; empty when it changes nothing. */
export function rulesSummary(rules?: AccessRules, sections: AccessSection[] = []) {
  if (!rules) return ''
  const levels = Object.entries(rules.areas).map(([area, level]) => {
    const label = sections.find(({ key }) => key === area)?.label ?? area
    return `${label}: ${levelWords(area, level)}`
  })
  const off = rules.deny.length ? [`${plural(rules.deny.length, 'action')} off`] : []
  return [...levels, ...off].join(' · ')
}

function levelWords(area: string, level: Level) {
  if (level === 'lead') return area === 'leads' ? 'as Leads manager' : 'as manager'
  return { off: 'off', view: 'view only', admin: 'as People admin' }[level]
}

/** By any of their words: "approve leave" finds "Approve or decline leave". */
export const findActions = ({ actions }: AccessSection, query: string) =>
  actions.filter(({ title, fn }) =>
    query.split(/\s+/).every(word => normText(`${title} ${fn}`).includes(word)),
  )

/** The levels a section can have, as pairs of a value and its label; the empty one follows the role. */
export function levelChoices({ key, raisable }: AccessSection) {
  const choices: [Level | '', string][] = [
    ['off', 'Off'],
    ['view', 'View only'],
    ['', 'As their role'],
  ]
  if (raisable) choices.push(['lead', key === 'leads' ? 'As Leads manager' : 'As manager'])
  if (raisable && key !== 'leads') choices.push(['admin', 'As People admin'])
  return choices
}

export function withLevel({ areas, deny }: AccessRules, area: AccessArea, level: Level | ''): AccessRules {
  if (level) return { areas: { ...areas, [area]: level }, deny }
  const { [area]: _gone, ...others } = areas
  return { areas: others, deny }
}

export const withAction = ({ areas, deny }: AccessRules, fn: string, on: boolean): AccessRules => ({
  areas,
  deny: on ? deny.filter(denied => denied !== fn) : [...deny, fn],
})

/** Whether an action can be done under a person's rules and those of their role, and what else holds it back. */
export function actionState({ fn, kind }: Action, level: Level | '', rules: AccessRules, base: AccessRules) {
  const isSectionOff = level === 'off'
  const isOnlyLook = level === 'view' && kind !== 'read'
  const isOffForRole = base.deny.includes(fn)
  const why = isOffForRole
    ? 'off for their role'
    : isSectionOff
      ? 'section is off'
      : isOnlyLook
        ? 'view only'
        : ''
  return { why, on: !why && !rules.deny.includes(fn) }
}

export const sameRules = (one: AccessRules, other: AccessRules) =>
  JSON.stringify([one.areas, one.deny]) === JSON.stringify([other.areas, other.deny])
