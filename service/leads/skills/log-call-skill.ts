/*
 * Turns what somebody tells of a call into an action that logs it, with a preview of what the call
 * does to the lead. Patterns first read the message for a corrected number, then for a purchase
 * made elsewhere, then for an ordinary outcome. run finds the lead, asks for a day where one is
 * missing, builds the log and asks what would follow from it. A corrected number leaves this path
 * early and becomes a change of the lead's details, with no call logged.
 */
import { latinDigits } from '../../../model/bangla-digits'
import { clockText, formatBdDateTime, parseBdDateTime, shortDay, wallTimeOf } from '../../../model/dates'
import type { AfterCall, LeadCallLog, Outcome } from '../../../model/leads/call-log'
import type { Lead } from '../../../model/leads/lead'
import { clockOn, daysIn, writtenSo } from '../../assistant'
import {
  act,
  dayAhead,
  needed,
  oneOf,
  skill,
  someForm,
  someName,
  someText,
  Unclear,
  type Work,
} from '../../kernel/skill'
import { ANY_TIME_OF_DAY } from '../../kernel/time-of-day'
import { WHO_IS_NEXT } from './call-again'
import type { CallOutcome } from './call-outcome'
import { callTime } from './call-time'
import { CALLED_BEFORE, type CallTold, CLOSES, callTold, surelyOfLead } from './call-told'
import { closing } from './close-lead-skill'
import { boughtElsewhereIn } from './closed-lead'
import { reasonOfCall } from './closing-reason'
import { linkTo, oneLead, openLeads } from './find-lead'
import { leadCorrected } from './lead-corrected'
import { undoOfLead } from './undo-of-lead'

/**
 * The type check at the end demands a code for each outcome that can be told, so a new CallOutcome
 * without one does not compile.
 */
const OUTCOMES = {
  interested: 'int',
  'call back': 'cb',
  'not interested': 'not',
  'no fit': 'unq',
  'no answer': 'na',
  busy: 'busy',
  'switched off': 'off',
  'wrong number': 'wrong',
} as const satisfies Record<CallOutcome, Outcome>

/**
 * These outcomes are logged with reached 'no', the other four with 'yes'.
 */
const NOT_REACHED: Outcome[] = ['na', 'busy', 'off', 'wrong']

/** "Wrong number for Nur Jahan, the right one is 01711 223344": that lead is no lost one. */
function rightNumber(text: string) {
  // The first pattern that fits wins. “Uttara Mart er number bhul, notun number 01711223344” gives
  // the lead “Uttara Mart” and the right number 01711223344.
  const { lead, right } =
    (RIGHT_NUMBER.exec(text) ?? RIGHT_IN_BANGLA.exec(text) ?? NOW_REACHED.exec(text))?.groups ?? {}
  // The outcome is filled in because the skill requires one and would otherwise ask for it; run
  // returns on the right number before using it.
  return lead && right ? { lead, right: latinDigits(right), outcome: 'wrong number' as const } : undefined
}
/** "Harun or Rashid's email is harun@bismillah.example, add it", "tania apar notun number 01711223344": a colleague's stands elsewhere */
const NOW_REACHED = writtenSo(
  "^(?<lead>[^,;:\\d]{2,60}?)(?:['’]s| ?(?:er|r)|ের| এর|র) (?:(?:new|right|notun|নতুন) )?(?:e-?mail|phone|number|mobile|ইমেইল|ফোন|নম্বর|নাম্বার)(?: (?:number|no|id|address|নম্বর))?(?: ?(?:ta|টা))?(?: (?:is|now|ekhon|holo|হলো|(?:has )?changed(?: to)?|(?:change|bodol|bodle|চেঞ্জ|বদল|বদলে) ?(?:ho|ge|হ|গে|গি)[\\p{L}\\p{M}]+))*[,:]? (?<right>[\\w.+-]+@[\\w-]+(?:\\.[\\w-]+)+|[0০]?[1১][\\d০-৯](?:[ -]?[\\d০-৯]){8})(?![\\d০-৯])",
)
/** "Uttara Mart er number bhul, notun number 01711223344" */
const RIGHT_IN_BANGLA = writtenSo(
  '^(?<lead>[^,;:\\d]{2,60}?)(?: ?(?:er|r)|ের| এর|র) (?:(?:phone|ফোন) )?(?:number|no|নম্বর|নাম্বার) ?(?:ta|টা)? (?:bh?ul|vul|wrong|ভুল)(?: (?:chh?ilo|a[cs]h?e|ছিল|আছে))?[,;:.।] .{0,40}?(?:notun|thik|sh?othik|asol|new|right|নতুন|ঠিক|সঠিক|আসল)(?: ?(?:number|no|one|ta|নম্বর|নাম্বার|টা|hobe|holo|হবে|হলো))*:? (?<right>[0০]?[1১][\\d০-৯](?:[ -]?[\\d০-৯]){8})(?![\\d০-৯])',
)
/**
 * Takes eleven digits from 01, or ten without the 0, with single spaces or hyphens between the
 * later ones, so “01711 223344” fits. The last lookahead refuses a longer row of digits instead of
 * cutting it short.
 */
