import { needed, oneOf, skill } from '../kernel/skill'
import { wayAsked } from './engine/reading/asks-way'
import { writtenSo } from './engine/reading/written-so'
import { WAYS, type Way } from './ways'

const ACTS = Object.keys(WAYS) as (keyof typeof WAYS)[]

/** Whoever asks how something is done, or whether they may, wants to know that, and nothing to be done. */
export const wayToDo = skill({
  name: 'way_to_do',
  title: 'Say how something is done, and who may do it',
  module: 'core',
  by: 'boot',
  guides: true,
  hearsFirst: true,
  asked: [
    'Who may correct the attendance?',
    'May I approve my own leave?',
    'How do I hand out the pay slips?',
    'হাজিরা কে কে বদলাতে পারে?',
  ],
  hears(text) {
    // "group e likho je final inspection shuru korte pare" is for others to read
    if (ORDERS_TO_WRITE.test(text)) return undefined
    const asks = wayAsked(text)
    const isWanted = !asks && WANTS_TO.test(text)
    const act = ACTS.find(act => {
      const way: Way = WAYS[act]
      return ((asks || (isWanted && way.isByHand)) && isNamed(way, text)) || way.wanted?.test(text)
    })
    return act
      ? { act, ...(asks === 'who' && { asks: 'names' }), ...(asks === 'should' && { asks: 'advice' }) }
      : undefined
  },
  takes: {
    act: needed(
      oneOf('what they ask about', Object.fromEntries(ACTS.map(act => [act, []]))),
      'What do you want to do, in a word or two?',
    ),
    asks: oneOf('only where they ask who does it, or whether they should', { names: [], advice: [] }),
  },
  async run(work, { act, asks }) {
    const { by, how, who }: Way = WAYS[act as keyof typeof WAYS]
    const may = work.whoMay(by).includes(work.me.id)
    const told = [
      ...(asks === 'advice' ? ['Whether you should is up to you.'] : []),
      ...(asks === 'names' || !may ? [await who(work)] : []),
      ...(may ? [await how(work)] : []),
    ]
    // how it is done may begin with who does it
    return { text: told.filter((text, place) => !told[place + 1]?.startsWith(text)).join(' ') }
  },
})

const ORDERS_TO_WRITE = writtenSo(
  ' (?:l[ei]kh(?:o|en)|bol(?:o|en)|jana(?:o|n)|ল[েি]খ(?:ো|েন)|বল(?:ো|েন)|জানা(?:ও|ন)) (?:je|যে) ',
)

/** "Ekta holiday add korte chai" */
const WANTS_TO = writtenSo('(?:te|তে) (?:chai|hobe|চাই|হবে)[^\\p{L}\\p{N}]*$')

const isNamed = ({ said, but }: Way, text: string) =>
  !but?.test(text) && said.some(all => all.every(one => one.test(text)))
