/*
 * Answers questions about papers that people owe or have on file, and prepares requests for them.
 * Only the request leads to a change: it comes back as an act with its undo, while the other two
 * skills read and answer in text. A follow-up to the list of somebody's papers can lead on to the
 * request through `askedForIt`, or to the letters through `askedWhen`. What is on file is worded
 * by what the asker may see, so that a closed folder isn't called empty.
 */
import { dueDateText } from '../../../model/due-date-text'
import { plural, upperFirst } from '../../../model/words'
import { seenIn } from '../../kernel/as-seen'
import { pointsOf } from '../../kernel/points'
import { act, MADE, needed, skill, somebody, someDay, someForm, someText, undoBy } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { joiningStands } from '../../people'
import { askedForIt, ONLY_IF_MISSING } from './asked-for-it'
import { askedWhen } from './asked-when'
import { newestCalled } from './find-skills'
import { learnsPay } from './learns-pay'
import { isCalled, kindCalled, PAPER, PAPERS_CALLED, tellingWords } from './papers-called'

/**
 * `run` doesn't call `documents.ask` itself: it returns the call as an act, with the details to
 * show and the call that cancels it again.
 */
const askSomebody = skill({
  name: 'document_ask',
  title: 'Ask somebody for a document',
  module: 'documents',
  by: 'documents.ask',
  asked: [
    'Ask {who} for their {what}',
    'Ask {who} for a copy of their {what}',
    'Ask {who} to upload their {what}',
    'Request the {what} from {who}',
    '{who} এর কাছে {what} চাও',
    '{who} কে {what} জমা দিতে বলো',
  ],
  // else it would be written to them as a message
  hears(text) {
    // A sentence that doesn't fit gives an empty list, so `who` and `what` are undefined and
    // nothing is heard. `due` is left out altogether when no day was named.
    const [, who, what, due] = ASKED_FOR.exec(text) ?? []
    return who && what ? { who, what, ...(due && { due }) } : undefined
  },
  takes: {
    who: needed(somebody('who is to send it'), 'Whom shall I ask?'),
    what: needed(someText('the document, such as “NID”', PAPERS_CALLED), 'For which document?'),
    due: someDay('by when'),
    missing: someForm('only where they want it asked for if it isn’t there', ONLY_IF_MISSING),
  },
  async run(work, { who, what, due = '', missing }) {
    const { kinds, askable } = await work.ask('documents.boot')
    // Checked before anything is looked up, so whoever may not ask this person isn't told whether
    // the paper is there.
    if (!askable.some(({ id }) => id === who.id))
      return { text: `You can't ask ${work.person(who.id, who.name)} for a document: only those you manage.` }
    // Words such as "theke" can stick to the front of the paper's name when the sentence is taken
    // apart: "theke bill" becomes "bill".
    const words = tellingWords(what.replace(FROM_THEM, ''))
    // The look-up happens only where they said "if it isn't there". Without that, the request is
    // prepared even if such a paper is on file.
    const there = missing && (await newestCalled(work, words, who.id))
    if (there)
      return {
        text: `It is there already, so I asked ${who.name} for nothing: ${work.link(there.title, 'documents.hub', { id: there.id })}.`,
        isWritten: true,
      }
    // The kind found may be wider than the words. Its label becomes the title only if the words
    // really call it that; else the words themselves do, so "birth certificate" stays "Birth
    // certificate". With no kind at all the type is `other`.
    const kind = kindCalled(kinds, words)
    // a birth certificate is one of several that people have
    const title = kind && isCalled(kind, words) ? kind.label : upperFirst(words.join(' '))
    return {
      acts: [
        act('documents.ask', [{ people: [who.id], type: kind?.key ?? 'other', title, note: '', due }], {
          title: `Ask ${who.name} for a document: ${title}`,
          details: [
            { k: 'Who', v: who.name },
            { k: 'Document', v: title },
            { k: 'By', v: due ? dueDateText(due, work.today) : 'No day' },
          ],
          show: { page: 'documents.hub', params: {} },
          weight: 'danger',
          undo: {
            ...undoBy('documents.ask.cancel', [MADE]),
            // only those that wait are listed
            seen: seenIn('documents.boot', [], { asked: [{ id: MADE }] }),
          },
        }),
      ],
    }
  },
})

/** "Zubair er kach theke bill gula chao", "জুবায়েরের কাছ থেকে বিলগুলো চাও" */
const FROM_THEM = /^(?:(?:kach|কাছ)(?:e|ে)? )?(?:theke|থেকে) /iu

/** "Ask Sumi for her NID copy by Sunday" */
const ASKED_FOR = new RegExp(
  `^(?:please )?ask (?!everybody|everyone|all )(\\p{L}[\\p{L} .]{1,40}?) (?:for|to (?:send|give|upload|submit|hand in|bring)) (?:(?:me|us) )?(?:a copy of )?(?:(?:his|her|their|the) )?(${PAPER})(?: copy)?(?: by (.{3,30}?))?[^\\p{L}\\p{N}]*$`,
  'iu',
)

/** "Which documents did I ask for?": those of others */
const I_ASKED =
  /(?<!\p{L})(?:i (?:have |had )?(?:asked|requested)|(?:did|have) i (?:ask|request))(?!\p{L})|(?:আমি|ami) (?:.* )?(?:চেয়েছি|চাইছি|cheye[cs]h?i|chai[sc]h?i)/iu

