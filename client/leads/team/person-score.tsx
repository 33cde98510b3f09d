/*
 * Builds the page about one seller, from what needs chasing to how a period went. Open leads come
 * from the shared leads data and are narrowed to this person once, then passed down to the tiles
 * and the lists. Calls, customers and charts come from useFigures for the same person, and may
 * arrive later or fail without hiding the leads. Lateness is worked out by whatIsDue for both the
 * tiles and the "Do first" list, so the two follow the same rule. Paying customers are fetched
 * apart, in pages, when the full list is shown.
 */
import { type ReactNode, useState } from 'react'
import { isoDate, parseBdDateTime } from '../../../model/dates'
import type { LeadsFigures } from '../../../model/leads/figures'
import { doByTime, isOverdue, type Lead } from '../../../model/leads/lead'
import { firstName } from '../../../model/names'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { nowBd, whenText } from '../../core/bd-clock'
import { type DateRange, previousPeriodWord } from '../../core/date-ranges'
import { rpc } from '../../core/rpc'
import { usePages } from '../../core/use-pages'
import { Button } from '../../ui/button'
import { deltaOf } from '../../ui/charts/delta'
import { StatTiles } from '../../ui/charts/stat-tiles'
import { LinkButton } from '../../ui/form/link-button'
import { Card, Row, Section } from '../../ui/layout'
import { MoreRows } from '../../ui/more-rows'
import { NotLoaded } from '../../ui/not-loaded'
import { BackButton, PageHeader } from '../../ui/page-header'
import { useFoldedList } from '../../ui/use-folded-list'
import { useLeads } from '../data/leads-data'
import { LeadGroup, LeadGroups } from '../list/lead-groups'
import { LeadRows } from '../list/lead-row'
import { PhaseCard } from '../phases/phase-bar'
import { lastOpenPhaseText, phaseCounts } from '../phases/phase-counts'
import { outcomeWords } from '../words/where-it-stands'
import { CommissionCard } from './commission-card'
import { leadsByStep } from './leads-by-step'
import { periodWords } from './period-words'
import { TeamCharts } from './team-charts'
import { lastCallText } from './team-people'
import { useFigures } from './use-figures'

/**
 * The range and its picker belong to the caller: period is the ready-made control placed in the
 * header, and range is what it currently stands for.
 */
interface PersonScoreProps {
  person: { id: string; name: string }
  range: DateRange
  period: ReactNode
  onBack(): void
}

/** What a manager looks at with a seller: what to chase first, every open lead, and how they did. */
export function PersonScore({ person, range, period, onBack }: PersonScoreProps) {
  const { leads, journey } = useLeads()
  const { figures, shown, error, reload } = useFigures(range, person.id)
  // Closed leads are left out here, so everything below that receives open can count on that.
  const open = leads.filter(({ owner, closed }) => !closed && owner === person.id)
  const counts = phaseCounts(journey, open, figures?.customers.paying)
  // Undefined until the figures are there, or if they hold no row for this person. The header then
  // leaves out the last call, and the note on closed leads is not shown.
  const own = figures?.people[0]
  return (
    <>
      <PageHeader
        back={<BackButton label="Team" onClick={onBack} />}
        title={person.name}
        desc={[plural(open.length, 'open lead'), own && lastCallText(own)].filter(Boolean).join(' · ')}
        actions={period}
      />
      <div className="grid gap-5 *:min-w-0 *:mt-0!">
        {figures ? (
          <>
            <PersonFigures
              figures={figures}
              range={shown}
              open={open}
              customersSub={lastOpenPhaseText(journey, counts)}
            />
            <TeamCharts figures={figures} range={shown} />
          </>
        ) : (
          <NotLoaded rows={6} label="Working out the numbers" error={error} retry={reload} />
        )}
        <PhaseCard title={`${firstName(person.name)}’s journey`} journey={journey} counts={counts} />
        <CommissionCard title={`${firstName(person.name)}’s commission`} person={person.id} />
        <OpenLeads open={open} person={person} />
        {figures && <LatestCalls calls={figures.latest} />}
        {own && own.paying + own.lost > 0 && (
          <p className="text-compact text-muted">
            {own.paying + own.lost} closed not shown ({own.paying} paid, {own.lost} lost or unqualified).
          </p>
        )}
      </div>
    </>
  )
}

interface PersonFiguresProps {
  figures: LeadsFigures
  range: DateRange
  open: Lead[]
  customersSub: string
}

function PersonFigures({ figures, range, open, customersSub }: PersonFiguresProps) {
  const { journey } = useLeads()
  // worked can be missing from the figures and then counts as 0.
  const { total, totalBefore, worked = 0, customers } = figures
  const { late, today } = whatIsDue(open)
  const now = nowBd()
  // Finds the nearest meeting still to come. Leads whose time can't be read or has passed yield an
  // empty list and drop out, and the rest are sorted by time. At 14:00, with meetings at 10:00,
  // 18:00 and 16:00, next is the one at 16:00; with none left it is undefined and the tile says
  // "None booked".
  const [next] = open
    .flatMap(({ name, demoAt }) => {
      const at = parseBdDateTime(demoAt)
      return at && at > now ? { name, at } : []
    })
    .sort((one, other) => one.at.getTime() - other.at.getTime())
  return (
    <div data-tour="team-kpis">
      <StatTiles
        items={[
          {
            ...{
              label: 'Calls',
              value: total,
              sub: `${plural(worked, 'lead')} worked ${periodWords(range)}`,
            },
            delta:
              range.preset === 'all'
                ? undefined
                : deltaOf(total, totalBefore, { vs: previousPeriodWord(range) }),
          },
          {
            ...{ label: 'Late now', value: late.length, sub: `${today.length} more due today` },
            ...(late.length > 0 && { tone: 'bad' as const }),
          },
          ...(journey.meets
            ? [
                {
                  label: `Next ${journey.w}`,
                  value: <span className="text-base">{next ? whenText(next.at) : 'None booked'}</span>,
                  sub: next?.name,
                },
              ]
            : []),
          { label: 'Customers', value: customers.paying, sub: customersSub },
        ]}
      />
    </div>
  )
}

