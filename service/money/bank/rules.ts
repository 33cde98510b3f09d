/*
 * Keeps the rules that sort bank lines by the words of their description, and how far each has
 * been proven. A rule starts with no confirmations, gains one whenever somebody sorts a fitting
 * line the way it would have, and may post by itself once it has enough. Changed conditions or an
 * undone posting set it back to learning. Each change is noted as an event, from which the history
 * is read. Rules are read here with their VAT put right first, so matching, teaching and the
 * search for twins compare the same values.
 */
import { dayOfMoment } from '../../../model/dates'
import { categoryIntent, hasVat } from '../../../model/money/bank-review'
import {
  CONFIRMED,
  type NewRule,
  type RuleAction,
  type RuleLogEntry,
  ruleWords,
  type SortingRule,
  sameConditions,
  tellingWords,
} from '../../../model/money/bank-rule'
import { accountLabel } from '../../../model/money/chart'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { callerOf } from '../rights'
import { type BankLine, dirOf, type Rule, RuleEvents, Rules } from './bank-records'
import { chosenVat, movedBy, vatAsOthers, vatOf } from './vat-of'

export const sortingRules = (call: ReadCall) => knownRules(call).map(seenRule)

/**
 * Compare and match with these rather than with the bare records, whose VAT may still stand in
 * notedVat.
 */
export const knownRules = (call: ReadCall) =>
  call
    .records(Rules)
    .find()
    .map(rule => withChosenVat(call, rule))

/** Earlier versions noted the usual VAT of the day on which a rule was made as if somebody had chosen it. */
function withChosenVat(call: ReadCall, { notedVat, ...rule }: Rec<Rule>): Rec<Rule> {
  // A rule without the noted rate passes as it is. Otherwise the rate is judged as of the day the
  // rule was made, taken from its oldest event, because the usual VAT may have changed since.
  if (notedVat === undefined) return rule
  const made = call.records(RuleEvents).first({ rule: rule.id }, { by: 'at' })
  const day = made && dayOfMoment(made.at)
  return { ...rule, vat_bp: chosenVat(call, { ...rule, vat_bp: notedVat, ...(day && { day }) }) }
}

const seenRule = (rule: Rec<Rule>): SortingRule => {
  const { id, name, words, dir, account_id, vat_bp, confirmations, active, auto, posted } = rule
  // The order of the cases matters: a paused rule shows as paused even if it has auto set, and
  // confirmations count only while it doesn't post by itself.
  return {
    ...{ id, name, words, dir, account_id, vat_bp, confirmations, active, posted, auto_post: auto },
    account_label: accountLabel(account_id),
    status: !active ? 'paused' : auto ? 'live' : confirmations >= CONFIRMED ? 'ready' : 'learning',
  }
}

/**
 * The latest 50 events, newest first. An event without a person gets a fixed name.
 */
export function ruleHistory(call: ReadCall, rule: string): RuleLogEntry[] {
  const { nameOf } = everyone(call)
  return call
    .records(RuleEvents)
    .find({ rule }, { by: 'at', down: true, limit: 50 })
    .map(({ action, by, at }) => ({ action, at, by_name: nameOf(by) || 'VexoKX' }))
}

const note = (call: ChangeCall, rule: string, action: RuleAction, by = callerOf(call)) =>
  call.records(RuleEvents).add({ rule, action, by, at: call.now.toISOString() })

/**
 * Returns a cleaned copy or refuses, so what is stored has words, a name and an account that suits
 * the direction. Without a name the words serve as one.
 */
function checked(rule: NewRule): NewRule {
  const words = ruleWords(rule.words)
  if (!words.length) refuse('Type a word of the bank’s description.')
  // Letters are counted over all words together: "AB" is refused, "AB C" has three and passes.
  if (words.join('').length < 3) refuse('That is in too many descriptions. Type a longer word.')
  if (!categoryIntent(rule.account_id, rule.dir, false)) refuse('Pick where these lines go.')
  // A rate is dropped where the account has no VAT in this direction, so it can't make two equal
  // rules look different.
  const vat_bp = hasVat(rule.account_id, rule.dir) ? rule.vat_bp : undefined
  return { ...rule, words, name: rule.name.trim() || words.join(' '), vat_bp }
}

/**
 * A rule being saved passes its own id, or it would be found as its own twin.
 */
const twinOf = (call: ReadCall, rule: NewRule, id = '') =>
  sortingRules(call).find(other => other.id !== id && sameConditions(other, rule))

export function createRule(call: ChangeCall, draft: NewRule) {
  const rule = checked(draft)
  const twin = twinOf(call, rule)
  if (twin) refuse(`${twin.name} does the same already.`)
  const { id } = call.records(Rules).add({ ...rule, confirmations: 0, active: true, auto: false, posted: 0 })
  note(call, id, 'created')
}

