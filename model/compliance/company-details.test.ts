/*
 * Checks that a detail counts as missing only if this company should have it and it is blank.
 */
import { expect, test } from 'vitest'
import { COMPANY_DETAILS, type CompanyFacts, missingDetails } from './company-details'

/**
 * Every detail starts as an empty string, since missingDetails trims whichever it needs.
 */
const NOTHING = Object.fromEntries(COMPANY_DETAILS.map(detail => [detail, ''])) as CompanyFacts
const LIMITED = { ...NOTHING, name: 'Meghna', legalForm: 'Private limited company' }

// Expected names follow the order of COMPANY_LABELS; an expiry date alone makes the licence number
// needed.
test.each<[string, CompanyFacts, boolean, string[]]>([
  ['a limited company has an RJSC number', LIMITED, false, ['reg', 'tin']],
  ['a shop has none', { ...LIMITED, legalForm: 'Sole proprietorship' }, false, ['tin']],
  ['who is registered for VAT has a BIN', { ...LIMITED, reg: 'C-1', tin: '1' }, true, ['bin']],
  [
    'a licence has a number',
    { ...LIMITED, reg: 'C-1', tin: '1', tradeLicenceTo: '2027-06-30' },
    false,
    ['tradeLicence'],
  ],
])('only what the company has is missing: %s', (_, company, getsBin, missing) => {
  expect(missingDetails(company, getsBin)).toEqual(missing)
})
