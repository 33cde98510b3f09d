import { TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { LETTER_GROUPS, type LetterSpec } from '../../../model/secretarial/official-letters/letter-spec'
import { OFFICIAL_LETTERS } from '../../../model/secretarial/official-letters/official-letters'
import { normText } from '../../../model/words'
import { SearchField } from '../../ui/search-field'

/** All that the company can write, by whom it's for. */
export function LetterFinder({ onPick }: { onPick(letter: LetterSpec): void }) {
  const [typed, setTyped] = useState('')
  const found = OFFICIAL_LETTERS.filter(({ name, desc }) =>
    `${name} ${desc}`.toLowerCase().includes(normText(typed)),
  )
  const shelves = Object.entries(LETTER_GROUPS)
    .map(([id, label]) => ({ label, letters: found.filter(({ group }) => group === id) }))
    .filter(({ letters }) => letters.length)
  return (
    <div className="grid gap-4">
      <SearchField label="Find a letter" value={typed} onChange={setTyped} className="max-w-none" />
      {shelves.map(({ label, letters }) => (
        <section key={label} aria-label={label}>
          <h3 className="px-2.5 pb-1 font-semibold text-faint text-2xs uppercase tracking-wide">{label}</h3>
          {letters.map(letter => (
            <LetterButton key={letter.key} letter={letter} onPick={onPick} />
          ))}
        </section>
      ))}
      {!shelves.length && (
        <p className="px-2.5 text-muted text-sm">
          No letter matches. Try another word, or “A letter of your own”.
        </p>
      )}
    </div>
  )
}

interface LetterButtonProps {
  letter: LetterSpec
  onPick(letter: LetterSpec): void
}

const LetterButton = ({ letter, onPick }: LetterButtonProps) => (
  <button
    type="button"
    onClick={() => onPick(letter)}
    className="no-hit block w-full rounded-md px-2.5 py-2 text-left transition-colors hover:bg-hover"
  >
    <span className="flex items-center gap-1.5 font-medium text-sm">
      {letter.name}
      {letter.review && (
        <TriangleAlert
          role="img"
          aria-label="Check with your adviser"
          className="size-3.5 shrink-0 text-warn"
        />
      )}
    </span>
    <span className="block text-compact text-muted">{letter.desc}</span>
  </button>
)
