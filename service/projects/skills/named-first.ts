import { givenName } from '../../../model/names'
import { writtenSo } from '../../assistant'
import { Unclear, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

/** "Add task Nadia send the sample" gives it to her as likely as it names her: they are asked, and her name is then no part of it. */
export async function withNameFirst(
  work: Work,
  title: string,
  who: { id: string; name: string } | undefined,
) {
  const [first = '', ...rest] = title.split(' ')
  const isCalledSo = ({ name }: { name: string }) => givenName(name).toLowerCase() === first.toLowerCase()
  if (rest.length < FEW) return title
  if (who) return isCalledSo(who) && who.id !== work.me.id ? rest.join(' ') : title
  const people = (await whereOpen(work.ask('people.dir')))?.filter(one => isCalledSo(one) && !one.you) ?? []
  if (!people.length) return title
  throw whichOf([...people, work.me])
}

/** "Remind Nusrat to send me the list": on her own list, “me” would be nobody whom she knows. */
export function withAskerNamed(me: { id: string; name: string }, title: string, who = me) {
  if (who.id === me.id) return title
  const name = givenName(me.name)
  return title
    .replace(/(?<![\p{L}'’])me(?![\p{L}'’])/giu, name)
    .replace(/(?<![\p{L}'’])my(?![\p{L}'’])/giu, `${name}’s`)
    .replace(/(?<!\p{L})amake(?!\p{L})/giu, `${name} ke`)
    .replace(/(?<!\p{L})amar(?!\p{L})/giu, `${name} er`)
    .replace(/(?<![\p{L}\p{M}])আমাকে(?![\p{L}\p{M}])/gu, `${name}-কে`)
    .replace(/(?<![\p{L}\p{M}])আমার(?![\p{L}\p{M}])/gu, `${name}-এর`)
}

/**
 * "For Rubel: clean the floor" is his, and so is "clean the floor, Rubel"; "clean the floor for Rubel" is where he works with whoever says it. "Buy a cake for Rubel"
 * may be either's, and "find a replacement for Rubel" is nothing for him to read: they are asked.
 */
export async function givenTo(
  work: Work,
  title: string,
  who: { id: string; name: string } | undefined,
): Promise<{ title: string; who?: { id: string; name: string } | undefined }> {
  const [own] = who ? [] : (IS_MINE.exec(title) ?? [])
  if (own) return { title: title.slice(0, -own.length), who: work.me }
  const {
    first,
    given,
    beside = given,
    last = beside,
    toDo = first && title.slice(first.length).trim(),
  } = FOR_WHOM.exec(title)?.groups ?? {}
  const called = (first?.replace(/^for |[,:\s]+$/gi, '') ?? last)?.toLowerCase()
  if (!called || !toDo) return { title, who }
  if (first && !who && /^(?:me|myself)$/.test(called)) return { title: toDo, who: work.me }
  // "for mizan" is Mizanur's
  const isCalledSo = ({ name }: { name: string }) =>
    name.toLowerCase() === called ||
    (called.length > FEW_LETTERS
      ? givenName(name).toLowerCase().startsWith(called)
      : givenName(name).toLowerCase() === called)
  if (who) return { title: isCalledSo(who) && who.id !== work.me.id ? toDo : title, who }
  const people = (await whereOpen(work.ask('people.dir'))) ?? []
  const inBangla = /[\u0980-\u09ff]/.test(called) ? work.called(people, ({ name }) => name, called) : []
  const meant = people.filter(one => (isCalledSo(one) || inBangla.includes(one)) && !one.you)
  const [only, ...others] = meant
  // "a task for generator oil change"
  if (!only) return { title: first ? title.replace(/^for /i, '') : title, who }
  // "call Nadia, Imran" names two to call
  if (beside && people.some(({ name }) => toDo.toLowerCase().endsWith(` ${givenName(name).toLowerCase()}`)))
    return { title, who }
  const isNear = [only.reportsTo, people.find(one => one.name === only.reportsTo)?.reportsTo].includes(
    work.me.name,
  )
  const isBeside = only.reportsTo !== '' && people.some(one => one.you && one.reportsTo === only.reportsTo)
  // "print the forms and give it to Salma" may mean the work or what comes of it
  if (others.length || given || !(first || beside || ((isNear || isBeside) && !MEANT_FOR_THEM.test(toDo))))
    throw whichOf([...meant, work.me])
  return { title: toDo, who: only }
}

/** What somebody only gets, or what is decided about them */
const MEANT_FOR_THEM =
  /^(?:find|look|search|hire|replace|recruit|buy|get|order|prepare|write|draft|calculate|plan|book|arrange|organi[sz]e|make|decide|check|collect)(?!\p{L})/iu

/** "Check the blades, it's mine", "blade check korte hobe, eta amar kaj" */
const IS_MINE = writtenSo(
  "\\s*[,;(–-]\\s*(?:(?:it|this|that)(?:['’]?s| is) (?:mine|for me|my (?:job|task|work))|i(?:['’]?ll| will) do (?:it|this|that)(?: myself)?",
  '|(?:(?:eta|এটা) )?(?:amar (?:kaj|jonn?o)|আমার (?:কাজ|জন্য)))\\)?[\\s.!।]*$',
)
const FOR_WHOM = writtenSo(
  '^(?:(?<first>for \\p{L}+[,:]? |\\p{L}+[,:] )(?=\\S)|(?<toDo>.{3,}?)(?:(?:\\s*,\\s*(?:for )?|,? (?:and )?assign (?:it|this|that) to )(?<beside>[\\p{L}\\p{M}]+?(?: \\p{L}+)??)',
  '(?:(?: ?(?:er|r|এর)|ের|র) (?:jonn?[eo]|জন্যে?|na+m ?e|নামে))?',
  '|,? and (?:give|hand|pass) (?:it|this|that) (?:over )?to (?<given>\\p{L}+(?: \\p{L}+)?)|\\s+for (?<last>\\p{L}+(?: \\p{L}+)?))$)',
)

const whichOf = (people: { name: string }[]) =>
  new Unclear('who', {
    question: 'Who does it?',
    options: people.slice(0, MOST_OFFERED).map(({ name }) => ({ label: name })),
  })

const [FEW, FEW_LETTERS, MOST_OFFERED] = [2, 3, 8]
