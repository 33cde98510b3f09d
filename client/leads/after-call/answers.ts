/*
 * Holds the answers that can be tapped for each question about a call, with their words and icons.
 * The ids are the values kept in the form and later sent to the service, while labels and hints
 * are only shown. Which answers are offered depends on the answer before and on whether the
 * company's journey has meetings.
 */
import {
  Ban,
  CalendarCheck,
  CalendarPlus,
  CircleSlash,
  Clock,
  HandCoins,
  type LucideIcon,
  MessageCircle,
  PhoneCall,
  PhoneMissed,
  PhoneOff,
  ThumbsDown,
  ThumbsUp,
} from 'lucide-react'
import type { Outcome } from '../../../model/leads/call-log'
import { hourOfDay } from '../../core/own-clock'
import type { LeadJourney } from '../words/lead-journey'
import type { AfterInterest, Reached } from './call-log-form'

/**
 * The id type ties a list to one field of the form, so an id that the field can't hold fails to
 * compile.
 */
export interface Answer<Id extends string> {
  id: Id
  label: string
  hint?: string
  icon: LucideIcon
}

export const REACH_ANSWERS: Answer<Reached>[] = [
  { id: 'yes', label: 'We talked', hint: 'They picked up', icon: PhoneCall },
  { id: 'no', label: 'Didn’t reach them', hint: 'No answer, busy, off', icon: PhoneMissed },
]

/**
 * Only "no" gives the list for unanswered calls; "yes" and a question not answered yet both give
 * the other one.
 */
export const outcomesOf = ({ meets, w }: LeadJourney, reached?: Reached): Answer<Outcome>[] =>
  reached === 'no'
    ? [
        { id: 'na', label: 'No answer', hint: 'It rang out', icon: PhoneMissed },
        { id: 'busy', label: 'Busy or cut the call', icon: CircleSlash },
        { id: 'off', label: 'Switched off', hint: 'Or unreachable', icon: PhoneOff },
        { id: 'wrong', label: 'Wrong number', hint: 'Closes the lead', icon: Ban },
      ]
    : [
        { id: 'int', label: 'Interested', hint: meets ? `Wants a ${w}` : 'Wants to buy', icon: ThumbsUp },
        { id: 'cb', label: 'Asked to call back', hint: 'Busy right now', icon: Clock },
        { id: 'not', label: 'Not interested', hint: 'They said no', icon: ThumbsDown },
        { id: 'unq', label: 'Unqualified', hint: 'Not a fit for us', icon: Ban },
      ]

/**
 * A journey with meetings offers "demo" and "booked" first, one without offers "close" in their
 * place. "cbset" and "info" follow in both, so there are four answers or three.
 */
export function nextAnswers({ meets, W, w, sales }: LeadJourney): Answer<AfterInterest>[] {
  const toTheSale: Answer<AfterInterest>[] = meets
    ? [
        {
          ...{ id: 'demo', label: `Book the ${w}`, icon: CalendarPlus },
          hint: sales.company.bookingLink ? 'Send the booking link next' : 'Agree a time with them next',
        },
        {
          ...{ id: 'booked', label: `${W} booked on the call`, icon: CalendarCheck },
          hint: 'Pick the time you agreed',
        },
      ]
    : [{ id: 'close', label: 'Ready to buy', hint: 'Mark the sale when they pay', icon: HandCoins }]
  // The hour in the "info" hint has to stay the same as in tomorrowAtTen, which sets the time that
  // is saved.
  return [
    ...toTheSale,
    {
      ...{ id: 'cbset', label: 'Call back at a set time', icon: Clock },
      hint: 'They want to talk again first',
    },
    {
      ...{ id: 'info', label: 'Send details on WhatsApp first', icon: MessageCircle },
      hint: `Then call tomorrow ${hourOfDay(10)}`,
    },
  ]
}
