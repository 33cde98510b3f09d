/*
 * A popover that narrows and groups the schedule, and also finds a single person by name. Filter
 * choices go out through onChange as a whole new Filter and come back as a prop; only the open
 * flag and the search text live here. A person found by search takes another route, onOpenPerson,
 * and leaves the filter as it was.
 */
import { Check, ChevronDown, ListFilter } from 'lucide-react'
import { type ReactNode, useId, useState } from 'react'
import { SCHEDULE_GROUPINGS, type ScheduleData, type ScheduleGrouping } from '../../../model/time/schedule'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Avatar } from '../../ui/avatar'
import { Input } from '../../ui/input'
import { mergeClasses } from '../../ui/merge-classes'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'
import { Switch } from '../../ui/switch'
import { Tabs } from '../../ui/tabs'
import { TOOLBAR_BUTTON } from '../../ui/toolbar'
import { useSettled } from '../../ui/use-settled'

export interface Filter {
  /**
   * Either 'all', 'mine', or a scope and an id joined by a colon, such as 'team:7'. The scopes are
   * team, dept and pattern; shownLabel takes the string apart again, so both sides must keep this
   * form.
   */
  show: string
  group: ScheduleGrouping
  awayOnly: boolean
}

interface ScheduleFilterProps {
  data: ScheduleData
  filter: Filter
  onChange(filter: Filter): void
  onOpenPerson(person: string): void
}

const GROUP_LABELS: Record<ScheduleGrouping, string> = {
  team: 'Team',
  dept: 'Dept',
  pattern: 'Pattern',
  none: 'None',
}

/** Whom the schedule shows, and in which groups. */
export function ScheduleFilter({ data, filter, onChange, onOpenPerson }: ScheduleFilterProps) {
  const [open, setOpen] = useState(false)
  const [search, setSearch] = useState('')
  const awayId = useId()
  const { show, group, awayOnly } = filter
  const { opts, me } = data
  // Trails the typed text so that not every keystroke sends a request. An empty value sends none
  // and yields an empty list.
  const wanted = useSettled(search.trim(), 150)
  const { data: people = [] } = useLoaded(
    async () => (wanted ? rpc('time.schedule.find', wanted) : []),
    [wanted],
    { live: false },
  )
  // Tests the live text, not the delayed one: clearing the box hides the results at once, without
  // waiting for wanted to catch up.
  const found = search.trim() ? people : []
  // Replaces show alone, so grouping and the away switch survive a new choice. Unlike those two
  // controls, which leave the popover open, a choice closes it.
  const choose = (chosen: string) => {
    setOpen(false)
    onChange({ ...filter, show: chosen })
  }
  // Each entry holds a heading, the scope used as the prefix of show, and the choices. A section
  // with fewer than two choices is not drawn. The scope strings must match the ones shownLabel
  // knows, or the button would read "Everyone" while a narrower choice is set.
  const sections = [
    ['Teams', 'team', opts.teams],
    ['Departments', 'dept', opts.depts],
    ['Work patterns', 'pattern', opts.pats],
  ] as const
  return (
    <Popover
      open={open}
      onOpenChange={shown => {
        // The search is cleared on opening as well as on closing, so the box starts out empty.
        setOpen(shown)
        setSearch('')
      }}
    >
      <PopoverTrigger className={TOOLBAR_BUTTON}>
        <ListFilter />
        <span className={mergeClasses('flex', show === 'all' && !awayOnly && 'max-sm:sr-only')}>
          <span className="max-w-40 truncate font-medium">{shownLabel(data, show)}</span>
          {awayOnly && ', away only'}
        </span>
        <ChevronDown />
      </PopoverTrigger>
      <PopoverContent align="end" className="grid w-80 gap-4">
        <Input
          type="search"
          aria-label="Find a person"
          placeholder="Find a person"
          value={search}
          onChange={event => setSearch(event.target.value)}
        />
        {found.length > 0 && (
          <ul className="-mx-2 -mt-2">
            {found.map(({ id, name }) => (
              <li key={id}>
                <Choice
                  onClick={() => {
                    setOpen(false)
                    onOpenPerson(id)
                  }}
                >
                  <Avatar id={id} name={name} size={24} />
                  {name}
                </Choice>
              </li>
            ))}
          </ul>
        )}
        <section>
          <h3 className="mb-1 font-medium text-compact text-muted">Show</h3>
          <div className="-mx-2">
            <Choice on={show === 'all'} onClick={() => choose('all')}>
              Everyone I can see
            </Choice>
            <Choice on={show === 'mine'} onClick={() => choose('mine')}>
              My team
            </Choice>
          </div>
        </section>
        {sections.map(
          ([title, scope, choices]) =>
            choices.length > 1 && (
              <section key={scope}>
                <h3 className="mb-1 font-medium text-compact text-muted">{title}</h3>
                <div className="-mx-2">
                  {choices.map(({ id, label, n }) => (
                    <Choice
                      key={id}
                      on={show === `${scope}:${id}`}
                      count={n}
                      onClick={() => choose(`${scope}:${id}`)}
                    >
                      {label}
                    </Choice>
                  ))}
                </div>
              </section>
            ),
        )}
        <section>
          <h3 className="mb-1.5 font-medium text-compact text-muted">Group by</h3>
          <Tabs
            role="radiogroup"
            label="Group by"
            size="sm"
            stretch
            tabs={SCHEDULE_GROUPINGS.filter(id => id !== 'pattern' || me.fullOthers).map(id => ({
              id,
              label: GROUP_LABELS[id],
            }))}
            value={group}
            onChange={id => onChange({ ...filter, group: id as ScheduleGrouping })}
          />
        </section>
        <div className="flex items-center justify-between gap-3 text-sm">
          <label htmlFor={awayId}>Only people away</label>
          <Switch
            id={awayId}
            checked={awayOnly}
            onCheckedChange={on => onChange({ ...filter, awayOnly: on })}
          />
        </div>
      </PopoverContent>
    </Popover>
  )
}

