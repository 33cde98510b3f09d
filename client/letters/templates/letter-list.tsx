import { type ReactNode, useState } from 'react'
import type { LetterGroup } from '../../../model/letters/letter'
import { normText } from '../../../model/words'
import { mergeClasses } from '../../ui/merge-classes'
import { SearchField } from '../../ui/search-field'
import { useIsDesktop } from '../../ui/use-media'

interface LetterListProps<Letter> {
  letters: Letter[]
  groups: LetterGroup[]
  groupOf(letter: Letter): string
  descOf(letter: Letter): string
  /** stands behind its name */
  markOf?(letter: Letter): ReactNode
  /** key of the chosen one */
  value?: string | undefined
  onPick(letter: Letter): void
  /** names alone */
  compact?: boolean
}

/** Letters to choose from, on their shelves and to be searched. */
export function LetterList<Letter extends { key: string; name: string }>({
  letters,
  groups,
  groupOf,
  descOf,
  markOf,
  value,
  onPick,
  compact = false,
}: LetterListProps<Letter>) {
  const [typed, setTyped] = useState('')
  const found = letters.filter(letter =>
    `${letter.name} ${descOf(letter)}`.toLowerCase().includes(normText(typed)),
  )
  const shelves = groups
    .map(({ id, label }) => ({ id, label, letters: found.filter(letter => groupOf(letter) === id) }))
    .filter(shelf => shelf.letters.length)
  return (
    <div className="flex min-h-0 flex-col gap-3">
      <SearchField
        label="Find a letter"
        value={typed}
        onChange={setTyped}
        className="max-w-none shrink-0"
        // a phone's keyboard would cover the letters
        autoFocus={useIsDesktop()}
      />
      <div className="quiet-scroll min-h-0 overflow-y-auto overscroll-contain">
        {shelves.map(shelf => (
          <section key={shelf.id} aria-label={shelf.label} className="mb-3 last:mb-0">
            <h4 className="px-2.5 pb-1 font-semibold text-faint text-2xs uppercase tracking-wide">
              {shelf.label}
            </h4>
            {shelf.letters.map(letter => (
              <button
                key={letter.key}
                type="button"
                aria-pressed={letter.key === value}
                onClick={() => onPick(letter)}
                className={mergeClasses(
                  'no-hit -outline-offset-2 block w-full rounded-md px-2.5 py-2 text-left transition-colors hover:bg-hover',
                  letter.key === value && 'bg-violet-soft text-violet-ink hover:bg-violet-soft',
                )}
              >
                <span className="block font-medium text-sm">
                  {letter.name}
                  {markOf?.(letter)}
                </span>
                {!compact && <span className="block text-compact text-muted">{descOf(letter)}</span>}
              </button>
            ))}
          </section>
        ))}
        {!shelves.length && (
          <p className="px-2.5 py-4 text-muted text-sm">
            No letter matches. Try another word, or write your own.
          </p>
        )}
      </div>
    </div>
  )
}
