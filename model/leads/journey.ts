/*
 * Works out on which step of the sales journey a lead stands, and builds the phases and steps to
 * which that answer refers. journeyShape merges built-in phases and steps, which depend on the
 * selling style, with the company's settings. stepOf then derives a step id from a lead's stage,
 * calls and meeting, unless a custom step was set by hand, and stepIn and phaseIn turn ids into
 * what is shown. The ids that autoStepOf returns must match those in builtInSteps, because stepIn
 * falls back to the first call for an id it can't find. Nothing is stored here, so the place can
 * change just because time passes.
 */
import { parseBdDateTime } from '../dates'
import { lowerFirst, lowerFirstAlways, pluralS } from '../words'
import { isCancelled, isInterested, isWonStage, type Lead, stageNumber, triesMade } from './lead'
import type { LeadJourneySettings, LeadsSales } from './setup'

export interface LeadPhase {
  id: string
  t: string
  goal: string
  /** its place, from 1 */
  n: number
}

/** The next thing to do with a lead. */
export interface LeadStep {
  id: string
  ph: string
  t: string
  /** inside a line */
  s: string
  /** on a small button, and on a big one, where {fn} stands for their first name */
  pill: string
  btn: string
  k: 'dial' | 'fwd' | 'wa' | 'custom'
  v?: 'log' | 'demo' | 'account' | 'paid'
  /** the purpose of its message */
  p?: string
  /**
   * May hold {max}, which journeyShape replaces with the number of tries.
   */
  hint: string
  custom?: true
  /**
   * Id of the step behind which a custom one goes; it counts only where its phase has no saved
   * order.
   */
  after?: string
}

type SellingWords = Pick<LeadsSales, 'style' | 'word' | 'company'>

export const CUSTOMER_STEP: LeadStep = {
  ...{ id: 'customer', ph: 'customer', t: 'Paying customer', s: 'paying customer' },
  ...{ pill: 'Open', btn: 'Open', k: 'fwd', hint: '' },
}

/**
 * Stands outside the numbered phases, hence place 0; phaseIn also gives it for an id that the
 * shape doesn't have.
 */
const CLOSED_PHASE: LeadPhase = {
  ...{ id: 'closed', n: 0, t: 'Closed' },
  goal: 'Lost, unqualified or duplicate. Nothing to do.',
}

/** What the company calls its meeting: as written, inside sentences, and several of them. */
export function meetingWords({ word }: Pick<LeadsSales, 'word'>) {
  const W = word || 'Meeting'
  const w = lowerFirst(W)
  return { W, w, Ws: pluralS(W), ws: pluralS(w) }
}

export function builtInPhases(sales: SellingWords): LeadPhase[] {
  const { style, company } = sales
  const { W, w } = meetingWords(sales)
  const reach =
    style === 'direct'
      ? 'Get them on the phone and close the sale.'
      : `Get them on the phone and find out if they want a ${w}.`
  const meet =
    style === 'demo'
      ? `They’re interested. Get them to see ${company.name || 'it'} live.`
      : `They’re interested. Book the ${w} and make it happen.`
  // The customer phase has to stay last, because journeyShape cuts off the last one and adds its
  // own. Selling directly gives 2 phases, with meetings 3, with demos 4. The id stays "demo"
  // whatever the company calls its meeting.
  const phases = [
    { id: 'reach', t: 'Reach', goal: reach },
    ...(style === 'direct' ? [] : [{ id: 'demo', t: W, goal: meet }]),
    ...(style === 'demo'
      ? [{ id: 'trial', t: 'Trial', goal: 'They saw it. Set up their account and get the first payment.' }]
      : []),
    { id: 'customer', t: 'Customer', goal: 'Paying customers.' },
  ]
  return phases.map((phase, place) => ({ ...phase, n: place + 1 }))
}

const call = (id: string, t: string, s: string, btn: string, hint: string): LeadStep => ({
  ...{ id, ph: 'reach', t, s, pill: 'Call', btn, k: 'dial', hint },
})

