/*
 * Turns a lead into the sentences and labels that tell its story, whether to call, how it stands
 * and what to do next. The id from stepFor steers callNeed, ctxLine and whatToDo, each with its
 * own switch, so a new step id needs a branch wherever it should have words. The journey decides
 * the wording: whether there is a meeting, and whether a trial follows it. Nothing is stored here;
 * waiting times and lateness are worked out anew at each call.
 */
import { parseBdDateTime } from '../../../model/dates'
import { doByTime, isPastDue, isWonStage, type Lead, stageNumber, triesMade } from '../../../model/leads/lead'
import { firstName } from '../../../model/names'
import { telLink } from '../../../model/phone'
import { lowerFirstAlways, plural } from '../../../model/words'
import { agoText, nowBd, whenText, whenTextInline } from '../../core/bd-clock'
import { bookSentAt, lastSent } from './last-sent'
import { leadDueText } from './lead-due-text'
import { dayOf, type LeadJourney, stepFor, trialOf } from './lead-journey'

const HOUR = 3_600_000

/** Where a lead came from and how far it is, in one sentence or two. */
export function storyLine({ sales, meets, w, W }: LeadJourney, lead: Lead) {
  const { cameFrom, cameIn, demoStatus, demoAt, callsMade, lastOutcome } = lead
  // The first entry that has a story and whose match occurs in cameFrom wins, so the order of
  // sourceTexts matters where several fit.
  const told = sales.sourceTexts.find(({ match, story }) => story && cameFrom.includes(match))?.story
  const opening = told ?? (cameFrom ? `Came in via ${cameFrom}` : 'New lead')
  const start = `${opening}${cameIn && ` on ${dayOf(cameIn)}`}.`
  const meeting = timeText(demoAt)
  // From stage 4 to 6 the line tells of the meeting itself, so a Cancelled status there does not
  // lead to the rebook sentence.
  const hasMet = [4, 5, 6].includes(stageNumber(lead))
  if (meets && demoStatus === 'Cancelled' && !hasMet)
    return `${start} Cancelled the ${w}${meeting && ` for ${meeting}`}. Call to rebook.`
  if (meets && hasMet) return meeting ? `${start} ${W} ${meeting}.` : start
  // This holds until a try is made; after that the outcome of the last call says more.
  if (lead.again && !triesMade(lead)) return `${start} Asked again ${timeInline(lead.again.at)}.`
  return callsMade > 0
    ? `${start} Last call: ${outcomeWords(lastOutcome)}.`
    : `${start} No one has called yet.`
}

/** Without the mark that says whether they were reached. */
export const outcomeWords = (outcome: string) => outcome.replace(/^[✓✕]\s*/, '')

/** How they reached the company, inside a message. */
export const enquiryOf = ({ sales }: LeadJourney, { cameFrom }: Lead) =>
  sales.sourceTexts.find(({ match, phrase }) => phrase && cameFrom.includes(match))?.phrase ?? 'your enquiry'

export interface CallNeed {
  /** call now, not yet, look at it, or late */
  t: 'go' | 'wait' | 'warn' | 'bad'
  /**
   * The whole sentence to show, with its full stop.
   */
  w: string
}

