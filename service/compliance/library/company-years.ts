import type { SetupAnswers } from '../../../model/compliance/setup'

type Years = Pick<SetupAnswers, 'incorporated' | 'yearEnd'>

export const endsInDecember = ({ yearEnd }: Pick<Years, 'yearEnd'>) => yearEnd === '31 December'

/** "06-30" */
export const yearEndDay = (company: Pick<Years, 'yearEnd'>) => (endsInDecember(company) ? '12-31' : '06-30')

/** Empty where nobody said when the company was incorporated. */
export const firstYearEnd = (company: Years) => firstOf(yearEndDay(company), company)

/** Licences run until June, also those of companies whose own year ends in December. */
export const firstLicenceEnd = (company: Years) => firstOf('06-30', company)

function firstOf(end: string, { incorporated }: Years) {
  if (!incorporated) return ''
  const year = Number(incorporated.slice(0, 4))
  return `${incorporated.slice(5) <= end ? year : year + 1}-${end}`
}
