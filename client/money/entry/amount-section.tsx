/*
 * Draws the first part of the entry form: the direction, the amount and the place the money sits
 * in or leaves from. It keeps no entry data itself; each choice goes up as a whole new state
 * through onChange, and the next render shows it. The typed text is shared by the amount box and,
 * on small screens, the keypad, so both edit one value. Below the amount stands one line of help,
 * where a note in the state goes before what the draft has to say.
 */
import type { MoneyDraft } from '../../../model/money/draft'
import type { EntryOptions } from '../../../model/money/entry'
import type { EntryDir } from '../../../model/money/intents'
import { currencySymbol } from '../../../model/money-text'
import { upperFirst } from '../../../model/words'
import { translate } from '../../core/strings'
import { ChoicePills } from '../../ui/form/choice-pills'
import { HScroll } from '../../ui/hscroll'
import { mergeClasses } from '../../ui/merge-classes'
import { useIsDesktop } from '../../ui/use-media'
import { AmountText, useTypedAmount } from '../kit/amount-input'
import { currencyOf, type EntryState, withDir } from './entry-state'
import { Keypad } from './keypad'

/**
 * The contract the sections of the entry form share: read from state and options, and answer with
 * a complete replacement state, never with a part of one.
 */
export interface EntryFieldsProps {
  state: EntryState
  options: EntryOptions
  onChange(state: EntryState): void
}

/**
 * The labels are looked up once, as the module loads. The satisfies check refuses a key that isn't
 * an EntryDir.
 */
const DIRS = [
  ['in', translate('money.in')],
  ['out', translate('money.out')],
  ['move', translate('entry.move')],
] as const satisfies [EntryDir, string][]

export function AmountSection({
  state,
  options,
  onChange,
  isAmending,
  draft,
}: EntryFieldsProps & { isAmending: boolean; draft: MoneyDraft | undefined }) {
  // Off the desktop the box asks for no on-screen keyboard and the keypad below does the typing.
  // Focus on opening is for a new desktop entry without a draft.
  const isDesktop = useIsDesktop()
  const { dir, card } = state
  // A personal place can't be the source of a move, so it is left out there. With one bank and one
  // personal place, in and out offer both, a move only the bank.
  const places = options.places.filter(({ kind }) => dir !== 'move' || kind !== 'personal')
  // Typing an amount, like picking a place, drops the note, which would otherwise stay on screen
  // after the value it stood beside had changed.
  const { text, type } = useTypedAmount(card.amount_p, amount_p =>
    onChange({ ...state, note: undefined, card: { ...card, amount_p } }),
  )
  // Both the visible heading and the name of the radio group, so the two can't drift apart.
  const where = dir === 'move' ? 'From' : translate('entry.place')
  return (
    <section className="grid grid-cols-1 gap-4">
      {!isAmending && (
        <ChoicePills
          label="In or out"
          items={DIRS}
          value={dir}
          onChange={next => onChange(withDir(state, next, options.places))}
        />
      )}
      <div className="flex items-baseline gap-2 border-line border-b pb-2">
        <span className="font-semibold text-2xl text-muted">{currencySymbol(currencyOf(state, places))}</span>
        <AmountText
          aria-label={translate('entry.amount')}
          autoFocus={isDesktop && !isAmending && !draft}
          {...(!isDesktop && { inputMode: 'none' })}
          value={text}
          onChange={type}
          className="num h-12 border-0 px-0 font-semibold text-3xl shadow-none focus-visible:ring-0 sm:text-3xl md:text-3xl"
        />
      </div>
      {state.note ? (
        <p role="status" className="text-compact text-warn">
          {state.note}
        </p>
      ) : (
        draft && <p className="text-compact text-muted">{amountNote(draft)}</p>
      )}
      <div>
        <p className="mb-1.5 font-medium text-compact">{where}</p>
        <HScroll>
          <div role="radiogroup" aria-label={where} className="flex gap-2 pb-1">
            {places.map(({ id, name, currency }) => (
              <button
                key={id}
                type="button"
                role="radio"
                aria-checked={id === card.place_id}
                aria-current={id === card.place_id || undefined}
                onClick={() => onChange({ ...state, note: undefined, card: { ...card, place_id: id } })}
                className={mergeClasses(
                  'h-10 shrink-0 whitespace-nowrap rounded-full border border-line px-4 text-sm transition-colors hover:bg-hover',
                  id === card.place_id && 'border-primary bg-primary text-on-primary hover:bg-primary',
                )}
              >
                {name}
                {currency !== 'BDT' && ` · ${currency}`}
              </button>
            ))}
          </div>
        </HScroll>
      </div>
      {!isDesktop && <Keypad text={text} onType={type} />}
    </section>
  )
}

/**
 * An amount that was found wins, then the reason none was, then the plain request to type one. An
 * amount of 0 counts as not found.
 */
const amountNote = ({ amount_p, amount_why }: MoneyDraft) =>
  amount_p
    ? upperFirst(translate('entry.fromWords'))
    : amount_why
      ? WHY_OPEN[amount_why]
      : translate('entry.typeAmount')

/**
 * Keyed by the draft's amount_why, so a new reason there needs its sentence here.
 */
const WHY_OPEN = {
  ambiguous: 'More than one amount in what you wrote: type the right one.',
  currency: 'What you wrote is in another currency: type what it was in the one shown here.',
}
