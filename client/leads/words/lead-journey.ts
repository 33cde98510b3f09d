import { addDays, dayLabel, isoDate, parseBdDateTime, parseIsoDate } from '../../../model/dates'
import {
  type JourneyShape,
  journeyShape,
  type LeadPhase,
  type LeadStep,
  meetingWords,
  phaseIn,
  phaseOf,
  stepIn,
  stepOf,
} from '../../../model/leads/journey'
import { isPastDue, type Lead } from '../../../model/leads/lead'
import type { LeadsSales } from '../../../model/leads/setup'
import { firstName } from '../../../model/names'
import { nowBd } from '../../core/bd-clock'
import type { LeadsNow } from '../data/read-leads'

/** How the company sells, in its own words. */
export interface LeadJourney {
  shape: JourneyShape
  sales: LeadsSales
  maxTries: number
  /** the meeting as it is called: by itself, inside a sentence, and several */
  W: string
  w: string
  Ws: string
  ws: string
  /** there is a meeting on the way to the sale, and a trial after it */
  meets: boolean
  hasTrial: boolean
}

export function leadJourney({ sales, setup }: Pick<LeadsNow, 'sales' | 'setup'>): LeadJourney {
  const maxTries = setup.maxTries || 5
  return {
    ...{ shape: journeyShape(sales, setup.journey, maxTries), sales, maxTries, ...meetingWords(sales) },
    ...{ meets: sales.style !== 'direct', hasTrial: sales.style === 'demo' },
  }
}

export const stepFor = ({ shape, sales }: LeadJourney, lead: Lead): LeadStep =>
  stepIn(shape, stepOf(shape, sales, lead, nowBd()))

export const phaseFor = ({ shape, sales }: LeadJourney, lead: Lead): LeadPhase =>
  phaseIn(shape, phaseOf(shape, sales, lead, nowBd()))

export const purposeLabel = ({ sales }: LeadJourney, id: string) =>
  sales.purposes.find(purpose => purpose.id === id)?.label ?? id

/** On the button of its next step. */
export const stepButton = (journey: LeadJourney, lead: Lead) =>
  stepFor(journey, lead).btn.replace('{fn}', firstName(lead.name))

/** Whether somebody should have called by now, or said how a meeting went. */
export function isLate(journey: LeadJourney, lead: Lead) {
  if (lead.closed || !isPastDue(lead, nowBd())) return false
  const { id, ph } = stepFor(journey, lead)
  return ph === journey.shape.phases[0]?.id || id === 'logdemo'
}

export const dayOf = (moment: string) => {
  const time = parseBdDateTime(moment)
  return time ? dayLabel(time) : ''
}

/** Days of the trial that are left, and the day on which it ends. */
export function trialOf({ sales }: LeadJourney, { account }: Lead) {
  const began = parseBdDateTime(account)
  if (!began) return undefined
  const days = sales.trialDays || 7
  const left = days - Math.floor((nowBd().getTime() - began.getTime()) / 86_400_000)
  return { left, ends: dayLabel(parseIsoDate(addDays(isoDate(began), days))) }
}