/**
 * Tells of open requests in both directions: what others want from the asker, and what the asker
 * waits for from others.
 */
const asked = skill({
  name: 'documents_asked',
  title: 'Look which documents somebody waits for',
  module: 'documents',
  by: 'documents.boot',
  asked: [
    'Which documents do I still have to hand in?',
    'Do I have to give the office any papers?',
    'Did anybody ask me for a document?',
    'Who has not sent the document that I asked for?',
    'Which documents did I ask for?',
    'আমার কোন কাগজ জমা দেওয়া বাকি?',
    'আমাকে কি কোনো কাগজ দিতে হবে?',
    'আমি যে কাগজ চেয়েছি কে দেয়নি?',
  ],
  takes: { own: someForm('only where they ask for what they asked others for', I_ASKED) },
  async run(work, { own }) {
    // Mind the names: `asks`, here `fromMe`, are papers the asker owes, and `asked` are those they
    // requested from somebody.
    const { asks: fromMe, asked } = await work.ask('documents.boot')
    if (own && !asked.length) return { text: 'No document that you asked somebody for is still to come.' }
    const asks = own ? [] : fromMe
    const page = work.link('Documents', 'documents.hub')
    // A request without a day gives an empty text, so the line simply ends after the name.
    const dueText = (due: string) => (due ? `, due ${dueDateText(due, work.today)}` : '')
    return {
      text: [
        ...(own
          ? []
          : [
              asks.length
                ? `You are asked for ${plural(asks.length, 'document')}:`
                : 'Nobody waits for a document of yours.',
            ]),
        ...pointsOf(
          asks,
          ({ title, by_name, due }) => `**${title}**${by_name ? `, asked by ${by_name}` : ''}${dueText(due)}`,
          page,
        ),
        ...(asked.length ? ['You wait for:'] : []),
        ...pointsOf(
          asked,
          ({ title, personName, due }) => `**${title}** of ${personName}${dueText(due)}`,
          page,
        ),
        ...(asks.length ? [`You add them in ${page}.`] : []),
      ].join('\n'),
      found: plural(asks.length + asked.length, 'document'),
      isWritten: true,
    }
  },
})

/**
 * Lists the papers on file for one person, and names the usual folders that are still empty if the
 * asker sees enough to know.
 */
const ofPerson = skill({
  name: 'person_papers',
  title: 'Look which papers of somebody are on file',
  module: 'documents',
  by: 'records.boot',
  asked: [
    'Which papers of {who} do we have?',
    'Which documents of {who} are missing?',
    'What is missing in the file of {who}?',
    'Are the papers of {who} complete?',
    'Which of my documents does the company have?',
    "Show {who}'s documents",
    '{who} এর কোন কোন কাগজ আছে?',
    '{who} এর কোন কাগজ বাকি?',
    '{who} এর কাগজপত্র কি সব জমা আছে?',
    'আমার কোন কোন কাগজ অফিসে আছে?',
  ],
  // A request for the paper is tried first; only if the words aren't one are they tried as a
  // question about when letters were asked for.
  next: (text, before) => askedForIt(text, before) ?? askedWhen(text, before),
  takes: { who: somebody('whose; without it, their own') },
  // Without a name the question is about the asker, which also changes the wording and the link
  // below.
  async run(work, { who = work.me }) {
    const isOwn = who.id === work.me.id
    // whoever is joining has sent in what nobody put into a folder yet
    const joining = isOwn ? undefined : await joiningStands(work, who.id)
    // For a joiner this answer replaces the whole list, so the records aren't asked for at all.
    if (joining) return { text: joining, isWritten: true }
    const record = await whereOpen(work.ask('records.boot', who.id))
    const whose = isOwn ? 'yours' : work.person(who.id, who.name)
    // Says that the papers aren't open instead of that there are none, which would be a different
    // answer.
    if (!record) return { text: `The papers of ${whose} aren't open to you.` }
    const { items, folders, can } = record
    const page = work.link(isOwn ? 'your records' : 'the records', 'people.records', { id: who.id })
    // what is closed to them isn't missing
    const seesAll = isOwn || (can.folders && learnsPay(work))
    // Empty folders are named only if nothing is hidden from the asker, and only the usual ones.
    // With one paper in `contracts` and none in `id_scans` or `reviews`, just `id_scans` is named.
    const without = seesAll ? folders.filter(({ key, count }) => !count && USUAL.includes(key)) : []
    return {
      text: [
        items.length
          ? `${plural(items.length, 'paper')} of ${whose}${seesAll ? '' : ' that you can see'} ${items.length === 1 ? 'is' : 'are'} on file:`
          : `No paper of ${whose} that you can see is on file: see ${page}.`,
        ...pointsOf(items, ({ title, kindLabel }) => [title, kindLabel].filter(Boolean).join(', '), page),
        ...(without.length
          ? [
              `Nothing is there yet under: ${without.map(({ label, hint }) => `**${label}** (${hint})`).join(', ')}.`,
            ]
          : []),
      ].join('\n'),
      found: plural(items.length, 'paper'),
      isWritten: true,
    }
  },
})

/** What everybody hands in or gets when they join. */
const USUAL = ['contracts', 'id_scans', 'background']

export const askingSkills = [askSomebody, asked, ofPerson]
