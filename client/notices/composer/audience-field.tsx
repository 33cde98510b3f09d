/*
 * Lets the writer of a notice choose who gets it, and shows at once whom that reaches. The
 * audience lives in the parent: buttons, chips and the dialog each build a whole new one and pass
 * it to `onChange`, and what is drawn is derived from `value` again. The people left out are kept
 * apart from the groups that are named, so they survive a change of group. The only state here is
 * which mode of the dialog is open.
 */
import { History, Plus, Undo2, UserRoundMinus, Users, X } from 'lucide-react'
import { useState } from 'react'
import {
  type AudiencePerson,
  type NoticeAudience,
  namesSomebody,
  resolveAudience,
  sameAudience,
} from '../../../model/notices/audience'
import type { AudienceGroup, NoticeOptions } from '../../../model/notices/methods'
import { plural } from '../../../model/words'
import { Avatar } from '../../ui/avatar'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { TOOLBAR_BUTTON } from '../../ui/toolbar'
import { peopleText } from '../approvals/approval-texts'
import { AudienceDialog } from './audience-dialog'
import { teamCounts } from './team-counts'
import { toggleInAudience } from './toggle-in-audience'

interface AudienceFieldProps {
  options: NoticeOptions
  value: NoticeAudience
  /**
   * Takes the whole audience, `except` included. A caller inside this file that forgets `except`
   * would bring back everybody who was left out.
   */
  onChange(audience: NoticeAudience): void
}

/** Who a notice is for: a group in one tap, or departments, teams and people one by one. */
export function AudienceField({ options, value, onChange }: AudienceFieldProps) {
  // Doubles as the dialog's mode, so undefined means that it is closed.
  const [choosing, setChoosing] = useState<'add' | 'except' | 'see'>()
  const reached = resolveAudience(value, options.people)
  const groups = groupsOf(options)
  // Compared without `except` on both sides, so leaving somebody out doesn't unpress the group.
  // `find` stops at the first match, so at most one button is pressed even if two groups name the
  // same people.
  const chosen = groups.find(({ audience }) => sameAudience(named(audience), named(value)))
  // Replaces the departments, teams and people by those of the group, but joins both lists of
  // exceptions. A recent group that leaves out "a", picked while "a" and "b" are left out, gives
  // "a" and "b" once each. Pressing the chosen group again drops the group and keeps just the
  // exceptions.
  const choose = (audience: NoticeAudience) =>
    onChange({ ...audience, except: [...new Set([...(audience.except ?? []), ...(value.except ?? [])])] })
  // A button adds its number only if its text doesn't say it yet. "Cutting and 3 people" splits at
  // whatever isn't a digit into '', '3' and '', so an `n` of 3 isn't repeated, while an `n` of 15
  // is still shown.
  return (
    <fieldset data-tour="nc-audience" className="grid min-w-0 grid-cols-1 gap-2.5">
      <legend className="mb-1.5 font-medium text-compact">Who it's for</legend>
      <div className="flex flex-wrap gap-2">
        {groups.map(group => (
          <button
            key={group.key}
            type="button"
            aria-pressed={group === chosen}
            onClick={() => (group === chosen ? onChange({ except: value.except }) : choose(group.audience))}
            className={mergeClasses(
              TOOLBAR_BUTTON,
              'max-w-full',
              group === chosen && 'border-violet bg-violet-soft text-violet-ink hover:bg-violet-soft',
            )}
          >
            {group.isRecent ? <History aria-label="Recent" /> : <Users aria-hidden="true" />}
            <span className="truncate">{group.text}</span>
            {!saysNumber(group) && <span className="num text-muted">{group.n}</span>}
          </button>
        ))}
        {!chosen && <ChosenOnes options={options} value={value} onChange={onChange} />}
        <button
          type="button"
          onClick={() => setChoosing('add')}
          className={mergeClasses(TOOLBAR_BUTTON, 'border-dashed')}
        >
          <Plus aria-hidden="true" /> Add
        </button>
        {namesSomebody(value) && (
          <button type="button" onClick={() => setChoosing('except')} className={TOOLBAR_BUTTON}>
            <UserRoundMinus aria-hidden="true" /> Except…
          </button>
        )}
      </div>
      {Boolean(value.except?.length) && <LeftOut options={options} value={value} onChange={onChange} />}
      <Reached people={reached} departments={options.departments} onSee={() => setChoosing('see')} />
      <AudienceDialog
        mode={choosing}
        options={options}
        value={value}
        onChange={onChange}
        onClose={() => setChoosing(undefined)}
      />
    </fieldset>
  )
}

/** A recent one may be called "Cutting and 3 people". */
const saysNumber = ({ text, n }: { text: string; n: number }) => text.split(/\D+/).includes(String(n))

/** Whom it names, whoever is left out. */
const named = (audience: NoticeAudience) => ({ ...audience, except: [] })

/**
 * Everyone within the writer's scope comes first, then the recent audiences. A recent one for
 * everyone that leaves nobody out would only repeat the first button, so it is dropped. Recent
 * ones are keyed by their place after that filter, which holds as long as the order of `recent`
 * does.
 */
