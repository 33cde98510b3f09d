/*
 * Lets somebody tick letters by group, and puts the ticked ones into a short sentence. The chosen
 * keys belong to the caller: a tick sends a whole new list through `onChange`. Both exports pass
 * over hidden templates, so a chosen key may have neither a checkbox nor a name in the text.
 */
import { useId } from 'react'
import type { LetterLibrary, LetterTemplate } from '../../../../model/letters/letter'
import { toggled } from '../../../core/toggled'
import { Checkbox } from '../../../ui/checkbox'

interface DefaultLettersProps {
  library: Pick<LetterLibrary, 'templates' | 'groups'>
  /** keys of templates */
  chosen: string[]
  onChange(chosen: string[]): void
}

/** Ticks the letters that somebody signs. */
export function DefaultLetters({ library: { templates, groups }, chosen, onChange }: DefaultLettersProps) {
  // Keeps the ids of the checkboxes apart when the list is on a page twice; each label needs the
  // id of its own box.
  const ids = useId()
  // Groups left with no letter are dropped, and a letter whose `grp` matches no group isn't
  // listed.
  const offered = templates.filter(({ hidden }) => !hidden)
  return (
    <div className="quiet-scroll grid max-h-64 gap-3 overflow-y-auto rounded-md bg-surface p-3">
      {groups
        .map(({ id, label }) => ({ id, label, letters: offered.filter(({ grp }) => grp === id) }))
        .filter(({ letters }) => letters.length)
        .map(({ id, label, letters }) => (
          <fieldset key={id}>
            <legend className="mb-1 font-semibold text-2xs text-muted uppercase tracking-wide">
              {label}
            </legend>
            <div className="grid gap-x-3 sm:grid-cols-2">
              {letters.map(({ key, name }) => (
                <label
                  key={key}
                  htmlFor={`${ids}-${key}`}
                  className="flex min-h-8 items-center gap-2 text-compact"
                >
                  <Checkbox
                    id={`${ids}-${key}`}
                    checked={chosen.includes(key)}
                    onCheckedChange={() => onChange(toggled(chosen, key))}
                  />
                  {name}
                </label>
              ))}
            </div>
          </fieldset>
        ))}
    </div>
  )
}

/** "Signs by default: Offer of employment, Promotion and 2 more" */
export function defaultLettersText(templates: LetterTemplate[], chosen: string[]) {
  // Names follow the order of `templates`, not the order of ticking.
  const names = templates.filter(({ key, hidden }) => !hidden && chosen.includes(key)).map(({ name }) => name)
  if (!names.length) return 'Signs no letter by default'
  // Five names give 2, so three are written out, then "and 2 more". Three or fewer give 0 or less
  // and no ending.
  const more = names.length - MOST_NAMED
  return `Signs by default: ${names.slice(0, MOST_NAMED).join(', ')}${more > 0 ? ` and ${more} more` : ''}`
}

const MOST_NAMED = 3
