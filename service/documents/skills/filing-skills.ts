/*
 * Helps to put papers where they belong and to find whose are missing. Sorting returns an act for
 * the surest of the waiting documents; the other skills change nothing and answer in text. The
 * search for missing papers sets the staff in the directory against everybody who has a document
 * of one kind, read page by page. The last two skills only lead to the page where a file is added,
 * one for the asker's own papers and one for those of somebody else.
 */
import { LONGEST_PAGE } from '../../../model/page'
import { hasStarted, isOnStaff } from '../../../model/people/person'
import { lowerFirst, normText, plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { act, needed, oneOf, skill, somebody, someText, someWhoDid, type Work } from '../../kernel/skill'
import { PAY_KINDS } from '../document-kinds'
import { learnsPay } from './learns-pay'
import { kindCalled, PAPER, tellingWords } from './papers-called'

const sortDocuments = skill({
  name: 'documents_sort',
  title: 'Sort documents',
  module: 'documents',
  by: 'documents.sort.apply',
  asked: [
    'Sort everything waiting in To sort',
    'File the new documents',
    'Put the uploads where they belong',
    'নতুন কাগজগুলো গুছিয়ে রাখো',
    'File everything that waits in To sort',
    'Sort my uploads',
    'আপলোড করা কাগজগুলো ফাইল করো',
  ],
  takes: {},
  async run(work) {
    // Sorting gives proposals only; nothing is filed until the act below is carried out.
    const { items } = await work.ask('documents.sort.run', {})
    const page = work.link('To sort', 'documents.hub', { view: 'review' })
    if (!items.length) return { text: 'Nothing waits in To sort.' }
    // Takes only what the sorting marked as sure, and no more than fit into one go. Of 70 waiting
    // with 60 sure, 50 are put into the act and the other 20 are left to `rest`.
    const sure = items.filter(({ preselect }) => preselect).slice(0, AT_ONCE)
    const rest = items.length > sure.length ? `The others are for you to look at in ${page}.` : ''
    // Without this an act would be offered that files nothing.
    if (!sure.length)
      return { text: `I’m not sure enough of any of them to file it for you. Check them in ${page}.` }
    // `ids` and `revs` are built from the same list and belong together by position, so neither
    // may be filtered or sorted alone.
    return {
      acts: [
        act('documents.sort.apply', [{ ids: sure.map(({ id }) => id), revs: sure.map(({ rev }) => rev) }], {
          title: `File ${plural(sure.length, 'document')}`,
          details: sure.map(({ current, proposed }) => ({
            k: current.title,
            v: [proposed.title, proposed.typeLabel, proposed.personName].filter(Boolean).join(' · '),
          })),
          show: { page: 'documents.hub', params: { view: 'all' } },
        }),
      ],
      why: 'Their words say what they are.',
      ...(rest && { text: rest }),
    }
  },
})

/** Somebody reads all of them before they say yes. */
const AT_ONCE = 50

const withoutNid = skill({
  name: 'staff_without_nid',
  title: 'Look whose NID or other paper is missing',
  module: 'documents',
  // others don't see whose is there
  by: 'people.photo',
  asked: [
    'Which staff are missing an NID on file?',
    'Whose NID do we not have?',
    'Who has no NID on file?',
    'Who has no national ID in their record?',
    'কার NID জমা নেই?',
    'Who never gave us a copy of their NID?',
    'Who has not submitted their NID?',
    'কে কে NID জমা দেয়নি?',
    'Does everybody have an NID on file?',
    'Who has not given their NID?',
    'Which employees gave no NID?',
    'কার কার NID নেই?',
    'Who has no {what} on file?',
    'Whose {what} is missing?',
    'How many people gave us no {what}?',
    'কার কার {what} জমা নেই?',
  ],
  // "kader cv nai" asks for no NID
  hears(text) {
    // Both patterns hold the paper in their first group, so either result can be taken apart the
    // same way. "Kader cv nai" gives "cv"; a sentence that fits neither leaves `what` to be found
    // otherwise.
    const [, what] = WITHOUT.exec(text) ?? NOT_HANDED_IN.exec(text) ?? []
    return what ? { what } : undefined
  },
  ofOne: 'person_papers',
  elseBy: { skill: 'person_papers' },
  takes: {
    what: someText('the paper; without it, the NID', ['contract', 'passport', 'CV', 'চুক্তিপত্র']),
    // "kar kar NID ache?"
    there: someWhoDid(
      '(?:has|have|gave|given|handed|submitted|a(?:s|ch?h?)e|dis[ei]|diye[cs]h?h?e|আছে|দিয়েছে)(?<!(?:missing|lack).*)(?!.*(?:missing|lack))',
    ),
  },
  // Answers both "who has none?" and "who has one?": `there` is set for the second and turns the
  // choice of people round.
  async run(work, { what = 'NID', there }) {
    const { kinds } = await work.ask('documents.boot')
    // A label that joins two papers is found by either half as well: "degree" finds "CV or
    // degree".
    const kind = kindCalled(kinds, tellingWords(what)) ?? kinds.find(({ label }) => isOneOf(label, what))
    if (!kind) return { text: `Documents knows no kind “${what}”, so that I can't tell whose is missing.` }
    const { key, label: called } = kind
    const label = lowerFirst(called)
    // This stands before the look-up because the list of who has such a paper would itself tell
    // something about pay.
    if (PAY_KINDS.includes(key) && !learnsPay(work))
      return {
        text: `I can't say whose ${label} is missing: what tells somebody's pay isn't open to you.`,
      }
    // Neither look-up needs the other, so they run side by side.
    const [people, filed] = await Promise.all([work.ask('people.dir'), withPaper(work, key)])
    const onlyThat = `I looked for papers of the kind “${label}” alone, not for other documents.`
    // Who has left, hasn't started yet or is a guest counts neither as missing a paper nor in the
    // total.
    const staff = people.filter(person => isOnStaff(person) && hasStarted(person) && !person.isGuest)
    // With three on the staff and one paper filed, `there` picks that one person, and without it
    // the other two are picked.
    const meant = staff.filter(({ id }) => filed.has(id) === Boolean(there))
    // Only for "who has none?" does an empty list mean that all is complete. If nobody has the
    // paper, "who has one?" goes on to the sentence that begins with 0.
    if (!meant.length && !there)
      return {
        text: `Everybody's ${label} is on file: ${plural(staff.length, 'person', 'people')}. ${onlyThat}`,
      }
    const found = plural(meant.length, 'person', 'people')
    return {
      text: [
        `${meant.length} of ${plural(staff.length, 'person', 'people')} ${meant.length === 1 ? 'has' : 'have'} ${there ? 'their' : 'no'} ${label} on file${meant.length ? ':' : '.'}`,
        ...pointsOf(
          meant,
          ({ id, name, jobTitle }) =>
            [work.link(name, 'people.records', { id }), jobTitle].filter(Boolean).join(', '),
          `the ${work.link('directory', 'people.directory')}`,
        ),
        onlyThat,
      ].join('\n'),
      found,
    }
  },
})

/** "CV or degree" */
const isOneOf = (label: string, what: string) =>
  label.split(' or ').some(one => normText(one) === normText(what))

/** "Kader cv nai", "Who has no contract on file?" */
const WITHOUT = new RegExp(
  `^(?:who (?:has|gave us) no|whose|ka(?:de)?r(?: kar)?|কার(?: কার)?|কাদের) (${PAPER})(?: is)?(?: missing| on file| (?:joma )?nai| (?:জমা )?(?:নেই|নাই))[^\\p{L}\\p{N}]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Who hasn't handed in a contract?" */
const NOT_HANDED_IN = new RegExp(
  `^who (?:all )?(?:has|have|did)(?:n['’]?t| not) (?:yet )?(?:hand(?:ed)? in|given?(?: us)?|submit(?:ted)?|br(?:ing|ought)|upload(?:ed)?) (?:an?|the|their|his|her) (${PAPER})(?: yet)?[^\\p{L}\\p{N}]*$`,
  'iu',
)

/**
 * Gathers the people who have at least one document of this kind among those that the list shows
 * the asker. As a set it holds somebody with several such papers once.
 */
async function withPaper(work: Work, type: string) {
  const people = new Set<string>()
  let after: string | undefined
  // The first round has no `after`, and a page without `next` ends the loop. All pages are needed:
  // stopping early would report people as missing a paper that stands on a later page.
  do {
    const { items, next } = await work.ask('documents.list', { type, limit: LONGEST_PAGE, after })
    for (const { personId } of items) people.add(personId)
    after = next
  } while (after)
  return people
}

/**
 * Gives directions only, and says where a doctor's note goes, since that belongs to the leave
 * request and not to the records.
 */
const handIn = skill({
  name: 'own_papers',
  ofOther: 'paper_add',
  title: 'Find where you hand in your own papers',
  module: 'documents',
  by: 'records.boot',
  guides: true,
  asked: [
    'Where do I hand in my NID?',
    'I have a new NID card, where do I give it?',
    'How do I upload my certificate?',
    'Where do I submit my papers?',
    'আমার নতুন এনআইডি কোথায় জমা দেব?',
    'আমার সার্টিফিকেট কোথায় জমা দেব?',
  ],
  takes: {
    what: oneOf('only where they name one of these', {
      note: ['doctor', 'daktar', 'medical', 'prescription', 'ডাক্তার', 'মেডিকেল', 'প্রেসক্রিপশন'],
      nid: ['nid', 'national id', 'এনআইডি', 'আইডি কার্ড'],
    }),
  },
  // The middle sentence is there in each case. A note puts the way to the leave before it, and an
  // NID adds after it who changes the name or number; with neither, it stands alone.
  run: async (work, { what }) => ({
    text: [
      ...(what === 'note'
        ? [`A doctor’s note for leave goes with the request, in ${work.link('your leave', 'time.leave')}.`]
        : []),
      `${what === 'note' ? 'For anything else, open' : 'Open'} ${work.link('your records', 'people.records')}, and press “Add a file”: a photo of it is enough.`,
      ...(what === 'nid'
        ? ['Your name or a number as it stands on your NID is changed by a People admin.']
        : []),
    ].join(' '),
  }),
})

const addPaper = skill({
  name: 'paper_add',
  title: 'Find where a paper of somebody is added',
  module: 'documents',
  by: 'documents.boot',
  guides: true,
  asked: [
    "Upload {who}'s contract",
    'Add a paper to the file of {who}',
    "Where do I upload {who}'s NID?",
    '{who} এর কাগজ আপলোড করব কোথায়?',
    '{who} এর ফাইলে একটা কাগজ যোগ করো',
  ],
  takes: { who: needed(somebody('whose paper it is'), 'Whose paper is it?') },
  // The person's id goes along in the link, so the page is told whose papers are meant.
  run: async (work, { who }) => ({
    text: `Open ${work.link('Documents', 'documents.hub', { person: who.id })}, and press “Upload”: VexoKX reads the file, and suggests to put it with ${who.name}'s papers.`,
  }),
})

export const filingSkills = [sortDocuments, withoutNid, handIn, addPaper]
