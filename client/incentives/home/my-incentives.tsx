/*
 * Shows the reader's own month: the total by scheme, a chart of recent months, and the rules of
 * the schemes that apply. Everything comes from the same home data, split by the reader's id `me`
 * and by `yours`, the ids of the reader's schemes. People and schemes that remain after that split
 * are shown as the team's, and those sections vanish when nothing remains. Totals and team rows
 * open statements, and a click on a bar hands its month to onMonth.
 */
import { ArrowRight, ChevronRight } from 'lucide-react'
import { monthAbbr, periodText } from '../../../model/dates'
import type { IncentiveHome } from '../../../model/incentives/methods'
import { formatTaka, shortTaka } from '../../../model/money-text'
import { useApp } from '../../core/app-context'
import { peekLink } from '../../core/peek-link'
import { AnimatedCount } from '../../ui/animated-number'
import { Avatar } from '../../ui/avatar'
import { ChartCard } from '../../ui/charts/chart-card'
import { spreadColor } from '../../ui/charts/colors'
import { StackedBars } from '../../ui/charts/stacked-bars'
import { Card, Row, Section } from '../../ui/layout'
import { NoteBox } from '../../ui/note-box'
import { EmptyState } from '../../ui/states'
import { VirtualList } from '../../ui/virtual-list'
import { Taka } from '../taka'
import { currentMonthBd } from '../use-by-month'
import type { HomeViewProps } from './home-view'
import { SchemeList } from './scheme-list'

/** What the reader earned, and by which rules. */
export function MyIncentives({ home, month, onMonth }: HomeViewProps) {
  const { me, meEligible, trend, people, schemes, yours } = home
  // `own` and `others` split the schemes without overlap, so a scheme that covers both the reader
  // and the team is listed once, under the reader's.
  const own = schemes.filter(({ id }) => yours.includes(id))
  const others = schemes.filter(({ id }) => !yours.includes(id))
  // The reader has a total of their own above, so they are kept out of the team.
  const team = people.filter(({ id }) => id !== me)
  // The chart floors the reader's months at zero and reads a month without an amount as zero. A
  // month of −500 thus has no bar, while MyTotal shows the loss in full.
  return (
    <>
      {!meEligible && (
        <NoteBox className="mb-5">
          You're not on an incentive plan in {periodText(month)}. Ask an owner if that's wrong.
        </NoteBox>
      )}
      <MyTotal home={home} month={month} />
      <div className="mb-10">
        <ChartCard money title="Last 6 months" desc="Click a month to open it.">
          <StackedBars
            height={240}
            labels={trend.map(({ month }) => monthAbbr(month))}
            series={[
              {
                ...{ name: 'You', color: spreadColor(0) },
                values: trend.map(({ people }) => Math.max(0, people[me] ?? 0)),
              },
            ]}
            yFormat={shortTaka}
            onPick={place => trend[place] && onMonth(trend[place].month)}
            emptyText="Nothing earned yet."
          />
        </ChartCard>
      </div>
      {team.length > 0 && <MyTeam team={team} month={month} />}
      <Section title="Your schemes" aside="The rules, in plain words" tour="my-schemes">
        {own.length ? (
          <SchemeList schemes={own} />
        ) : (
          <EmptyState compact title="No incentive scheme applies to you yet" />
        )}
      </Section>
      {others.length > 0 && (
        <Section title="Your team's schemes">
          <SchemeList schemes={others} />
        </Section>
      )}
    </>
  )
}

function MyTotal({ home: { me, people, names }, month }: Pick<HomeViewProps, 'home' | 'month'>) {
  const { go } = useApp()
  // A reader who isn't among `people` gets a total of 0 and no scheme amounts, so the card still
  // shows and still links to the statement.
  const { total = 0, byScheme = {} } = people.find(({ id }) => id === me) ?? {}
  // Made once for both peekLink and the click, so the two can't point to different statements.
  // `name` holds the reader's id.
  const statement = { month, name: me }
  // A total below zero is coloured as bad. The scheme amounts are shown with their sign, and their
  // line hides itself when there are none.
  return (
    <button
      type="button"
      data-tour="my-total"
      {...peekLink('incentives.statement', statement)}
      onClick={() => go('incentives.statement', statement)}
      className="vkx-lift group mb-5 block w-full rounded-lg border border-line bg-card p-4 text-left sm:p-5"
    >
      <span className="block text-compact text-muted">
        {month === currentMonthBd() ? 'Earned this month so far' : `Earned in ${periodText(month)}`}
      </span>
      <span data-vexo-money="" className={`num block font-semibold text-3xl ${total < 0 ? 'text-bad' : ''}`}>
        <AnimatedCount value={total} format={formatTaka} />
      </span>
      <span data-vexo-money="" className="mt-2 flex flex-wrap gap-1.5 empty:hidden">
        {Object.entries(byScheme).map(([scheme, amount]) => (
          <span key={scheme} className="num rounded-sm bg-surface px-2 py-0.5 text-compact">
            {names[scheme]} {formatTaka(amount)}
          </span>
        ))}
      </span>
      <span className="mt-3 flex items-center gap-1 font-medium text-compact text-violet-ink">
        See every line <ArrowRight aria-hidden="true" className="size-3.5" />
      </span>
    </button>
  )
}

/**
 * Expects a team without the reader and with somebody in it; the caller sees to both. The month is
 * needed for the heading and for the statements that the rows open.
 */
function MyTeam({ team, month }: { team: IncentiveHome['people']; month: string }) {
  const { go } = useApp()
  return (
    <Section title="Your team" aside={periodText(month)}>
      <Card>
        <VirtualList
          divided
          animate={false}
          items={team}
          keyOf={({ id }) => id}
          render={({ id, name, total }) => {
            // As in MyTotal, the id goes in as `name`, and one object serves the link and the
            // click.
            const statement = { month, name: id }
            return (
              <Row
                {...peekLink('incentives.statement', statement)}
                onClick={() => go('incentives.statement', statement)}
              >
                <Avatar id={id} name={name} size={30} />
                <span className="min-w-0 grow truncate font-medium">{name}</span>
                <Taka amount={total} />
                <ChevronRight aria-hidden="true" className="size-4 shrink-0 text-faint" />
              </Row>
            )
          }}
        />
      </Card>
    </Section>
  )
}
