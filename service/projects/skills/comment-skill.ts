/*
 * Hears a request to comment on a work item, in English, Bangla or Bangla in Latin letters, and
 * prepares that comment. `hears` splits a typed sentence into the item and the note by trying
 * patterns in a fixed order, and the first that fits wins. `run` then finds the item and hands it
 * with the note to `commenting`, which builds the act, what is shown of it and how it is undone. A
 * note meant for the writer alone stops before that, with an explanation instead of an act.
 */
import type { ItemDetail } from '../../../model/projects/item'
import { writtenSo } from '../../assistant'
import { NOTE_ON_WORK } from '../../kernel/note-on-work'
import { act, MADE, needed, skill, someText, undoBy } from '../../kernel/skill'
import { itemToChange, KEY, WHICH_ITEM } from './find-item'
import { FOR_ME_ALONE } from './who-sees-item'

export const commentOn = skill({
  name: 'item_note',
  title: 'Write a comment on a work item',
  module: 'projects',
  by: 'projects.comment',
  asked: [
    'Comment on the task {item}: {note}',
    'Add a note to the task {item}: {note}',
    'Write on the item {item}: {note}',
    '{item} কাজে নোট লেখো: {note}',
  ],
  hears(typed) {
    // COMMENTED_BY_NAME knows only the word “comment”, so “note” is turned into it first. Only the
    // first “note” changes; a later one, in the text of the comment, stays.
    const text = NOTE_ON_WORK.test(typed) ? typed.replace(/note/i, 'comment') : typed
    // Here the comment comes before the key, so named groups tell the two apart. The patterns in
    // the list below all have the item as their first group and the note as their second.
    const { key, told } = NOTED_BEHIND.exec(text)?.groups ?? {}
    if (key && told) return { item: key, note: told }
    const { called, noted } = NOTED_ON_IT.exec(text)?.groups ?? {}
    if (called && noted) return { item: called, note: noted }
    // “Comment on MER-7: order size 14” fits COMMENTED and gives the item “MER-7” and the note
    // “order size 14”. A pattern added to the list has to keep these two groups in this order, and
    // no others before them. Where none fits, the empty list leaves both undefined.
    const [, item, note] =
      [COMMENTED, ...WRITTEN_ON, COMMENTED_BY_NAME, COMMENTED_IN_BANGLA]
        .map(said => said.exec(text))
        .find(Boolean) ?? []
    return item && note ? { item, note } : undefined
  },
  takes: { ...WHICH_ITEM, note: needed(someText('the comment'), 'What does it say?') },
  async run(work, { note, ...which }) {
    // Asked before the item is looked up, so nothing is prepared, and no question about the item
    // comes first.
    if (FOR_ME_ALONE.test(note)) return { text: READ_BY_OTHERS }
    // `itemToChange` is stricter than `itemMeant` alone: a title that has little in common with
    // what was said is offered as a choice, not commented on.
    return { acts: [commenting(await itemToChange(work, which), note)], isWritten: true }
  },
})

export const READ_BY_OTHERS =
  "I can't choose who reads a comment, so I prepared nothing. Whoever sees the item can read it. If that is fine, ask again without that, in words that others may read."

/**
 * The lazy `.+?` leaves a closing quote to the optional mark behind it: `Comment on MER-7 "order
 * size 14"` gives the note without its quotes.
 */
const COMMENTED = new RegExp(
  `^(?:please )?(?:(?:add|write|leave) an? )?(?:comment|note) (?:on|to|in|under) (?:the )?(?:task |item )?(${KEY})(?: that|:)? ["“]?(.+?)["”]?$`,
  'i',
)

/** "Write on MER-7 that the forwarder answers on Sunday", "MER-4 e likhe rakho je gari asheni" */
const WRITTEN_ON = [
  `^(?:please )?(?:write|put|note)(?: down)? (?:on|in|under|to) (${KEY}) that (.+?)[.!\\s]*$`,
  `^(${KEY})(?: ?(?:er|এর|ের))?(?: (?:kaj|কাজ) ?(?:ta|টা)?)? ?(?:te|e|y|তে|এ|ে|য়)? (?:(?:likhe|note|লিখে|নোট) (?:rakh|d|kor|রাখ|দ|কর)[\\p{L}\\p{M}]*|likh(?:o|en)|lekh(?:o|en)|লিখ(?:ো|েন|ুন)|লেখ(?:ো|েন))(?: (?:je|যে)|:)? (.+?)[.!।\\s]*$`,
].map(said => new RegExp(said.normalize('NFKC'), 'iu'))

