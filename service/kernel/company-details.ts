import type { CompanyDetails, CompanyOnPaper, VatStanding, VatTime } from '../../model/company/details'
import { isDay, todayBd } from '../../model/dates'
import type { ChangeCall, ReadCall } from './call'
import { keptWhile } from './kept-while'
import { asItStood } from './store/as-it-stood'
import { kind, type Rec } from './store/kind'

export const Details = kind<CompanyDetails>('company', {
  area: 'core',
  history: true,
  opens: ['modules', 'state'],
})

export const DETAILS_ID = 'company'

/** Asked for each of thousands of people, entries or days. */
export const companyDetails: (call: ReadCall) => Readonly<Rec<CompanyDetails>> = keptWhile([Details], call =>
  call.records(Details).need(DETAILS_ID),
)

export const companyDetailsOn = (call: ReadCall, day: string) =>
  asItStood(companyDetails(call), call.records(Details).past(DETAILS_ID), day)

/** The times in which the company wasn't open to its people, as whoever runs VexoKX decided; one that goes on has no end. */
export const companyPauses = keptWhile([Details], call => {
  const pauses: { from: string; to?: string }[] = []
  for (const { at, changes } of call.records(Details).past(DETAILS_ID)) {
    const [before, after] = changes.state ?? []
    const last = pauses.at(-1)
    if (before === 'active') pauses.push({ from: at })
    else if (after === 'active' && last) last.to = at
  }
  return pauses
})

/** Changes some of what the company's papers print of it. */
export function saveCompanyPapers(call: ChangeCall, changes: CompanyOnPaper) {
  const { papers } = companyDetails(call)
  call.records(Details).change(DETAILS_ID, { papers: { ...papers, ...changes } })
}

/** How the company stands with the VAT office, as somebody said last. */
export const vatStanding = (call: ReadCall) => companyDetails(call).vat?.at(-1)?.status ?? 'none'

/** The day on which its latest registration began: as its papers say, else when somebody said so first. */
export const vatSince = (call: ReadCall) => sinceOf(companyDetails(call))

type OnVat = Pick<CompanyDetails, 'vat' | 'papers'>

function sinceOf({ vat = [], papers: { vatFrom = '' } = {} }: OnVat) {
  const at = vat.findLastIndex(({ status }) => status === 'registered')
  const before = vat[at - 1]?.since ?? ''
  const { since = '', renewed } = vat[at] ?? {}
  return isDay(vatFrom) && vatFrom > before && vatFrom !== renewed ? vatFrom : since
}

/** The date on its papers is that of a newer certificate: the registration began as it was known before. */
export function renewVat(call: ChangeCall, since: string) {
  const { vat = [], papers } = companyDetails(call)
  const at = vat.findLastIndex(({ status }) => status === 'registered')
  const renewed = papers?.vatFrom ?? ''
  call.records(Details).change(DETAILS_ID, { vat: vat.with(at, { status: 'registered', since, renewed }) })
}

export const vatStandingOn = (call: ReadCall, day: string): VatStanding => standingOn(vatStandings(call), day)

export const standingOn = (standings: VatTime[], day: string): VatStanding =>
  standings.findLast(({ since }) => since <= day)?.status ?? 'none'

/** In some time: registered for a part of it is registered. */
export function vatStandingWithin(call: ReadCall, from: string, to: string) {
  const within = vatStandings(call).filter(({ since }) => from < since && since <= to)
  const standings = [vatStandingOn(call, from), ...within.map(({ status }) => status)]
  return standings.findLast(status => status !== 'none') ?? 'none'
}

/** Each with the day on which it began. Long lists ask for every day in them. */
export const vatStandings = keptWhile([Details], call => standingsOf(companyDetails(call)))

/** As they were known at a moment. */
export function vatStandingsAt(call: ReadCall, moment: string) {
  const now = companyDetails(call)
  const since = call
    .records(Details)
    .past(DETAILS_ID)
    .filter(({ at }) => at > moment)
  const { vat } = asItStood(now, since, '')
  const [papers] = since.find(({ changes }) => changes.papers)?.changes.papers ?? [now.papers]
  return standingsOf({ ...(vat && { vat }), ...(papers && { papers }) })
}

function standingsOf(details: OnVat): VatTime[] {
  const { vat = [] } = details
  const at = vat.findLastIndex(({ status }) => status === 'registered')
  return vat.map((one, place) => (place === at ? { ...one, since: sinceOf(details) } : one))
}

/** What is said first was so from the beginning; a change counts from its day on. */
export function saveVatStanding(call: ChangeCall, status: VatStanding) {
  const { vat = [] } = companyDetails(call)
  if (vat.length && status === vatStanding(call)) return
  const since = vat.length ? todayBd(call.now) : ''
  const earlier = vat.filter(one => !since || one.since !== since)
  const isBack = earlier.at(-1)?.status === status
  // the date on its papers will be that of the new registration: the one before keeps its own
  const before = status === 'registered' ? vatStandings(call).slice(0, earlier.length) : earlier
  call.records(Details).change(DETAILS_ID, { vat: isBack ? earlier : [...before, { status, since }] })
}
