import { bdMoment, todayBd } from '../../../model/dates'
import { hasStarted, isOnStaff, type Person } from '../../../model/people/person'

/**
 * Whoever asks that their account be deleted, and works on, can't check in by themselves until they are in one again. Nor
 * can somebody whose access ends before their last day does.
 */
export function noteWithoutAccount(before: Person, after: Person, now: Date): Person {
  if (hasAccount(before) === hasAccount(after)) return after
  const times = after.withoutAccount ?? []
  const last = times.at(-1)
  const at = bdMoment(now)
  if (!hasAccount(after))
    return worksWithoutOne(after, todayBd(now))
      ? { ...after, withoutAccount: [...times, { from: at }] }
      : after
  return last && !last.to ? { ...after, withoutAccount: [...times.slice(0, -1), { ...last, to: at }] } : after
}

const worksWithoutOne = (person: Person, today: string) =>
  person.status === 'Left'
    ? person.lastDay >= today
    : person.deletion && hasStarted(person) && isOnStaff(person)

const hasAccount = ({ signIn, isEmailUnproven }: Person) => signIn && !isEmailUnproven
