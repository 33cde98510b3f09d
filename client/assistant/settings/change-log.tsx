/*
 * Lists the changes in a usage answer, as a table or, on a phone, as a stacked list. The changes
 * already loaded are cut to the number drawn so far and given a readable title, then passed to
 * whichever layout fits. Showing more just raises that number; nothing is fetched for it. Both
 * layouts share the helpers at the end for the result, the approval wording and the high impact
 * badge.
 */
import { useState } from 'react'
import type { VexoChange, VexoUsage } from '../../../model/assistant/settings'
import { useAccessActions } from '../../people'
import { Badge } from '../../ui/badge'
import { Card } from '../../ui/layout'
import { MoreRows } from '../../ui/more-rows'
import { useIsPhone } from '../../ui/use-media'
import { actionName } from './action-name'
import { formatWhen } from './formats'
import { LEVEL_LABELS } from './levels'
import { spanText } from './usage-texts'
import type { UsageView } from './use-vexo-settings'

const STEP = 20
const NOTHING = "Vexo didn't change anything in these dates."

/** Every change the assistant made, with who wanted it. */
export function ChangeLog({ usage, view }: { usage: VexoUsage; view: UsageView }) {
  const sections = useAccessActions()
  const isPhone = useIsPhone()
  // A count of rows, not a page number. With 45 loaded changes it goes 20, 40, 60, and at 60 the
  // button is gone.
  const [drawn, setDrawn] = useState(STEP)
  const { actions, hasMoreActions } = usage
  // Cutting comes before naming, so titles are looked up just for the rows that are drawn.
  const changes = actions
    .slice(0, drawn)
    .map(change => ({ ...change, title: actionName(change.action, sections) }))
  // Loaded changes are still waiting to be drawn. The note about earlier ones stays hidden until
  // this is false, so it appears beneath the last loaded row.
  const hasMore = actions.length > drawn
  const Changes = isPhone ? ChangeList : ChangeTable
  return (
    <section className="mb-10">
      <h2 className="font-semibold text-base">Everything Vexo changed</h2>
      <p className="mt-1 mb-4 max-w-[75ch] text-muted text-sm">
        Each change, who asked for it, and whether they approved it on a card first. Kept with the rest of
        your records. Showing {viewText(view, usage)}.
      </p>
      <Card>
        <Changes changes={changes} />
      </Card>
      <MoreRows
        ask="Show more changes"
        next={String(drawn)}
        more={hasMore ? async () => setDrawn(drawn + STEP) : undefined}
      />
      {hasMoreActions && !hasMore && (
        <p className="mt-2 text-compact text-muted">
          These are the newest {actions.length}. Pick fewer days to see earlier ones.
        </p>
      )}
    </section>
  )
}

/**
 * Unset filters drop out of the sentence. With role admin and a person whose id isn't among the
 * users, it reads as the dates followed by "people admins, one person".
 */
function viewText({ dates, role, person }: UsageView, { users }: VexoUsage) {
  const who = person && (users.find(({ id }) => id === person)?.name ?? 'one person')
  return [spanText(dates), role && LEVEL_LABELS[role].toLowerCase(), who].filter(Boolean).join(', ')
}

type Titled = VexoChange & { title: string }

function ChangeList({ changes }: { changes: Titled[] }) {
  if (!changes.length) return <p className="px-4 py-6 text-center text-compact text-faint">{NOTHING}</p>
  return (
    <ul className="text-sm">
      {changes.map((change, index) => (
        <li key={index} className="border-line border-t px-4 py-3 first:border-t-0">
          <span className="flex items-baseline justify-between gap-3">
            <span className="min-w-0 font-medium">{change.title}</span>
            <Result change={change} />
          </span>
          <span className="mt-0.5 flex flex-wrap items-center gap-x-2 gap-y-1 text-muted text-xs">
            {[formatWhen(change.at), change.name, approvalOf(change, LISTED)].join(' · ')}
            <HighImpact change={change} />
          </span>
        </li>
      ))}
    </ul>
  )
}

/**
 * The headings stay when there are no changes; the empty row's colSpan of 5 must match the number
 * of headings.
 */
function ChangeTable({ changes }: { changes: Titled[] }) {
  return (
    <table className="w-full text-left text-sm">
      <thead className="text-compact text-muted">
        <tr className="*:px-4 *:py-2.5 *:font-medium">
          {['When', 'Asked by', 'Action', 'Approved', 'Result'].map(head => (
            <th key={head} scope="col">
              {head}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        {changes.map((change, index) => (
          <tr key={index} className="border-line border-t align-baseline *:px-4 *:py-2.5">
            <td className="num whitespace-nowrap text-muted">{formatWhen(change.at)}</td>
            <td>{change.name}</td>
            <td>
              <span className="flex flex-wrap items-center gap-x-2 gap-y-1">
                {change.title}
                <HighImpact change={change} />
              </span>
            </td>
            <td className="text-muted">{approvalOf(change, IN_TABLE)}</td>
            <td>
              <Result change={change} />
            </td>
          </tr>
        ))}
        {!changes.length && (
          <tr className="border-line border-t">
            <td colSpan={5} className="px-4 py-6 text-center text-compact text-faint">
              {NOTHING}
            </td>
          </tr>
        )}
      </tbody>
    </table>
  )
}

const AUTOMATIC = 'Automatically (their setting)'
/**
 * Both sets of words need the same keys, since approvalOf takes either; the table's can be shorter
 * because its column heading already says Approved.
 */
const LISTED = { card: 'Approved on a card', none: 'No approval needed' }
const IN_TABLE = { card: 'On a card', none: '—' }

/**
 * confirmed is looked at first: a change with both confirmed and auto set reads as approved on a
 * card.
 */
const approvalOf = ({ confirmed, auto }: VexoChange, words: typeof LISTED) =>
  confirmed ? words.card : auto ? AUTOMATIC : words.none

/**
 * An empty error text also falls back to Refused, so a failed change doesn't show a blank result.
 */
const Result = ({ change: { ok, error } }: { change: VexoChange }) =>
  ok ? <span className="text-muted">Done</span> : <span className="text-bad">{error || 'Refused'}</span>

const HighImpact = ({ change }: { change: VexoChange }) =>
  change.kind === 'danger' && (
    <Badge tone="warn" className="h-5 px-1.5">
      high impact
    </Badge>
  )
