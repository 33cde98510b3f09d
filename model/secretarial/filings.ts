/** What the company files after a decision, and within how many days of its effective date. */
export const RJSC_FILINGS = {
  xii: { t: 'Form XII (particulars of directors) to RJSC', days: 14, law: 'Act s.115(2)' },
  ix: { t: 'Form IX (consent to act as director) to RJSC', days: 30, law: 'Act s.93(2)' },
  vi: { t: 'Form VI (registered office) to RJSC', days: 28, law: 'Act s.77(2)' },
  lic: { t: 'Update the trade licence, e-TIN and VAT records', days: 30, law: 'Practice' },
  xv: { t: 'Form XV (return of allotment) to RJSC', days: 60, law: 'Act s.151' },
  cert: { t: 'Stamped share certificates ready for delivery', days: 90, law: 'Act s.158' },
  t117: {
    t: 'Lodge the transfer (Form 117) at RJSC; the transferor re-signs in person',
    days: 30,
    law: 'Practice (lodging); re-signing Act s.38(3A)',
  },
  xviii: {
    t: 'Register the charge (Form XVIII) with RJSC, or it is void',
    days: 21,
    law: 'Act s.159',
  },
  sat: { t: 'File the satisfaction of the charge with RJSC', days: 21, law: 'Act s.172' },
  viii: { t: 'Form VIII (special resolution) to RJSC', days: 15, law: 'Act s.88' },
  iv: { t: 'Form IV (increase of share capital) to RJSC', days: 15, law: 'Act s.56' },
  x: { t: 'Annual return (Schedule X) to RJSC', days: 21, law: 'Act s.36' },
  acc: { t: 'Audited accounts to RJSC', days: 30, law: 'Act s.190' },
  aud: { t: 'Appointment letter to the auditor, and their written consent', days: 7, law: 'Practice' },
  bank: { t: 'Account opening papers to the bank', days: 7, law: 'Practice' },
  sig: { t: 'Signatory change and new specimen cards to the bank', days: 7, law: 'Practice' },
} as const

/**
 * Taken from the table, so the two can't drift apart: a new entry is allowed as a key at once, and
 * one that is renamed or removed no longer compiles where its old key is used under this type.
 * Decisions name their filings by these keys, and `filingsDue` looks up title, days and law and
 * adds the days to the starting date. For `xii`, 14 days from 5 January 2027 make 19 January.
 */
export type RjscFiling = keyof typeof RJSC_FILINGS
