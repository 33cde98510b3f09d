/*
 * Checks how two separate answers about VAT turn into standings by saving them in a company and
 * asking for the standing on two neighbouring days.
 */
import { expect, test } from 'vitest'
import {
  companyDetails,
  DETAILS_ID,
  Details,
  saveVatStanding,
  vatStandingOn,
} from '../../kernel/company-details'
import { openStaffedCompany } from '../../testing'
import { joinedStandings } from './share-standing'

test('what Money and Compliance knew apart becomes one VAT standing, and the past stays as it was', () => {
  const company = openStaffedCompany()
  const standing = (...known: Parameters<typeof joinedStandings>) =>
    company.inside(call => {
      // The standing that the company opened with is taken out, so that each case starts from
      // none.
      const { vat: _vat, ...details } = companyDetails(call)
      call.records(Details).save({ ...details, id: DETAILS_ID })
      for (const one of joinedStandings(...known)) saveVatStanding(call, one)
      // The first day shows what holds for the past, the second what holds from the change on.
      return ['2026-11-30', '2026-12-01'].map(day => vatStandingOn(call, day))
    })
  // Only the third case differs between the days: the books said no and Compliance yes, so the
  // registration begins on the second.
  expect([
    standing('registered', false),
    standing('enlisted', false),
    standing('not_registered', true),
    standing('not_registered', undefined),
    standing(undefined, true),
    standing(undefined, undefined),
  ]).toEqual([
    ['registered', 'registered'],
    ['enlisted', 'enlisted'],
    ['none', 'registered'],
    ['none', 'none'],
    ['registered', 'registered'],
    ['none', 'none'],
  ])
  company.close()
})