/**
 * One pressable line, shared by the search results and the filter choices. Search results pass
 * neither on nor count, so they show no tick and no number. A count of 0 is still printed, since
 * only undefined renders as nothing.
 */
function Choice({
  on = false,
  count,
  onClick,
  children,
}: {
  on?: boolean
  count?: number
  onClick(): void
  children: ReactNode
}) {
  return (
    <button
      type="button"
      aria-pressed={on}
      onClick={onClick}
      className={mergeClasses(
        'no-hit flex min-h-9 w-full items-center gap-2 rounded-md px-2 py-1.5 text-left text-sm transition-colors hover:bg-hover',
        on && 'font-medium',
      )}
    >
      {children}
      <span className="num ml-auto flex items-center gap-2 text-compact text-muted">
        {count}
        {on && <Check className="size-4 text-violet-ink" aria-hidden="true" />}
      </span>
    </button>
  )
}

/**
 * Text for the popover's button. A chosen id that is absent from the options, for example a team
 * no longer listed, gets a general name such as "A team" instead of a blank.
 */
function shownLabel({ opts }: ScheduleData, show: string) {
  // 'dept:7' gives the scope 'dept' and the id '7'. The last group takes everything after the
  // first colon, so an id may contain colons itself. 'all' and 'mine' do not match and leave scope
  // undefined, which the next two lines deal with.
  const [, scope, id] = /^(team|dept|pattern):(.*)$/.exec(show) ?? []
  if (show === 'mine') return 'My team'
  if (!scope) return 'Everyone'
  // The cast only satisfies the type checker; at run time scope is one of the three keys, as the
  // pattern admits no others.
  const choices = { team: opts.teams, dept: opts.depts, pattern: opts.pats }[scope as 'team']
  const unknown = { team: 'A team', dept: 'A department', pattern: 'A pattern' }[scope as 'team']
  return choices.find(choice => choice.id === id)?.label ?? unknown
}
