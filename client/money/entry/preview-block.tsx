/*
 * Shows what an entry would do to the books before it is saved, first as a sentence, then with any
 * warnings. The debit and credit lines stay folded until somebody asks for them. The preview comes
 * in ready made from the parent; the only state here is whether the lines show.
 */
import { useState } from 'react'
import type { EntryEffect } from '../../../model/money/entry'
import { formatForeign, formatMoney, rateNote } from '../../../model/money-text'
import { lowerFirst } from '../../../model/words'
import { translate } from '../../core/strings'
import { LinkButton } from '../../ui/form/link-button'
import { NoteBox } from '../../ui/note-box'
import type { ShownPreview } from './use-entry-preview'

/** In plain words what the entry does to the books, and the debits and credits for whoever wants them. */
export function PreviewBlock({ preview: { preview, error } }: { preview: ShownPreview }) {
  // Kept apart from the preview, so the lines stay open while new figures come in.
  const [showsLines, setShowsLines] = useState(false)
  // An error wins over a preview, and with neither a text says what is still needed. The effects
  // join into one sentence with semicolons and a closing full stop. Lines use their position as
  // key, since two of them may be alike in all that they show. The foreign amount stands before
  // the taka amount, and only when the currency is not BDT and the amount is above zero.
  return (
    <div data-vexo-money="" className="grid gap-2 rounded-lg bg-surface px-4 py-3 text-sm" aria-live="polite">
      {error ? (
        <p className="text-muted">{error}</p>
      ) : preview ? (
        <>
          <p>{preview.effects.map(effectText).join('; ')}.</p>
          {preview.warnings.map(text => (
            <NoteBox key={text}>{text}</NoteBox>
          ))}
          <p>
            <LinkButton onClick={() => setShowsLines(!showsLines)}>
              {showsLines ? 'Hide' : 'Show'} {lowerFirst(translate('entry.accountant'))}
            </LinkButton>
          </p>
          {showsLines && (
            <table className="num w-full text-compact">
              <tbody>
                {preview.lines.map(({ dc, code, label, amount_p, cur, cur_amount_p, rate }, place) => (
                  <tr key={place} className="border-line border-t">
                    <td className="py-1.5 pr-3 text-muted">{dc === 'D' ? 'Dr' : 'Cr'}</td>
                    <td className="py-1.5">
                      {code} {label}
                    </td>
                    <td className="py-1.5 text-right">
                      {cur !== 'BDT' && cur_amount_p > 0 && `${formatForeign(cur, cur_amount_p)} · `}
                      {formatMoney(amount_p)}
                      {rate && ` ${rateNote(rate)}`}
                    </td>
                  </tr>
                ))}
              </tbody>
            </table>
          )}
        </>
      ) : (
        <p className="text-muted">
          Once the amount and the place are there, you see here what it does to the books.
        </p>
      )}
    </div>
  )
}

/**
 * The key picks the sentence, and the rest fills its gaps. An effect without a party uses its
 * label there, so the sentence has no hole.
 */
function effectText({ key, label, party, amount_p, cur, cur_amount_p }: EntryEffect) {
  // Added in brackets after the taka amount, as in "taka amount (foreign amount)". It stays empty
  // for BDT, for no currency and for an amount of zero or none.
  const foreign = cur && cur !== 'BDT' && cur_amount_p ? ` (${formatForeign(cur, cur_amount_p)})` : ''
  return translate(`eff.${key}`, { label, party: party || label, amt: formatMoney(amount_p) + foreign })
}