/** Why a lead is to be called; nothing where there is nobody to call. */
export function callNeed(journey: LeadJourney, lead?: Lead): CallNeed | undefined {
  // Without a lead, once it is closed or won, or where telLink makes nothing of the phone number,
  // there is no call to suggest.
  if (!lead || lead.closed || isWonStage(lead) || !telLink(lead.phone)) return undefined
  const { w, maxTries, sales } = journey
  const now = nowBd()
  const due = doByTime(lead)
  const isLate = isPastDue(lead, now)
  // This is also true for a time that has passed, which is why lateness is asked first wherever
  // both are used.
  const isSoon = due !== undefined && due.getTime() - now.getTime() < 2 * HOUR
  // Due in 90 minutes gives 'go' and due in three hours 'wait'; a lead with no due time waits too.
  const tone = isLate ? 'bad' : isSoon ? 'go' : 'wait'
  const late = leadDueText(lead)
  // For steps where they named the time themselves: the tone follows that time, and how late it is
  // goes in brackets before the full stop.
  const atTheirTime = (text: string) => ({ t: tone, w: isLate ? `${text} (${late}).` : `${text}.` }) as const
  switch (stepFor(journey, lead).id) {
    case 'first': {
      const what = lead.again ? 'They asked again. Call them' : 'New lead. Make the first call'
      // A first call ignores the shared tone: it is 'go' even when the due time is far off or not
      // set.
      return isLate ? { t: 'bad', w: `${what} (${late}).` } : { t: 'go', w: `${what} now.` }
    }
    case 'retry': {
      // The first that fits is used: late, due within two hours, a later time, or nothing where no
      // time is set.
      const when = isLate ? `, ${late}` : isSoon ? ', due now' : due ? `, next try ${whenText(due)}` : ''
      return { t: tone, w: `Not reached yet. Try ${nextCall(journey, lead)} of ${maxTries}${when}.` }
    }
    case 'callback':
      return atTheirTime(`They asked us to call back ${timeText(lead.followUp) || 'later'}`)
    case 'later':
      return atTheirTime(`Said not now. Ask again ${dayOf(lead.followUp) || 'soon'}`)
    case 'book': {
      // Takes the later of the link time kept on the lead and the one remembered on this device;
      // without either, the link counts as not sent yet.
      const sent = bookSentAt(lead)
      if (!sent)
        return {
          t: 'go',
          w: sales.company.bookingLink
            ? `Interested. Call and book the ${w} together, or send the booking link.`
            : `Interested. Call and agree a time for the ${w}.`,
        }
      const hours = (now.getTime() - sent.getTime()) / HOUR
      const then = hours >= 24 ? `Call and book the ${w} together.` : 'Call if they don’t book by tomorrow.'
      // After 10 hours this waits, after 30 it warns and after 50 it is bad. The larger limit has
      // to be tested first, since 50 also passes the smaller one.
      return {
        t: hours >= 48 ? 'bad' : hours >= 24 ? 'warn' : 'wait',
        w: `Booking link sent ${agoText(sent)}, not booked yet. ${then}`,
      }
    }
    case 'rebook': {
      // A status other than No-show or Cancelled counts as moved.
      const did =
        lead.demoStatus === 'No-show' ? 'missed' : lead.demoStatus === 'Cancelled' ? 'cancelled' : 'moved'
      return { t: isLate ? 'bad' : 'warn', w: `They ${did} the ${w}. Call to set a new time.` }
    }
    default:
      return undefined
  }
}

/**
 * With five tries allowed, two made gives 3; five made still gives 5, so the text cannot read "6
 * of 5".
 */
const nextCall = ({ maxTries }: LeadJourney, lead: Lead) => Math.min(triesMade(lead) + 1, maxTries)

/** "Today 3:05 pm", or empty */
export function timeText(moment: string) {
  const time = parseBdDateTime(moment)
  return time ? whenText(time) : ''
}

/** The same inside a sentence. */
export function timeInline(moment: string) {
  // A missing or unreadable time gives an empty text, which lets callers put their own word after
  // ||, such as 'earlier' or 'booked'.
  const time = parseBdDateTime(moment)
  return time ? whenTextInline(time) : ''
}

/** How a lead stands, in a few words for lists. */
export function ctxLine(journey: LeadJourney, lead: Lead): string {
  const { sales, meets, hasTrial, w, W, maxTries } = journey
  const { cameIn, followUp, demoAt, demoStatus, paidOn, plan } = lead
  const step = stepFor(journey, lead)
  // The joining words come along only when a day is given, so a label does not end in a loose
  // "since" or "on".
  const onDay = (day: string, before = ' ') => (day ? `${before}${dayOf(day)}` : '')
  switch (step.id) {
    case 'first':
      return lead.again
        ? `Asked again${onDay(lead.again.at, ' on ')}`
        : `Never called${onDay(cameIn, ' · came in on ')}`
    case 'retry':
      return `Call ${nextCall(journey, lead)} of ${maxTries} · ${leadDueText(lead) || 'due now'}`
    case 'callback':
      return `Call back ${timeInline(followUp) || lowerFirstAlways(leadDueText(lead))}`
    case 'later':
      return `Ask again ${dayOf(followUp) || 'later'}`
    case 'book':
      // Once the booking message was opened on this device, the label stops asking for it, for as
      // long as lastSent remembers it.
      if (lastSent(lead)?.p === 'book') return 'Booking link sent today'
      return sales.company.bookingLink
        ? 'Interested · send the booking link'
        : `Interested · agree a time for the ${w}`
    case 'demo':
      return timeInline(demoAt) ? `${W} ${timeInline(demoAt)}` : `${W} time not set`
    case 'logdemo':
      return `${W} was ${timeInline(demoAt) || 'earlier'}`
    case 'rebook': {
      const missed = hasTrial ? 'Didn’t join' : 'Didn’t happen'
      // Rescheduled goes before missed, and the next line puts Cancelled before both.
      const moved = demoStatus.includes('Rescheduled') ? 'They moved it' : missed
      return `${demoStatus === 'Cancelled' ? 'Cancelled' : moved}${onDay(demoAt, ' · ')}`
    }
    case 'setup':
      return `Joined the ${w}${onDay(demoAt)}`
    case 'customer':
      return `Customer${onDay(paidOn, ' since ')}${plan && ` · ${plan}`}`
    case 'onboard': {
      // This has to be asked before hasTrial: a direct sale has no trial either, and would
      // otherwise be told that its meeting is done.
      if (!meets) return 'Interested · close the sale'
      if (!hasTrial) return `${W} done${onDay(demoAt)} · close the sale`
      const trial = trialOf(journey, lead)
      if (!trial) return `In the ${sales.trialDays || 7}-day trial`
      // In a 7-day trial that began three full days ago 4 days are left; at zero or below it shows
      // the end date instead.
      return trial.left > 0 ? `Trial · ${plural(trial.left, 'day')} left` : `Trial ended ${trial.ends}`
    }
    default:
      // A step the company made itself shows its own title; any other id without a branch gives an
      // empty label.
      return step.custom ? step.t : ''
  }
}

