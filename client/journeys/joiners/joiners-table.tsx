/*
 * Shows joiners as a table on desktop and as stacked rows elsewhere. `JoinersList` takes the part
 * of the plans that `useGrowingList` gives and hands it to the layout that fits. Both layouts open
 * a person through `useOpenPlan` and draw on the same plan fields, so a fact meant for every
 * screen has to be added to both.
 */
import { ChevronRight } from 'lucide-react'
import type { JoinerBoardRow } from '../../../model/journeys/plan'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { peekLink } from '../../core/peek-link'
import { Avatar } from '../../ui/avatar'
import { Card, Row } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { ProgressBar } from '../../ui/progress'
import { useGrowingList } from '../../ui/use-growing-list'
import { useIsDesktop } from '../../ui/use-media'
import { RiskBadge } from '../status-badges'
import { roleTitle, stageOf } from './board-figures'
import { approvedOf, ReadyForLeadsStrip } from './ready-strip'

/** Joiners one below the other: in columns where there is room. */
export function JoinersList({ plans }: { plans: JoinerBoardRow[] }) {
  // The layouts get `shown`, not `plans`, so whatever they work out over their rows covers just
  // that part.
  const { shown, end } = useGrowingList(plans)
  // Both take the same props but are different component types, so crossing the width remounts the
  // list and drops any state inside its rows.
  const Rows = useIsDesktop() ? JoinersTable : JoinerRows
  return (
    <>
      <Rows plans={shown} />
      {end}
    </>
  )
}

/**
 * A hook, since it calls `useApp`: use it at the top of a component and keep the returned function
 * for click handlers.
 */
function useOpenPlan() {
  const { go } = useApp()
  return (pid: string) => go('training.person', { pid })
}

/** Who stays longer than this in a stage may be stuck. */
const LONG_STAY = 5

/**
 * The days turn to a warning above `LONG_STAY`: 5 working days don't, 6 do. Steps in review take
 * the place of done/total as soon as there is one. Of the risk signals the first is printed, so
 * their order in the data decides which reason is read here.
 */
function JoinersTable({ plans }: { plans: JoinerBoardRow[] }) {
  const open = useOpenPlan()
  // One row with a `leadsGate` brings in the column for the whole table. Heading and cell hang on
  // this same flag; if they differed, the columns after it would shift.
  const hasLeads = plans.some(({ leadsGate }) => leadsGate)
  // Labels double as React keys, so they must differ. The arrow column has no label and gets its
  // own empty cell in the head.
  const columns = ['Joiner', 'Plan', 'Stage', ...(hasLeads ? ['Ready for leads'] : []), 'Risk']
  return (
    <Card>
      <table className="w-full text-left text-sm">
        <thead className="text-compact text-muted">
          <tr>
            {columns.map(label => (
              <th key={label} scope="col" className="px-4 py-3 font-medium">
                {label}
              </th>
            ))}
            <td />
          </tr>
        </thead>
        <tbody>
          {plans.map(plan => (
            <tr
              key={plan.id}
              {...peekLink('training.person', { pid: plan.pid })}
              onClick={() => open(plan.pid)}
              className="cursor-pointer border-line border-t align-top transition-colors hover:bg-hover [&>td]:px-4 [&>td]:py-3"
            >
              <td>
                <span className="flex items-center gap-3">
                  <Avatar id={plan.pid} name={plan.name} size={30} />
                  <span className="min-w-0">
                    <button
                      type="button"
                      className="font-medium underline-offset-4 hover:underline"
                      onClick={event => {
                        // The button lies inside a clickable row; without this the click would
                        // bubble up and `go` would run twice for one press.
                        event.stopPropagation()
                        // Does the same as the row's click, but a button takes keyboard focus,
                        // which a plain table row doesn't.
                        open(plan.pid)
                      }}
                    >
                      {plan.name}
                    </button>
                    <span className="block text-compact text-muted">
                      {roleTitle(plan)} · {plan.manager || 'no manager'}
                    </span>
                  </span>
                </span>
              </td>
              <td className="num w-40">
                <ProgressBar value={plan.pct} showValue />
                <span className="text-compact text-muted">
                  {plan.pending > 0 ? `${plan.pending} in review` : `${plan.done}/${plan.total}`}
                </span>
              </td>
              <td>
                {stageOf(plan)}
                <span
                  className={mergeClasses(
                    'num block text-compact text-muted',
                    plan.daysInStage > LONG_STAY && 'text-warn',
                  )}
                >
                  {plural(plan.daysInStage, 'working day')} here
                </span>
              </td>
              {hasLeads && (
                <td className="num w-36 text-compact text-muted">
                  {plan.leadsGate && <ReadyForLeadsStrip steps={plan.gateTasks} />}
                  {plan.gateL && <span className="mt-1 block">Live since {plan.gateL}</span>}
                </td>
              )}
              <td>
                <RiskBadge level={plan.risk.level} />
                <OutsideText className="mt-1 block max-w-64 text-compact text-muted">
                  {plan.risk.signals[0]?.why}
                </OutsideText>
              </td>
              <td className="w-8">
                <ChevronRight aria-hidden="true" className="size-4 text-faint" />
              </td>
            </tr>
          ))}
        </tbody>
      </table>
    </Card>
  )
}

/**
 * The click handler sits on `Row` with no button inside, so no event has to be stopped. Gate steps
 * are told both as a count and as a strip, where the table has the strip alone. The bar goes
 * without its number because the percent already stands in the line above, and a long stay isn't
 * coloured here.
 */
function JoinerRows({ plans }: { plans: JoinerBoardRow[] }) {
  const open = useOpenPlan()
  return (
    <Card>
      {plans.map(plan => (
        <Row
          key={plan.id}
          {...peekLink('training.person', { pid: plan.pid })}
          onClick={() => open(plan.pid)}
          className="grid gap-2"
        >
          <span className="flex items-center gap-3">
            <Avatar id={plan.pid} name={plan.name} size={34} />
            <span className="min-w-0 grow">
              <span className="block truncate font-medium text-sm">{plan.name}</span>
              <span className="num block text-compact text-muted">
                {stageOf(plan)} · {plural(plan.daysInStage, 'day')} here · {plan.pct}%
              </span>
            </span>
            <RiskBadge level={plan.risk.level} />
          </span>
          <ProgressBar value={plan.pct} />
          {plan.leadsGate && (
            <span className="num flex items-center gap-3 text-compact text-muted">
              <span className="shrink-0">
                Ready for leads {approvedOf(plan.gateTasks)} of {plan.gateTasks.length}
              </span>
              <span className="grow">
                <ReadyForLeadsStrip steps={plan.gateTasks} />
              </span>
            </span>
          )}
          {plan.risk.signals[0] && (
            <OutsideText className="text-compact text-muted">{plan.risk.signals[0].why}</OutsideText>
          )}
        </Row>
      ))}
    </Card>
  )
}
