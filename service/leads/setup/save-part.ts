/*
 * Checks and stores the setup of Leads part by part. saveSetupPart picks the entry of PARTS, which
 * checks the raw value against its shape and turns it into fields of the stored setup. Those
 * fields are saved together with the mark that the part was gone through. A value that fails its
 * check or is refused therefore changes nothing and leaves no mark. Three parts share the rules
 * field and have to go through rulesWith.
 */
import { z } from 'zod'
import { LOCKED_REASONS, UNQUALIFIED } from '../../../model/leads/call-log'
import type { LeadsRules } from '../../../model/leads/rules'
import {
  type JourneyChange,
  MOST_OWN_STEPS,
  MOST_PHASES,
  SELLING_STYLES,
  type SetupPart,
} from '../../../model/leads/setup'
import { webAddress } from '../../../model/web-address'
import { normText } from '../../../model/words'
import { as, EMAIL, keysOf } from '../../kernel/arguments'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { firstMessages } from './first-messages'
import { moveOutOfSteps } from './move-out-of-steps'
import { type StoredSetup, salesSetup } from './sales-setup'

/** Saves one part of the setup, which counts as gone through from then on. */
export function saveSetupPart(call: ChangeCall, part: SetupPart, value: unknown) {
  const { sections } = salesSetup.get(call)
  // The entry of PARTS runs before save is called. The earlier marks are spread in again, so that
  // this part is added to them instead of replacing them.
  salesSetup.save(call, { ...PARTS[part](call, value), sections: { ...sections, [part]: true } })
}

export const finishSetup = (call: ChangeCall) => salesSetup.save(call, { done: true })

const line = (longest: number) => z.string().trim().max(longest)
/**
 * An empty text passes and stays empty, as the address is optional. A text that webAddress can't
 * read adds an issue, which fails the check, so the '' returned in that case is never stored.
 */
const WEB_PAGE = line(300).transform((text, issues) => {
  const address = text && webAddress(text)
  if (address === undefined) issues.addIssue('Write a web address, like example.com/page.')
  return address ?? ''
})
const whole = (from: number, to: number) => z.int().min(from).max(to)
/**
 * Fractions are allowed, unlike in whole: 10.5 passes, 24 doesn't.
 */
const CLOCK = z.number().min(0).lt(24)
/** A button that nobody worded says "Done: " and the name of its step. */
const STEP = { id: line(20).min(1), ph: line(20), btn: line(46), hint: line(200) }

/**
 * Ties a shape to the function that uses its result, so fields gets a checked and typed value
 * while PARTS can hold all entries under one signature.
 */
const saves =
  <Value>(shape: z.ZodType<Value>, fields: (value: Value, call: ChangeCall) => Partial<StoredSetup>) =>
  (call: ChangeCall, value: unknown) =>
    fields(as('setup', shape).check(value), call)