const RIGHT_NUMBER =
  /^(?:(?:i have |we have )?(?:the |a )?(?:wrong|old) number (?:for|of) (?<lead>[^,.;:\d]{2,60}))[,.;:] (?:.{0,40}?(?:right|correct|new)(?: (?:one|number|phone|is)){0,3}:?|(?:it['’]?s|it is|use|should be|call)(?: now)?) (?<right>0?1\d(?:[ -]?\d){8})(?!\d)/iu

function refusedIn(text: string) {
  const lost = boughtElsewhereIn(text)
  return lost && { ...lost, outcome: 'not interested' as const }
}

/** "Called Uttara Mart, no answer again, close the lead"; what wasn't called just now is only closed */
function withClosing(text: string, told: CallTold | undefined) {
  const [close] = CLOSES.exec(text) ?? []
  // Wanting the lead closed while telling of an earlier call yields nothing here, even if an
  // outcome was recognised; otherwise an old call would be logged as if made now.
  if (close && CALLED_BEFORE.test(text)) return undefined
  return told && { ...told, ...(close && { close }) }
}

export const logCallSkill = skill({
  name: 'lead_call_log',
  title: 'Log a call with a lead',
  module: 'leads',
  by: 'legacy:apiLogCall',
  asked: [
    'Log a call with the lead {lead}: {outcome}',
    'I called the lead {lead}: {outcome}',
    'I spoke with the lead {lead}: {outcome}',
    'I talked to the lead {lead}: {outcome}',
    'Log my call to {lead}, {outcome}',
    '{lead} is {outcome}, close the lead',
    'The lead {lead} is not answering',
    '{lead} লিডকে কল করেছি: {outcome}',
  ],
  // Takes only what surelyOfLead accepts, whereas readsAll falls back on callTold. The two
  // otherwise try the same readings in the same order.
  hears: text => rightNumber(text) ?? refusedIn(text) ?? withClosing(text, surelyOfLead(text)),
  readsAll(text) {
    const told = rightNumber(text) ?? refusedIn(text) ?? withClosing(text, callTold(text))
    // The four keys are present even if the message said nothing about them. What was told is
    // spread last, so that it replaces the undefined values.
    return told && { outcome: undefined, day: undefined, time: undefined, note: undefined, ...told }
  },
  next: text => (WHO_IS_NEXT.test(text) ? { skill: 'leads_due', values: {} } : undefined),
  takes: {
    lead: needed(someName('name, business or phone number of a lead', ['leads']), 'Which lead?'),
    outcome: needed(
      oneOf('what came of the call', {
        interested: ['interested', 'আগ্রহী'],
        'call back': ['call back', 'call again', 'পরে কল'],
        'not interested': ['not interested', 'said no', 'আগ্রহী না'],
        'no fit': ['no fit', 'unqualified'],
        'no answer': [
          'no answer',
          'nobody picked up',
          'nobody answered',
          'did not answer',
          'did not pick up',
          'didnt pick up',
          'dhore nai',
          'dhore na',
          'ধরেনি',
          'ধরে নাই',
        ],
        busy: ['busy', 'cut the call', 'ব্যস্ত'],
        'switched off': ['switched off', 'phone off', 'ফোন বন্ধ'],
        'wrong number': ['wrong number', 'ভুল নম্বর'],
      }),
      'What came of the call?',
    ),
    note: { ...someText('what was said'), aside: text => callTold(text)?.note },
    reason: someText('why they are not interested or no fit, as the company calls it'),
    day: dayAhead('when to call back, where they said so'),
    time: someForm('the time of day to call back', ANY_TIME_OF_DAY),
    close: someForm('only where they want the lead closed as well, in their words', CLOSES),
    right: {
      ...someText('only where they tell the right number in place of a wrong one: that number'),
      aside: text => rightNumber(text)?.right,
    },
  },
  async run(work, { lead: typed, outcome: said, note = '', reason, day, time, close, right }) {
    // Comes before oneLead so that a second outcome for the lead that was just closed gets advice
    // on undoing.
    const closed = await justClosed(work, typed)
    if (closed) return { text: closed, isWritten: true }
    const lead = await oneLead(work, typed)
    if (right) {
      const { name, email, phone, biz: business } = lead
      // Only the contact that was told is replaced and the other is kept. An “@” marks an email
      // address; otherwise all but the digits is dropped, so “01711 223344” becomes 01711223344.
      const reached = right.includes('@')
        ? { phone, email: right }
        : { email, phone: right.replace(/\D/g, '') }
      return leadCorrected(work, lead, { name, business, ...reached, note: '' })
    }
    const outcome = OUTCOMES[said]
    const { lists } = await openLeads(work)
    // Only a refusal or a bad fit looks for a reason among the company's own; a wrong number ends
    // the lead without one.
    const lost =
      outcome === 'not' || outcome === 'unq' ? reasonOfCall(lists.lost, outcome, reason, note) : undefined
    // A call back without a day can't be planned, so the day is asked for before anything is
    // built.
    if (outcome === 'cb' && !day)
      throw new Unclear('day', { question: 'On which day do they want to be called back?', options: [] })
    // "he wants 200 polos, but only after Eid": the usual next call would come too early
    if (outcome === 'int' && !day && ONLY_LATER.test(note))
      throw new Unclear('day', { question: 'On which day should they be called next?', options: [] })
    // A call that ends the lead plans no further one, so a day told along with it is ignored. A
    // refusal for which reasonOfCall returns undefined does not count as ended here.
    const isOver = lost !== undefined || outcome === 'wrong'
    const callBackAt = day && !isOver ? await callTime(work, day, time) : undefined
    // The same log goes into the question about what follows and into the action, so the preview
    // matches what will be logged.
    const log: LeadCallLog = {
      ...{ outcome, note, lost, callBackAt, profile: {}, noSend: true },
      reached: NOT_REACHED.includes(outcome) ? 'no' : 'yes',
      startedAt: formatBdDateTime(wallTimeOf(work.now)),
      ...(outcome === 'int' && callBackAt && { next: 'cbset' as const }),
    }
    const next = await work.ask('leads.afterCall.get', lead.id, log)
    // Looks for a coming day in the note only if no call back was set. Dates compare as text, year
    // first, so '2026-01-05' is later than '2026-01-01'; today and earlier days are passed over.
    const unplanned = callBackAt
      ? undefined
      : daysIn(note, clockOn(work.today)).find(({ from, day = from }) => day > work.today)
    const text = unplanned && onlyNoted(note.slice(unplanned.at, unplanned.end))
    // The log comes first. A separate closing is added only if it was asked for and the log does
    // not close the lead already; without that check the lead would be closed twice.
    return {
      ...(text && { text }),
      acts: [
        act('legacy:apiLogCall', [lead.id, log], {
          title: `Log a call with ${lead.name}: ${said}`,
          details: [
            { k: 'Lead', v: lead.name },
            { k: 'What came of it', v: said },
            ...whatFollows(lead, next, callBackAt !== undefined),
            ...(note ? [{ k: 'Note', v: note }] : []),
          ],
          follows: ['Next due'],
          show: { page: 'leads.lead', params: { id: lead.id } },
          undo: undoOfLead(lead.id, ['callsMade', 'followUp']),
          ...(next.lost && { weight: 'danger' }),
        }),
        ...(close && !next.lost ? [await closing(work, lead, said)] : []),
      ],
      isWritten: true,
    }
  },
})

/**
 * A letter has to follow: “only after Eid” and “not before Friday” fit, “only after 5” does not.
 */
const ONLY_LATER = /(?<!\p{L})(?:only after|not (?:until|till|before)) \p{L}/iu

/** "Azad, not interested" (done), "no, interested": no call can be logged with whom the last one closed. */
async function justClosed(work: Work, typed: string) {
  // Applies only if the name fits exactly one lead and that one is closed. With several hits it
  // steps aside and leaves the choice to oneLead.
  const [lead, ...others] = await work.ask('leads.find.list', typed)
  if (!lead?.closed || others.length) return undefined
  const [done] = await work.ask('vexo.done', work.thread)
  // Both the kind of action and the lead must match; a lead closed in some other way gets no
  // advice to undo a call.
  return done?.fn === 'legacy:apiLogCall' && done.show?.params.id === lead.id
    ? `The call that was just logged closed ${linkTo(work, lead)}. Say “undo that” to take it back, and then tell me what came of the call.`
    : undefined
}

const onlyNoted = (day: string) =>
  `“${day}” stands in the note alone: for a call or a meeting then, ask me for that as well.`

/** A call moves the lead on, also where nobody said when to call again: what was agreed before may be gone then. */
function whatFollows({ followUp, doBy }: Lead, { due, lost }: AfterCall, isAgreed: boolean) {
  // A closed lead has no next date, so this row stands alone.
  if (lost) return [{ k: 'Closes the lead', v: lost }]
  // Names the old date only if it really changes: a follow-up moved from 5 to 8 January shows the
  // 8th “instead of” the 5th, and an unchanged one shows no such remark.
  const before = followUp && followUp !== due ? ` (instead of ${momentOf(followUp)})` : ''
  // A due date equal to doBy is left out unless a call back was agreed, which is always shown.
  return due === doBy && !isAgreed
    ? []
    : [{ k: isAgreed ? 'Call back' : 'Next due', v: `${momentOf(due)}${before}` }]
}

function momentOf(at: string) {
  const time = parseBdDateTime(at)
  // A text that can't be read as a moment gives an empty string, not an error.
  return time ? `${shortDay(at.slice(0, 10), true)}, ${clockText(time)}` : ''
}
