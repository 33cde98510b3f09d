/*
 * Completes guides that are written in short form, so that code reading them meets no absent
 * fields, and keeps the official sites that guides can link to.
 */
import type { ComplianceGuide, GuideLink, GuideStep } from '../../../model/compliance/guide'

interface WrittenGuide extends Partial<Omit<ComplianceGuide, 'steps'>> {
  summary: string
  steps: (Pick<GuideStep, 't' | 'd'> & Partial<GuideStep>)[]
}

/** What is uploaded at a step is a paper to keep, before those in `docs`. */
export function writeGuide({ steps, docs = [], ...written }: WrittenGuide): ComplianceGuide {
  // Blanks come first and the written step is spread over them, so a step that brings its own `u`,
  // `l` or `doc` keeps it.
  const whole = steps.map(step => ({ u: '', l: '', doc: '', ...step }))
  // A blank `doc` turns into an empty list, which flatMap drops. Steps with A, blank and B, and
  // `docs` of B and C, end as A, B, C, since the Set below keeps the first of each.
  const uploaded = whole.flatMap(({ doc }) => doc || [])
  return {
    needs: [],
    before: [],
    links: [],
    notes: '',
    ...written,
    steps: whole,
    docs: [...new Set([...uploaded, ...docs])],
  }
}

export const OFFICIAL = {
  vat: { l: 'VAT online', u: 'https://vat.gov.bd' },
  challan: { l: 'Automated challan', u: 'https://ibas.finance.gov.bd/acs' },
  eReturn: { l: 'e-Return', u: 'https://etaxnbr.gov.bd' },
  nbr: { l: 'National Board of Revenue', u: 'https://nbr.gov.bd' },
  rjsc: { l: 'RJSC online', u: 'https://roc.gov.bd' },
  labour: { l: 'Labour inspection (DIFE)', u: 'https://dife.gov.bd' },
  investment: { l: 'BIDA', u: 'https://bida.gov.bd' },
} satisfies Record<string, GuideLink>