/** Whose next step is late, the latest first, and whose falls due today. */
function whatIsDue(open: Lead[]) {
  // Read once, so both lists are judged against the same moment and a lead can't slip between them
  // or land in both.
  const now = nowBd()
  // A lead without a readable time counts as 0 and so sorts before the others.
  const due = (lead: Lead) => doByTime(lead)?.getTime() ?? 0
  // The oldest due time comes first, meaning the lead that has waited longest. Sorting works on
  // the array that filter made, so the caller's list keeps its order.
  const late = open.filter(lead => isOverdue(lead, now)).sort((one, other) => due(one) - due(other))
  // Compares the day as text at the start of doBy. A step due earlier today that is already
  // overdue belongs to late alone.
  const today = open.filter(lead => !isOverdue(lead, now) && lead.doBy.startsWith(isoDate(now)))
  return { late, today }
}

function OpenLeads({ open, person }: { open: Lead[]; person: PersonScoreProps['person'] }) {
  const { go } = useApp()
  const { journey } = useLeads()
  const { late, today } = whatIsDue(open)
  // Empty groups are removed, so the length of first also tells whether there is anything urgent.
  const first = [
    { title: 'Late now', hint: 'Late on the next step. Chase these first.', leads: late },
    { title: 'Due today', hint: 'Next step falls due today.', leads: today },
  ].filter(({ leads }) => leads.length > 0)
  // Must stay above the early return, since React needs hooks to run in the same order on each
  // render.
  const [showsAll, setShowsAll] = useState(false)
  if (!open.length)
    return (
      <p className="text-muted">
        {firstName(person.name)} has no open leads.{' '}
        <LinkButton onClick={() => go('leads.list', { tab: 'assign' })}>
          Give them some from Assign
        </LinkButton>
        .
      </p>
    )
  // With urgent leads, the full list waits behind a button; without them it shows straight away.
  // Nothing sets showsAll back to false, so once opened the list stays open while this component
  // is mounted. It repeats the urgent leads, because it is built from all of open.
  return (
    <>
      {first.length > 0 && (
        <Section title="Do first">
          <Groups groups={first} />
        </Section>
      )}
      {first.length > 0 && !showsAll ? (
        <Button variant="outline" className="justify-self-start" onClick={() => setShowsAll(true)}>
          Show every open lead by stage <span className="num text-muted">{open.length}</span>
        </Button>
      ) : (
        <Section title="Every open lead, by stage" aside="Stage · next step">
          <Groups groups={leadsByStep(journey, open)} />
          <Customers owner={person.id} />
        </Section>
      )}
    </>
  )
}

/**
 * The title doubles as the key, so titles must differ within one set of groups.
 */
const Groups = ({ groups }: { groups: { title: string; hint: string; leads: Lead[] }[] }) => (
  <LeadGroups
    groups={groups.map(({ title, hint, leads }) => ({
      ...{ key: title, count: leads.length },
      content: (
        <LeadGroup title={title} hint={hint} count={leads.length}>
          <Card>
            <LeadRows leads={leads} />
          </Card>
        </LeadGroup>
      ),
    }))}
  />
)

/**
 * Loads the person's customers 20 at a time. The owner goes into the request and also to usePages
 * as its second argument, so keep the two the same.
 */
function Customers({ owner }: { owner: string }) {
  const { items, total, next, more } = usePages(
    page => rpc('leads.customers.list', { owner, limit: 20, ...page }),
    owner,
  )
  // Covers both the time before the first page is there and a person without customers; neither
  // leaves an empty heading.
  if (!items?.length) return null
  return (
    <div className="mt-6">
      <LeadGroup title="Customers" hint="Paying. Keep them happy." count={total ?? items.length}>
        <Card>
          <LeadRows leads={items} />
        </Card>
        <MoreRows next={next} more={more} ask="Show more" />
      </LeadGroup>
    </div>
  )
}

const FIRST_CALLS = 3

function LatestCalls({ calls }: { calls: LeadsFigures['latest'] }) {
  const { go } = useApp()
  // With 8 calls the link offers "Show 5 more". The hook has to run before the return for an empty
  // list.
  const { shown, link } = useFoldedList(calls, FIRST_CALLS, `Show ${calls.length - FIRST_CALLS} more`)
  if (!calls.length) return null
  return (
    <Section title="Latest calls">
      <Card>
        {shown.map(({ lead, name, when, outcome, note }) => {
          // If the time can't be read, its line stays blank and the outcome and note still show.
          const time = parseBdDateTime(when)
          // One lead can have several calls in the list, so the key joins the lead with the time.
          return (
            <Row key={lead + when} onClick={() => go('leads.lead', { id: lead })}>
              <span className="min-w-0 grow">
                <span className="num block text-compact text-muted">{time && whenText(time)}</span>
                <b className="font-semibold">{name}</b> {outcomeWords(outcome)}
                {note && ` · ${note}`}
              </span>
            </Row>
          )
        })}
      </Card>
      {link && <p className="mt-3 text-compact">{link}</p>}
    </Section>
  )
}
