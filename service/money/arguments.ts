/*
 * Describes with Zod what money data from outside must look like: cards, dates, places, parties,
 * receipts, terms and decisions on bank lines. Small schemas for ids, amounts and choices come
 * first, and the larger ones are built from them, so a bound changed there changes wherever it is
 * used. Most of the larger ones are tied to a model type with `satisfies`, which fails to compile
 * when they drift apart. They check form alone: whether an id exists isn't looked up here.
 */
import { z } from 'zod'
import type { BankDecision } from '../../model/money/bank-review'
import type { DrillSpec } from '../../model/money/drill'
import type { EntryCard } from '../../model/money/entry'
import {
  FOUNDER_KINDS,
  type FounderKind,
  type FounderReceipt,
  type FounderTerms,
} from '../../model/money/founder'
import { DEPOSITS, type Deposit, INTENTS, type IntentId } from '../../model/money/intents'
import { PARTY_ROLE_LABELS, type PartyRole } from '../../model/money/party'
import { PLACE_CURRENCIES, PLACE_KINDS, type PlaceKind } from '../../model/money/place'
import { type Paper, PROOF_KIND_LABELS, type ProofKind } from '../../model/money/proof'
import {
  OPENING_SOURCES,
  type OpeningSource,
  SELLS,
  STARTS,
  type SwitchOn,
  VAT_STATUSES,
} from '../../model/money/setup'
import type { Poisha } from '../../model/poisha'
import { DAY, FILE, keysOf } from '../kernel/arguments'

export { keysOf }

/**
 * Well under 2^53, about 9.007e15, up to which a number holds whole amounts exactly: even nine
 * amounts at this bound add up without rounding.
 */
const MOST = 1e15
/**
 * Bounds the length only, so an empty id passes.
 */
export const ID = z.string().max(80)
/**
 * Trimmed before it is measured, so spaces around the text don't count towards the 160.
 */
const SHORT = z.string().trim().max(160)
/**
 * The cast changes the type alone, so that parsed numbers count as `Poisha`. Fractions and
 * negative amounts fail, zero passes.
 */
export const AMOUNT = z.number().int().min(0).max(MOST) as unknown as z.ZodType<Poisha>
export const SIGNED = z.number().int().min(-MOST).max(MOST) as unknown as z.ZodType<Poisha>

/**
 * `z.enum` wants a list known to have a first element, which `map` can't promise; hence the cast.
 */
export const INTENT = z.enum(INTENTS.map(({ id }) => id) as [IntentId, ...IntentId[]])
export const DIR = z.enum(['in', 'out', 'move'])
export const ROLE = keysOf<PartyRole>(PARTY_ROLE_LABELS)
export const PROOF = keysOf<ProofKind>(PROOF_KIND_LABELS)
/**
 * The first shape that fits wins: an object with a valid `doc_id` is taken as that document, and
 * its other keys are dropped.
 */
export const PAPER = z.union([z.object({ doc_id: ID }), FILE]) as z.ZodType<Paper>
export const SOURCE = keysOf<OpeningSource>(OPENING_SOURCES)
const DEPOSIT = keysOf<Deposit>(DEPOSITS)
const FOUNDER = keysOf<FounderKind>(FOUNDER_KINDS)

/**
 * The spreads only group fields on a line. An optional field that `EntryCard` gains but this lacks
 * still compiles, yet parsing drops it without an error, so add it here too.
 */
export const CARD = z.object({
  ...{ place_id: ID, amount_p: AMOUNT, to_place_id: ID.optional(), party_id: ID.optional() },
  ...{ account_id: ID.optional(), dept_id: ID.optional(), person_id: ID.optional() },
  who: z.enum(['director', 'staff']).optional(),
  what: DEPOSIT.optional(),
  challan: z.string().trim().max(60).optional(),
  vat_bp: z.number().int().min(0).max(10_000).optional(),
  ...{ tds_p: AMOUNT.optional(), vds_p: AMOUNT.optional(), vat_p: AMOUNT.optional() },
  foreign: z.enum(['none', 'bank_vat', 'reverse_charge']).optional(),
  rc_vat_p: AMOUNT.optional(),
  deducted: z.boolean().optional(),
  spot_rate: z.string().max(20).optional(),
  cur_amount_p: AMOUNT.optional(),
  stood_p: AMOUNT.optional(),
  text: z.string().trim().max(300).optional(),
}) satisfies z.ZodType<EntryCard>

export const DATES = z.object({
  ...{ first_from: DAY, first_to: DAY, books_from: DAY },
  fy_start: z.number().int().min(1).max(12),
})

/**
 * Spreads the shape of `DATES`, so both keep the same rules for days. An empty `sells` passes;
 * `start` may be left out.
 */
export const SWITCH_ON = z.object({
  ...DATES.shape,
  sells: z.array(keysOf(SELLS)).max(4),
  vat_status: keysOf(VAT_STATUSES),
  first_year: z.enum(['yes', 'no', 'not_sure']),
  start: keysOf(STARTS).optional(),
}) satisfies z.ZodType<SwitchOn>

