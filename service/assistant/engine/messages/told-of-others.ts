import { strangerNamed } from '../../../../model/chat/stranger-named'
import { doesToOther, withName } from '../../../../model/chat/to-them'
import { givenName } from '../../../../model/names'
import type { ReadCall } from '../../../kernel/call'
import { teamOf } from '../../../people'
import { type Use, WHOM_TO_ASK } from '../engine'
import { isOfSomebody } from '../names/of-somebody'
import { peopleNamed } from '../names/people-named'
import { genderSaid, mayBe } from '../names/spoken-of'
import { personIn } from '../names/whom-meant'
import { comparable, saysLittle, wordsOf } from '../reading/read-words'
import { slotsOf } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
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

  // "ask Shirin if she can run the line then", "is line 2 behind?" (ask Rafiqul), "ask Rubel what he needs"
  const isAsked = /(?<!\p{L})ask (?:\S+ ){1,3}$/iu.test(request.text.slice(0, request.text.lastIndexOf(what)))
  const isOfWhomToAsk = last?.skill === WHOM_TO_ASK
  if (isAsked && mayBe(call, who, genderSaid(what)) && (IF_THEY_DO.test(what) || isOfWhomToAsk)) return use

  const first = passedOn(thinking, use)
  if (first) return IS_ORDER.test(what) ? use : { ...use, values: { ...use.values, about: givenName(first) } }

  const gender = genderSaid(what)
  const doer = doerAsked(thinking, use, all)
  if (doer && mayBe(call, doer.name, gender)) {
    const given = givenName(doer.name)
    const said = doer.isSure || !mayBe(call, who, gender) ? { what: withName(what, given) } : { about: given }
    return { ...use, values: { ...use.values, ...said } }
  }
  // "tell him she is leaving" is about two people, whatever is known of them
  const told = genderSaid(request.text.slice(0, request.text.lastIndexOf(what)))
  const isToBoth = Boolean(use.values.others) || all.some(one => one !== use && one.values.what === what)
  const isOfReader =
    !isToBoth && !thinking.spoken?.isSure && mayBe(call, who, gender) && !(told && gender && told !== gender)
  // "give Hasina Monday off and tell Nusrat she is away"
  const done = all.filter(one => one !== use && one.skill !== use.skill)
  const beside = personIn(call, turn.skills, done)
  const likely = beside ? [beside] : isOfReader || !earlier ? [] : [earlier]
  const { spoken = { likely, others: [], isAside: true } } = beside ? {} : thinking
  // "tell Rafi his leave is approved", "no, Nila"
  const readers = [
    who,
    ...String(use.values.others ?? '').split(', '),
    use.insteadOf && last?.values.who,
  ].flatMap(name => (name ? peopleNamed(call, String(name)).people.map(({ id }) => id) : []))
  // "Who is Nafisa's manager?", "tell Imran to show her around": either of the two
  const [meant = []] = [spoken.isAside ? spoken.likely : [...spoken.likely, ...spoken.others]]
    .map(names =>
      names.filter(
        name =>
          mayBe(call, name, gender) &&
          (!THEIR_TEAM.test(what) || leadsSomebody(call, name)) &&
          !peopleNamed(call, name).people.some(({ id }) => readers.includes(id)),
      ),
    )
    .filter(({ length }) => length)
  const [only, ...more] = meant.map(name => {
    const given = givenName(name)
    return peopleNamed(call, given).people.length === 1 ? given : name
  })
  if (!only) return use
  // to several, one text goes out
  if (more.length >= (use.values.others ? 1 : MOST_TO_CHOOSE)) {
    const { what: _, ...rest } = use.values
    return { ...use, values: rest }
  }
  // "her machine is broken, tell Mizanur": who wasn't named yet can't be meant
  const mayBeReader = isOfReader && !(request.before && thinking.spoken) && !IN_THEIR_PLACE.test(what)
  const said =
    mayBeReader || more.length ? { about: [only, ...more].join(', ') } : { what: withName(what, only) }
  return { ...use, values: { ...use.values, ...said } }
}

const MOST_TO_CHOOSE = 5

/** Who is asked for such a thing is to do it. */
const IF_THEY_DO =
  /^(?:if|whether) s?he (?:can|could|will|would) (?:run|cover|take|do|help|lead|look|stand|fill|step|watch|handle|manage|lend)(?!\p{L})/iu

/** "Take her place till lunch", "or machine e boshte": where somebody else was just spoken of, nobody is told to do that in their own. */
const IN_THEIR_PLACE = writtenSo(
  '^(?:(?:to|please) )*(?:take|fill|cover|run|use|sit (?:at|on|in)|work (?:at|on|in)|stand (?:at|in)) (?:her|his) (?:place|spot|seat|shift|machine|position|post|desk)(?!\\p{L})',
  '|(?<![\\p{L}\\p{M}])(?:or|tar|unar|ওর|তার|উনার) (?:machine|jayga|post|মেশিন|জায়গা)[\\p{L}\\p{M}]*(?: (?:e|te|এ|তে))? (?:bosh|thak|kaj|বস|থাক|কাজ)',
  '|(?<![\\p{L}\\p{M}])(?:or|tar|unar|ওর|তার|উনার) (?:(?:line|section|লাইন|সেকশন) ?(?:ta|টা)? (?:dekh|sh?amla|দেখ|সামলা)|(?:\\S+ ){1,3}?(?:nite|নিতে)(?![\\p{L}\\p{M}]))',
)

/** "ওর লাইনের সবাই": of whoever has one */
const THEIR_TEAM = writtenSo(
  '(?<!\\p{L})(?:his|her) (?:team|line|people|section|girls|boys|workers|operators)(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:tar|or|[uo]nar|তার|ওর|[উও]নার) (?:team|line|section|lok|টিম|লাইন|সেকশন|লোক)',
)
const leadsSomebody = (call: ReadCall, name: string) =>
  peopleNamed(call, name).people.some(({ id }) => teamOf(call, id).some(one => one !== id))

/**
 * "Ask Shirin to lead the line and tell Hasina that she leads it": who was asked right before that. Whoever reads “she has the key” may
 * have it herself.
 */
function doerAsked({ request: { text } }: Thinking, { skill, values }: Use, all: Use[]) {
  const told = String(values.what).replace(/^that /i, '')
  const before = all.slice(
    0,
    all.findIndex(one => one.values.who === values.who && one.values.what === values.what),
  )
  const asked = before.findLast(one => one.skill === skill)
  const { who, what } = asked?.values ?? {}
  if (typeof who !== 'string' || who === values.who) return undefined
  if (!TO_DO.test(String(what)) && !text.includes(` to ${String(what)}`)) return undefined
  if (!BEGINS_WITH_THEM.test(told) || IS_ORDER.test(told)) return undefined
  const [theirs, done] = [String(what), told.replace(BEGINS_WITH_THEM, '')].map(text =>
    wordsOf(comparable(text)).filter(word => !saysLittle(word)),
  )
  const others = done?.filter(({ stem }) => !theirs?.some(one => one.stem === stem)) ?? []
  // "tell Sumi to come at 7 and tell Hasina she comes at 8"
  const isOwn = others.length < (done?.length ?? 0) && others.every(({ typed }) => /\d/.test(typed))
  return others.length && isOwn ? undefined : { name: who, isSure: !others.length }
}
const TO_DO = /^(?:to|not to) \p{L}|(?:te|তে)[\s.!।]*$/iu
const BEGINS_WITH_THEM = writtenSo('^(?:(?:je|যে) )?(?:s?he|se|সে)(?![\\p{L}\\p{M}])')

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
