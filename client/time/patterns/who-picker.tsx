/*
 * Lets somebody say who a pattern is for: single people, groups of one kind, or the whole company.
 * The pick belongs to the caller; every tab, tick and button here hands a complete new `{ scope,
 * keys }` to `onChange` and waits for it to come back as a prop. `choicesOf` turns people and
 * groups into the same row shape, so one `TickList` serves all scopes but the company.
 */
import { Plus } from 'lucide-react'
import { type RuleScope, SCOPE_LABELS } from '../../../model/time/work-pattern'
import { plural } from '../../../model/words'
import { toggled } from '../../core/toggled'
import { Avatar } from '../../ui/avatar'
import { Button } from '../../ui/button'
import { TickList } from '../../ui/pickers/tick-list'
import { Tabs } from '../../ui/tabs'
import { type GroupScope, isOwnPattern, type PatternsBoard, type WhoPick } from './board'

interface WhoPickerProps {
  board: PatternsBoard
  /**
   * `keys` holds person ids or group keys depending on `scope`, so the two have to change
   * together.
   */
  pick: WhoPick
  onChange(pick: WhoPick): void
  /** a group that goes with the pattern */
  suggestion?: { scope: GroupScope; key: string; label: string }
}

/**
 * The order here is the order of the tabs between "People" and "Everyone".
 */
const GROUPS: GroupScope[] = ['team', 'dept', 'title', 'type']

/** People, a group of them, or everyone. */
export function WhoPicker({ board, pick, onChange, suggestion }: WhoPickerProps) {
  const { canRules, canDefault } = board
  const { scope, keys } = pick
  // People can be picked in any case; groups need `canRules` and the company needs `canDefault`.
  // With neither there is one scope left, and the tabs are not drawn at all.
  const scopes: RuleScope[] = [
    'person',
    ...(canRules ? GROUPS : []),
    ...(canDefault ? (['company'] as const) : []),
  ]
  // Hides the suggestion once its key is among the picked ones. It shows again when the key is
  // unticked or another scope is opened.
  const isSuggested = suggestion && scope === suggestion.scope && keys.includes(suggestion.key)
  // Changing the tab empties the keys, since a team's key means nothing among people. The company
  // has no list to tick, so it gets the fixed key `*` at once. Pressing the suggestion replaces
  // the whole pick, including keys of the same scope. `key={scope}` mounts a new `TickList` for
  // each scope, so state it holds for one list isn't carried to the next.
  return (
    <div className="grid gap-3">
      {scopes.length > 1 && (
        <Tabs
          role="radiogroup"
          label="Who"
          size="sm"
          tabs={scopes.map(id => ({
            id,
            label: { person: 'People', company: 'Everyone' }[id as string] ?? SCOPE_LABELS[id],
          }))}
          value={scope}
          onChange={id => onChange({ scope: id as RuleScope, keys: id === 'company' ? ['*'] : [] })}
        />
      )}
      {suggestion && !isSuggested && (
        <button
          type="button"
          onClick={() => onChange({ scope: suggestion.scope, keys: [suggestion.key] })}
          className="hit flex h-8 w-fit items-center gap-1.5 rounded-full border border-line-strong border-dashed px-3 text-compact transition-colors hover:bg-hover"
        >
          <Plus className="size-3.5" aria-hidden="true" />
          {suggestion.label}
        </button>
      )}
      {scope === 'company' ? (
        <p className="text-muted text-sm">Everyone in the company, except people with their own pattern.</p>
      ) : (
        <>
          <TickList
            key={scope}
            items={choicesOf(board, scope)}
            keyOf={({ id }) => id}
            textOf={({ label, text }) => `${label} ${text}`}
            isPicked={({ id }) => keys.includes(id)}
            onToggle={({ id }) => onChange({ scope, keys: toggled(keys, id) })}
            whyNot={({ why }) => why}
            searchLabel="Search"
            placeholder={scope === 'person' ? 'Search people' : 'Search'}
            nobody={() => 'Nobody matches.'}
            className="max-h-60"
          >
            {({ id, label, text, why, isPerson }) => (
              <>
                {isPerson && <Avatar id={id} name={label} size={26} />}
                <span className="max-w-3/5 shrink-0 truncate">{label}</span>
                <span className="ml-auto min-w-0 text-right text-compact text-muted">{why || text}</span>
              </>
            )}
          </TickList>
          {keys.length > 0 && (
            <p className="num text-compact text-muted">
              {keys.length} chosen.{' '}
              <Button
                variant="link"
                className="h-auto p-0 text-compact"
                onClick={() => onChange({ scope, keys: [] })}
              >
                Clear
              </Button>
            </p>
          )}
        </>
      )}
    </div>
  )
}

interface Choice {
  id: string
  label: string
  /**
   * Drawn at the end of the row and searched together with the label, so typing a pattern's name
   * finds the people who have it. A `why` is drawn in its place.
   */
  text: string
  /** why it can't be chosen */
  why?: string
  /**
   * Set for people alone, whose `id` then also serves the avatar.
   */
  isPerson?: boolean
}

function choicesOf(board: PatternsBoard, scope: RuleScope): Choice[] {
  // The company has nothing to list. Returning here, and for people below, also narrows `scope` to
  // the ones that index `board.groups`.
  if (scope === 'company') return []
  if (scope !== 'person')
    return board.groups[scope].map(({ key, label, people }) => ({
      id: key,
      label,
      text: plural(people, 'person', 'people'),
    }))
  // `why` is passed on so that `TickList` can refuse the row, whereas groups never carry one.
  return board.people.map(person => ({
    id: person.personId,
    label: person.name,
    text: `${person.patternName}${isOwnPattern(person) ? ', set for them' : ''}`,
    why: person.why,
    isPerson: true,
  }))
}
