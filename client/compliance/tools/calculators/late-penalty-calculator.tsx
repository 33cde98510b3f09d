/*
 * Estimates what a late or missed filing costs, for four kinds of filing that share one form. The
 * chosen filing decides which fields are shown, and costOf takes the same choice to pick a
 * calculation from the model. It returns both the rows and the explaining text, so figures and
 * wording come from one branch. Fields and branches have to be kept in step by hand.
 */
import type { ReactNode } from 'react'
import {
  lateCompanyReturn,
  lateReturnPenalty,
  lateVatPenalty,
  missedDeduction,
} from '../../../../model/compliance/calculators/withholding'
import { CalcAmount, CalcChoice, CalcResult, Calculator, type ResultRow, useCalcInputs } from './calculator'

const FILINGS = [
  ['wht', 'Withholding return'],
  ['tds', 'TDS not deducted'],
  ['vat', 'VAT return'],
  ['itr', 'Company return'],
] as const

type Input = 'lk' | 'lm' | 'lt' | 'la' | 'lself' | 'lsr' | 'lu' | 'lb'

export function LatePenaltyCalculator({ back }: { back: ReactNode }) {
  // Just the filing is taken from the values passed in; the rest are fixed. The months start at 1
  // for 'vat' and at 3 for the others, and without a filing it is 'wht'.
  const inputs = useCalcInputs<Input>(({ lk = 'wht' }) => ({
    lk,
    lm: lk === 'vat' ? '1' : '3',
    lt: '0',
    la: '10000',
    lself: 'self',
    lsr: 'no',
    lu: '0',
    lb: 'mar',
  }))
  const filing = inputs.text('lk')
  // The months are read here for all filings, also for 'itr', which shows no field for them and
  // whose branch ignores them.
  const { rows, how } = costOf(filing, inputs.number('lm'), inputs)
  const monthsLabel = filing === 'tds' ? 'Months since it was due' : 'Months late'
  return (
    <Calculator
      tour="late"
      title="Late penalty"
      desc="An estimate of what waiting costs. Officers have discretion."
      back={back}
      result={<CalcResult how={how} rows={rows} />}
      note="Not legal advice."
    >
      <CalcChoice inputs={inputs} name="lk" label="Which filing" items={FILINGS} />
      {filing !== 'itr' && <CalcAmount inputs={inputs} name="lm" label={monthsLabel} />}
      {filing === 'wht' && <CalcAmount inputs={inputs} name="lt" label="Last assessed tax (৳, 0 if none)" />}
      {filing === 'tds' && (
        <>
          <CalcAmount inputs={inputs} name="la" label="TDS missed (৳)" />
          <CalcChoice
            inputs={inputs}
            name="lself"
            label="Who finds it"
            items={[
              ['self', 'We fix it first'],
              ['nbr', 'NBR finds it'],
            ]}
          />
          <CalcChoice
            inputs={inputs}
            name="lsr"
            label="Registered NBR startup?"
            items={[
              ['no', 'Not yet'],
              ['yes', 'Yes'],
            ]}
          />
        </>
      )}
      {filing === 'vat' && <CalcAmount inputs={inputs} name="lu" label="Unpaid VAT (৳)" />}
      {filing === 'itr' && (
        <>
          <CalcAmount inputs={inputs} name="lt" label="Tax payable (৳)" />
          <CalcChoice
            inputs={inputs}
            name="lb"
            label="Filed"
            items={[
              ['mar', 'After 15 Mar'],
              ['jun', 'After 30 Jun'],
            ]}
          />
        </>
      )}
    </Calculator>
  )
}

/**
 * The part of the inputs that costOf reads itself. 'lk' and 'lm' are left out because the caller
 * reads them and passes them as filing and months.
 */
interface Typed {
  number(key: 'lt' | 'la' | 'lu'): number
  text(key: 'lself' | 'lsr' | 'lb'): string
}

/**
 * Tests for 'tds', 'vat' and 'itr' and treats whatever remains as the withholding return. A filing
 * added to FILINGS without its own branch would therefore show that penalty. The two readers are
 * taken out of their object and called bare, so they must not rely on "this".
 */
function costOf(filing: string, months: number, { number, text }: Typed): { rows: ResultRow[]; how: string } {
  if (filing === 'tds') {
    const tax = number('la')
    // Goes into the calculation and also picks the label of the second row. The sentence about 24
    // months is added when NBR finds it and more than 25 months have passed: 25 months at 2% make
    // exactly the 50% minimum, so from month 26 (52%) the two readings differ.
    const fixedFirst = text('lself') === 'self'
    const { extra, total } = missedDeduction({ tax, months, fixedFirst, isStartup: text('lsr') === 'yes' })
    return {
      rows: [
        ['Tax that should have been deducted', tax],
        [fixedFirst ? 'Additional 50% (self-corrected)' : 'Interest 2% a month, at least 50%', extra],
        ['Total to pay', total, true],
      ],
      how: `Sections 56 and 143. A registered startup is exempt from the 50%.${
        !fixedFirst && months > 25
          ? ' Some read that the 2% ends after 24 months, so that 50% is the most.'
          : ''
      }`,
    }
  }
  if (filing === 'vat') {
    // Both arguments are plain numbers, the unpaid VAT first and the months second, so the
    // compiler would not notice them swapped. The same goes for lateReturnPenalty below.
    const { fixed, interest, total } = lateVatPenalty(number('lu'), months)
    return {
      rows: [
        ['Late-return penalty', fixed],
        ['Interest 1% a month on unpaid VAT', interest],
        ['Total', total, true],
      ],
      how: 'VAT Act s.85 and s.127.',
    }
  }
  if (filing === 'itr') {
    // Two periods are told apart here instead of counting months. The label, the amount and the
    // explanation all hang on this one flag. The field 'lt' is shared with the withholding return,
    // where it is labelled as the last assessed tax.
    const afterJune = text('lb') === 'jun'
    const extra = lateCompanyReturn(number('lt'), afterJune)
    return {
      rows: [
        ['Tax payable', number('lt')],
        [afterJune ? 'Filed after 30 Jun: 10% or ৳5,000' : 'Filed 16 Mar to 30 Jun: 2% or ৳25,000', extra],
        ['Additional', extra, true],
      ],
      how: afterJune
        ? 'Section 174. A delayed return also loses exemptions: the ITES exemption does not apply. Some find no such rule in the section any more: ask your tax adviser.'
        : 'Section 170(2).',
    }
  }
  const { fixed, monthly, total } = lateReturnPenalty(number('lt'), months)
  return {
    rows: [
      ['Fixed penalty', fixed],
      ['Plus ৳1,000 a month', monthly],
      ['Likely penalty', total, true],
    ],
    how: 'Section 266. The deputy commissioner decides; a voluntary filing with a short reasonable-cause letter is usually treated leniently.',
  }
}
