import { todayBd } from '../../../model/dates'
import { joinNames } from '../../../model/names'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { companyOwners, everyone, whoMay } from '../../people'
import { hasSetUnseenPay } from '../months/approvers'
import { Profiles, type StoredProfile } from '../profiles/profile-records'

/**
 * Why somebody else signs for this pay, and who; empty where the caller does. Whoever could change the pay on a paper, print it
 * and change it back, doesn't sign for it.
 */
export function whyOthersSign(call: ReadCall, profile: Rec<StoredProfile>, day = todayBd(call.now)) {
  const { person, name } = profile
  const isOwn = person === call.me.id
  const owners = companyOwners(call)
  const hasSetUnseen = (who: string) => !owners.includes(who) && hasSetUnseenPay(call, who, profile, day)
  // what an owner decides for others needs nobody's approval
  if (isOwn || hasSetUnseen(call.me.id)) {
    const others = whoMay(call, 'payroll.doc.pdf').filter(one => one !== call.me.id && one !== person)
    if (!others.length) return ''
    return isOwn
      ? `Somebody else issues certificates about you: ask ${namesOf(call, others)}.`
      : `You set this pay, and nobody else has approved a month with it yet. Until then, somebody else issues this certificate: ask ${namesOf(call, others)}.`
  }
  return person && !owners.includes(call.me.id) && hasSetUnseen(person)
    ? `${name} set this pay, and nobody else has approved a month with it yet. Until then, an owner issues this certificate: ask ${namesOf(call, owners)}.`
    : ''
}

const namesOf = (call: ReadCall, people: readonly string[]) =>
  joinNames(people.slice(0, 3).map(everyone(call).nameOf), 'or')

/** The same for papers of other modules, which know the person. */
export const payKeptBack = (call: ReadCall) => (person: string, day: string) => {
  const profile = call.records(Profiles).first({ person })
  return profile ? whyOthersSign(call, profile, day) : ''
}
