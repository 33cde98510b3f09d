/*
 * Puts the setup into short texts: a line for each part in the list, and the reasons and tries
 * that the setup screens show. SUMMARIES is typed as a full record, so a new SetupPart won't
 * compile until it has a line here. The functions only read the setup they get, and many have
 * fallback words for values that are empty.
 */
import { LOCKED_REASONS, NO_CONTACT, UNQUALIFIED } from '../../../model/leads/call-log'
import { builtInPhases, builtInSteps } from '../../../model/leads/journey'
import {
  type LeadsSetup,
  type LeadsTeamMember,
  SELLING_STYLES,
  type SetupPart,
} from '../../../model/leads/setup'
import { plural } from '../../../model/words'
import { timeOfDay } from '../../core/own-clock'

/** "9:00 am" */
export const hourText = (hour: number) => timeOfDay(new Date(hour * 3_600_000))

/**
 * A limit of 0 counts as unset and gives 5, so the list and the locked reasons name the same
 * number.
 */
export const triesOf = ({ rules }: Pick<LeadsSetup, 'rules'>) => rules.maxTries || 5

/** How a part stands, in one line of the list. */
export const SUMMARIES: Record<SetupPart, (setup: LeadsSetup) => string> = {
  company: ({ sales, rules }) =>
    `${sales.company.name || 'Your company'} · calls ${hourText(rules.startHour)} to ${hourText(rules.stopHour)}`,
  // What doesn't apply comes out as false and is filtered away, so a direct sale without questions
  // is its title alone, with no stray dots.
  sales: ({ sales: { style, word, trialDays, questions } }) =>
    [
      SELLING_STYLES[style].title,
      style !== 'direct' && `“${word}”`,
      style === 'demo' && `${trialDays}-day trial`,
      questions.length > 0 && plural(questions.length, 'question'),
    ]
      .filter(Boolean)
      .join(' · '),
  journey({ setup, sales }) {
    const { phases = [], custom = [] } = setup.journey ?? {}
    // The line names Customer by itself. The built-in phases include it, hence the 1 taken off;
    // it's not taken off the company's own phases. No journey, or one without phases, counts the
    // built-in ones.
    const before = phases.length || builtInPhases(sales).length - 1
    const own = custom.length ? ` · ${custom.length} of your own` : ''
    return `${plural(before, 'phase')}, then Customer · ${builtInSteps(sales).length} automatic steps${own}`
  },
  sources({ sources }) {
    // Four names fit before the rest is counted: six sources end in “and 2 more”, while three give
    // -1 here and no ending.
    const more = sources.length - 4
    return sources.slice(0, 4).join(', ') + (more > 0 ? ` and ${more} more` : '')
  },
  messages({ sales: { purposes, templates } }) {
    // A purpose without a template counts as starting wording, like one whose template isn't
    // custom.
    const own = purposes.filter(({ id }) => templates[id]?.custom).length
    return `${plural(purposes.length, 'message')} · ${own ? `${own} in your words` : 'the starting wording'}`
  },
  team({ team }) {
    // Members without a key are left out of the total and of the counts by access.
    const working = team.filter(({ hasKey }) => hasKey)
    const count = (access: LeadsTeamMember['access'], word: string) =>
      plural(working.filter(member => member.access === access).length, word)
    const levels = [count('Manager', 'manager'), count('Assigner', 'assigner'), count('Caller', 'caller')]
    return `${plural(working.length, 'person', 'people')} · ${levels.join(', ')}`
  },
  rules: setup => `${plural(triesOf(setup), 'try', 'tries')} · first call ${firstCall(setup.rules.t1Min)}`,
  reasons: ({ reasons, locked }) =>
    `${plural(reasons.filter(reason => !locked.includes(reason)).length, 'reason')} you can edit`,
  // The address for new leads goes first, then the managers, and “nobody yet” when both are empty.
  alerts: ({ alerts: { newLeadTo, managers }, rules }) =>
    `New leads emailed to ${newLeadTo || managers.join(', ') || 'nobody yet'} · ${plural(rules.callsPerDay, 'call')} a day`,
}

function firstCall(minutes: number) {
  if (!minutes) return 'straight away'
  // A zero part is dropped: 90 gives “within 1 h 30 min”, 60 gives “within 1 h” and 45 gives
  // “within 45 min”.
  const [hours, rest] = [Math.floor(minutes / 60), minutes % 60]
  return `within ${[hours && `${hours} h`, rest && `${rest} min`].filter(Boolean).join(' ')}`
}

/** Those that the company wrote itself, apart by what they say. */
export function ownReasons({ reasons }: Pick<LeadsSetup, 'reasons'>) {
  const own = reasons.filter(reason => !LOCKED_REASONS.includes(reason))
  // The prefix decides the list and is cut off for unq, so people edit the bare reason. In flatMap
  // an empty array drops an entry, which filters and cuts in one pass.
  return {
    lost: own.filter(reason => !reason.startsWith(UNQUALIFIED)),
    unq: own.flatMap(reason => (reason.startsWith(UNQUALIFIED) ? reason.slice(UNQUALIFIED.length) : [])),
  }
}

/** As people read it: with the number of tries that the company makes. */
export const lockedReason = (reason: string, tries: number) =>
  reason === NO_CONTACT ? reason.replace('5', String(tries)) : reason