/** Other conditions are another rule: it learns anew. */
export function saveRule(call: ChangeCall, id: string, draft: NewRule) {
  // Read before the change, as both the comparison and the note on lost confirmations need the old
  // values.
  const before = withChosenVat(call, call.records(Rules).need(id))
  const rule = checked(draft)
  const twin = twinOf(call, rule, id)
  if (twin) refuse(`${twin.name} does the same already.`)
  // A new name alone keeps what was learned. The noted rate is cleared in either case, or it would
  // replace the VAT just saved at the next reading.
  const isSame = sameConditions(before, rule)
  call
    .records(Rules)
    .change(id, { ...rule, notedVat: undefined, ...(!isSame && { confirmations: 0, auto: false }) })
  note(call, id, 'edited')
  // A rule that had nothing confirmed has nothing to lose, so no demotion is noted.
  if (!isSame && before.confirmations) note(call, id, 'demoted')
}

/**
 * Pausing leaves confirmations and auto as they are: a live rule is live again when resumed.
 */
export function setRuleActive(call: ChangeCall, id: string, active: boolean) {
  call.records(Rules).change(id, { active })
  note(call, id, active ? 'resumed' : 'paused')
}

export function setRuleAuto(call: ChangeCall, id: string, auto: boolean) {
  // Both conditions hold only for switching on; switching off is possible at any time.
  const { confirmations, active } = call.records(Rules).need(id)
  if (auto && !active) refuse('This rule is paused. Resume it first.')
  if (auto && confirmations < CONFIRMED) refuse(`It needs ${CONFIRMED} confirmed lines first.`)
  call.records(Rules).change(id, { auto })
  note(call, id, auto ? 'autopost_on' : 'autopost_off')
}

/** Those that say something of a line; paused ones say nothing. */
export function rulesFor(rules: Rec<Rule>[], line: BankLine) {
  // Words are found anywhere in the text and in any order, also inside longer ones: NET fits
  // INTERNET. They have to be stored in capitals, like the text.
  const text = `${line.description} ${line.ref}`.toUpperCase()
  const dir = dirOf(line)
  return rules.filter(
    rule => rule.active && rule.dir === dir && rule.words.every(word => text.includes(word)),
  )
}

type SortedAs = Pick<NewRule, 'account_id' | 'vat_bp'> & { party_id?: string | undefined }

/** Each line that somebody sorts tells the rules about it whether they were right. */
export function teachRules(call: ChangeCall, line: BankLine, sorted: SortedAs) {
  // The VAT is compared as it works out for this line, not as the rates are written, so a rule
  // that leaves it to the usual rate can still be right.
  const moved = { ...movedBy(call, line, dirOf(line)), party_id: sorted.party_id }
  const vat = vatOf(call, { ...sorted, ...moved })
  for (const rule of rulesFor(knownRules(call), line)) {
    const { id, account_id, confirmations } = rule
    const isRight = account_id === sorted.account_id && vatAsOthers(call, { ...rule, ...moved }) === vat
    // A rule that would have sorted otherwise is noted as rejected but keeps its count.
    if (isRight) call.records(Rules).change(id, { confirmations: confirmations + 1 })
    note(call, id, isRight ? 'confirmed' : 'rejected')
  }
}

const MOST_WORDS = 3

/** "Always do this": goes by the first words that say who it was. */
export function ruleFromLine(call: ChangeCall, line: BankLine, { account_id, vat_bp, party_id }: SortedAs) {
  // In "ALPHA NET VPS 2026-08-01" these are ALPHA, NET and VPS; the day would keep the rule from
  // fitting again.
  const words = tellingWords(line.description).slice(0, MOST_WORDS)
  const moved = movedBy(call, line, dirOf(line))
  const rule: NewRule = {
    ...{ account_id, dir: moved.dir, name: '', words },
    vat_bp: chosenVat(call, { account_id, vat_bp, party_id, ...moved }),
  }
  // No telling words or a rule that does the same already: nothing happens, where createRule would
  // refuse and spoil the sorting of the line.
  if (words.length && !twinOf(call, rule)) createRule(call, rule)
}

export function countPosted(call: ChangeCall, id: string) {
  call.records(Rules).change(id, { posted: call.records(Rules).need(id).posted + 1 })
  // whoever uploaded the statement didn't
  note(call, id, 'posted', '')
}

/** A rule that was wrong once learns from the start. */
export function demoteRule(call: ChangeCall, id: string) {
  // It stays active, so it goes on suggesting and can earn its confirmations again.
  call.records(Rules).change(id, { confirmations: 0, auto: false })
  note(call, id, 'undone')
  note(call, id, 'demoted')
}
