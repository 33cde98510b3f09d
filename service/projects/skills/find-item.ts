import { latinDigits } from '../../../model/bangla-digits'
import { byDue } from '../../../model/compliance/task'
import { dayOfMoment, shortDay } from '../../../model/dates'
import { dueText } from '../../../model/due-date-text'
import { groupBy } from '../../../model/group-by'
import { isSameName } from '../../../model/names'
import type { ItemDetail, WorkComment } from '../../../model/projects/item'
import type { ItemsPage } from '../../../model/projects/methods'
import type { WorkItem } from '../../../model/projects/work'
import { plural } from '../../../model/words'
import { CODE, writtenSo } from '../../assistant'
import { pointsOf } from '../../kernel/points'
import { quote } from '../../kernel/quote'
import { refuse } from '../../kernel/refusal'
import { someName, someRecord, Unclear, type ValuesOf, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

/** What a skill for one item takes. */
export const WHICH_ITEM = {
  item: someName('the work item: its key, such as OPS-12, or words of its title', ['items']),
  record: someRecord('the item they mean by “it”'),
}

export const KEY = CODE
/** "PRO-9 and PRO-10" */
export const ALSO = '(?:\\s*[,&]\\s*|\\s+(?:and|ar|আর|ও|এবং)\\s+)'
const SEVERAL = new RegExp(`^${KEY}\\b(?:${ALSO}${KEY}\\b)*`, 'i')

interface Called {
  id: string
  key?: string | undefined
  title: string
  sub?: string | undefined
}

/** The item that somebody means, by its key or its title, or the one that they look at. */
export async function itemMeant(
  work: Work,
  { item: said = '', record }: ValuesOf<typeof WHICH_ITEM>,
  isMeant: (item: { title: string }, said: string) => boolean = () => true,
): Promise<ItemDetail> {
  const open = (id: string) => work.ask('projects.issue', id)
  const typed = THIS.test(said.trim()) ? '' : said.trim().replaceAll(/[“”]/g, '')
  const item =
    TELLS_DONE.test(typed) && !(await itemsCalled(work, typed)).length ? typed.replace(TELLS_DONE, '') : typed
  const [key, ...next] = SEVERAL.exec(item)?.[0].match(new RegExp(KEY, 'gi')) ?? []
  if (key && next.length)
    throw new Unclear('item', {
      question: 'I can only do this for one item at a time. Which one first?',
      options: [key, ...next].map(label => ({ label })),
    })
  const keyed = key && (await whereOpen(open(key)))
  if (keyed) return keyed
  if (!item && record?.source === 'projects') return open(record.id)

  const [first] = NEXT.test(item) ? (await openItemsOf(work)).toSorted(soonest) : []
  if (first) return open(first.id)

  const late = LATE.test(item) ? (await openItemsOf(work)).filter(({ due }) => due && due < work.today) : []
  if (late[0] && late.length === 1) return open(late[0].id)

  const found = late.length
    ? late.map(one => ({ ...one, sub: undefined }))
    : item
      ? await itemsCalled(work, item)
      : []
  const telling = tellingWords(item)
  const written: Called[] = found.length || !telling ? found : await itemsCalled(work, telling)
  const alike = item && !written.length ? await itemsLike(work, item) : []
  // “vessel booking” is “Book space on the vessel”: other forms of its words, in another order
  const bare = written.length ? '' : withoutDoing(item)
  const titled = (all: Called[], name: string) => work.called(all, ({ title }) => title, name)
  // “check the samples” isn't “Photograph the new samples”
  const called = (all: Called[]) =>
    titled(all, bare).filter(one =>
      longWords(bare).every(word => SAYS_LITTLE.test(word) || titled([one], word).length),
    )
  const among = bare && !called(alike).length ? await openToSee(work) : alike
  const near = written.length || !bare ? written : called(among)
  const hits = near.length ? near : mostAlike(work, alike, item)
  const named = hits.filter(({ title }) => isSameName(title, item))
  const meant = named.length ? named : hits
  const [only, ...others] = await ownOf(work, meant)
  if (only && !others.length && (meant.length > 1 || isMeant(only, item))) return open(only.id)
  // My work lists notices and more beside items
  const { items: own, waiting } =
    only || !item ? { items: [], waiting: [] } : await work.ask('projects.mywork')
  const beside = [
    ...own.flatMap(({ source, title }) => (source === 'projects' ? [] : title)),
    ...waiting.map(({ text }) => text),
  ]
  const other = beside.find(title => isSameName(title, item))
  if (other) return refuse(`“${other}” isn't a work item: open it from My work to do it there.`, 'notfound')
  throw new Unclear('item', {
    question:
      item && !only
        ? `I can't find “${item}” among the work that you see. Which item is it?`
        : others.length || !only
          ? 'Which item?'
          : 'Do you mean this item?',
    options: (only ? hits : alike.length ? alike : await ownItems(work)).map(({ key, title, sub }) => ({
      label: `${key} ${title}`,
      ...(sub && { description: sub }),
    })),
  })
}

/** "6 tolar fire door": “Fire doors and exit signs” has two of those words, and no other more than one. */
function mostAlike(work: Work, alike: Called[], said: string) {
  const words = longWords(said).filter(word => !SAYS_LITTLE.test(word))
  const shared = (one: Called) =>
    words.filter(word => work.called([one], ({ title }) => title, word).length).length
  const most = Math.max(0, ...alike.map(shared))
  const found = alike.filter(one => shared(one) === most)
  return most > 1 && 2 * most >= words.length && found.length === 1 ? found : []
}

const SAYS_LITTLE = writtenSo('^(?:notun|নতুন|আমার|amar|task|item|with|from)$')

/** "Notun sample er chobi tola", "the care labels job": what only says that something is done there */
const withoutDoing = (item: string) => item.normalize('NFKC').replaceAll(DOING, ' ').trim()
const DOING = new RegExp(
  '(?<=\\S )(?:t[ou]la|kora|dewa|deya|deoa|kena|lekha|banano|(?:lag|path|bosh?|sh?or|bodl)ano|kata|er|r|ta|gul[ao]|তোলা|করা|দেওয়া|কেনা|লেখা|বানানো|(?:লাগা|পাঠা|বসা|সরা|বদলা)নো|কাটা|টা|গুল[োা])(?:r|র)?(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'giu',
)

/** "I sent the size set, mark it done": “Send the size set by courier” has the verb in another form. */
const TELLS_DONE =
  /^(?:i|we)(?:['’]ve| have)? (?:(?:just|already|now|finally) )*\p{L}+ (?:the |my |our )?(?=\p{L})/iu

/** Of several that may be called so, people speak of the one that they have to do themselves. */
async function ownOf<Hit extends { id: string }>(work: Work, hits: Hit[]) {
  if (hits.length < 2) return hits
  const open = new Set((await openItemsOf(work)).map(({ id }) => id))
  const own = hits.filter(({ id }) => open.has(id))
  return own.length === 1 ? own : hits
}

/** "My next task", "amar porer kaj ta" */
const NEXT = writtenSo(
  '^(?:my |the )?next (?:task|item|job|thing)$|^(?:(?:ar|tarpor|আর|তারপর) )?(?:(?:amar|আমার) )?(?:porer|পরের)(?: (?:kaj|task|কাজ|টাস্ক))? ?(?:ta|টা)?$',
)

/** "Move my late one to Saturday", "amar late kaj ta" */
const LATE = writtenSo(
  '^(?:(?:my|the) )?(?:late|overdue) (?:task|item|job|thing|one)$|^(?:(?:amar|আমার) )?(?:late|deri|লেট|দেরি)(?: (?:howa|হওয়া))? (?:kaj|task|কাজ|টাস্ক) ?(?:ta|টা)?$',
)

/** The same for what changes it: one that has only a word of many in common with what they said is offered to them. */
export const itemToChange = (work: Work, which: ValuesOf<typeof WHICH_ITEM>) =>
  itemMeant(
    work,
    which,
    (item, said) =>
      isBeginning(item.title, bareTitle(said)) ||
      (2 * longWords(said).length >= longWords(item.title).length &&
        work.called([item], ({ title }) => title, withoutDoing(bareTitle(said))).length > 0),
  )

/** People call “Costing for the spring polo” the costing, but “Confirm the trims” isn't called “confirm”. */
const isBeginning = (title: string, said: string) =>
  said.length > 3 &&
  `${title.toLowerCase()} `.startsWith(`${said.toLowerCase()} `) &&
  !(/^\S+$/.test(said) && BEGINS_WITH_VERB.test(title))
const BEGINS_WITH_VERB = /^\S+ (?:the|an?|our|my|up|out|on|who|\d+)(?!\p{L})/iu

/** "Lights for lines 13-16", "লাইন ১৩-১৬ এর লাইট" are the “Lights over lines 13 to 16”; what is called FIN-3 is no other thing with a 3. */
const tellingWords = (text: string) =>
  Array.from(latinDigits(text).matchAll(WORD_OR_KEY), ([word]) => word)
    .filter(word => word.length > 3 || /\d/.test(word))
    .join(' ')
const WORD_OR_KEY = new RegExp(`${KEY}|[^\\s–-]+`, 'gi')

const longWords = (text: string) => text.split(/\s+/).filter(word => word.length > 3)

/** All that somebody may mean by these words; a key, or “this”, names one alone. */
export async function itemsNamed(work: Work, said: string) {
  if (THIS.test(said) || /^[a-z][a-z\d]*-\d{1,9}\b/i.test(said)) return []
  const hits = await itemsCalled(work, said)
  const named = hits.filter(({ title }) => isSameName(title, said))
  return named.length ? named : hits
}

const THIS =
  /^(it|this|that|this one|its (?:due )?(?:date|deadline|day)|(this|that|the) (item|task)|এটা|এটি|ওটা|কাজটা)?$/i

async function itemsCalled(work: Work, text: string) {
  const found = await itemsWith(work, text)
  const bare = bareTitle(text)
  return found.length || !bare || bare === text ? found : itemsWith(work, bare)
}

/** "স্যাম্পলের কাজ", "my ID card task", "amar id card er kaj" */
const bareTitle = (text: string) =>
  text.normalize('NFKC').replace(OWN, '').replace(WORK_BEHIND, '').replace(OF_IT, '')
const OWN = writtenSo('^(?:my|the|amar|আমার) ')
const WORK_BEHIND = writtenSo('(?<=\\S)(?: (?:e?r|এর))? (?:task|kaj|item|to-?do|টাস্ক|কাজ)$')
const OF_IT = writtenSo('(?<=[\\u0980-\\u09ff]{2})(?:(?<=[ংইউ])য়)?ের$')

const itemsWith = async (work: Work, text: string) =>
  (await work.ask('search.all', text, { limit: OFFERED, only: 'items' })).groups.flatMap(({ items }) => items)

const OFFERED = 6

/** Those that hold some of the words, the most of them first. */
async function itemsLike(work: Work, text: string) {
  const words = longWords(text).slice(0, OFFERED)
  const found = (await Promise.all(words.map(word => itemsCalled(work, word)))).flat()
  const shared = groupBy(found, ({ id }) => id)
  return [...shared.values()]
    .toSorted((one, other) => other.length - one.length)
    .slice(0, OFFERED)
    .flatMap(([item]) => item ?? [])
}

/** "Jahajer booking": no word of that is written in “Book space on the vessel” */
const openToSee = async (work: Work) => {
  const page = (await work.ask('projects.issues', { doneDays: 0, limit: MOST_READ })) as ItemsPage
  return page.rows.map(({ id, key, title, assigneeName: sub }) => ({ id, key, title, sub }))
}
const MOST_READ = 300

const ownItems = async (work: Work) =>
  (await work.ask('projects.mywork')).items
    .filter(({ source }) => source === 'projects')
    .slice(0, OFFERED)
    .map(({ key, title, status }) => ({ key, title, sub: status }))

/** "In progress · Nila Das", in the words of its team. */
export const standingOf = async (work: Work, { id, key }: Pick<ItemDetail, 'id' | 'key'>) =>
  (await itemsCalled(work, key)).find(hit => hit.id === id)?.sub ?? ''

export const itemLink = (work: Work, { id, key, title }: Pick<ItemDetail, 'id' | 'key' | 'title'>) =>
  work.link(`${key} ${title}`, 'projects.issue', { id })

/** What has no day comes last. */
export const soonest = (one: WorkItem, other: WorkItem) =>
  Number(!one.due) - Number(!other.due) || byDue(one, other)

export const isOpen = ({ doneAt, canceledAt }: Pick<WorkItem, 'doneAt' | 'canceledAt'>) =>
  !doneAt && !canceledAt

export const blockersOf = ({ relations }: ItemDetail) =>
  relations.flatMap(({ kind, issue }) => (kind === 'blocked' && isOpen(issue) ? issue : []))

/** What the person still has to do, with how far each is. */
export async function openItemsOf(work: Work): Promise<WorkItem[]> {
  const { items } = await work.ask('projects.mywork')
  const ids = items.flatMap(({ source, id }) => (source === 'projects' ? id : []))
  return itemsById(work, ids)
}

/** So many are answered at a time. */
const AT_ONCE = 50

export async function itemsById(work: Work, ids: string[]) {
  const found: WorkItem[] = []
  for (let at = 0; at < ids.length; at += AT_ONCE)
    found.push(...((await work.ask('projects.issues', { ids: ids.slice(at, at + AT_ONCE) })) as WorkItem[]))
  return found
}

/** All that were meant, the soonest due first */
export async function howEachStands(work: Work, named: { id: string; sub?: string | undefined }[]) {
  const items = await itemsById(
    work,
    named.map(({ id }) => id),
  )
  // "any comments on the size set?"
  const details = await Promise.all(
    items.slice(0, WITH_COMMENT).map(({ id }) => work.ask('projects.issue', id)),
  )
  const saidOn = new Map(details.map(item => [item.id, lastComment(item)]))
  return {
    text: pointsOf(
      items.toSorted(soonest),
      item => {
        const standing = named.find(({ id }) => id === item.id)?.sub
        const day = isOpen(item) && item.due && dueText(item.due, work.today)
        const facts = [standing, day, ...(saidOn.get(item.id) ?? [])].filter(Boolean)
        return `${itemLink(work, item)}: ${facts.join(' · ')}`
      },
      work.link('Items', 'projects.issues'),
    ).join('\n'),
    found: plural(items.length, 'item'),
    isWritten: true as const,
  }
}

const WITH_COMMENT = 5

/** "When does cutting begin?", "marker er kaj kobe shuru": the day by which it is due is no answer to that */
export const asksBegin = (asked = '') => BEGINS_WHEN.test(asked.normalize('NFKC'))
const BEGINS_WHEN = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:since when|start(?:ing)? da(?:te|y)|(?:kobe|কবে) (?:theke|থেকে)|when(?!\\p{L})[^?]* (?:start(?:s|ed|ing)?|beg[aiu]n(?:s|ning)?)|(?:kobe|কবে) [^?]*(?:sh?uru|start|শুরু)|(?:sh?uru|start|শুরু) (?:hobe |হবে )?(?:kobe|কবে))(?![\\p{L}\\p{M}])',
)

export const lastComment = ({ comments }: ItemDetail) => comments.slice(-1).map(commentTold)

export const commentTold = ({ authorName, at, body }: WorkComment) =>
  `${authorName} on ${shortDay(dayOfMoment(at))}: ${quote(body, 160)}`
