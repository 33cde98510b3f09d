/*
 * Puts together what the setup screens and the sales pages read: the stored setup, completed with
 * built-in wording, prices, people and counts of open leads. setupAnswer is the whole answer and
 * includes salesOf, while closeReasons builds the list of reasons with the number of tries filled
 * in. Nothing is written here.
 */
import { LOCKED_REASONS, NO_CONTACT, noContact, UNQUALIFIED } from '../../../model/leads/call-log'
import type { LeadsSales, LeadsSetup, SourceText } from '../../../model/leads/setup'
import { leadsOf } from '../../../model/people/access-levels'
import { isInvited } from '../../../model/people/person'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { Leads } from '../leads'
import { priceSettings } from '../prices/price-settings'
import { managersOfLeads } from '../work/new-lead-mail'
import { firstMessages } from './first-messages'
import { salesSetup, sellingCompany } from './sales-setup'

/** How sources read in the story of a lead, and in a first message. */
const SOURCE_TEXTS: SourceText[] = [
  { match: 'Self-found', story: 'Found by the team', phrase: 'our conversation' },
  { match: 'Facebook', phrase: 'your message on Facebook' },
  { match: 'Instagram', phrase: 'your message on Instagram' },
  { match: 'Website', phrase: 'your enquiry on our website' },
  { match: 'Referral', story: 'Came through a referral', phrase: 'your interest' },
  { match: 'Walk-in', story: 'Walked in', phrase: 'your visit' },
]

export function salesOf(call: ReadCall): LeadsSales {
  const { style, word, trialDays, questions, templates, signWa, signMail } = salesSetup.get(call)
  const first = firstMessages()
  // Later spreads win: a company's own template replaces the default of the same id, and the rest
  // keep ours. The signatures use ?? and not ||, so one that was emptied on purpose stays empty.
  return {
    ...{ style, word, trialDays, questions, company: sellingCompany(call), ...first },
    templates: { ...first.defaults, ...templates },
    ...{ signWa: signWa ?? first.defaultSign.wa, signMail: signMail ?? first.defaultSign.mail },
    ...{ signers: {}, sourceTexts: SOURCE_TEXTS, products: priceSettings(call).products },
  }
}

/** Every reason for closing a lead, those that Leads gives itself first. */
export function closeReasons(call: ReadCall) {
  const { notASale, unqualified, rules } = salesSetup.get(call)
  // Puts the allowed number of tries into the text: with maxTries 3 it reads "No contact after 3
  // tries".
  const own = LOCKED_REASONS.map(reason => (reason === NO_CONTACT ? noContact(rules.maxTries) : reason))
  return [...own, ...notASale, ...unqualified.map(reason => `${UNQUALIFIED}${reason}`)]
}

/**
 * The locked reasons stay as they are here, without the number of tries, so that entries of
 * reasons can be matched with locked. In inStep, open leads without a step of their own are left
 * out.
 */
export function setupAnswer(call: ReadCall): LeadsSetup {
  const { sections, done, company, journey, rules, sources, newLeadTo } = salesSetup.get(call)
  const { notASale, unqualified } = salesSetup.get(call)
  return {
    setup: { sections, done, company, ...(journey && { journey }) },
    ...{ sales: salesOf(call), rules, sources, locked: LOCKED_REASONS },
    reasons: [...LOCKED_REASONS, ...notASale, ...unqualified.map(reason => `${UNQUALIFIED}${reason}`)],
    alerts: { newLeadTo, managers: managersOfLeads(call).map(({ email }) => email) },
    team: teamOfLeads(call),
    inStep: Object.fromEntries(
      call
        .records(Leads)
        .totals(['cstep'], { where: { closed: false } })
        .flatMap(({ cstep, count }) => (cstep ? [[cstep as string, count]] : [])),
    ),
  }
}

/** Whoever has a level of Leads in Roles and access. */
function teamOfLeads(call: ReadCall): LeadsSetup['team'] {
  // Counted once for all owners instead of once per person. Whoever has no open lead is missing
  // from the map and gets 0 below.
  const open = new Map(
    call
      .records(Leads)
      .totals(['owner'], { where: { closed: false } })
      .map(({ owner, count }) => [owner, count]),
  )
  return everyone(call).list.flatMap(person => {
    const access = leadsOf(person)
    // People whose sign-in is off stay in the list, with hasKey false; a level of "Off" or having
    // left takes them out.
    if (access === 'Off' || person.status === 'Left') return []
    const { id, name, jobTitle: role, email, signIn: hasKey, deletion } = person
    // Somebody invited counts as having a key even before signIn is on.
    const isJoining = isInvited(person)
    return {
      ...{ id, name, role, email, access, open: open.get(id) ?? 0 },
      ...{ hasKey: hasKey || isJoining, isInvited: isJoining },
      ...(deletion && { deletion: deletion.due }),
    }
  })
}
