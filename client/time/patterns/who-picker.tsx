import { Plus } from 'lucide-react'
import { useId, useState } from 'react'
import { type RuleScope, SCOPE_LABELS } from '../../../model/time/work-pattern'
import { normText, plural } from '../../../model/words'
import { toggled } from '../../core/toggled'
import { Avatar } from '../../ui/avatar'
import { Button } from '../../ui/button'
import { Checkbox } from '../../ui/checkbox'
import { FormInput } from '../../ui/form/form-entries'
import { mergeClasses } from '../../ui/merge-classes'
import { Tabs } from '../../ui/tabs'
import { type GroupScope, isOwnPattern, type PatternsBoard, type WhoPick } from './board'

interface WhoPickerProps {
  board: PatternsBoard
  pick: WhoPick
  onChange(pick: WhoPick): void
  /** a group that goes with the pattern */
  suggestion?: { scope: GroupScope; key: string; label: string }
}

const GROUPS: GroupScope[] = ['team', 'dept', 'title', 'type']

/** People, a group of them, or everyone. */
export function WhoPicker({ board, pick, onChange, suggestion }: WhoPickerProps) {
  const { canRules, canDefault } = board
  const { scope, keys } = pick
  const [search, setSearch] = useState('')
  const scopes: RuleScope[] = [
    'person',
    ...(canRules ? GROUPS : []),
    ...(canDefault ? (['company'] as const) : []),
  ]
  const isSuggested = suggestion && scope === suggestion.scope && keys.includes(suggestion.key)
  const rows = rowsOf(board, scope).filter(({ label, text }) =>
    normText(`${label} ${text}`).includes(normText(search)),
  )
  const toggle = (key: string) => onChange({ scope, keys: toggled(keys, key) })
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
          onChange={id => {
            setSearch('')
            onChange({ scope: id as RuleScope, keys: id === 'company' ? ['*'] : [] })
          }}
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
          <FormInput
            type="search"
            aria-label="Search"
            placeholder={scope === 'person' ? 'Search people' : 'Search'}
            value={search}
            onChange={setSearch}
          />
          <ul
            aria-label="Choose"
            className="quiet-scroll max-h-60 overflow-y-auto rounded-md border border-line"
          >
            {rows.map(row => (
              <ChoiceRow
                key={row.id}
                {...row}
                chosen={keys.includes(row.id)}
                onToggle={() => toggle(row.id)}
              />
            ))}
            {rows.length === 0 && (
              <li className="px-3 py-4 text-center text-muted text-sm">Nobody matches.</li>
            )}
          </ul>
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
  text: string
  /** why it can't be chosen */
  why?: string
  isPerson?: boolean
}

function rowsOf(board: PatternsBoard, scope: RuleScope): Choice[] {
  if (scope === 'company') return []
  if (scope !== 'person')
    return board.groups[scope].map(({ key, label, people }) => ({
      id: key,
      label,
      text: plural(people, 'person', 'people'),
    }))
  return board.people.map(person => ({
    id: person.personId,
    label: person.name,
    text: `${person.patternName}${isOwnPattern(person) ? ', set for them' : ''}`,
    why: person.why,
    isPerson: true,
  }))
}

function ChoiceRow({
  label,
  text,
  why,
  isPerson,
  chosen,
  onToggle,
  id: person,
}: Choice & { chosen: boolean; onToggle(): void }) {
  const id = useId()
  return (
    <li
      title={why || undefined}
      className={mergeClasses(
        'flex min-h-11 items-center gap-3 border-line border-t px-3 text-sm first:border-t-0 hover:bg-hover',
        why && 'opacity-55',
      )}
    >
      <Checkbox id={id} checked={chosen} disabled={Boolean(why)} onCheckedChange={onToggle} />
      <label htmlFor={id} className="flex min-w-0 grow items-center gap-2.5 py-1.5">
        {isPerson && <Avatar id={person} name={label} size={26} />}
        <span className="max-w-3/5 shrink-0 truncate">{label}</span>
        <span className="ml-auto min-w-0 text-right text-compact text-muted">{why || text}</span>
      </label>
    </li>
  )
}
