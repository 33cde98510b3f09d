import type { JustDone } from '../../model/assistant/methods'
import type { Work } from '../kernel/skill'
import { comparable, wordsOf } from './engine/reading/read-words'
import { writtenSo } from './engine/reading/written-so'

/** Such words only mean what was done in the same conversation. */
export const isOfThisOne = (which: string) =>
  LAST_WISH.test(which) || orderSaid(which) !== undefined || !partsOf(which).words.length

const orderSaid = (which: string) => ORDER.find(({ said }) => said.test(which))

/** "Undo the one to Mizan", "undo the message", "undo both": the latest that is all of it; nothing where they don't say which. */
export async function deedsNamed(work: Work, which: string) {
  const doneHere = () => work.ask('vexo.done', work.thread, true)
  if (LAST_WISH.test(which)) {
    const all = await doneHere()
    return all.filter(({ wish }) => wish === all[0]?.wish)
  }
  const order = orderSaid(which)
  if (order) {
    const all = await doneHere()
    const uses = order.of([...new Set(all.map(({ use }) => use))])
    return all.filter(({ use }) => uses.includes(use))
  }
  const { kind, isMany, words } = partsOf(which)
  if (!words.length && !kind) return undefined
  const people = await work.ask('people.dir')
  const isNamed = ({ title, details }: JustDone, word: string, isRead: boolean) => {
    const known = details.filter(({ k }) => isRead || k !== 'Message')
    const told = [title, ...known.map(({ k, v }) => `${k} ${v}`)].join('\n')
    const [called = []] = [word, word.replace(/(?<=[a-z]{3})(?:er|r)$/i, '')]
      .map(one => work.called(people, ({ name }) => name, one))
      .filter(found => found.length)
    if (called.length) return called.some(({ name }) => told.includes(name))
    const [{ stem = '' } = {}] = wordsOf(comparable(word))
    return (
      told.toLowerCase().includes(word.toLowerCase().replace(ENDING, '$1')) ||
      wordsOf(comparable(told)).some(one => one.stem === stem)
    )
  }
  const doneIn = async (thread?: string) => {
    const done = (await work.ask('vexo.done', thread, true)).filter(({ fn }) => !kind || kind.by.test(fn))
    // "undo the approval" isn't the message that speaks of it
    const [named = []] = [false, true]
      .map(isRead => done.filter(deed => words.every(word => isNamed(deed, word, isRead))))
      .filter(found => found.length)
    return named
  }
  const here = await doneIn(work.thread)
  // by its name, they mean it wherever they asked for it
  const meant = here.length || !words.length ? here : await doneIn()
  return meant.filter(({ use, wish }) => (isMany ? wish === meant[0]?.wish : use === meant[0]?.use))
}

/** "The message to Mizan" is a message, and "the task to write a message" a task. */
function partsOf(which: string) {
  const all = which
    .replaceAll(/['’]s(?!\p{L})/gu, '')
    .split(/[^\p{L}\p{M}\p{N}-]+/u)
    .filter(Boolean)
  const end = all.findIndex(word => BEGINS_MORE.test(word))
  const head = end < 0 ? all : all.slice(0, end)
  const place = head.findLastIndex(word => KINDS.some(({ said }) => said.test(word)))
  const word = all[place] ?? ''
  return {
    kind: KINDS.find(({ said }) => said.test(word)),
    isMany: MANY.test(word),
    words: all.filter((one, at) => at !== place && !SAYS_NOT_WHICH.test(one)),
  }
}
const BEGINS_MORE = /^(?:to|for|of|from|about|with|that)$/i
const MANY = writtenSo('(?:s|gul[ao]|গুল[াো])$')

/** What people call what was done, by the methods that do such things */
const KINDS = [
  { said: 'message|msg|text|sms|মেসেজ|ম্যাসেজ|বার্তা', by: /^chat\./ },
  { said: 'task|item|to-?do|reminder|kaj|টাস্ক|কাজ|রিমাইন্ডার', by: /^projects\./ },
  { said: 'leave|chh?uti|ছুটি', by: /^time\.leave\./ },
  { said: 'notice|announcement|নোটিশ', by: /^notices\./ },
].map(({ said, by }) => ({ said: writtenSo(`^(?:${said})(?:s|t[ai]|gul[ao]|টা|টি|গুল[াো])?$`), by }))

/** All that came of what they asked for last */
const LAST_WISH = writtenSo('^(?:it all|all of (?:it|that|this)|all (?:that|this)|the whole (?:thing|lot))$')

/** Whoever “proposes promoting” somebody asked for a promotion, and “Approve” is an approval. */
const ENDING = /^(\p{L}{4,})(?:ion|al)$/u

/** By when it was done, of all that came of each wish, the latest first */
const ORDER: { said: RegExp; of(uses: string[]): string[] }[] = [
  {
    said: /^(?:both(?: of (?:them|those))?|(?:the )?last (?:two|2)|d(?:ui|u) ?t(?:a|o)i|দুই ?টাই|দুটোই)$/iu,
    of: uses => uses.slice(0, 2),
  },
  {
    said: /^(?:all(?: of (?:them|those))?|everything|them all|sh?ob(?: ?gul[ao]| ?kichu)?|সব(?: ?গুলা| ?গুলো| ?কিছু)?)$/iu,
    of: uses => uses,
  },
  {
    said: /^(?:the )?(?:first|1st)(?: one)?$|^prothom ?(?:ta|ti)$|^প্রথম ?(?:টা|টি)$/iu,
    of: uses => uses.slice(-1),
  },
  {
    said: /^(?:the )?(?:(?:one|thing) before(?: (?:that|it|this|last))?|previous one|ager ?(?:ta|ti)|আগের ?(?:টা|টি))$/iu,
    of: uses => uses.slice(1, 2),
  },
]

const SAYS_NOT_WHICH =
  /^(?:it|this|that|these|those|what|you|i|we|just|did|last|one|ones|change|thing|things|card|all|only|to|for|of|from|about|with|the|a|my|your|please|pls|now|e?r|ke|ta|o|ের|র|কে|টা)$/iu
