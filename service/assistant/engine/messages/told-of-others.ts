import { withName } from '../../../../model/chat/to-them'
import { givenName } from '../../../../model/names'
import { changes } from '../changes'
import type { Use } from '../engine'
import { isOfSomebody } from '../names/of-somebody'
import { peopleNamed } from '../names/people-named'
import { genderSaid, mayBe, meantOf } from '../names/spoken-of'
import { slotsOf } from '../reading/slots-of'
import type { Thinking } from '../thinking'

/**
 * "Is Sumi in today?", "tell Tanvir she is sick": he reads that Sumi is. Where “she” may be the reader as well, `about` has the
 * skill ask which of both it is.
 */
export function withOthersNamed(thinking: Thinking, use: Use, all: Use[]): Use {
  const { call, turn, request, read, last, earlier } = thinking
  const { who, what, title } = use.values
  if (typeof title === 'string')
    return { ...use, values: { ...use.values, title: withHimNamed(thinking, title) } }
  const takesOther = turn.skills.some(({ name, takes }) => name === use.skill && takes.about)
  if (!takesOther || typeof who !== 'string' || typeof what !== 'string') return use
  const [reader, ...others] = peopleNamed(call, who).people
  // "tell Tanvir that Rahima hurt her hand"
  if (!reader || others.length || !withName(what, who) || read(what, '').people.length) return use

  const first = passedOn(thinking, use)
  if (first) return IS_ORDER.test(what) ? use : { ...use, values: { ...use.values, about: givenName(first) } }

  const gender = genderSaid(what)
  // "tell him she is leaving" is about two people, whatever is known of them
  const told = genderSaid(request.text.slice(0, request.text.lastIndexOf(what)))
  const isToBoth = all.some(one => one !== use && one.values.what === what)
  const isOfReader =
    !isToBoth && !thinking.spoken?.isSure && mayBe(call, who, gender) && !(told && gender && told !== gender)
  const { spoken = { likely: isOfReader || !earlier ? [] : [earlier], others: [], isAside: true } } = thinking
  const besideReader = (names: string[]) =>
    names.filter(name => !peopleNamed(call, name).people.some(({ id }) => id === reader.id))
  const beside = {
    likely: besideReader(spoken.likely),
    others: spoken.isAside ? [] : besideReader(spoken.others),
  }
  const other = meantOf(call, beside, what)
  const isOfOther = other !== undefined && mayBe(call, other, gender)
  const lastSkill = turn.skills.find(({ name }) => name === last?.skill)
  const isAfterChange = lastSkill !== undefined && changes(call, lastSkill)
  // "her machine is broken, tell Mizanur": who wasn't named yet can't be meant
  const isSaidFirst = Boolean(request.before && thinking.spoken && isOfOther)
  const mayBeReader = isOfReader && !(isSaidFirst && !isAfterChange)
  // "Tell Sumi to come at 7", "tell Hasina she can come at 8"
  if (mayBeReader ? !isOfOther || (isAfterChange && !isSaidFirst) : !gender && !isOfOther) return use
  if (!isOfOther) return { ...use, values: { ...use.values, about: gender === 'Male' ? 'he' : 'she' } }
  const given = givenName(other)
  const name = peopleNamed(call, given).people.length === 1 ? given : other
  const said = mayBeReader ? { about: name } : { what: withName(what, name) }
  return { ...use, values: { ...use.values, ...said } }
}

/** "When do I meet Azad Rahman?", "remind me to call him": on the day, nobody knows any more who that was. */
function withHimNamed({ turn, last, earlier, read }: Thinking, title: string) {
  // "remind me to call Rafi and give him the key"
  if (read(title, '').people.length) return title
  const skill = turn.skills.find(({ name }) => name === last?.skill)
  const [slot = ''] = slotsOf(skill).find(([, { names }]) => names?.some(isOfSomebody)) ?? []
  // "whose probation ends in January?" names nobody, and its answer does
  const name = last?.values[slot] ?? earlier ?? read('his').people[0]?.text
  return name ? title.replace(HIM, String(name)) : title
}
const HIM = /\b(?:him|her(?= (?:at|on|about|for|again|back|in|to|today|tomorrow)\b|[^\p{L}]*$))(?!\p{L})/iu

/** "Tell Sumi her leave is approved", "Shirin too": of whom that was said, as it may not hold for the next. */
function passedOn({ last }: Thinking, { skill, values, insteadOf }: Use) {
  const isAgain = last?.skill === skill && last.values.what === values.what && last.values.who !== values.who
  const isOfEach = insteadOf || values.exact || values.among
  return isAgain && !isOfEach && withName(String(values.what), '…') ? String(last.values.who) : undefined
}

/** "To clean her machine", "she has to stay till 7": what one has to do the next has to, as well. */
const IS_ORDER = /^(?:not )?to\b|\b(?:has to|have to|must|should|can|may|needs? to)\b|(?:te|তে)[\s.!।]*$/iu
