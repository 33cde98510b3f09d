import { givenName } from '../../../../model/names'
import type { ReadCall } from '../../../kernel/call'
import { everyone } from '../../../people'
import { lastUses, usesIn } from '../after-answer/how-it-stands'
import type { Turn, WaitingCard } from '../engine'
import { peopleNamed } from '../names/people-named'
import { comparable, saysMuch, type Word, wordsOf } from '../reading/read-words'

/** Somebody or something that was named, and the cards that name it. */
export interface Named {
  name: string
  /** of whoever works here */
  id?: string
  isSure: boolean
  cards: WaitingCard[]
  /** more than a line on it tells of them */
  isAbout(card: WaitingCard): boolean
  /** whether they are called so */
  isIt(typed: string): boolean
}

/** Whom and what a few words name; of namesakes, whoever stands on a card. */
export function namedOnCards(call: ReadCall, turn: Turn, what: string): Named[] {
  const whole = named(call, turn, what)
  if (whole) return [whole]
  const each = what.split(AND).map(one => named(call, turn, one))
  return each.flatMap(one => one ?? [])
}

/** What was last put on a card for somebody to read */
export function cardForReader(call: ReadCall, { cards = [], messages }: Turn, name: string) {
  const [whom] = peopleNamed(call, name).people
  const uses = lastUses(messages)
  return cards.find(
    ({ use, details }) =>
      uses.some(({ id }) => id === use) &&
      details.split('\n')[0] === (whom && everyone(call).nameOf(whom.id)),
  )
}

const AND = /\s*(?:,|\s(?:and|or|nor|n|ar|o|ebong|আর|ও|এবং)(?=\s))\s*/iu

function named(call: ReadCall, { cards = [], messages }: Turn, typed: string): Named | undefined {
  const uses = usesIn(messages)
  const titleOf = ({ use, title }: WaitingCard) => {
    const { who = '', others = '' } = uses.find(({ id }) => id === use)?.values ?? {}
    return `${title}\n${who},${others}`
  }
  /** Who stands in a title has a card of their own, though others' cards may mention them. */
  const naming = (isIn: (text: string) => boolean) => {
    const isAbout = (card: WaitingCard) => isIn(titleOf(card))
    const about = cards.filter(isAbout)
    return { isAbout, cards: about.length ? about : cards.filter(({ details }) => isIn(details)) }
  }
  const found = peopleNamed(call, typed.replace(ENDING, ''))
  const people = found.people.map(person => ({
    ...{ id: person.id, name: everyone(call).nameOf(person.id), isSure: found.isSure },
    ...naming(text => namesPerson(call, text, person.id)),
    isIt: (one: string) => peopleNamed(call, one).people[0] === person,
  }))
  const [only, ...others] = people.filter(one => one.cards.length)
  if (only && !others.length) return only
  const words = wordsOf(typed).filter(saysMuch)
  const thing = naming(text => {
    const stems = new Set(wordsOf(comparable(text)).map(rootOf))
    return words.length > 0 && words.every(word => stems.has(rootOf(word)))
  })
  if (thing.cards.length) return { name: `“${typed.trim()}”`, isSure: true, isIt: () => false, ...thing }
  return people.length === 1 ? people[0] : undefined
}

/** "No promotion" is about the card that “proposes promoting” somebody. */
const rootOf = ({ stem }: Word) => stem.replace(/(?<=[a-z]{4})ion$/, '')

/** "হাসিনারটা", "hasinarta" */
const ENDING = /(?:['’]?s|(?:ের|র|er|r)?(?:টা|ta))$/iu

/** By their whole name, or by that which only they have here. */
function namesPerson(call: ReadCall, text: string, id: string) {
  const { byId, nameOf } = everyone(call)
  const person = byId.get(id)
  const first = givenName(nameOf(id))
  const isTheirs = (name = '') => {
    const [one, ...others] = peopleNamed(call, name).people
    return one?.id === id && !others.length
  }
  const names = [nameOf(id), person?.name, ...[first, person?.preferredName].filter(isTheirs)]
  const said = ` ${wordsIn(text)} `
  return names.some(name => name && said.includes(` ${wordsIn(name)} `))
}

const wordsIn = (text: string) =>
  wordsOf(comparable(text))
    .map(({ typed }) => typed)
    .join(' ')

/** Whether a card says whom it is about, rather than "the incentives of November". */
export const namesSomebody = (call: ReadCall, { title, details }: WaitingCard) => {
  const words = wordsOf(comparable(`${title}\n${details}`))
  return words.some(({ typed }) => {
    const { people, isSure } = peopleNamed(call, typed)
    return isSure && people.length > 0
  })
}