/** "Mizanur says the doors come on Saturday, put that on PRO-5" */
const NOTED_BEHIND = new RegExp(
  `^(?<told>\\S.{4,400}?)[\\s,;.]+(?:(?:and|so|please|pls) )*(?:put|write|note|add|save) (?:that|this|it) (?:down )?(?:on|in|under|to) (?<key>${KEY})[.!\\s]*$`,
  'isu',
)

/** "Size set er courier number 4471 9920 likhe rakho oi kaje" */
const NOTED_ON_IT = writtenSo(
  `^(?<called>${KEY}|[^:,?]{3,40}?)(?: (?:e?r|এর)|ের) (?<noted>[^?]{5,300}?),? (?:(?:likhe|note (?:kore)?|লিখে|নোট করে) ?(?:rakh|d|রাখ|দ)[\\p{L}\\p{M}]+ (?:[eo]i|ta?r|[এও]ই|তার) (?:kaj|task|item|কাজ|টাস্ক)|(?:[eo]i|ta?r|[এও]ই|তার) (?:kaj|task|item|কাজ|টাস্ক)(?: ?(?:ta|টা))? ?(?:e|te|ে|তে)? (?:likhe|লিখে) (?:rakh|d|রাখ|দ)[\\p{L}\\p{M}]+) ?(?:ta|টা)? ?(?:e|te|ে|তে)?[\\s.!।]*$`,
)

/** "Comment on the needles: order size 14 as well" */
const COMMENTED_BY_NAME =
  /^(?:please )?(?:(?:add|write|leave|put) an? )?comment (?:on|to|under) (?:the|my|our|this) (?:(?:task|item) )?([^:,?]{3,60}?)(?:: *|(?<= (?:task|item)) that )["“]?([^"”]+?)["”]?$/iu

/** "MER-9 e ekta comment dao: …", "collar er kajta te comment likho: …" */
const COMMENTED_IN_BANGLA = new RegExp(
  [
    `^(${KEY}|[^:]{3,80}?(?= ?(?:er|র|ের|এর) (?:kaj|task|item|কাজ|টাস্ক|আইটেম)))(?: ?(?:er|র|ের|এর))?(?: (?:kaj|task|item|কাজ|টাস্ক|আইটেম) ?(?:ta|টা)?)?[ -]?(?:te|e|তে|এ|ে|য়)`,
    ' (?:(?:ekta |একটা )?(?:comment|note|কমেন্ট|নোট|মন্তব্য) (?:d|likh|lekh|kor|add kor|দ|লিখ|লেখ|কর|যোগ কর)[\\p{L}\\p{M}]*(?: (?:d|দ)[\\p{L}\\p{M}]+)?|(?:comment|note|কমেন্ট|নোট)(?=:)|(?:likhe|লিখে) (?:rakh|d|রাখ|দ)[\\p{L}\\p{M}]+|likh(?:o|en)|lekh(?:o|en)|লিখ(?:ো|েন|ুন)|লেখ(?:ো|েন))(?: ?[:,-]|(?= ["“])) *["“]?(.+?)["”]?$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/**
 * Takes the item as found, not as typed: its id goes into the call and the link, its key and title
 * into what is shown. The note is shown word for word as it is sent.
 */
export const commenting = ({ id, key, title }: ItemDetail, note: string) =>
  act('projects.comment', [id, note], {
    title: `Comment on ${key}`,
    details: [
      { k: 'Item', v: `${key} ${title}` },
      { k: 'Comment', v: note },
    ],
    show: { page: 'projects.issue', params: { id } },
    // whoever follows the item is told
    weight: 'danger',
    undo: { ...undoBy('projects.comment.delete', [MADE]), isOwnAlone: true },
  })
