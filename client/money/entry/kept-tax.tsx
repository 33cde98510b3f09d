/*
 * Asks for the tax and VAT that belong to an entry, but only the parts named in asks. It starts as
 * a single link, unless the card already holds such an amount, and opens into a small form. Each
 * input passes just the changed parts of the card to onChange. Amounts that the preview suggests
 * are offered for a click or filled in with a choice, and the currency label follows isForeign.
 */
import { useState } from 'react'
import type { EntryCard, EntryPreview } from '../../../model/money/entry'
import type { Asked, EntryDir } from '../../../model/money/intents'
import { translate } from '../../core/strings'
import { Field } from '../../ui/form/field'
import { FormSelect } from '../../ui/form/form-entries'
import { LinkButton } from '../../ui/form/link-button'
import { ToggleRow } from '../../ui/inputs/toggle-row'
import { AmountInput } from '../kit/amount-input'
import { MoneyAmount } from '../kit/money-amount'

interface KeptTaxProps {
  /**
   * Decides which inputs exist: withholding brings the widest set, kept only the two amounts held
   * back, and vat the VAT box.
   */
  asks: Asked[]
  dir: EntryDir
  card: Partial<EntryCard>
  /**
   * Undefined as long as there is no preview to take suggestions from.
   */
  suggested: EntryPreview['suggest'] | undefined
  /** the amount beside them is in another currency */
  isForeign: boolean
  /**
   * Gets only the keys that changed, and a key set to undefined clears that amount.
   */
  onChange(part: Partial<EntryCard>): void
}

/** Tax and VAT that whoever paid kept back for the government. */
export function KeptTax({ asks, dir, card, suggested, isForeign, onChange }: KeptTaxProps) {
  // Withholding implies the two kept amounts as well, and it alone brings the question of who
  // bears the tax and the one about foreign services.
  const isOut = asks.includes('withholding')
  const kept = suggested?.kept
  const isAsked = isOut || asks.includes('kept') || asks.includes('vat')
  // An entry that already has one of these amounts starts open, so that no figure is hidden behind
  // the link. Zero and undefined both count as no amount. This is read once, and nothing here
  // folds the form again.
  const [open, setOpen] = useState(Boolean(card.tds_p || card.vds_p || card.vat_p || card.rc_vat_p))
  if (!isAsked) return null
  // the government gets and gives taka
  const inTaka = isForeign ? ', in taka' : ''
  // For money coming in the wording is fixed. For money going out, the preview's own reason
  // replaces the general hint when there is one.
  const vat =
    dir === 'in'
      ? { label: 'VAT in it that we claimed', hint: 'It comes off what we can claim back' }
      : {
          label: translate('entry.vatClaim'),
          hint: suggested?.vat_why ?? 'Only if the bill shows VAT you can claim back',
        }
  // The three texts exclude one another: withholding goes first, then kept, then VAT. Asks of kept
  // and vat together therefore show the text for kept.
  if (!open)
    return (
      <p className="text-sm">
        <LinkButton onClick={() => setOpen(true)}>
          {isOut && 'Tax or VAT kept, or VAT to claim back? Add it'}
          {!isOut && asks.includes('kept') && `${translate('entry.kept')} Add it`}
          {!isOut && !asks.includes('kept') && `${vat.label}? Add it`}
        </LinkButton>
        {kept && <span className="text-muted"> · suggested amounts ready</span>}
      </p>
    )
  // The suggested amounts are offered only while both kept boxes are empty or zero, so a click
  // cannot overwrite a typed figure, and it fills both at once. A card without deducted counts as
  // deducted, as only an explicit false turns the switch off. An empty foreign choice is stored as
  // none and shown as empty again. Choosing reverse_charge fills in the suggested VAT, and any
  // other choice clears it, so that no amount stays behind in a box that no longer shows.
  return (
    <div className="grid gap-4 rounded-lg border border-line p-4 sm:grid-cols-2">
      {(isOut || asks.includes('kept')) && (
        <>
          <Field label={translate('entry.keptTax') + inTaka}>
            <AmountInput value={card.tds_p} onChange={tds_p => onChange({ tds_p })} />
          </Field>
          <Field label={translate('entry.keptVat') + inTaka}>
            <AmountInput value={card.vds_p} onChange={vds_p => onChange({ vds_p })} />
          </Field>
          {kept && !card.tds_p && !card.vds_p && (
            <p className="text-sm sm:col-span-2">
              <LinkButton onClick={() => onChange({ tds_p: kept.tds_p, vds_p: kept.vds_p })}>
                {translate('entry.suggestKept', { note: kept.note })}
              </LinkButton>
              : <MoneyAmount p={kept.tds_p} decimals={2} />
              {kept.vds_p > 0 && (
                <>
                  {' + '}
                  <MoneyAmount p={kept.vds_p} decimals={2} />
                </>
              )}
            </p>
          )}
        </>
      )}
      {isOut && (
        <>
          <div className="sm:col-span-2">
            <ToggleRow
              label={translate('entry.deducted')}
              hint="Otherwise the company pays it on top, as a cost of its own."
              on={card.deducted !== false}
              onChange={deducted => onChange({ deducted })}
            />
          </div>
          <Field label={translate('entry.foreign')}>
            <FormSelect
              placeholder={translate('entry.foreign.none')}
              value={card.foreign === 'none' ? '' : (card.foreign ?? '')}
              onChange={foreign =>
                onChange({
                  foreign: (foreign || 'none') as NonNullable<EntryCard['foreign']>,
                  rc_vat_p: foreign === 'reverse_charge' ? suggested?.rc_vat_p : undefined,
                })
              }
              options={[
                ['bank_vat', translate('entry.foreign.bank')],
                ['reverse_charge', translate('entry.foreign.rc')],
              ]}
            />
          </Field>
          {card.foreign === 'reverse_charge' && (
            <Field label={`VAT on the service (15%)${inTaka}`}>
              <AmountInput value={card.rc_vat_p} onChange={rc_vat_p => onChange({ rc_vat_p })} />
            </Field>
          )}
        </>
      )}
      {asks.includes('vat') && (
        <Field {...vat} label={`${vat.label}${inTaka}`}>
          <AmountInput value={card.vat_p} onChange={vat_p => onChange({ vat_p })} />
        </Field>
      )}
    </div>
  )
}
