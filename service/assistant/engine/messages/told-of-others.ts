import { strangerNamed } from '../../../../model/chat/stranger-named'
import { doesToOther, withName } from '../../../../model/chat/to-them'
import { givenName } from '../../../../model/names'
import type { Use } from '../engine'
import { isOfSomebody } from '../names/of-somebody'
import { peopleNamed } from '../names/people-named'
import { genderSaid, mayBe } from '../names/spoken-of'
import { personIn } from '../names/whom-meant'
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
  if (!reader || others.length || !withName(what, who)) return use
  const [named, ...alsoNamed] = read(what, '').people
  // "… that Shirin replaces her" may be about whoever was spoken of all the same
  if (alsoNamed.length || (named && !doesToOther(what.slice(named.at)))) return use

  const first = passedOn(thinking, use)
  if (first) return IS_ORDER.test(what) ? use : { ...use, values: { ...use.values, about: givenName(first) } }

  const gender = genderSaid(what)
  // "tell him she is leaving" is about two people, whatever is known of them
  const told = genderSaid(request.text.slice(0, request.text.lastIndexOf(what)))
  const isToBoth = all.some(one => one !== use && one.values.what === what)
  const isOfReader =
    !isToBoth && !thinking.spoken?.isSure && mayBe(call, who, gender) && !(told && gender && told !== gender)
  // "give Hasina Monday off and tell Nusrat she is away"
  const done = all.filter(one => one !== use && one.skill !== use.skill)
  const beside = personIn(call, turn.skills, done)
  const likely = beside ? [beside] : isOfReader || !earlier ? [] : [earlier]
  const { spoken = { likely, others: [], isAside: true } } = beside ? {} : thinking
  // "tell Rafi his leave is approved", "no, Nila"
  const readers = [who, use.insteadOf && last?.values.who].flatMap(name =>
    name ? peopleNamed(call, String(name)).people.map(({ id }) => id) : [],
  )
  const [meant = []] = [spoken.likely, spoken.isAside ? [] : spoken.others]
    .map(names =>
      names.filter(
        name =>
          mayBe(call, name, gender) && !peopleNamed(call, name).people.some(({ id }) => readers.includes(id)),
      ),
    )
    .filter(({ length }) => length)
  const [only, ...more] = meant.map(name => {
    const given = givenName(name)
    return peopleNamed(call, given).people.length === 1 ? given : name
  })
  if (!only) return use
  if (more.length >= MOST_TO_CHOOSE) return { ...use, values: { ...use.values, what: undefined } }
  // "her machine is broken, tell Mizanur": who wasn't named yet can't be meant
  const mayBeReader = isOfReader && !(request.before && thinking.spoken)
  const said =
    mayBeReader || more.length ? { about: [only, ...more].join(', ') } : { what: withName(what, only) }
  return { ...use, values: { ...use.values, ...said } }
}

const MOST_TO_CHOOSE = 5

/** "When do I meet Azad Rahman?", "remind me to call him": on the day, nobody knows any more who that was. */
function withHimNamed({ turn, last, earlier, read }: Thinking, title: string) {
  // "remind me to call Rafi and give him the key"
  if (read(title, '').people.length || strangerNamed(title)) return title
  const skill = turn.skills.find(({ name }) => name === last?.skill)
  const [slot = ''] = slotsOf(skill).find(([, { names }]) => names?.some(isOfSomebody)) ?? []
  // "whose probation ends in January?" names nobody, and its answer does
  const name = last?.values[slot] ?? earlier ?? read('his').people[0]?.text
  return name ? title.replace(HIM, String(name)) : title
}
const HIM =
  /\b(?:him|her(?= (?:at|on|about|for|again|back|in|to|today|tomorrow|the|an?|our|my|some|another)\b|[^\p{L}]*$))(?!\p{L})/iu

/** "Tell Sumi her leave is approved", "Shirin too": of whom that was said, as it may not hold for the next. */
function passedOn({ last }: Thinking, { skill, values, insteadOf }: Use) {
  const isAgain = last?.skill === skill && last.values.what === values.what && last.values.who !== values.who
  const isOfEach = insteadOf || values.exact || values.among
  return isAgain && !isOfEach && withName(String(values.what), '…') ? String(last.values.who) : undefined
}

/** "To clean her machine", "she has to stay till 7": what one has to do the next has to, as well. */
const IS_ORDER = /^(?:not )?to\b|\b(?:has to|have to|must|should|can|may|needs? to)\b|(?:te|তে)[\s.!।]*$/iu