/** The steps on which leads stand by themselves, by what came of calls and meetings. */
export function builtInSteps(sales: SellingWords): LeadStep[] {
  const { style } = sales
  const { w } = meetingWords(sales)
  const form = (id: string, v: 'log' | 'demo', t: string, pill: string, btn: string): LeadStep => ({
    ...{ id, ph: 'demo', t, s: lowerFirstAlways(t), pill, btn, k: 'fwd', v, hint: '' },
  })
  // Shares the id "onboard" with the first payment step of the demo style, so autoStepOf can
  // return one id for closing a sale in each style.
  const sale = (ph: string, hint: string): LeadStep => ({
    ...{ id: 'onboard', ph, t: 'Close the sale', s: 'close the sale', pill: 'Won', btn: 'Mark as won' },
    ...{ k: 'fwd', v: 'paid', hint },
  })
  const reach = [
    call(
      'callback',
      'Asked to call back',
      'call back at their time',
      'Call {fn} back',
      'We spoke. They picked a time for us to call.',
    ),
    call('first', 'First call', 'first call', 'Call {fn}', 'New leads. Nobody has spoken to them yet.'),
    call(
      'retry',
      'No answer yet',
      'try again',
      'Try {fn} again',
      'We called but could not get through. Up to {max} tries.',
    ),
    call(
      'later',
      'Ask again later',
      'ask again',
      'Ask {fn} again',
      'Said not now. Ask again on the date set, in case the timing is better.',
    ),
  ]
  if (style === 'direct') return [...reach, sale('reach', 'They want to buy. Mark the sale when they pay.')]
  const meeting: LeadStep[] = [
    form('logdemo', 'log', 'Log what happened', 'Log', 'Log what happened'),
    form('rebook', 'demo', 'Set a new time', 'Set time', `Set the new ${w} time`),
    form('book', 'demo', `Book the ${w}`, 'Set time', `Set the ${w} time`),
    {
      ...{ id: 'demo', ph: 'demo', t: 'Coming up', s: 'remind them', pill: 'Remind' },
      ...{ btn: `Send the ${w} reminder`, k: 'wa', p: 'reminder', hint: '' },
    },
  ]
  if (style === 'meeting')
    return [...reach, ...meeting, sale('demo', `The ${w} is done. Mark the sale when they pay.`)]
  return [
    ...reach,
    ...meeting,
    {
      ...{ id: 'setup', ph: 'trial', t: 'Create their account', s: 'create their account', pill: 'Done' },
      ...{ btn: 'Mark account created', k: 'fwd', v: 'account', hint: '' },
    },
    {
      ...{ id: 'onboard', ph: 'trial', t: 'Get the first payment', s: 'get the first payment', pill: 'Paid' },
      ...{ btn: 'Mark as paid', k: 'fwd', v: 'paid', hint: '' },
    },
  ]
}

export interface JourneyShape {
  phases: LeadPhase[]
  steps: LeadStep[]
}

/** Phases and steps in the company's words and order; the customer always comes last. */
export function journeyShape(
  sales: SellingWords,
  settings: Partial<LeadJourneySettings> = {},
  maxTries = 5,
): JourneyShape {
  const builtIn = builtInPhases(sales)
  const { phases: own = [], customer = {}, steps: changed = {}, custom = [], order = {} } = settings
  // A company's own phases replace the built-in ones altogether. One that has a built-in id but a
  // blank title or goal borrows the usual text.
  const before = (own.length ? own : builtIn.slice(0, -1)).map(({ id, t, goal }) => {
    const usual = builtIn.find(phase => phase.id === id)
    return { id, t: t || usual?.t || 'Phase', goal: goal || usual?.goal || '' }
  })
  const last = {
    ...{ id: 'customer', t: customer.t || 'Customer', goal: customer.goal || 'Paying customers.' },
  }
  // A step whose phase no longer exists moves to the first phase; otherwise the filter by phase
  // below would drop it, and leads standing on it would show another step.
  const phaseFor = (id?: string) => (before.some(phase => phase.id === id) ? id : before[0]?.id) as string
  const automatic = builtInSteps(sales).map((step): LeadStep => {
    // Blank changes count as none. Only title, button, hint and phase can be changed; the id
    // stays, as autoStepOf refers to it.
    const { t, btn, hint, ph } = changed[step.id] ?? {}
    return {
      ...step,
      ...{ t: t || step.t, btn: btn || step.btn, ph: phaseFor(ph || step.ph) },
      hint: (hint || step.hint).replace('{max}', String(maxTries)),
    }
  })
  // Entries without an id or a title are left out, since flatMap flattens the empty array to
  // nothing.
  const byHand = custom.flatMap(({ id, t, ph, btn, hint, after }): LeadStep | [] =>
    id && t
      ? {
          ...{ id, t, ph: phaseFor(ph), s: lowerFirstAlways(t), pill: 'Done', btn: btn || `Done: ${t}` },
          ...{ k: 'custom', hint, custom: true, after },
        }
      : [],
  )
  const inPhase = (id: string) => ({
    automatic: automatic.filter(({ ph }) => ph === id),
    byHand: byHand.filter(({ ph }) => ph === id),
  })
  return {
    phases: [...before, last].map((phase, place) => ({ ...phase, n: place + 1 })),
    steps: before.flatMap(({ id }) => ordered(inPhase(id), order[id])),
  }
}

/** As the company put them, else each of its own steps behind the one that it follows. */
export function ordered<Step extends { id: string; after?: string | undefined }>(
  { automatic, byHand }: { automatic: Step[]; byHand: Step[] },
  order: string[] = [],
) {
  const all = [...automatic, ...byHand]
  if (order.length) {
    // Ids in the saved order that match no step of this phase are skipped, and steps that it
    // doesn't mention follow at the end, so a newly added step still shows.
    const listed = order.flatMap(id => all.find(step => step.id === id) ?? [])
    return [...listed, ...all.filter(step => !listed.includes(step))]
  }
  const steps = [...automatic]
  for (const step of byHand) {
    // Two steps that follow the same one end up in reverse: with a, b and then x and y both after
    // a, the result is a, y, x, b. A step whose predecessor isn't in the list yet, or is in
    // another phase, goes to the end.
    const at = steps.findIndex(({ id }) => id === step.after)
    steps.splice(at < 0 ? steps.length : at + 1, 0, step)
  }
  return steps
}

