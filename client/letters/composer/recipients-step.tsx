/*
 * Lets somebody put together the list of recipients by search, and shows those already chosen as
 * removable chips. The parent owns the list of ids, and every change hands it a new array; only
 * the typed text and the unfolding are kept here. Typing filters the people who aren't chosen yet,
 * and adding one clears the text, which closes the results. Long lists are folded so that the form
 * stays short.
 */
import { X } from 'lucide-react'
import { useMemo, useState } from 'react'
import type { LetterPerson } from '../../../model/letters/letter'
import { MOST_LETTERS } from '../../../model/letters/sending'
import { joinNames } from '../../../model/names'
import { distinctNames } from '../../../model/people/distinct-names'
import { normText } from '../../../model/words'
import { Avatar } from '../../ui/avatar'
import { LinkButton } from '../../ui/form/link-button'
import { SearchField } from '../../ui/search-field'

/**
 * Limits the rows that are shown, not the matches: "Add all" also adds those beyond the eighth.
 */
const MOST_OFFERED = 8
/** of a long list that was put together before, until somebody wants to see them all */
const FIRST_CHOSEN = 12

interface RecipientsStepProps {
  everybody: LetterPerson[]
  /** ids, in the order of the letters */
  chosen: string[]
  onChange(ids: string[]): void
}

export function RecipientsStep({ everybody, chosen, onChange }: RecipientsStepProps) {
  const [typed, setTyped] = useState('')
  const [showsAll, setShowsAll] = useState(false)
  // Worked out over everybody and not just the chosen, so a person's chip keeps its name when
  // others are added or removed. The memo spares this work on each keystroke.
  const names = useMemo(
    () => distinctNames(everybody.map(({ id, name, title }) => ({ id, name, jobTitle: title }))),
    [everybody],
  )
  const words = normText(typed)
  // People already chosen are left out here, and that is what keeps an id from being added twice.
  // An empty search finds nobody, where `includes('')` would match everyone.
  const found = words
    ? everybody.filter(person => !chosen.includes(person.id) && textOf(person).includes(words))
    : []
  // Looks through the chosen people only. They are named up to FIRST_CHOSEN; from 13 on the note
  // gives their number instead.
  const offline = everybody.filter(({ id, isOffline }) => isOffline && chosen.includes(id))
  // A list folds only when it is longer than MOST_LETTERS. "Add all" stops at that limit, so it
  // can't fold a list by itself. Once unfolded, the list stays so until this step is mounted anew.
  const isFolded = chosen.length > MOST_LETTERS && !showsAll
  // New ids go to the end, because the order of the ids is the order of the letters.
  const add = (...ids: string[]) => {
    onChange([...chosen, ...ids])
    setTyped('')
  }
  return (
    <>
      {chosen.length > 0 && (
        <ul className="flex flex-wrap gap-2">
          {(isFolded ? chosen.slice(0, FIRST_CHOSEN) : chosen).map(id => {
            // An id that isn't among everybody gets an empty name, but its chip is still there and
            // can be removed.
            const name = names.get(id) ?? ''
            return (
              <li
                key={id}
                className="flex h-8 max-w-full items-center gap-1.5 rounded-full bg-surface pr-1 pl-1 text-sm"
              >
                <Avatar id={id} name={name} size={24} />
                <span className="truncate">{name}</span>
                <button
                  type="button"
                  aria-label={`Remove ${name}`}
                  onClick={() => onChange(chosen.filter(other => other !== id))}
                  className="hit grid size-6 shrink-0 place-items-center rounded-full text-muted transition-colors hover:bg-hover hover:text-foreground"
                >
                  <X className="size-3.5" />
                </button>
              </li>
            )
          })}
        </ul>
      )}
      {isFolded && (
        <p className="text-compact">
          <LinkButton onClick={() => setShowsAll(true)}>Show all {chosen.length}</LinkButton>
        </p>
      )}
      {offline.length > 0 && (
        <p role="note" className="text-compact text-warn">
          {offline.length > FIRST_CHOSEN
            ? `${offline.length} of them`
            : joinNames(offline.map(({ name }) => name))}{' '}
          can't sign in, so they won't see it. Issue it, print it and hand it over.
        </p>
      )}
      <form
        noValidate
        onSubmit={event => {
          // Enter would otherwise submit the form and reload the page. Here it adds the first
          // match, and does nothing if there is none.
          event.preventDefault()
          const [first] = found
          if (first) add(first.id)
        }}
      >
        <SearchField
          label={chosen.length ? 'Add someone else' : 'Who is it for?'}
          value={typed}
          onChange={setTyped}
          className="max-w-none"
        />
      </form>
      {words && (
        <ul className="rounded-md border border-line-strong p-1">
          {found.length > 1 && chosen.length + found.length <= MOST_LETTERS && (
            <li className="p-2 text-compact">
              <LinkButton onClick={() => add(...found.map(({ id }) => id))}>
                Add all {found.length}
              </LinkButton>
            </li>
          )}
          {found.slice(0, MOST_OFFERED).map(({ id, name, title, team }) => (
            <li key={id}>
              <button
                type="button"
                onClick={() => add(id)}
                className="no-hit flex min-h-9 w-full items-center gap-2.5 rounded-sm px-2 py-1 text-left text-sm transition-colors hover:bg-hover"
              >
                <Avatar id={id} name={name} size={24} />
                <span className="min-w-0 truncate">
                  {name}
                  <span className="text-muted">
                    {[title, team].filter(Boolean).map(detail => ` · ${detail}`)}
                  </span>
                </span>
              </button>
            </li>
          ))}
          {!found.length && <li className="p-2 text-muted text-sm">Nobody matches.</li>}
        </ul>
      )}
    </>
  )
}

/**
 * All of it is one text, so a search matches only as one unbroken run. For somebody in team Sales
 * with the title Clerk, "sales clerk" is found and "clerk sales" isn't.
 */
const textOf = ({ name, pid, team, title }: LetterPerson) => `${name} ${pid} ${team} ${title}`.toLowerCase()
