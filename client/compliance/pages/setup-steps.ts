/*
 * Derives the setup checklist from the boot data on each render, so a step ticks itself off once
 * the data shows it is done and no progress is stored here. Each step brings its own test, a hint
 * and a way to the place where it gets done. The one thing fetched separately is the answer about
 * VAT given during setup.
 */
import { companyRecords } from '../../../model/compliance/boot'
import { COMPANY_LABELS, missingDetails } from '../../../model/compliance/company-details'
import { overviewOf } from '../../../model/compliance/overview'
import { fiscalYearOf } from '../../../model/dates'
import { setupStepData } from '../../../model/setup/setup'
import { plural, pluralWord } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { useCompliance } from '../data/use-compliance'
import { useOpenList } from './use-open-list'

/**
 * The hint is built for finished steps too, where it can read oddly, such as a missing list with
 * no names; the setup row shows it only while the step is open.
 */
export interface SetupStep {
  done: boolean
  title: string
  hint: string
  run(): void
}

/** What a company does once, so that the rest works by itself. */
export function useSetupSteps(): SetupStep[] {
  const { boot } = useCompliance()
  const { go } = useApp()
  const openList = useOpenList()
  const awaitsBin = useAwaitsBin()
  const { company, setup, records, team, holidays, today } = boot
  // Either source is enough: the VAT answer in the boot data or an application noted during setup.
  const missing = missingDetails(company, Boolean(setup.answers?.vat) || awaitsBin)
  // A record counts once, whether it has one file or several.
  const uploaded = companyRecords(boot).filter(({ files }) => files.length).length
  const noOwner = overviewOf(boot).noOwner.length
  // The order matters, as the setup row names the first open step as the next one.
  return [
    {
      done: !missing.length,
      title: 'Fill in the company details',
      hint: `Still missing: ${missing.map(detail => COMPANY_LABELS[detail]).join(', ')}.`,
      run: () => go('compliance.tools', { tab: 'company' }),
    },
    {
      done: uploaded === records.length,
      title: 'Upload the company records',
      hint: `${uploaded} of ${records.length} uploaded.`,
      run: () => go('compliance.documents'),
    },
    {
      done: team.length > 1,
      title: 'Choose who can open Compliance',
      hint: 'Switch it on for the people who file, pay or sign.',
      run: () => go('access'),
    },
    {
      done: noOwner === 0,
      title: 'Give every task an owner',
      hint: `${plural(noOwner, 'task')} due in the next 60 days ${pluralWord(noOwner, 'has', 'have')} no owner. Reminders only go to owners.`,
      run: () => openList({ time: 'noowner', who: 'none' }),
    },
    {
      done: Object.keys(holidays).some(day => fiscalYearOf(day) === fiscalYearOf(today)),
      title: "Add this year's public holidays",
      hint: 'Due dates then move off holidays. Add them in Time › Holidays.',
      run: () => go('time.holidays'),
    },
  ]
}

/** The company has applied for VAT, and said so as it was set up: its number comes later. */
function useAwaitsBin() {
  // Until the answer has loaded this is false, and the list is worked out again when it arrives.
  const { data } = useLoaded(() => rpc('onboard.get'), [], { seenAs: 'setup', persist: true })
  return data !== undefined && setupStepData(data, 'basics', 'tax').vat === 'applied'
}
