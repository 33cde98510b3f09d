/*
 * Lists the people whose onboarding progress somebody can follow, with a switch for each and, for
 * roles that pass the outranks check, one for everyone. It keeps no state of its own: what is on
 * comes from prefs.watch, and a switch sends a new NotifyPrefs up through onChange.
 */
import { outranks } from '../../../model/access'
import { EVERYONE, type NotifyPrefs } from '../../../model/notify/methods'
import { useAuth } from '../../core/auth'
import { Avatar } from '../../ui/avatar'
import { Card, Row, Section } from '../../ui/layout'
import { AnimatedList } from '../../ui/motion'
import { Switch } from '../../ui/switch'
import { switchWatch } from './choices'

/** Whose first weeks somebody follows. */
export function WatchSection({
  prefs,
  onChange,
}: {
  prefs: NotifyPrefs
  onChange(prefs: NotifyPrefs): void
}) {
  // Until there is a signed-in session the role counts as guest.
  const role = useAuth()?.boot.me.role ?? 'guest'
  const mayWatchAll = outranks(role, 'admin')
  const { watch, people } = prefs
  // EVERYONE is a marker entry in the same list as the person ids. While it is present the single
  // people are hidden, since their switches would add nothing.
  const watchesAll = watch.includes(EVERYONE)
  // Works in two steps: toggle(pid) fixes the person and gives the handler that the switch calls
  // with its new state. switchWatch then works out the new list and the other settings are carried
  // over.
  const toggle = (person: string) => (on: boolean) =>
    onChange({ ...prefs, watch: switchWatch(watch, person, on) })
  // The count beside the title is left out at zero, because 0 || undefined gives undefined; with
  // three entries it reads 3, and with EVERYONE among them it reads Everyone. The first person's
  // top border goes when no row for everyone stands above it.
  return (
    <Section
      title="Watch people's progress"
      info={`You hear when someone you watch finishes a step, is approved or finishes an onboarding stage. "People you watch" above must be on.`}
      aside={watchesAll ? 'Everyone' : watch.length || undefined}
      tour="np-watch"
    >
      <Card>
        {mayWatchAll && (
          <Row>
            <span className="grow font-medium text-sm">Everyone who is onboarding</span>
            <Switch aria-label="Watch everyone" checked={watchesAll} onCheckedChange={toggle(EVERYONE)} />
          </Row>
        )}
        <AnimatedList
          items={watchesAll ? [] : people}
          keyOf={({ pid }) => pid}
          itemClassName={`border-line border-t ${mayWatchAll ? '' : 'first:border-t-0'}`}
          render={({ pid, name, title }) => (
            <Row>
              <Avatar id={pid} name={name} size={30} />
              <span className="min-w-0 grow">
                <span className="block truncate font-medium text-sm">{name}</span>
                <span className="block truncate text-compact text-muted">{title}</span>
              </span>
              <Switch
                aria-label={`Watch ${name}`}
                checked={watch.includes(pid)}
                onCheckedChange={toggle(pid)}
              />
            </Row>
          )}
        />
      </Card>
    </Section>
  )
}
