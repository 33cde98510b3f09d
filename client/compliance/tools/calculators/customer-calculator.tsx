/*
 * Works out what a customer pays on an invoice and how much of it reaches the company once VAT and
 * income tax are held back. The typed fields live in one inputs object; on a render they are read
 * as two numbers and a yes-or-no and handed to customerPayment, whose figures go straight into the
 * result rows. Nothing calculated is kept in state, so the rows can't lag behind the fields.
 */
import type { ReactNode } from 'react'
import { customerPayment } from '../../../../model/compliance/calculators/withholding'
import { CalcAmount, CalcChoice, CalcResult, Calculator, useCalcInputs } from './calculator'

export function CustomerCalculator({ back }: { back: ReactNode }) {
  const inputs = useCalcInputs(() => ({ ip: '14999', ivr: '5', ib: 'co' }))
  // The order counts: price before VAT, VAT rate in percent, then whether the customer is a
  // company. The starting values give customerPayment(14999, 5, true).
  const { vat, total, vatWithheld, taxWithheld, cash } = customerPayment(
    inputs.number('ip'),
    inputs.number('ivr'),
    inputs.text('ib') === 'co',
  )
  return (
    <Calculator
      tour="customer"
      title="Charging a customer"
      desc="What the customer pays, and what they may hold back."
      back={back}
      result={
        <CalcResult
          how="Withheld VAT is recovered only against their Mushak-6.6, within 6 months. Withheld income tax is a credit in the company return; ask for the certificate."
          rows={[
            ['VAT on the invoice', vat],
            ['Invoice total', total, true],
            ['VAT they withhold (claim with Mushak-6.6)', vatWithheld],
            ['Income tax they withhold (s.90, 10%)', taxWithheld],
            ['Cash you receive', cash, true],
          ]}
        />
      }
      note="Invoice at 0% only once the NBR startup certificate is in hand."
    >
      <CalcAmount inputs={inputs} name="ip" label="Price before VAT (৳)" />
      <CalcChoice
        inputs={inputs}
        name="ivr"
        label="VAT rate"
        items={[
          ['5', '5% (ITES)'],
          ['15', '15%'],
          ['0', '0% (startup exempt)'],
        ]}
      />
      <CalcChoice
        inputs={inputs}
        name="ib"
        label="Customer"
        items={[
          ['co', 'A limited company'],
          ['ind', 'A shop, person or partnership'],
        ]}
      />
    </Calculator>
  )
}
