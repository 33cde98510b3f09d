/*
 * Turns the filings of a pack into three forms: rows for display, ids of rules in the compliance
 * library, and findings that somebody decides about. The split rests on isKnown: a known filing
 * names a library rule and takes its title, authority and frequency from there, while a trade
 * filing brings its own text. rulesIn and suggestionsOf divide the filings between them, so each
 * one lands in exactly one of the two, in the order of the pack.
 */
import { DUE_FREQUENCIES } from '../../model/compliance/due-code'
import { packOrigin } from '../../model/compliance/suggestion'
import type { PackFiling } from '../../model/packs/pack'
import { type Finding, obligation } from '../compliance'
import { isKnown, type Pack, type TradeFiling } from './library/pack'

/**
 * The id is the place in the list counted from 1, so the first filing is '1'. It isn't stored in
 * the pack, and moving a filing changes it.
 */
export const filingsOf = ({ filings }: Pack): PackFiling[] =>
  filings.map((filing, place) => {
    // These three come from the pack even for a known rule, so a pack can word the due date and
    // the condition for its own trade. A filing without a condition gets an empty string.
    const { confidence, due: due_note, appliesIf: applies_if = '' } = filing
    const { t, auth, rep } = isKnown(filing) ? obligation(filing.rule) : filing
    return {
      ...{ id: String(place + 1), t, confidence, auth, rep: DUE_FREQUENCIES[rep], due_note, applies_if },
      isRule: isKnown(filing),
    }
  })

/** Those that the compliance library has, by their ids there. */
export const rulesIn = ({ filings }: Pack) => filings.flatMap(filing => (isKnown(filing) ? filing.rule : []))

/** The others, as somebody decides about them. */
export const suggestionsOf = (pack: Pack): Finding[] =>
  pack.filings.flatMap(filing => (isKnown(filing) ? [] : asSuggestion(filing, pack)))

/** What only an adviser can tell of a filing, by how sure we are. */
const SURENESS = {
  medium: { confidence: 3, caveats: 'The day, the fee and the papers: they change.' },
  low: { confidence: 2, caveats: 'Whether it applies to you, and since when.' },
}

/**
 * Builds a finding from a trade filing. Whether it is optional decides two fields together: an
 * optional one is an Opportunity with impact 3, any other an Obligation with impact 5. SURENESS
 * has entries for medium and low alone, so another level of confidence needs an entry there first.
 */
function asSuggestion(filing: TradeFiling, pack: Pack): Finding {
  // In a trade filing, rule is a code for the due date such as 'Y 06-30', not the id of a library
  // rule as in a known filing. Without one, due_rule is left empty and the date is told only in
  // words.
  const {
    t: title,
    auth: authority,
    site,
    rep: repeats,
    rule = '',
    why,
    miss,
    needs,
    paper,
    optional,
  } = filing
  // The first step adds a full stop to due, so the packs write that text without one: 'Before the
  // licence ends' becomes 'Before the licence ends.' The site is used twice, as the source and as
  // the link of the step for handing in; without it, sources is an empty list and that link an
  // empty string.
  return {
    ...{ title, authority, repeats, due_rule: rule, why, if_ignored: miss },
    kind: optional ? 'Opportunity' : 'Obligation',
    category: 'Licences',
    impact: optional ? 3 : 5,
    ...SURENESS[filing.confidence],
    verifier: 'Not independently checked',
    origin: packOrigin(pack.name),
    ...{ deadline: '', deadline_why: '', effective: '', what_changed: '', affects: [] },
    ...{ gain: '', eligibility: filing.appliesIf ?? '', cost: '', effort: '' },
    sources: site ? [{ url: site, title: authority }] : [],
    steps: [
      { t: 'See when it is due', d: `${filing.due}.`, u: '' },
      { t: 'Get the papers together', d: needs, u: '' },
      { t: 'Hand it in', d: 'Pay the fee where there is one, and keep the receipt.', u: site ?? '' },
      { t: 'Keep what comes back', d: 'Upload it here, and note until when it holds.', u: '' },
    ],
    docs: [paper],
  }
}
