/*
 * Puts the editable record of a task above what can only be read: official links, facts from the
 * rule, notes for the adviser and the history. The task and the rules come from data already in
 * hand, while the guide and the history come through the opened detail and may be absent. Sections
 * that depend on the guide are left out without it, and the history alone gives way to a loading
 * or error notice with a retry.
 */
import type { ComplianceTask } from '../../../model/compliance/task'
import { safeHttpUrl } from '../../../model/web-address'
import { linkHost } from '../../core/links'
import { DetailList } from '../../ui/form/detail-list'
import { Disclosure } from '../../ui/form/disclosure'
import { NotLoaded } from '../../ui/not-loaded'
import { useCompliance } from '../data/use-compliance'
import { momentDay } from '../kit/moment-day'
import { ObligationLinks } from '../kit/obligation-links'
import { OfficialLink, SectionLabel } from '../kit/section-label'
import { RecordForm } from './record-form'
import { useRuleLink } from './use-rule-link'
import type { OpenedTask } from './use-task-detail'

/** The record of a task: what was paid and filed, the rule behind it, and who did what. */
export function DetailsTab({ task, detail }: { task: ComplianceTask; detail: OpenedTask }) {
  const { boot } = useCompliance()
  const openRule = useRuleLink()
  const { guide, data, error, reload } = detail
  // Stays undefined when the task has no matching rule; the authority, law and "If missed" rows
  // then drop out one by one, and the task ID row remains.
  const rule = boot.rules.find(({ id }) => id === task.rid)
  // Filtering here keeps refused addresses away from both the anchor and linkHost, and an empty
  // result hides the heading too.
  const links = (guide?.links ?? []).filter(({ u }) => safeHttpUrl(u))
  // RecordForm copies the task into its own state once, when it mounts. The key makes it start
  // afresh when the id, name or due date changes, which also drops unsaved typing; a change to the
  // note or amount alone leaves the form as it is.
  return (
    <>
      <RecordForm key={`${task.id} ${task.t} ${task.due}`} task={task} />
      {links.length > 0 && (
        <>
          <SectionLabel>Official links</SectionLabel>
          <ul className="space-y-1.5 text-sm">
            {links.map(({ l, u }) => (
              <li key={u}>
                <OfficialLink href={u}>{l || linkHost(u)}</OfficialLink>{' '}
                <span className="text-compact text-muted">{linkHost(u)}</span>
              </li>
            ))}
          </ul>
        </>
      )}
      <SectionLabel tour="ts-rules">Rules</SectionLabel>
      <DetailList
        rows={[
          ...(task.per ? [['Period', task.per] as [string, string]] : []),
          ...(rule?.auth ? [['Authority', rule.auth] as [string, string]] : []),
          ...(rule?.law ? [['Law', rule.law] as [string, string]] : []),
          ...(rule?.miss
            ? [
                [
                  'If missed',
                  <span key="miss" className="text-bad">
                    {rule.miss}
                  </span>,
                ] as [string, React.ReactNode],
              ]
            : []),
          ['Task ID', task.id],
        ]}
      />
      {guide?.notes && (
        <Disclosure card title="Points to confirm with your adviser" className="mt-4">
          <p className="whitespace-pre-line break-words text-sm">
            <ObligationLinks text={guide.notes} onPick={openRule} />
          </p>
        </Disclosure>
      )}
      <SectionLabel>History</SectionLabel>
      {data ? (
        <ol className="space-y-2 text-compact">
          {data.hist.map(({ at, who, t }, place) => (
            <li key={place} className="flex gap-3">
              <span className="w-20 shrink-0 text-muted">{momentDay(at)}</span>
              <span className="min-w-0 break-words">
                <strong className="font-medium">{who || 'VexoKX'}</strong> · {t}
              </span>
            </li>
          ))}
        </ol>
      ) : (
        <NotLoaded error={error} retry={reload} rows={3} compact />
      )}
    </>
  )
}
