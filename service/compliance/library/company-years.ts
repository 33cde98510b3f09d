import type { CompanyAnswers } from './obligation'

export const endsInDecember = ({ yearEnd }: CompanyAnswers) => yearEnd === '31 December'

/** Empty where nobody said when the company was incorporated. */
export function firstYearEnd(company: CompanyAnswers) {
  return firstOf(endsInDecember(company) ? '12-31' : '06-30', company)
}

/** Licences run until June, also those of companies whose own year ends in December. */
export const firstLicenceEnd = (company: CompanyAnswers) => firstOf('06-30', company)

function firstOf(end: string, { incorporated }: CompanyAnswers) {
  if (!incorporated) return ''
  const year = Number(incorporated.slice(0, 4))
  return `${incorporated.slice(5) <= end ? year : year + 1}-${end}`
}
