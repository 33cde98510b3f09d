import { addDays } from '../../dates'
import { effectiveDay } from '../answers'
import type { PaperContext } from '../event-paper'
import { RJSC_FILINGS } from '../filings'
import { isGeneral } from './draft'

/** What the company has to file after these decisions, each with its last day and the law that asks for it. */
export const filingsDue = ({ kind, date, items }: Pick<PaperContext, 'kind' | 'date' | 'items'>) =>
  items
    .filter(({ passed }) => passed !== false)
    .flatMap(({ spec, answers, special }) => {
      const from = effectiveDay({ answers, date })
      const own = (spec.filings?.(answers) ?? []).map(key => ({ key, from }))
      return special && isGeneral(kind) ? [...own, { key: 'viii' as const, from: date }] : own
    })
    .map(({ key, from }) => {
      const { t, days, law } = RJSC_FILINGS[key]
      return { title: t, due: addDays(from, days), law }
    })
