import { useState } from 'react'
import type { LetterGroup, LetterTemplate } from '../../../model/letters/letter'
import { normText } from '../../../model/words'
import { mergeClasses } from '../../ui/merge-classes'
import { SearchField } from '../../ui/search-field'
import { useIsDesktop } from '../../ui/use-media'

export interface TemplateListProps {
  templates: LetterTemplate[]
  groups: LetterGroup[]
  /** key of the chosen one */
  value?: string | undefined
  onPick(template: LetterTemplate): void
  /** names alone */
  compact?: boolean
}

/** The letters somebody may issue, to choose one. */
export function TemplateList({ templates, groups, value, onPick, compact = false }: TemplateListProps) {
  const [typed, setTyped] = useState('')
  const found = templates.filter(one => isOffered(one) && holds(one, typed))
  const shelves = groups
    .map(({ id, label }) => ({ id, label, letters: found.filter(({ grp }) => grp === id) }))
    .filter(({ letters }) => letters.length)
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
        {shelves.map(({ id, label, letters }) => (
          <section key={id} aria-label={label} className="mb-3 last:mb-0">
            <h4 className="px-2.5 pb-1 font-semibold text-faint text-2xs uppercase tracking-wide">{label}</h4>
            {letters.map(template => (
              <button
                key={template.key}
                type="button"
                aria-pressed={template.key === value}
                onClick={() => onPick(template)}
                className={mergeClasses(
                  'no-hit block w-full rounded-md px-2.5 py-2 text-left transition-colors hover:bg-hover',
                  template.key === value && 'bg-violet-soft text-violet-ink hover:bg-violet-soft',
                )}
              >
                <span className="block font-medium text-sm">{template.name}</span>
                {!compact && <span className="block truncate text-compact text-muted">{template.descr}</span>}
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

export const isOffered = ({ hidden, canIssue }: LetterTemplate) => !hidden && canIssue !== false

const holds = ({ name, descr }: LetterTemplate, typed: string) =>
  `${name} ${descr}`.toLowerCase().includes(normText(typed))
