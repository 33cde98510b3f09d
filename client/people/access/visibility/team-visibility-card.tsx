/*
 * Shows one team with its department, who may see its work and who can open it now. The card holds
 * no draft: each control calls save with just the part that changes and the sentence to show
 * afterwards, and the new state comes back through the team prop. While busy is set, the card is
 * dimmed and its controls are disabled. The editor for further viewers appears only in the custom
 * mode.
 */
import { Globe, type LucideIcon, Plus, UsersRound } from 'lucide-react'
import { colorTile } from '../../../../model/label-colors'
import type { TeamVisibility, WorkVisibility } from '../../../../model/projects/visibility'
import type { TeamAudience } from '../../../../model/projects/work'
import { Avatar } from '../../../ui/avatar'
import { mergeClasses } from '../../../ui/merge-classes'
import { Spinner } from '../../../ui/spinner'
import { TeamDeptSelect } from './team-dept-select'
import type { TeamVisibilityProps } from './team-visibility-props'
import { WhoElse } from './who-else'
import { possessive, whoSeesText } from './who-sees-text'

export function TeamVisibilityCard(props: TeamVisibilityProps) {
  // The props are also kept whole, because WhoElse takes the same ones.
  const { team, visibility, busy, save } = props
  const { name, key, color, open, total, dept, see } = team
  // The message is made from the department just chosen, as the team prop still holds the old one
  // at that moment. Picking Sales for a team called Field says "Field is Sales' team now.";
  // picking none says that it has no department now.
  return (
    <section
      aria-label={name}
      aria-busy={busy}
      className={mergeClasses(
        'grid gap-4 rounded-lg border border-line bg-card p-4 transition-opacity sm:p-5',
        busy && 'opacity-60',
      )}
    >
      <header className="flex flex-wrap items-center gap-3">
        <span
          aria-hidden="true"
          className="grid size-10 shrink-0 place-items-center rounded-md font-semibold text-white text-xs"
          style={{ background: colorTile(color) }}
        >
          {key.slice(0, 3)}
        </span>
        <div className="min-w-0 grow basis-32">
          <h3 className="flex items-center gap-2 font-semibold text-sm">
            <span className="truncate">{name}</span>
            {busy && <Spinner className="text-muted" />}
          </h3>
          <p className="num text-compact text-muted">
            {open} open · {total} in all
          </p>
        </div>
        <TeamDeptSelect
          value={dept}
          departments={visibility.depts.map(department => department.name)}
          disabled={busy}
          onChange={next =>
            save(
              { dept: next },
              next ? `${name} is ${possessive(next)} team now.` : `${name} has no department now.`,
            )
          }
        />
      </header>
      <div className="grid gap-2.5">
        <h4 className="font-medium text-compact">Who sees its work</h4>
        <ModeChoice team={team} busy={busy} save={save} />
        <p className="text-compact text-muted">{whoSeesText(team, visibility.people)}</p>
      </div>
      {see.mode === 'custom' && <WhoElse {...props} />}
      <SeenBy team={team} people={visibility.people} />
    </section>
  )
}

/**
 * Draws the three modes as radio buttons. What is checked follows see.mode alone, so the mark
 * moves when the team prop changes, not on the click itself.
 */
function ModeChoice({
  team: { name, dept, see },
  busy,
  save,
}: Pick<TeamVisibilityProps, 'team' | 'busy' | 'save'>) {
  // Without a department the labels read "Its people only" and "Its people and more"; with Sales
  // they read "Sales only" and "Sales and more".
  const own = dept || 'Its people'
  // The last entry is the message after saving. For custom it asks for the next step, since that
  // choice opens the lists below.
  const choices: [mode: TeamAudience['mode'], icon: LucideIcon, label: string, done: string][] = [
    ['everyone', Globe, 'Everyone', `Everyone sees ${possessive(name)} work now.`],
    ['members', UsersRound, `${own} only`, `${possessive(name)} work is closed to others now.`],
    ['custom', Plus, `${own} and more`, `Pick who else sees ${possessive(name)} work.`],
  ]
  // Saving spreads the present audience and replaces only its mode, so the lists picked for custom
  // are sent along and not emptied when another mode is chosen. Each input lies invisibly over its
  // whole label, which has to stay relative for that.
  return (
    <div
      role="radiogroup"
      aria-label={`Who sees ${name}`}
      className="grid gap-1 rounded-lg bg-surface p-1 sm:grid-cols-[auto_1fr_1fr]"
    >
      {choices.map(([mode, Icon, label, done]) => (
        <label
          key={mode}
          className={mergeClasses(
            'relative flex min-h-9 cursor-pointer items-center justify-center gap-1.5 rounded-md px-2 py-1 text-center font-medium text-compact text-muted hover:text-foreground has-focus-visible:outline-2 has-focus-visible:outline-violet max-sm:min-h-11',
            mode === see.mode && 'bg-card text-foreground shadow-raised ring-1 ring-line',
          )}
        >
          <input
            type="radio"
            className="absolute inset-0 cursor-pointer opacity-0"
            checked={mode === see.mode}
            disabled={busy}
            onChange={() => save({ see: { ...see, mode } }, done)}
          />
          <Icon className="size-4 shrink-0" aria-hidden="true" />
          {label}
        </label>
      ))}
    </div>
  )
}

/**
 * The most avatars in the footer; the number beside them still counts everyone.
 */
const FACES = 7

/**
 * Tells the outcome rather than the setting: seenBy is either the word "staff" or a list of ids.
 */
function SeenBy({ team: { seenBy }, people }: { team: TeamVisibility; people: WorkVisibility['people'] }) {
  // An id may be missing from people, and its avatar is then called "Someone".
  const nameOf = (id: string) => people.find(person => person.id === id)?.name ?? 'Someone'
  // "staff" stands for everybody but guests and is spelled out into ids here, so that faces and
  // count work the same for both forms.
  const seers =
    seenBy === 'staff' ? people.filter(({ role }) => role !== 'guest').map(({ id }) => id) : seenBy
  // Guests count among people. With ten people, one of them a guest, "staff" gives nine, and the
  // footer says "9 of 10" instead of "Everyone".
  const isAll = seers.length === people.length
  return (
    <footer className="flex items-center gap-2.5 border-line border-t pt-3.5 text-compact text-muted">
      <span aria-hidden="true" className="-space-x-1.5 flex shrink-0">
        {seers.slice(0, FACES).map(id => (
          <span key={id} title={nameOf(id)}>
            <Avatar id={id} name={nameOf(id)} size={22} />
          </span>
        ))}
      </span>
      <span className="num">
        {isAll ? 'Everyone' : `${seers.length} of ${people.length}`} can open it now
      </span>
    </footer>
  )
}