export const phaseIn = ({ phases }: JourneyShape, id: string) =>
  phases.find(phase => phase.id === id) ?? CLOSED_PHASE

export const stepIn = ({ steps }: JourneyShape, id: string) =>
  id === 'customer'
    ? CUSTOMER_STEP
    : ((steps.find(step => step.id === id) ??
        steps.find(step => step.id === 'first') ??
        steps[0]) as LeadStep)

type Placed = Pick<
  Lead,
  | 'stage'
  | 'cancelledOn'
  | 'closed'
  | 'cstep'
  | 'demoStatus'
  | 'demoAt'
  | 'lastOutcome'
  | 'callsMade'
  | 'again'
>

/** Where a lead stands by what came of its calls and meetings. */
export function autoStepOf({ style }: Pick<LeadsSales, 'style'>, lead: Placed, now: Date) {
  const { stage: text, demoStatus, demoAt, lastOutcome } = lead
  // A cancelled customer keeps stage 7 but passes this line, and comes out at "onboard" below, to
  // be won again.
  if (isWonStage(lead) && !isCancelled(lead)) return 'customer'
  // Has to come before the number is read: "Nurture" has no leading digit, so stageNumber would
  // give 1 and the lead would look new.
  if (text.includes('Nurture')) return 'later'
  const stage = stageNumber(lead)
  if (style === 'direct') {
    if (stage >= 3) return stage > 3 || isInterested(lastOutcome) ? 'onboard' : 'callback'
  } else {
    // Comes before the checks by stage, so a cancelled meeting asks for a new time even if the
    // stage is still 3 or 4. From stage 5 on the status no longer matters.
    if (demoStatus === 'Cancelled' && stage < 5) return 'rebook'
    if (stage >= 6) return 'onboard'
    if (stage === 5) return style === 'demo' ? 'setup' : 'onboard'
    if (stage === 4) {
      // The capital N matters: "Rebooked after no-show" doesn't match, so a rebooked meeting goes
      // on to the check of its time.
      if (demoStatus.includes('No-show') || demoStatus.includes('Rescheduled')) return 'rebook'
      const at = parseBdDateTime(demoAt)
      // Without a readable time the meeting counts as still coming up. One at 15:00 turns to
      // "logdemo" just after 15:00.
      return at && at < now ? 'logdemo' : 'demo'
    }
    if (stage === 3) return isInterested(lastOutcome) ? 'book' : 'callback'
  }
  // Tries count from the latest enquiry: with 4 calls made, all 4 before they asked again,
  // triesMade is 0, and at stage 1 the lead gets a first call once more.
  return triesMade(lead) > 0 || stage === 2 ? 'retry' : 'first'
}

export function stepOf(shape: JourneyShape, sales: Pick<LeadsSales, 'style'>, lead: Placed, now: Date) {
  // A step set by hand holds only while the lead is open and the step is still among the company's
  // custom ones. If it was removed from the settings, the automatic step applies again.
  const isOwn = lead.cstep && !lead.closed && !isWonStage(lead)
  return isOwn && shape.steps.some(({ id, custom }) => custom && id === lead.cstep)
    ? lead.cstep
    : autoStepOf(sales, lead, now)
}

export function phaseOf(shape: JourneyShape, sales: Pick<LeadsSales, 'style'>, lead: Placed, now: Date) {
  // Has to come before the check of closed, because a won lead is closed too and would otherwise
  // land in the closed phase.
  if (isWonStage(lead) && !isCancelled(lead)) return 'customer'
  return lead.closed ? 'closed' : stepIn(shape, stepOf(shape, sales, lead, now)).ph
}

/** What a stage is called in the company's words. */
export function stageLabel(sales: Pick<LeadsSales, 'word'>, stage: number) {
  // Meant for stages 4 to 7; whatever isn't 4, 5 or 6 gets the text for won.
  const { W } = meetingWords(sales)
  if (stage === 4) return `4 · ${W} booked`
  if (stage === 5) return `5 · ${W} done`
  return stage === 6 ? '6 · Onboarding' : '7 · Won ✓'
}

/**
 * The leading digits are data, not decoration: stageNumber reads them, and a text without one
 * counts as stage 1. The word "Nurture" is matched as well, by autoStepOf and hasTalked, so
 * rewording these changes where leads stand.
 */
export const STAGES = {
  fresh: '1 · New',
  tried: '2 · Called, no answer yet',
  reached: '3 · Reached',
  nurture: 'Nurture',
  lost: '✕ Lost',
  unqualified: '⊘ Unqualified',
} as const

/** Whoever spoke with us before isn't given up for not answering. */
export const hasTalked = (lead: Pick<Lead, 'stage'>) =>
  stageNumber(lead) >= 3 || lead.stage === STAGES.nurture
