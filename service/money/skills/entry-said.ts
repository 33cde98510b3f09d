import { shortDate } from '../../../model/dates'
import { accountLabel } from '../../../model/money/chart'
import type { MoneyDraft } from '../../../model/money/draft'
import type { EntryCard, EntryOptions } from '../../../model/money/entry'
import { DEPOSITS, type IntentId, intentOf } from '../../../model/money/intents'
import { plainName } from '../../../model/names'
import { numbersSaid } from '../../../model/numbers-said'
import { LONGEST_PAGE } from '../../../model/page'
import { poisha } from '../../../model/poisha'
import { lowerFirst } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { leftIn } from '../../kernel/as-seen'
import { Refusal } from '../../kernel/refusal'
import { act, type Found, MADE, type Proposal, Unclear, undoBy, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { nameIn } from '../entries/phrase'
import { costsCalled } from './costs-called'
import { noteOf } from './entry-note'
import { taka } from './taka'

interface Said {
  text: string
  /** which account it was, as they answered when they were asked */
  place?: string | undefined
  /** and what it was for */
  what?: string | undefined
  /** and whether a customer pays the rest later, or kept it for tax */
  rest?: string | undefined
}

/**
 * "Paid 3,500 from the cash box for the courier, note it": the entry that it will be, for their yes. Nothing where the words leave
 * open what only the form can ask for.
 */
export async function entrySaid(
  work: Work,
  { text: said, place, what: answered, rest }: Said,
): Promise<Found | Proposal | undefined> {
  if (!tellsAmount(said)) return undefined
  const options = await whereOpen(work.ask('acc.entry.options'))
  const text = said.replace(ORDERED, '')
  const read = options && (await orRefused(work.ask('acc.draft.money', text.slice(0, LONGEST))))
  if (!options || !read) return undefined
  if (read instanceof Refusal) return { text: `I wrote nothing into the books. ${read.message}` }
  const who = colleagueNamed(options, text)
  const isOpen = read.dir === 'out' && read.amount_p && !read.intent && !(who && ADVANCE.test(text))
  const draft = isOpen ? { ...read, ...costMeant(answered) } : read
  const intent = draft.intent ?? (who && draft.dir === 'out' && ADVANCE.test(text) ? 'advance' : undefined)
  if (!draft.amount_p || !intent || !SAID_IN_FULL.includes(intent)) return undefined
  const place_id = draft.place_id ?? placeMeant(options, draft, place)
  if (intent === 'customer_paid' && !(await hasKeptNothing(work, draft, rest))) return undefined
  const party = options.parties.find(({ id }) => id === draft.party_id)?.name
  const whose = intent === 'advance' ? who?.name : party
  const typed = whose && nameIn(text, whose)?.[0]
  const named = [...options.places.map(({ name }) => name), ...(typed ? [typed] : [])]
  const card: EntryCard = {
    ...{ place_id, amount_p: draft.amount_p, to_place_id: draft.to_place_id },
    ...{ party_id: draft.party_id, account_id: draft.account_id, what: draft.what, challan: draft.challan },
    ...(intent === 'advance' || intent === 'staff_paid_back' ? { person_id: who?.id } : {}),
    text: noteOf(text, { today: work.today, named }),
  }
  const preview = await orRefused(work.ask('acc.quick.preview', intent, card, draft.date))
  if (preview instanceof Refusal) return undefined
  const { tds_p = 0, note = '' } = preview.suggest.kept ?? {}
  if (tds_p)
    return {
      text: `I wrote nothing into the books, as tax is mostly kept back from ${party} (${note}), and I can’t tell whether ${taka(draft.amount_p)} is with or without it. In ${work.link('Money', 'money.home')}, press “Ask Vexo to write it” and say there what you said here: the form asks for the tax.`,
      isWritten: true,
    }
  const what = purposeOf(intent, card)
  const nameOf = (id?: string) => options.places.find(one => one.id === id)?.name ?? ''
  const whom = card.person_id ? who?.name : party
  return {
    acts: [
      act('acc.quick.post', [intent, card, draft.date, { ref: '' }], {
        title: `Record ${taka(draft.amount_p)}: ${lowerFirst(what)}${whom ? `, ${whom}` : ''}`,
        details: [
          { k: 'What', v: what },
          { k: 'Amount', v: taka(draft.amount_p) },
          { k: draft.dir === 'in' ? 'Into' : 'From', v: nameOf(place_id) },
          ...(draft.dir === 'move' ? [{ k: 'To', v: nameOf(card.to_place_id) }] : []),
          ...(whom ? [{ k: draft.dir === 'in' ? 'Paid by' : 'Paid to', v: whom }] : []),
          { k: 'Day', v: shortDate(draft.date) },
          ...(card.challan ? [{ k: 'Challan', v: card.challan }] : []),
          { k: 'Note', v: card.text ?? '' },
          ...preview.warnings.map(v => ({ k: 'Mind', v })),
        ],
        show: { page: 'money.place', params: { id: place_id } },
        weight: 'danger',
        undo: {
          ...undoBy('acc.entry.delete', [MADE, 'Taken back right after it was recorded']),
          asLeft: leftIn('acc.entry.get', [MADE], ['changed_to', 'undone_by', 'documents', 'source']),
        },
      }),
    ],
    isWritten: true,
  }
}

/** Something that was paid, and no question of how to write that down */
export const tellsAmount = (text: string) =>
  !ASKS.test(text) && numbersSaid(text).some(({ isAmount }) => isAmount)

/** "Put in the books: paid …", "record that Nakshi paid …" */
const ORDERED = writtenSo(
  '^(?:(?:please|pls|can you) )*(?:(?:put|enter|write|note|record|book)(?: (?:it|this|down))*(?: in(?:to)? the (?:books|accounts))?(?: that|:|,) )',
)

/** The only one whose name stands there: of two, the form asks. */
function colleagueNamed({ people }: EntryOptions, text: string) {
  const said = new Set(plainName(text).split(' '))
  const [only, ...others] = people.filter(({ name }) => said.has(plainName(name).split(' ')[0] ?? ''))
  return others.length ? undefined : only
}

/**
 * What a sentence tells in full: a sale also has VAT, and a loan its terms. Of what is paid ahead, and of interest, tax is kept
 * that nobody speaks of.
 */
const SAID_IN_FULL: IntentId[] = [
  ...(['cost', 'paid_bill', 'rent', 'asset', 'tax', 'bank_charge', 'deposit_paid'] as const),
  ...(['advance', 'staff_paid_back', 'customer_paid', 'move'] as const),
]

/** As long as a draft may be */
const LONGEST = 500

const orRefused = <Answer>(asked: Promise<Answer>) =>
  asked.catch((error: unknown) => {
    if (error instanceof Refusal) return error
    throw error
  })

const purposeOf = (intent: IntentId, { account_id, what }: EntryCard) =>
  what ? DEPOSITS[what].label : account_id ? accountLabel(account_id) : (intentOf(intent)?.label ?? '')

function placeMeant({ places }: EntryOptions, { dir }: MoneyDraft, answered?: string) {
  const own = places.filter(({ kind }) => kind !== 'personal')
  const place = own.find(({ name }) => name === answered)
  if (place) return place.id
  throw new Unclear('place', {
    question: dir === 'in' ? 'Where did the money arrive?' : 'From where was it paid?',
    options: own.slice(0, 8).map(({ name }) => ({ label: name })),
  })
}

/** Who pays less than they owe may have kept tax: without it in the books, they would be reminded of it. */
async function hasKeptNothing(
  work: Work,
  { party_id = '', amount_p = poisha(0) }: MoneyDraft,
  answered?: string,
) {
  if (answered) return IS_TO_COME.test(answered)
  const { party, balances } = await work.ask('acc.party.get', party_id)
  if (amount_p >= (balances.find(({ code }) => code === CUSTOMERS)?.net_p ?? 0)) return true
  // just what one of their invoices comes to
  const { items } = await work.ask('acc.invoices.list', { filter: 'owed', limit: LONGEST_PAGE })
  if (items.some(({ party_name, owed_p }) => party_name === party.name && owed_p === amount_p)) return true
  throw new Unclear('rest', {
    question: `${party.name} owes more than that. Is the rest still to come, or did they keep it for tax or VAT?`,
    options: [{ label: 'The rest is still to come' }, { label: 'They kept tax or VAT' }],
  })
}
const CUSTOMERS = '1210'
const IS_TO_COME = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:still|later|to come|nothing|pore|baki|পরে|বাকি)(?![\\p{L}\\p{M}])',
)