const PARTS: Record<SetupPart, (call: ChangeCall, value: unknown) => Partial<StoredSetup>> = {
  company: saves(
    z.object({
      ...{ name: line(60), about: line(160), website: WEB_PAGE, bookingLink: WEB_PAGE },
      ...{ startHour: whole(5, 15), stopHour: whole(14, 24) },
    }),
    ({ startHour, stopHour, ...company }, call) => {
      // The ranges overlap at 14 and 15, so a start of 14 with a stop of 14 passes the shape and
      // has to be caught here.
      if (startHour >= stopHour) refuse('Calls must stop after they start.')
      return { company, rules: rulesWith(call, { startHour, stopHour }) }
    },
  ),
  sales: saves(
    z.object({
      style: keysOf(SELLING_STYLES),
      ...{ word: line(24), trialDays: whole(1, 90) },
      questions: z
        .array(z.object({ q: line(40), options: z.array(line(100)), req: z.array(z.enum(['int', 'cb'])) }))
        .max(12),
    }),
    ({ word, questions, ...sales }) => ({
      ...sales,
      word: word || 'Meeting',
      questions: questions
        .filter(({ q }) => q)
        .map(question => ({ ...question, options: distinct(question.options) })),
    }),
  ),
  journey: saves(
    z.object({
      phases: z
        .array(z.object({ id: line(20).min(1), t: line(24), goal: line(140) }))
        .max(MOST_PHASES, `${MOST_PHASES} phases is the most.`),
      customer: z.object({ t: line(24), goal: line(140) }).partial(),
      steps: z.record(
        z.string(),
        z
          .object({ t: line(40), ...STEP })
          .omit({ id: true })
          .partial(),
      ),
      order: z.record(z.string(), z.array(line(20)).max(40)),
      custom: z.array(z.object({ t: line(40).min(1), after: line(20), ...STEP })).max(MOST_OWN_STEPS),
      moves: z.record(z.string(), z.string()),
    }) satisfies z.ZodType<JourneyChange>,
    ({ moves, ...journey }, call) => {
      // Phases without a name are left out, so several may be unnamed. An unnamed customer phase
      // counts as "Customer", which another phase then can't be called.
      const names = [...journey.phases.map(({ t }) => t), journey.customer.t || 'Customer'].filter(Boolean)
      // Finds the first name that adds nothing new. With Reach, Meet, reach, the three names up to
      // place 2 leave 2 distinct ones, and 2 <= 2 reports "reach".
      const twice = names.find((_name, place) => distinct(names.slice(0, place + 1)).length <= place)
      if (twice) refuse(`Another phase is already called ${twice}.`)
      // Runs after the refusal above and with the new list of steps, so a lead is moved only if
      // its step is missing from that list. The moves are used up here and aren't stored with the
      // journey.
      moveOutOfSteps(call, journey.custom, moves)
      return { journey }
    },
  ),
  sources: saves(z.object({ sources: z.array(line(60)).max(40) }), ({ sources }) => ({
    sources: distinct(sources),
  })),
  messages: saves(
    z.object({
      templates: z.record(
        z.string(),
        z.object({ subject: line(140), body: line(3000).min(1, 'A message can’t be empty.') }),
      ),
      ...{ signWa: z.string().max(500), signMail: z.string().max(800) },
    }),
    ({ templates, ...signs }) => ({ ...signs, templates: ownWords(templates) }),
  ),
  // who sells is said in Roles and access: here somebody only looked through them
  team: () => ({}),
  rules: saves(
    z.object({
      ...{ maxTries: whole(1, 5), t1Min: whole(0, 1439), t2Hrs: CLOCK, t3Day: whole(0, 14), t3Hour: CLOCK },
      ...{ t4Day: whole(0, 14), t4Hour: CLOCK, t5Day: whole(0, 14), t5Hour: CLOCK },
    }),
    (rules, call) => ({ rules: rulesWith(call, rules) }),
  ),
  reasons: saves(
    z.object({ lost: z.array(line(60)).max(100), unq: z.array(line(60)).max(100) }),
    ({ lost, unq }) => ({
      notASale: distinct(lost).filter(
        reason => !LOCKED_REASONS.includes(reason) && !reason.startsWith(UNQUALIFIED),
      ),
      unqualified: distinct(unq),
    }),
  ),
  alerts: saves(
    z.object({ newLeadTo: line(1000), callsPerDay: whole(1, 200) }),
    ({ newLeadTo, callsPerDay }, call) => {
      // Commas and line breaks both separate, so a comma followed by a line break leaves an empty
      // piece, which distinct drops before the rest are checked as addresses.
      const addresses = distinct(newLeadTo.split(/[,\n]/)).map(address => as('email', EMAIL).check(address))
      return { newLeadTo: addresses.join(', '), rules: rulesWith(call, { callsPerDay }) }
    },
  ),
}

/**
 * Company saves the hours, rules the tries and times, alerts the calls per day. Each lays its own
 * over the stored rules; without that, saving one part would drop what the other two wrote.
 */
const rulesWith = (call: ChangeCall, changed: Partial<LeadsRules>) => ({
  ...salesSetup.get(call).rules,
  ...changed,
})

/** As they stand, without empty ones and without what is there already in other letters. */
function distinct(texts: string[]) {
  // Reversed, so that the first spelling is written last and wins, while the key keeps the place
  // of the last one: Web, Event, web gives Event, Web.
  const known = new Map(
    texts
      .map(text => text.trim())
      .filter(Boolean)
      .reverse()
      .map(text => [normText(text), text]),
  )
  return [...known.values()].reverse()
}

/** What is as we worded it isn't kept: it goes on following our wording. */
function ownWords(templates: Record<string, { subject: string; body: string }>): StoredSetup['templates'] {
  // The default body is trimmed because the body that comes in was trimmed by its shape; otherwise
  // a space at the end would make an untouched text look like the company's own.
  const { defaults } = firstMessages()
  return Object.fromEntries(
    Object.entries(templates).flatMap(([id, { subject, body }]) =>
      defaults[id] && (defaults[id].subject !== subject || defaults[id].body.trim() !== body)
        ? [[id, { subject, body, custom: true }]]
        : [],
    ),
  )
}
