/*
 * Draws the card for the lead whose turn it is: who it is, a sentence on what to do, and the
 * buttons to do it. The choice of lead is made outside. The card reads `next`, `at` and `shown`
 * from the day it is given and asks for another lead through `step` and `showHot`. Its head,
 * sentence and buttons get just the lead and read the journey from the leads data themselves, so
 * all three speak of the same step.
 */
import { ChevronLeft, ChevronRight, Mail, MessageCircle, Phone } from 'lucide-react'
import { isPastDue, type Lead } from '../../../model/leads/lead'
import { telLink } from '../../../model/phone'
import { nowBd } from '../../core/bd-clock'
import { peekLink } from '../../core/peek-link'
import { Button } from '../../ui/button'
import { Card, MetaLine, Section } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { Tabs } from '../../ui/tabs'
import { useSwipeSteps } from '../../ui/use-swipe-steps'
import { useLeads } from '../data/leads-data'
import { newLeadIds } from '../data/new-leads'
import { useLeadActions } from '../data/use-lead-actions'
import { useLeadsNav } from '../data/use-leads-nav'
import { LeadLogo } from '../kit/lead-logo'
import { NewBadge } from '../kit/new-badge'
import { OwnerName } from '../list/owner-name'
import { NextStepButton } from '../sheets/next-step-button'
import { useSheets } from '../sheets/use-sheets'
import { leadDueText } from '../words/lead-due-text'
import { phaseFor, stepFor } from '../words/lead-journey'
import { nowText, storyLine } from '../words/where-it-stands'
import type { Today } from './use-today'

/** The lead to work now, with its next step under the thumb. */
export function NextUpCard({ today }: { today: Today }) {
  // `next` can be missing while `open` isn't empty, as when Hot is chosen and no lead is hot. The
  // section and its tabs then stay, so there is a way back to All. `at` counts from 0: 2 in a list
  // of five reads "3 of 5".
  const { open, hot, shown, next, at, isHot, showHot, step } = today
  // Swiping follows the same rule as the Back and Skip row: with one lead in the list there is
  // nowhere to go, so `step` isn't called.
  const swipe = useSwipeSteps(by => shown.length > 1 && step(by))
  return (
    <Section
      tour="today-next"
      title="Next up"
      aside={
        open.length > 0 && (
          <span data-tour="today-hot">
            <Tabs
              size="sm"
              role="radiogroup"
              label="Which leads"
              value={isHot ? 'hot' : 'all'}
              onChange={id => showHot(id === 'hot')}
              tabs={[
                { id: 'all', label: 'All', count: open.length },
                { id: 'hot', label: 'Hot', count: hot.length },
              ]}
            />
          </span>
        )
      }
    >
      {next && (
        <div {...swipe}>
          <Card>
            <LeadHead lead={next} />
            <p data-vexo-outside="" className="px-4 pb-4 text-reading">
              <WhatToDo lead={next} />
            </p>
            <Actions lead={next} />
            {shown.length > 1 && (
              <div
                data-tour="today-skip"
                className="mt-4 flex items-center justify-between border-line border-t px-2 py-1.5"
              >
                <Button variant="ghost" aria-label="Back to the lead before" onClick={() => step(-1)}>
                  <ChevronLeft />
                  Back
                </Button>
                <span className="num text-compact text-muted">
                  {at + 1} of {shown.length}
                </span>
                <Button variant="ghost" aria-label="Skip to the next lead" onClick={() => step(1)}>
                  Skip
                  <ChevronRight />
                </Button>
              </div>
            )}
          </Card>
        </div>
      )}
    </Section>
  )
}

/**
 * The whole head is one button that opens the lead's profile, so what stands in it is built from
 * spans; block elements aren't allowed inside a button.
 */
function LeadHead({ lead }: { lead: Lead }) {
  const { journey, me } = useLeads()
  const nav = useLeadsNav()
  // `cameFrom` fills the place of `biz` when that is empty. The owner's name is added just for
  // admins and those who assign leads.
  const { id, name, biz, cameFrom } = lead
  return (
    <button
      type="button"
      {...peekLink('leads.lead', { id })}
      onClick={() => {
        // Opening a lead takes away its new mark. The badge below reads the same ids, so it is
        // gone the next time this head renders.
        newLeadIds.drop(id)
        nav.profile(id)
      }}
      className="no-hit flex w-full items-start gap-3 p-4 text-left transition-colors hover:bg-hover"
    >
      <LeadLogo lead={lead} size={44} />
      <span className="min-w-0 grow">
        <span className="flex items-center gap-1.5">
          <span data-vexo-outside="" className="truncate font-semibold text-reading">
            {name}
          </span>
          {newLeadIds.has(id) && <NewBadge />}
        </span>
        <MetaLine
          items={[
            phaseFor(journey, lead).t,
            biz ? <OutsideText key="biz">{biz}</OutsideText> : cameFrom,
            (me.admin || me.assigner) && <OwnerName lead={lead} />,
          ]}
        />
      </span>
      <span
        className={mergeClasses(
          'num max-w-[40%] shrink-0 text-right text-compact text-muted',
          isPastDue(lead, nowBd()) && 'font-medium text-bad',
        )}
      >
        {leadDueText(lead)}
      </span>
    </button>
  )
}

/**
 * Returns plain text, which the card puts in its paragraph. Both ways read the same journey as the
 * step button, so sentence and button belong together.
 */
function WhatToDo({ lead }: { lead: Lead }) {
  const { journey } = useLeads()
  // A lead still at its first step gets the story line instead of the words for where it stands.
  if (stepFor(journey, lead).id === 'first') return storyLine(journey, lead)
  const { title, text } = nowText(journey, lead)
  // Without a title the text stands alone, as the joined form would begin with a stray full stop.
  return title ? `${title}. ${text}` : text
}

/**
 * The step button comes first and the round ones are other ways to reach the lead. A call step
 * with an email address gives WhatsApp and mail, a call step without one gives WhatsApp alone, and
 * any other step with a usable phone number gives phone and WhatsApp.
 */
function Actions({ lead }: { lead: Lead }) {
  const { journey } = useLeads()
  // `dial` runs on the same click that follows the tel: link. The link is what starts the call on
  // the device, so both are needed.
  const { dial } = useLeadActions()
  const { open } = useSheets()
  // When the step itself is a call, a round phone button would offer the same thing twice, so it
  // is left out and mail may take its place.
  const isCall = stepFor(journey, lead).k === 'dial'
  const tel = telLink(lead.phone)
  // As const keeps the variant the literal 'outline'; otherwise it would widen to string before
  // being spread into the buttons.
  const round = { variant: 'outline', className: 'size-12 rounded-full [&_svg]:size-5' } as const
  return (
    <div className="flex items-center gap-2 px-4 last:pb-4">
      <NextStepButton lead={lead} />
      {!isCall && tel && (
        <Button asChild {...round}>
          <a href={tel} aria-label={`Call ${lead.name}`} onClick={() => dial(lead)}>
            <Phone />
          </a>
        </Button>
      )}
      <Button
        {...round}
        aria-label={`Message ${lead.name} on WhatsApp`}
        onClick={() => open({ k: 'msg', id: lead.id, m: 'wa' })}
      >
        <MessageCircle />
      </Button>
      {isCall && lead.email && (
        <Button
          {...round}
          aria-label={`Email ${lead.name}`}
          onClick={() => open({ k: 'msg', id: lead.id, m: 'mail' })}
        >
          <Mail />
        </Button>
      )}
    </div>
  )
}
