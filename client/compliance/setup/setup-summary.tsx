/*
 * Lays the setup answers out as labelled rows, with words such as "Not given" standing in where an
 * optional answer is empty.
 */
import { type SetupAnswers, yearEndWords } from '../../../model/compliance/setup'
import { longDayText } from '../../../model/dates'
import { DetailList } from '../../ui/form/detail-list'

/** What the company said of itself. */
export const SetupSummary = ({ answers }: { answers: SetupAnswers }) => (
  <DetailList
    rows={[
      ['Kind of business', answers.type],
      ['Incorporated or registered', answers.incorporated ? longDayText(answers.incorporated) : 'Not given'],
      ['Income year', yearEndWords(answers.yearEnd)],
      ['VAT', vatWords(answers)],
      ['e-TIN', answers.tin || 'Not given'],
      ['Trade licence from', answers.licenceFrom || 'Not given'],
      ['Employees', answers.employees],
      ['Pays', paidWords(answers) || 'nobody yet'],
      ['Tracking from', longDayText(answers.trackFrom)],
    ]}
  />
)

/**
 * An empty bin drops out together with its separator: registered with no bin and no vatReturns
 * reads "Registered · quarterly returns".
 */
const vatWords = ({ vat, bin, vatReturns = 'quarterly' }: SetupAnswers) =>
  vat ? ['Registered', bin, `${vatReturns} returns`].filter(Boolean).join(' · ') : 'Not registered'

/**
 * Keeps this fixed order; with none chosen it gives an empty string, which the summary turns into
 * "nobody yet".
 */
const paidWords = (answers: SetupAnswers) =>
  (['salaries', 'rent', 'suppliers'] as const).filter(key => answers[key]).join(', ')