/** What to do with a lead now, and why. */
export function nowText(journey: LeadJourney, lead: Lead): { title?: string; text: string } {
  const step = stepFor(journey, lead)
  // Custom steps bring their own title and hint, so they skip whatToDo, which has words only for
  // the built-in ids.
  if (step.custom) return { title: step.t, text: step.hint || 'When it is done, tap the button below.' }
  return { text: whatToDo(journey, lead, step.id) }
}

/**
 * Gives the advice for one built-in step; ids it doesn't know get an empty text. Optional parts
 * such as the plan or the date of payment bring their own comma or "since", so the sentence still
 * reads well without them.
 */
function whatToDo(journey: LeadJourney, lead: Lead, step: string) {
  const { sales, meets, hasTrial, w, W, maxTries } = journey
  const { followUp, demoAt, demoStatus, paidOn, plan } = lead
  const fn = firstName(lead.name)
  switch (step) {
    case 'first':
      return `${lead.again ? `${fn} asked again` : `No one has called ${fn} yet`}. Call now: the first company to call usually wins.`
    case 'retry':
      return `No answer last time. Try again (call ${nextCall(journey, lead)} of ${maxTries}). Still no answer? Send the WhatsApp.`
    case 'callback':
      return `${fn} asked for a call back${followUp && ` ${timeInline(followUp)}`}. Call at that time.`
    case 'later':
      return `${fn} said not now. Ask again on ${dayOf(followUp) || 'the follow-up date'} and see if the timing is better.`
    case 'book':
      return sales.company.bookingLink
        ? `${fn} is interested. Send the booking link. Once a time is agreed, set it here.`
        : `${fn} is interested. Agree a time for the ${w}, then set it here.`
    case 'demo':
      return `${W} ${timeInline(demoAt) || 'booked'}. Send a reminder, then ${hasTrial ? 'join' : 'be there'} on time.`
    case 'logdemo':
      return `The ${w} was ${timeInline(demoAt) || 'earlier'}. ${hasTrial ? `Did ${fn} join?` : 'Did it happen?'}`
    case 'rebook': {
      const missed = hasTrial ? `${fn} didn’t join the ${w}` : `The ${w} with ${fn} didn’t happen`
      const moved = demoStatus.includes('Rescheduled') ? `${fn} moved the ${w}` : missed
      // The same order as in ctxLine: cancelled first, then moved, then missed.
      const said = demoStatus === 'Cancelled' ? `${fn} cancelled the ${w}` : moved
      return `${said}${demoAt && ` on ${dayOf(demoAt)}`}. Send the rebook message, then set the new time.`
    }
    case 'customer':
      return `${fn} is a paying customer${paidOn && ` since ${dayOf(paidOn)}`}${plan && `, on ${plan}`}. Nothing to do.`
    case 'setup':
      return `${fn} joined the ${w}. Create their account to start the ${sales.trialDays || 7}-day free trial.`
    case 'onboard':
      // Starts with the label from ctxLine, which has no full stop of its own, as in "Trial · 4
      // days left. Help …".
      if (hasTrial) return `${ctxLine(journey, lead)}. Help ${fn} go live, then mark the first payment.`
      return meets
        ? `The ${w} with ${fn} is done. Agree the deal, then mark the sale when they pay.`
        : `${fn} is interested. Agree the deal, then mark the sale when they pay.`
    default:
      return ''
  }
}