/** What is paid for most often, where their words name nothing that the books know. */
function costMeant(answered = ''): Pick<MoneyDraft, 'intent' | 'account_id'> {
  const named = USUAL_COSTS.find(code => accountLabel(code) === answered) ?? costsCalled(answered)[0]
  if (answered && named) return { intent: 'cost', account_id: named }
  throw new Unclear('what', {
    question: 'What was it for?',
    options: USUAL_COSTS.map(code => ({ label: accountLabel(code) })),
  })
}
const USUAL_COSTS = ['5010', '5020', '6030', '6070', '6080', '6090', '6100']

/** "How do I record a payment of 500?", "500 taka khoroch kothay likhbo" */
const ASKS = writtenSo(
  "\\?|^(?:how|where|can|could|should|may|did|do|does|have|has|is|was|were|who|what|when|which|why)(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:kothay|kivabe|kibhabe|kemne|koto|kobe|kina|ki na|don[’']?t|not|কোথায়|কীভাবে|কিভাবে|কত|কবে)(?![\\p{L}\\p{M}])",
)
const ADVANCE = writtenSo('(?<![\\p{L}\\p{M}])(?:advance|ogrim|agrim|অগ্রিম|এডভান্স|অ্যাডভান্স)(?![\\p{L}\\p{M}])')
