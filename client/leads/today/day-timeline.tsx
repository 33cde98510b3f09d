/*
 * Shows the plan for today in one card: a line of counts, the strip of hours, a row that gathers
 * all late leads, and the leads booked at a set time. DayTimeline passes the same plan to each
 * part, and each part takes the lists it needs. Late leads open in a sheet, while a booked one
 * opens its profile.
 */
import { ChevronRight } from 'lucide-react'
import { dayLabel } from '../../../model/dates'
import { plural, pluralWord } from '../../../model/words'
import { nowBd } from '../../core/bd-clock'
import { timeOfDay } from '../../core/own-clock'
import { peekLink } from '../../core/peek-link'
import { Card, MetaLine, Row, Section } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { useFoldedList } from '../../ui/use-folded-list'
import { useLeads } from '../data/leads-data'
import { useLeadsNav } from '../data/use-leads-nav'
import { OwnerName } from '../list/owner-name'
import { useSheets } from '../sheets/use-sheets'
import { leadDueText } from '../words/lead-due-text'
import { DayStrip } from './day-strip'
import type { DayPlan } from './plan-day'

/** What the rest of the day holds. */
export function DayTimeline({ plan, isHot }: { plan: DayPlan; isHot: boolean }) {
  const { me } = useLeads()
  return (
    <Section
      tour="today-day"
      title={me.admin ? 'Team day' : 'Your day'}
      aside={isHot ? 'Hot leads only' : dayLabel(nowBd())}
    >
      <Card>
        <div className="px-4 pt-4 pb-3">
          <Counts plan={plan} />
          <DayStrip plan={plan} />
        </div>
        <LateRow plan={plan} />
        <FixedRows plan={plan} />
      </Card>
    </Section>
  )
}

/**
 * Calls done come from the loaded boot data, the rest from the plan. In the plan `tomorrow` is
 * already a number, while `late` and `later` are lists.
 */
function Counts({ plan: { late, later, tomorrow } }: { plan: DayPlan }) {
  const { doneToday } = useLeads().boot
  return (
    <MetaLine
      className="num"
      items={[
        `${plural(doneToday, 'call')} done`,
        late.length > 0 && <span className="font-medium text-bad">{late.length} late</span>,
        `${later.length} later today`,
        `${tomorrow} tomorrow`,
      ]}
    />
  )
}

function LateRow({ plan: { late } }: { plan: DayPlan }) {
  const { open } = useSheets()
  // Relies on the plan putting the longest-waiting lead first; in another order the sentence below
  // would name the wrong wait. The ending " late" is cut from the due text to fit that sentence,
  // so "2 days late" would read "has waited 2 days".
  const oldest = late[0]
  if (!oldest) return null
  return (
    <Row onClick={() => open({ k: 'late', ids: late.map(({ id }) => id) })}>
      <span className="min-w-0 grow">
        <span className="block font-medium text-bad text-sm">
          {late.length} {pluralWord(late.length, 'lead is', 'leads are')} late
        </span>
        <span className="block text-compact text-muted">
          The oldest has waited {leadDueText(oldest).replace(/ late$/, '')}.
        </span>
      </span>
      <ChevronRight aria-hidden="true" className="size-4 shrink-0 text-faint" />
    </Row>
  )
}

function FixedRows({ plan: { fixed, late } }: { plan: DayPlan }) {
  const { me, journey } = useLeads()
  const nav = useLeadsNav()
  const now = nowBd()
  // Stays above the early return because it is a hook. Three rows show at first, so with 5 booked
  // the link offers 2 more.
  const { shown, link } = useFoldedList(fixed, 3, `Show ${fixed.length - 3} more booked today`, 'Show less')
  // The note about an empty day is held back while leads are late, since the card then already has
  // a row to act on.
  if (!fixed.length)
    return (
      !late.length && (
        <p className="border-line border-t px-4 py-3 text-compact text-muted">
          No {journey.meets && `${journey.ws} or `}call backs are booked at a set time today.
        </p>
      )
    )
  return (
    <>
      {shown.map(({ lead, at, what }) => {
        // A booking whose time has passed stays in the list, struck through and with a note, so it
        // can still be opened.
        const isOver = at < now
        return (
          <Row
            key={lead.id}
            onClick={() => nav.profile(lead.id)}
            {...peekLink('leads.lead', { id: lead.id })}
          >
            <span
              className={mergeClasses(
                'num w-18 shrink-0 font-medium text-sm',
                isOver && 'text-muted line-through',
              )}
            >
              {timeOfDay(at)}
            </span>
            <span className="min-w-0 grow">
              <span data-vexo-outside="" className="block truncate font-medium text-sm">
                {lead.name}
              </span>
              <span className="block truncate text-compact text-muted">
                {what}
                {isOver && ', time has passed'}
                {me.admin && (
                  <>
                    {' · '}
                    <OwnerName lead={lead} />
                  </>
                )}
              </span>
            </span>
          </Row>
        )
      })}
      {link && <p className="border-line border-t px-4 py-3 text-compact">{link}</p>}
    </>
  )
}
