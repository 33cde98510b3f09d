/*
 * Asks what the company has registered and filed, who advises it, and from which day to track its
 * duties. The steps for filings and VAT returns can be answered before there is a calendar; their
 * answers then wait in the kept data. The tracking step starts the calendar and hands both over.
 * After that, a new answer to either takes effect at once.
 */
import { z } from 'zod'
import { LICENCE_ISSUERS } from '../../model/compliance/setup'
import {
  type AdvisersAnswer,
  NEVER,
  type RegistrationsAnswer,
  type ReturnsAnswer,
  type StandAnswer,
  type TrackAnswer,
  UNKNOWN,
} from '../../model/setup/setup'
import {
  changePapers,
  changeVatReturns,
  knownAnswers,
  noteMissed,
  setupAnswers,
  startTracking,
} from '../compliance'
import { DAY, DAY_OR_NONE, MONTH, type ShapeOf } from '../kernel/arguments'
import { companyDetails } from '../kernel/company-details'
import { refuse } from '../kernel/refusal'
import { keptData } from './answers'
import { datedDetail, step } from './step'

const line = (longest: number) => z.string().trim().max(longest)
/**
 * The blank, NEVER and UNKNOWN are listed beside the shape because a date pattern would turn them
 * down; YEAR for one takes nothing but four digits from 1900 to 2199.
 */
const lastTime = (shape: z.ZodType<string>) => z.union([z.enum(['', NEVER, UNKNOWN]), shape])
const YEAR = z.string().regex(/^(19|20|21)\d\d$/, 'Write the year with four digits.')

const REGISTRATIONS = z.object({
  licence_from: line(80),
  licence_no: line(60),
  licence_to: DAY_OR_NONE,
  startup_no: line(60),
} satisfies ShapeOf<RegistrationsAnswer>)

const STAND = z.object({
  vat_return: lastTime(MONTH),
  tax_return: lastTime(YEAR),
  agm: lastTime(DAY),
  audit: lastTime(YEAR),
} satisfies ShapeOf<StandAnswer>)

const RETURNS = z.object({
  returns: z.enum(['monthly', 'quarterly']),
  division: line(120),
} satisfies ShapeOf<ReturnsAnswer>)

const ADVISERS = z.object({ auditor: line(160), itp: line(160) } satisfies ShapeOf<AdvisersAnswer>)
const TRACK = z.object({ track_from: DAY } satisfies ShapeOf<TrackAnswer>)

export const complianceSteps = [
  step({
    id: 'registrations',
    isNeeded: false,
    answers: ['done', 'later', 'dont'],
    takes: REGISTRATIONS,
    save(call, { licence_from, licence_no, licence_to, startup_no }) {
      const { tradeLicenceFrom: known = '', tradeLicenceTo } = companyDetails(call).papers ?? {}
      // The issuer may be left blank, and one kept earlier stays valid even if LICENCE_ISSUERS
      // doesn't name it.
      if (![...LICENCE_ISSUERS, '', known].includes(licence_from)) refuse('Pick who issued the licence.')
      changePapers(call, {
        ...{ tradeLicenceFrom: licence_from, tradeLicence: licence_no },
        tradeLicenceTo: datedDetail(licence_to, tradeLicenceTo),
        startupNo: startup_no,
      })
      return undefined
    },
    isKnown: call => Boolean(companyDetails(call).papers?.tradeLicence),
  }),
  step({
    id: 'stand',
    isNeeded: true,
    answers: ['done'],
    takes: STAND,
    save(call, stand) {
      // before that there is no calendar to put them into
      if (setupAnswers(call)) noteMissed(call, stand)
      // Kept whole, since the tracking step reads it again to work out what was missed.
      return stand
    },
  }),
  step({
    id: 'vat',
    isNeeded: true,
    answers: ['done', 'later', 'na'],
    takes: RETURNS,
    save(call, { returns, division }) {
      changePapers(call, { vatDivision: division })
      // the first answer holds for all time, a later one from the next quarter on
      if (setupAnswers(call)) changeVatReturns(call, returns)
      return { returns }
    },
    data(call, kept) {
      // The later spread wins, so the calendar's own answers outrank the known ones. Before
      // tracking starts, setupAnswers gives nothing and the spread adds nothing.
      const { vatReturns } = { ...knownAnswers(call), ...setupAnswers(call) }
      // If 'quarterly' was kept here and the calendar has 'monthly' by now, the form shows
      // 'monthly'.
      return vatReturns ? { returns: vatReturns } : kept
    },
    isKnown: call => Boolean(setupAnswers(call)),
  }),
  step({
    id: 'advisers',
    isNeeded: false,
    answers: ['done', 'later', 'na'],
    takes: ADVISERS,
    save(call, { auditor, itp }) {
      changePapers(call, { auditor, taxPractitioner: itp })
      return undefined
    },
    // The auditor alone decides; a tax practitioner without one leaves the question open.
    isKnown: call => Boolean(companyDetails(call).papers?.auditor),
    mayCome: true,
  }),
  step({
    id: 'track',
    isNeeded: true,
    answers: ['done'],
    takes: TRACK,
    save(call, { track_from }) {
      const { returns } = keptData(call, 'compliance', 'vat')
      // The kept answer is only a fallback for when neither source names a rhythm. If the VAT
      // question wasn't answered either, vatReturns stays undefined.
      const { vatReturns = returns } = { ...knownAnswers(call), ...setupAnswers(call) }
      startTracking(call, { trackFrom: track_from, vatReturns })
      // Has to follow startTracking, because missed filings are put into the calendar that it
      // creates. Without a kept answer this passes an empty object.
      noteMissed(call, keptData(call, 'compliance', 'stand'))
      return undefined
    },
    data(call) {
      const { trackFrom } = setupAnswers(call) ?? {}
      return trackFrom ? { track_from: trackFrom } : {}
    },
    isKnown: call => Boolean(setupAnswers(call)),
  }),
]