const groupsOf = ({ scope, people, recent }: NoticeOptions) => [
  {
    key: 'everyone',
    text: scope === 'company' ? 'Everyone' : 'My team',
    n: people.length,
    audience: { everyone: true } as NoticeAudience,
    isRecent: false,
  },
  ...recent
    .filter(({ audience }) => !audience.everyone || audience.except?.length)
    .map((group, place) => ({ ...group, key: `recent ${place}`, isRecent: true })),
]

/**
 * Drawn only when no group matches, as a pressed group button already tells whom the audience
 * names. Each chip takes one entry out of the list that it came from.
 */
function ChosenOnes({ options, value, onChange }: AudienceFieldProps) {
  const { departments, teams, people } = options
  // Goes through the options rather than the audience, so chips keep the order of the options
  // whatever was picked first, and an id that the options lack gets no chip. `list` stays with
  // each chip because it says where to toggle, and it keeps the keys apart if a team and a
  // department share an id.
  const chips = [
    ...departments.map(({ id, name }) => ({ list: 'departments' as const, id, name })),
    ...teams.map(({ id, name }) => ({ list: 'teams' as const, id, name })),
    ...people.map(({ id, name }) => ({ list: 'people' as const, id, name })),
  ].filter(({ list, id }) => value[list]?.includes(id))
  return chips.map(({ list, id, name }) => (
    <span
      key={`${list} ${id}`}
      className="inline-flex h-9 items-center gap-1.5 rounded-md bg-violet-soft pr-1 pl-3 text-sm text-violet-ink"
    >
      {name}
      <button
        type="button"
        aria-label={`Remove ${name}`}
        onClick={() => onChange(toggleInAudience(value, list, id))}
        className="hit grid size-7 place-items-center rounded-sm hover:bg-hover"
      >
        <X className="size-3.5" aria-hidden="true" />
      </button>
    </span>
  ))
}

/** Whoever left out many sees them all in the list of who gets it. */
const MOST_LEFT_OUT = 12

function LeftOut({ options, value, onChange }: AudienceFieldProps) {
  const { except = [] } = value
  // Looks up names by id. An id that isn't among the options is shown as it is, and its button
  // says "them", so it can still be taken off the list.
  const people = new Map(options.people.map(({ id, name }) => [id, name]))
  // With 15 left out, 12 are named and `more` is 3. With 12 or fewer it is zero or negative, and
  // the tail isn't drawn.
  const more = except.length - MOST_LEFT_OUT
  return (
    <div className="flex flex-wrap items-center gap-x-3 gap-y-1 text-compact text-muted">
      Leaving out
      {except.slice(0, MOST_LEFT_OUT).map(id => (
        <span key={id} className="inline-flex items-center gap-1">
          <s>{people.get(id) ?? id}</s>
          <button
            type="button"
            aria-label={`Add ${people.get(id) ?? 'them'} back`}
            title={`Add ${people.get(id) ?? 'them'} back`}
            onClick={() => onChange(toggleInAudience(value, 'except', id))}
            className="hit grid size-6 place-items-center rounded-sm hover:bg-hover hover:text-foreground"
          >
            <Undo2 className="size-3.5" aria-hidden="true" />
          </button>
        </span>
      ))}
      {more > 0 && <span>and {peopleText(more)}</span>}
    </div>
  )
}

/**
 * How many avatars stand in for the whole audience; the text beside them has the true number.
 */
const FACES = 4

interface ReachedProps {
  people: AudiencePerson[]
  departments: AudienceGroup[]
  onSee(): void
}

/**
 * Sums up who gets the notice as it stands, exceptions taken off. With nobody reached, the faces
 * and the button go and the text says what to do. The `aria-live` line stays in place in both
 * cases, so that screen readers announce a new number rather than miss a new element.
 */
function Reached({ people, departments, onSee }: ReachedProps) {
  return (
    <div data-tour="nc-count" className="flex items-center gap-3 rounded-lg border border-line px-3 py-2.5">
      {people.length > 0 && (
        <span className="-space-x-2 flex">
          {people.slice(0, FACES).map(({ id, name }) => (
            <Avatar key={id} id={id} name={name} size={28} className="ring-2 ring-card" />
          ))}
        </span>
      )}
      <div className="min-w-0 text-sm">
        <p aria-live="polite" className="font-medium">
          {people.length ? peopleText(people.length) : 'Nobody yet'}
        </p>
        <p className="truncate text-compact text-muted">
          {people.length ? audienceSummary(people, departments) : 'Pick a group above, or add people'}
        </p>
      </div>
      {people.length > 0 && (
        <Button variant="ghost" size="sm" onClick={onSee} className="ml-auto">
          See who
        </Button>
      )}
    </div>
  )
}

/** "Sewing 12, Cutting 4 and 2 more teams" */
export function audienceSummary(people: AudiencePerson[], departments: AudienceGroup[]) {
  // Spread into an array first, since a Map can't be sorted. The biggest group comes first, and
  // groups of equal size keep the order in which they were counted.
  const groups = [...teamCounts(people, departments).counts].sort(([, one], [, other]) => other - one)
  const first = groups.slice(0, 2).map(([name, count]) => `${name} ${count}`)
  // For groups of 12, 4, 2 and 1, the first two are named and `more` is 2. With one or two groups
  // it is 0 and the tail is left off; with no people at all the summary is an empty string.
  const more = groups.length - first.length
  return first.join(', ') + (more ? ` and ${plural(more, 'more team')}` : '')
}