/**
 * `last4` is either empty or exactly four digits: '' and '0420' pass, '420' fails with the
 * message.
 */
export const PLACE = z.object({
  kind: keysOf<PlaceKind>(PLACE_KINDS),
  name: z.string().trim().max(120),
  bank: z.string().trim().max(80),
  last4: z.string().regex(/^(\d{4})?$/, 'Type the last 4 digits.'),
  currency: keysOf(PLACE_CURRENCIES),
  holder_person_id: ID,
})

/**
 * Has no kind, currency or holder: parsing drops them if they are sent, so an edit can't carry
 * them.
 */
export const PLACE_EDIT = z.object({
  name: z.string().trim().max(120),
  ...{ bank: z.string().trim().max(80), branch: z.string().trim().max(80) },
  last4: z.string().regex(/^(\d{4})?$/, 'Type the last 4 digits.'),
})

/**
 * Zero fails, so whoever multiplies by it keeps the size of the amount.
 */
const SIGN = z.union([z.literal(1), z.literal(-1)])
const OWED_SIDE = z.object({ sign: SIGN, on: DAY })

export const DRILL = z.object({
  accounts: z.array(ID).max(100).optional(),
  ...{ place: ID.optional(), party: ID.optional(), cash: z.boolean().optional() },
  partly: z
    .object({
      ...{ accounts: z.array(ID).max(100), from: DAY.optional(), to: DAY.optional() },
      unclaimable: z.boolean().optional(),
    })
    .optional(),
  ...{ sided: OWED_SIDE.optional(), held: OWED_SIDE.optional() },
  intent: INTENT.optional(),
  sign: SIGN,
  ...{ from: DAY, to: DAY, hwm: z.number().int().min(0), label: SHORT },
}) satisfies z.ZodType<DrillSpec>

/**
 * Roles left out arrive as undefined, an empty list as an empty list; the two stay distinct.
 */
export const PARTY_EDIT = z.object({
  name: SHORT,
  roles: z.array(ROLE).max(8).optional(),
  related: z.boolean().optional(),
  relation: z.string().trim().max(120).optional(),
})

export const RECEIPT = z.object({
  kind: FOUNDER,
  ...{ instrument_id: ID.optional(), person_id: ID.optional(), party_id: ID.optional() },
  ...{ name: SHORT.optional(), relation: SHORT.optional() },
  ...{ place_id: ID, amount_p: AMOUNT, date: DAY },
}) satisfies z.ZodType<FounderReceipt>

/**
 * Nullable isn't optional: `rev_bp`, `cap_p` and `cap_months` must be sent, if only as null, and
 * `lender` as '' where neither word applies.
 */
export const TERMS = z.object({
  ...{ refundable: z.boolean(), shares_fixed: z.boolean(), price_fixed: z.boolean(), signed: z.boolean() },
  ...{ foreign: z.boolean(), interest: z.boolean(), defer_12m: z.boolean() },
  rev_bp: z.number().int().min(0).max(10_000).nullable(),
  cap_p: AMOUNT.nullable() as z.ZodType<Poisha | null>,
  cap_months: z.number().int().min(0).max(600).nullable(),
  lender: z.enum(['director', 'relative', '']),
  note: z.string().trim().max(300),
}) satisfies z.ZodType<FounderTerms>

export const VAT = z.number().int().min(0).max(10_000).optional()
/**
 * `kind` picks the one shape that is checked, so errors speak of that shape alone. A match needs
 * at least one key. The challan is trimmed before its length is tested, so that '   ' becomes ''
 * and fails with the message.
 */
export const DECISION = z.discriminatedUnion('kind', [
  z.object({
    ...{ kind: z.literal('category'), account_id: ID, party_id: ID.optional(), vat_bp: VAT },
    dept_id: ID.optional(),
  }),
  z.object({
    ...{ kind: z.literal('match'), keys: z.array(ID).min(1).max(100) },
    parts: z.record(ID, z.object({ amount_p: AMOUNT, vds_p: AMOUNT, tds_p: AMOUNT })).optional(),
    rest: ID.optional(),
  }),
  z.object({ kind: z.literal('transfer'), place_id: ID, cur_amount_p: AMOUNT.optional() }),
  z.object({ kind: z.literal('link'), journal_id: ID, others: z.array(ID).max(20).optional() }),
  z.object({
    ...{ kind: z.literal('founder'), instrument_id: ID.optional() },
    new: z.object({ kind: FOUNDER, person_id: ID, name: z.string().trim().max(160) }).optional(),
  }),
  z.object({
    ...{ kind: z.literal('tax'), what: DEPOSIT },
    challan: z.string().trim().min(1, 'Type the number of the challan.').max(60),
  }),
]) satisfies z.ZodType<BankDecision>
