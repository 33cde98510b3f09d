import { FIRST_WEEKEND } from '../../model/compliance/company-details'
import { AREAS } from '../../model/compliance/rule'
import { firstAnswers, type SetupAnswers } from '../../model/compliance/setup'
import { isDay, todayBd } from '../../model/dates'
import { normText } from '../../model/words'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { companyDetails, vatStanding } from '../kernel/company-details'
import { single } from '../kernel/single'
import { kind } from '../kernel/store/kind'
import type { Turns } from './turns'

interface ComplianceSettings {
  /** what the company's details don't hold; nothing before the setup */
  answers?: OwnAnswers
  /** from when on they hold, of those that count for whole periods */
  turns?: Turns
  /** how often VAT returns are filed, and from when on, as the books were told before the setup */
  said?: Pick<SetupAnswers, 'vatReturns'> & { turns: Turns['vatReturns'] }
  /** whom the company pays, as somebody said before the setup */
  pays?: Partial<Pays>
  /** areas of the company's own */
  areas: string[]
  reminderHour: string
  weekendDays: string
  /** what research is told of the company, and a line about when it runs */
  profile: string
  autoNote: string
}

export type Pays = Pick<SetupAnswers, 'employees' | 'salaries' | 'rent' | 'suppliers'>

type OwnAnswers = Omit<
  SetupAnswers,
  'vat' | 'type' | 'incorporated' | 'yearEnd' | 'bin' | 'tin' | 'licenceFrom'
>

export const Settings = kind<ComplianceSettings>('compliance_settings', { area: 'compliance', history: true })

export const settings = single(Settings, 'settings', {
  areas: [],
  reminderHour: '10',
  weekendDays: FIRST_WEEKEND,
  profile: '',
  autoNote: '',
} as ComplianceSettings)

/** What the setup kept by itself, before the company's details had it. */
export const answeredVat = (call: ReadCall) =>
  (settings.get(call).answers as { vat?: boolean } | undefined)?.vat

/** Whether the company pays salaries, as somebody answered; unknown until then. */
export function answeredSalaries(call: ReadCall) {
  const { answers, pays } = settings.get(call)
  return (answers ?? pays)?.salaries
}

/** The answers of the setup. Most of them are details of the company, which have one home; nothing before the setup. */
export function setupAnswers(call: ReadCall): SetupAnswers | undefined {
  const { answers } = settings.get(call)
  return answers && { ...firstAnswers(todayBd(call.now)), ...answers, ...detailsAsAnswers(call) }
}

export function detailsAsAnswers(call: ReadCall): Omit<SetupAnswers, keyof OwnAnswers> {
  const { papers = {} } = companyDetails(call)
  const { incorporated = '' } = papers
  return {
    vat: vatStanding(call) === 'registered',
    type: (papers.legalForm ?? '') as SetupAnswers['type'],
    // people may write it as they like where the company's papers are set up
    incorporated: isDay(incorporated) ? incorporated : '',
    yearEnd: (papers.yearEnd || '30 June') as SetupAnswers['yearEnd'],
    bin: papers.bin ?? '',
    tin: papers.tin ?? '',
    licenceFrom: papers.tradeLicenceFrom ?? '',
  }
}

/** One that differs only in its capitals is the same. */
export function addArea(call: ChangeCall, typed: string) {
  const { areas } = settings.get(call)
  const known = [...AREAS, ...areas].find(area => normText(area) === normText(typed))
  if (!known) settings.save(call, { areas: [...areas, typed] })
  return { area: known ?? typed }
}
