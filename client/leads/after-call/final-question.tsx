/*
 * Shows the last step of the questions: a heading with a line on what saving will do, and below it
 * whatever still has to be picked. Both halves are chosen from the same answers, one by wordsOf
 * and one by Choice, so a new outcome or next step has to be handled in both. Picked values go
 * back into the form, and nothing is saved from here.
 */
import { WRONG_NUMBER } from '../../../model/leads/call-log'
import type { Lead } from '../../../model/leads/lead'
import { firstName } from '../../../model/names'
import { hourOfDay } from '../../core/own-clock'
import { Button } from '../../ui/button'
import { useLeads } from '../data/leads-data'
import { LeadTimePicker } from '../sheets/lead-time-picker'
import type { LeadJourney } from '../words/lead-journey'
import { CallBackTimes } from './call-back-times'
import { type CallLogForm, callsBack } from './call-log-form'
import type { FormProps } from './form-props'
import { nextTryOf } from './next-try'
import { Reasons } from './reason-chips'

/** What belongs to the answers: a time, a reason, or only what saving does. */
export function FinalQuestion(props: FormProps) {
  const { journey } = useLeads()
  const { title, text } = wordsOf(props.form, props.lead, journey)
  return (
    <>
      <h2 id="call-question" className="font-semibold text-xl">
        {title}
      </h2>
      {text && <p className="mt-1 text-muted text-sm">{text}</p>}
      <Choice {...props} />
    </>
  )
}

/**
 * Gives the heading and the text that explains what follows from the answers.
 */
function wordsOf(form: CallLogForm, lead: Lead, journey: LeadJourney): { title: string; text?: string } {
  const { outcome, next } = form
  const { w, sales } = journey
  const fn = firstName(lead.name)
  const hasLink = sales.company.bookingLink !== ''
  // Comes before the switch because it covers two outcomes: "cb", and "int" with "cbset". The
  // "int" case below therefore never sees "cbset".
  if (callsBack(form)) return { title: 'When should you call back?' }
  switch (outcome) {
    case 'int':
      if (next === 'booked')
        return {
          title: `When is the ${w}?`,
          text: `Save the time you agreed.${hasLink ? ' To send them an invite, book it on your booking page too.' : ''}`,
        }
      if (next === 'close')
        return {
          title: 'Close the sale',
          text: `Save this call. When ${fn} pays, mark the sale on their page.`,
        }
      if (next === 'info')
        return {
          title: 'Send details, call tomorrow',
          text: `WhatsApp opens with your intro when you save. Their next call is set for tomorrow ${hourOfDay(10)}.`,
        }
      // What is left of "int" is "demo", as the last step isn't reached after interest without a
      // next step.
      return {
        title: `Book the ${w} next`,
        text: hasLink
          ? `Save this call. Then send ${fn} the booking link on WhatsApp so they pick a time.`
          : `Save this call. Then agree a time for the ${w} with ${fn} and set it on their page.`,
      }
    case 'not':
      return {
        title: 'Why not?',
        text: '“Not now” brings them back on a date. The others close the lead.',
      }
    case 'unq':
      return { title: 'Why unqualified?', text: "Closes the lead. It won't count as a lost sale." }
    case 'wrong':
      return {
        title: 'Wrong number',
        text: `This closes the lead as “${WRONG_NUMBER}”. If you have another number, add it on their page instead.`,
      }
    default:
      // Takes "na", "busy" and "off", where the words depend on what the company's rules do after
      // this try.
      return nextTryOf(journey, lead)
  }
}

/**
 * Picks the control by the first rule that fits: times to call back, reasons, a meeting time, or
 * nothing.
 */
function Choice(props: FormProps) {
  const { lead, form, onChange } = props
  const { journey } = useLeads()
  const { outcome, next } = form
  const { bookingLink } = journey.sales.company
  // An unanswered call also gets the times, so that the automatic next try can be changed. A wrong
  // number is kept out, since it closes the lead and there is nobody to call again.
  if (callsBack(form) || (form.reached === 'no' && outcome !== 'wrong')) return <CallBackTimes {...props} />
  if (outcome === 'not' || outcome === 'unq') return <Reasons {...props} />
  // "demo", "close", "info" and a wrong number need no further choice, so the heading and its text
  // stand alone.
  if (next !== 'booked') return null
  return (
    <div className="mt-4 grid gap-3">
      <LeadTimePicker
        kind="demo"
        self={lead.id}
        value={form.meetingAt}
        onChange={meetingAt => onChange({ ...form, meetingAt })}
      />
      {bookingLink && (
        <Button asChild variant="outline" className="justify-self-start">
          <a href={bookingLink} target="_blank" rel="noreferrer">
            Open your booking page
          </a>
        </Button>
      )}
    </div>
  )
}
