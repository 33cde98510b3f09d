import type { WorkItem } from '../../../../model/projects/work'
import type { ReadCall } from '../../../kernel/call'
import { withoutEndings } from '../names/called-by-name'
import { isOneWord, spellingsOf } from '../names/work-asked'
import { asks, comparable, meansOther, saysLittle, type Word, wordsOf } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'

/** "Sample approval er kaj ta kar kache?": before whom to ask in its place, they hear that there is no such work. */
export async function noSuchTask(call: ReadCall, asked: string) {
  const { task, kaj = task } = WHOSE_TASK.exec(comparable(asked).trim())?.groups ?? {}
  if (!kaj) return undefined
  const { groups } = await call.ask('search.all', withoutEndings(kaj), {
    only: ['items', 'compliance', 'documents'],
    limit: 1,
  })
  // “who does the VAT return?” is a filing, and the fire licence a paper
  return groups.length || (await isCalledSo(call, wordsOf(comparable(kaj))))
    ? undefined
    : `No work item that you can see is called “${kaj}”.`
}

/** "Sui order er kaj ta": “Order needles for two months” */
async function isCalledSo(call: ReadCall, words: Word[]) {
  const saying = words.slice(0, MOST_SAID).map(spellingsOf)
  const items = (await call.ask('projects.issues', { doneDays: LATELY, saying })) as WorkItem[]
  return items.some(({ title }) => {
    const own = wordsOf(comparable(title))
    return words.every(word => own.some(one => isOneWord(word, one)))
  })
}
const [MOST_SAID, LATELY] = [8, 30]

/** The same in place of whatever else is near; “who has the next task?” names none. */
export async function noTaskCalled(call: ReadCall, asked: string) {
  const { task, kaj = task ?? '' } = WHOSE_TASK.exec(comparable(asked).trim())?.groups ?? {}
  const words = wordsOf(kaj)
  const isNamed =
    words.length > 1 &&
    !words.some(word => saysLittle(word) || meansOther(word) || asks(word)) &&
    // “Rafi chutite thakle kaj ke korbe?” asks who does his
    !/(?:le|লে)$/iu.test(kaj)
  return isNamed ? noSuchTask(call, asked) : undefined
}

const WHOSE_TASK = writtenSo(
  "^(?:who(?:['’]?s| is| has|se)? (?:is |has |does |got |took |doing |working on |handling )*(?:the |our )?(?<task>[^?,]{3,60}?) (?:task|item|to-?do)(?: now| at the moment)?",
  '|(?<kaj>[^?,]{3,60}?) ?(?:er|r|এর|ের|র)? (?:kaj|task|কাজ|টাস্ক) ?(?:ta|টা)? (?:ekhon |akhon |এখন )?(?:kar (?:ka[cs]h?e|hate)|ke kor(?:[ct]?[ch]?h?[es]+e?|be)|কার (?:কাছে|হাতে)|কে কর(?:ছে|তেছে|বে))(?: (?:ekhon|a[sc]h?e|এখন|আছে))*)[^\\p{L}\\p{N}]*$',
)
