/*
 * Lets the user say what money was for, through a few suggested tiles or a searchable list.
 * Suggestions come from the server for the direction and place, while the full list comes from
 * INTENTS; both drop what belongs to the other direction or is kept for owners. A choice from
 * either goes through pick, which hands a new state to onChange and folds the list again unless
 * isOpen holds it open.
 */
import { Check } from 'lucide-react'
import { useState } from 'react'
import { hasTyped } from '../../../model/money/has-typed'
import { INTENTS, type IntentId, intentOf } from '../../../model/money/intents'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { LinkButton } from '../../ui/form/link-button'
import { mergeClasses } from '../../ui/merge-classes'
import { SearchField } from '../../ui/search-field'
import type { EntryFieldsProps } from './amount-section'
import { withIntent } from './entry-state'

interface IntentPickerProps extends EntryFieldsProps {
  /** the whole list shows at once */
  isOpen: boolean
}

/** What the money was for, in everybody's words. */
export function IntentPicker({ state, options, onChange, isOpen }: IntentPickerProps) {
  const { dir, intent, card } = state
  const [search, setSearch] = useState('')
  // Only the first isOpen is read here, so the rendering below also tests isOpen itself, in case
  // it changes later.
  const [unfolded, setUnfolded] = useState(isOpen)
  // Without a place the key is left out altogether, instead of being sent empty.
  const known = card.place_id ? { place_id: card.place_id } : {}
  // Asks again when the direction or the place changes. Until an answer comes, data is undefined
  // and only the chosen intent can have a tile. A chosen intent that was not suggested goes last,
  // so the cut to three keeps it: a, b, c with d chosen gives b, c, d. The direction and owner
  // filter runs after the cut, so fewer than three may remain.
  const { data } = useLoaded(() => rpc('acc.entry.suggest', dir, known), [dir, card.place_id], {
    live: false,
  })
  // The search looks at the English and the Bangla label, whichever language the user types in.
  const listed = INTENTS.filter(
    one => one.dir === dir && (options.owner || !one.owner) && hasTyped(search, one.label, one.label_bn),
  )
  // the chosen one always shows
  const tiles = [...new Set([...(data?.intents ?? []), ...(intent ? [intent] : [])])]
    .slice(-3)
    .filter(id => intentOf(id)?.dir === dir && (options.owner || !intentOf(id)?.owner))
  // Goes through withIntent instead of setting the intent alone, and gives it the places, since
  // the rest of the state may depend on the intent.
  const pick = (id: IntentId) => {
    onChange(withIntent(state, id, options.places))
    // it has a tile now, and what it asks comes into view
    setUnfolded(isOpen)
    // Without this, the next unfolding would show a list still narrowed by the old search.
    setSearch('')
  }
  // Folded, it shows the tiles and a link that unfolds the list. Unfolded, the list with its
  // search takes the link's place and the tiles stay. With isOpen the link never shows, and the
  // heading appears only if there are tiles to introduce.
  return (
    <section className="grid grid-cols-1 gap-3">
      {(!isOpen || tiles.length > 0) && (
        <p className="font-medium text-compact">
          {/* on phones the title asks */}
          {isOpen ? translate('entry.suggested') : 'What was it for?'}
        </p>
      )}
      {tiles.length > 0 && (
        <div className="grid grid-cols-3 gap-2 max-sm:grid-cols-1">
          {tiles.map(id => (
            <button
              key={id}
              type="button"
              aria-pressed={id === intent}
              onClick={() => pick(id)}
              className={mergeClasses(
                'min-h-14 rounded-lg border border-line px-3 py-2 text-left text-sm transition-colors hover:bg-hover',
                id === intent && 'border-primary bg-primary text-on-primary hover:bg-primary',
              )}
            >
              {intentOf(id)?.label}
            </button>
          ))}
        </div>
      )}
      {(unfolded || isOpen) && (
        <>
          <SearchField
            label={translate('entry.search')}
            value={search}
            onChange={setSearch}
            className="max-w-none"
          />
          <ul className="quiet-scroll max-h-72 overflow-y-auto rounded-lg border border-line">
            {listed.map(({ id, label }) => (
              <li key={id}>
                <button
                  type="button"
                  aria-pressed={id === intent}
                  onClick={() => pick(id)}
                  className="flex min-h-11 w-full items-center justify-between gap-3 px-4 py-2 text-left text-sm hover:bg-hover"
                >
                  {label}
                  {id === intent && <Check className="size-4 shrink-0" aria-hidden="true" />}
                </button>
              </li>
            ))}
            {!listed.length && <li className="px-4 py-3 text-muted text-sm">Nothing by that name.</li>}
          </ul>
        </>
      )}
      {!unfolded && !isOpen && (
        <p className="text-sm">
          <LinkButton onClick={() => setUnfolded(true)}>{translate('entry.all')}</LinkButton>
        </p>
      )}
    </section>
  )
}
