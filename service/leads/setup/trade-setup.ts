import { isDeepStrictEqual } from 'node:util'
import type { LeadJourneySettings, SellingStyle } from '../../../model/leads/setup'
import type { ChangeCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { moveOutOfSteps } from './move-out-of-steps'
import { FIRST_SETUP, type StoredSetup, salesSetup } from './sales-setup'

/** How companies of a trade usually sell. */
export interface TradeSales {
  style: SellingStyle
  /** what they call their meeting */
  word: string
  journey: LeadJourneySettings
  sources: string[]
  /** by what each is for, as in `first-messages.ts` */
  messages: Record<string, { subject: string; body: string }>
}

/**
 * Sets Leads up as a trade sells, and answers whether it did. A part that somebody here went through or changed stays;
 * what came from the `former` ones isn't theirs.
 */
export function sellAs(call: ChangeCall, trade: TradeSales, former: TradeSales[]) {
  const setup = salesSetup.get(call)
  const untouched = [FIRST_SETUP, ...former.map(fieldsOf)]
  const changes = PARTS.flatMap(({ sections, fields }) => {
    const isOwn =
      sections.some(section => setup.sections[section]) ||
      !untouched.some(one => isDeepStrictEqual(fields(one), fields(setup)))
    const wanted = fields(fieldsOf(trade))
    return isOwn || isDeepStrictEqual(wanted, fields(setup)) ? [] : wanted
  })
  if (!changes.length) return false
  salesSetup.save(call, Object.assign({}, ...changes))
  moveOutOfSteps(call, salesSetup.get(call).journey?.custom ?? [], {})
  return companyDetails(call).modules.includes('leads')
}

type TradeFields = Pick<StoredSetup, 'style' | 'word' | 'journey' | 'sources' | 'templates'>

const fieldsOf = ({ messages, ...trade }: TradeSales): TradeFields => ({
  ...trade,
  templates: Object.fromEntries(
    Object.entries(messages).map(([id, message]) => [id, { ...message, custom: true }]),
  ),
})

/** What is kept or replaced together: the steps of a journey follow from how somebody sells. */
const PARTS = [
  {
    sections: ['sales', 'journey'],
    fields: ({ style, word, journey }: TradeFields) => ({ style, word, journey }),
  },
  { sections: ['sources'], fields: ({ sources }: TradeFields) => ({ sources }) },
  { sections: ['messages'], fields: ({ templates }: TradeFields) => ({ templates }) },
] as const
