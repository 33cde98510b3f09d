/*
 * Works out what to hold back from a supplier's invoice, what to pay out and what it costs the
 * company in total. The kind of payment steers everything: it goes into supplierPayment, and
 * whether it is foreign changes the fields, the VAT label, the explanation and the note. Fields
 * and result share one inputs object, so a change in a field leads to a fresh calculation.
 */
import type { ReactNode } from 'react'
import {
  isForeign,
  SUPPLIER_PAYMENT_KINDS,
  type SupplierPaymentKind,
  supplierPayment,
} from '../../../../model/compliance/calculators/withholding'
import { CalcAmount, CalcChoice, CalcResult, Calculator, useCalcInputs } from './calculator'

/**
 * Built from the model's own table, so a kind added there turns up in this choice with its label.
 * Object.entries gives the keys as plain strings, which is why the chosen one is cast back below.
 */
const KINDS = Object.entries(SUPPLIER_PAYMENT_KINDS).map(([key, { label }]) => [key, label] as const)

/** Where a reading of the law that nobody reviewed has another rate. */
const READ_OTHERWISE: Partial<Record<SupplierPaymentKind, string>> = {
  tech: ' Some read 10% for technical services by a company: ask your tax adviser.',
  ftech: ' Some read 20% where a person is paid, not a company: ask your tax adviser.',
}

export function SupplierCalculator({ back }: { back: ReactNode }) {
  // The values of 'vgu' run against their labels: 'no' is shown as "Yes, we deduct" and 'yes' as
  // "No, add the tax on top". The value answers whether the tax is added, while the label answers
  // the question on screen.
  const inputs = useCalcInputs(() => ({
    vty: 's89',
    vamt: '10000',
    vpay: 'co',
    vpsr: 'yes',
    vvds: '0',
    vgu: 'no',
  }))
  const kind = inputs.text('vty') as SupplierPaymentKind
  const foreign = isForeign(kind)
  // All fields are passed, also those not shown for this kind: 'vpay' appears for 'tech' alone,
  // 'vpsr' and 'vvds' for local payments, 'vgu' for foreign ones. Which of them count is left to
  // supplierPayment. The starting values mean 10,000 to a company with proof, no VAT withheld and
  // no tax added on top.
  const { rate, tds, vat, paid, cost } = supplierPayment({
    kind,
    amount: inputs.number('vamt'),
    isIndividual: inputs.text('vpay') === 'ind',
    hasProof: inputs.text('vpsr') === 'yes',
    vds: inputs.number('vvds'),
    addsTax: inputs.text('vgu') === 'yes',
  })
  return (
    <Calculator
      tour="supplier"
      title="Paying a supplier"
      desc="What to hold back before you pay, and what to deposit."
      back={back}
      result={
        <CalcResult
          how={`You deposit what you hold back by the 14th of next month. ${
            foreign
              ? 'The bank collects the 15% VAT on a foreign payment if you have not paid it by challan. Income tax on foreign payments is your job, even when paid by card.'
              : 'Rates as at FY 2026-27; check the latest SRO for unusual services.'
          }${READ_OTHERWISE[kind] ?? ''}`}
          rows={[
            ['Income-tax TDS rate', `${rate}%`],
            ['TDS to deposit', tds],
            [foreign ? 'Reverse-charge VAT (15%)' : 'VAT withheld (VDS)', vat],
            ['Pay the supplier', paid, true],
            ['Total cost to the company', cost, true],
          ]}
        />
      }
      note={!foreign && 'Issue the s.145 certificate (TDS) and Mushak-6.6 (VAT) to the supplier.'}
    >
      <CalcChoice inputs={inputs} name="vty" label="What are you paying for?" items={KINDS} />
      <CalcAmount inputs={inputs} name="vamt" label="Invoice amount, before VAT (৳)" />
      {kind === 'tech' && (
        <CalcChoice
          inputs={inputs}
          name="vpay"
          label="Who is paid"
          items={[
            ['co', 'A company'],
            ['ind', 'An individual'],
          ]}
        />
      )}
      {foreign ? (
        <CalcChoice
          inputs={inputs}
          name="vgu"
          label="Will they accept less than the invoice?"
          items={[
            ['no', 'Yes, we deduct'],
            ['yes', 'No, add the tax on top'],
          ]}
        />
      ) : (
        <>
          <CalcChoice
            inputs={inputs}
            name="vpsr"
            label="Do they have proof of a tax return (PSR), and are you paying by bank?"
            items={[
              ['yes', 'Yes'],
              ['no', 'No: rate goes up 50%'],
            ]}
          />
          <CalcChoice
            inputs={inputs}
            name="vvds"
            label="VAT to withhold (VDS) from their invoice"
            items={[['0', 'None'], ...['5', '7.5', '10', '15'].map(rate => [rate, `${rate}%`] as const)]}
          />
        </>
      )}
    </Calculator>
  )
}
