import { groupBy } from '../../../model/group-by'
import { RUNS_INCENTIVES } from '../../../model/incentives/rights'
import type { InForce, SchemeBody } from '../../../model/incentives/scheme'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { refuseUnseen } from '../../kernel/refusal'
import { seenWith } from '../../kernel/rights'
import { kind, type Rec } from '../../kernel/store/kind'
import { dueMonth } from '../earn/due-month'

export interface StoredScheme {
  /** saved, and not published yet */
  draft: SchemeBody | null
  /** first month without it; empty for none */
  retiredFrom: string
}

export const Schemes = kind<StoredScheme>('incentive_scheme', {
  area: 'incentives',
  seenBy: seenWith(RUNS_INCENTIVES),
  history: true,
})

/** As it was published: it never changes afterwards. */
interface StoredVersion extends InForce {
  scheme: string
  /** a person's id */
  by: string
  at: string
  note: string
  data: SchemeBody
}

export const Versions = kind<StoredVersion>('incentive_version', {
  area: 'incentives',
  seenBy: seenWith(RUNS_INCENTIVES),
  columns: ['scheme'],
  indexes: [['scheme']],
})

export interface Scheme extends Rec<StoredScheme> {
  /** newest first */
  versions: readonly Rec<StoredVersion>[]
}

/** In the order in which they were made. */
export const allSchemes = keptWhile([Schemes, Versions], (call): readonly Scheme[] => {
  const versions = groupBy(call.records(Versions).find(), ({ scheme }) => scheme)
  return call
    .records(Schemes)
    .find()
    .map(scheme => ({
      ...scheme,
      versions: (versions.get(scheme.id) ?? []).sort((one, other) => other.version - one.version),
    }))
})

export const needScheme = (call: ReadCall, id: string) =>
  allSchemes(call).find(scheme => scheme.id === id) ?? refuseUnseen()

/** Of the versions that start in a month or before it, the one that was published last. */
export const versionIn = ({ retiredFrom, versions }: Scheme, month: string) =>
  retiredFrom && month >= retiredFrom ? undefined : versions.find(({ from }) => from <= month)

/** What is in force in a month. */
export const schemesIn = (call: ReadCall, month: string) =>
  allSchemes(call).flatMap(scheme => {
    const version = versionIn(scheme, month)
    return version ? { id: scheme.id, body: version.data } : []
  })

/** Earlier months in which a one-off bonus was due, by any version of its rule. */
export function duesBefore(
  call: ReadCall,
  { scheme, part, month }: { scheme: string; part: string; month: string },
) {
  const versions = allSchemes(call).find(({ id }) => id === scheme)?.versions ?? []
  const rules = versions.flatMap(({ data }) => data.parts.filter(({ id }) => id === part))
  const dues = rules.flatMap(rule => (rule.kind === 'one_off' ? dueMonth(rule) : []))
  return [...new Set(dues)].filter(due => due < month)
}

export const nameOfScheme = ({ draft, versions }: Scheme) => (versions[0]?.data ?? draft)?.name ?? ''
