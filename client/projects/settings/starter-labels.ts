/*
 * Picks starter labels for a team by matching words in its department and name against a table,
 * then leaves out those it can use already. The results carry the team's id as owner but no id of
 * their own, as they are still to be saved.
 */
import type { LabelColor } from '../../../model/label-colors'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { WorkTeam } from '../../../model/projects/work'
import { normText } from '../../../model/words'

type StarterLabel = [name: string, color: LabelColor, group?: string]

/** By the words that tell a team's kind of work; the first that fits counts. */
const STARTER_LABELS: [words: RegExp, labels: StarterLabel[]][] = [
  [
    /\b(engineer\w*|tech\w*|dev\w*|product|software|it)\b/i,
    [
      ['Bug', 'red', 'Type'],
      ['Feature', 'violet', 'Type'],
      ['Improvement', 'blue', 'Type'],
      ['Tech debt', 'amber', 'Type'],
      ['Frontend', 'cyan', 'Area'],
      ['Backend', 'indigo', 'Area'],
      ['Infra', 'gray', 'Area'],
      ['Mobile', 'teal', 'Area'],
      ['AI', 'purple', 'Area'],
      ['Security', 'rose'],
      ['Design', 'pink'],
    ],
  ],
  [
    /\b(sales|business development|bd|marketing)\b/i,
    [
      ['Lead follow-up', 'blue'],
      ['Proposal', 'violet'],
      ['Contract', 'amber'],
      ['Renewal', 'green'],
    ],
  ],
  [
    /\b(hr|people|human\w*|admin\w*)\b/i,
    [
      ['Hiring', 'blue'],
      ['Onboarding', 'green'],
      ['Policy', 'gray'],
      ['Payroll', 'amber'],
    ],
  ],
  [
    /\b(financ\w*|account\w*)\b/i,
    [
      ['Invoice', 'blue'],
      ['Payment', 'green'],
      ['Tax', 'amber'],
      ['Audit', 'rose'],
    ],
  ],
]

const FALLBACK_LABELS: StarterLabel[] = [
  ['Request', 'blue'],
  ['Problem', 'red'],
  ['Idea', 'violet'],
]

/** The usual labels of a team's kind of work that it can't use yet. */
export function missingStarterLabels(
  { labels }: Pick<ProjectsBoot, 'labels'>,
  { id, dept, name }: Pick<WorkTeam, 'id' | 'dept' | 'name'>,
) {
  // Order in the table decides: “Sales tech” matches both the first and the second row and gets
  // the first, with Bug. A team like “Kitchen” matches none, which leaves usual undefined and
  // brings in the fallback.
  const [, usual] = STARTER_LABELS.find(([words]) => words.test(`${dept} ${name}`)) ?? []
  // Names count as known when the label is for items and belongs to everyone or to this team. A
  // project label or another team's label of the same name doesn't block the offer.
  const known = new Set(
    labels
      .filter(({ kind, teamId }) => kind === 'issue' && (!teamId || teamId === id))
      .map(label => normText(label.name)),
  )
  // Names are normalised on both sides of the comparison, so an existing “tax” stands in for
  // “Tax”.
  return (usual ?? FALLBACK_LABELS)
    .filter(([name]) => !known.has(normText(name)))
    .map(([name, color, group = '']) => ({ name, color, group, kind: 'issue' as const, teamId: id }))
}
