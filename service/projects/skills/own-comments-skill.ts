/*
 * Answers what others wrote on the work items that the asker has open. The run takes these items,
 * loads in full those that carry comments, flattens them into pairs of item and comment, and
 * filters and sorts the pairs for the list. The patterns at the end recognise the question in
 * English, in Bangla and in Bangla typed in Latin letters, and some of them also catch the name of
 * one commenter.
 */
import { plural } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { pointsOf } from '../../kernel/points'
import { skill, somebody } from '../../kernel/skill'
import { commentTold, itemLink, openItemsOf } from './find-item'

export const commentsOnOwn = skill({
  name: 'comments_on_own_items',
  title: 'Look what others wrote on your work items',
  module: 'projects',
  by: 'projects.mywork',
  asked: [
    'Did anybody comment on my tasks?',
    'What comments are on my work items?',
    'What did {who} write on my tasks?',
    'আমার কাজগুলোতে কে কী কমেন্ট করেছে?',
    '{who} আমার কাজে কী কমেন্ট করেছে?',
  ],
  hears(text) {
    const groups = OWN_COMMENTED.map(form => form.exec(text)?.groups).find(Boolean)
    return groups && (groups.who ? { who: groups.who } : {})
  },
  takes: { who: somebody('only what this person wrote') },
  async run(work, { who: named }) {
    // “my tasks” names nobody who wrote there
    const who = named?.id === work.me.id ? undefined : named
    const own = await openItemsOf(work)
    // Items without comments cost no request. The others are loaded side by side, and if one
    // request fails the whole answer fails with it.
    const items = await Promise.all(
      own.filter(({ comments }) => comments).map(({ id }) => work.ask('projects.issue', id)),
    )
    // With a name only that person's comments stay; without one the asker's own drop out. The
    // moments are compared as text, which gives the order in time only while all are written in
    // one sortable form.
    const found = items
      .flatMap(item => item.comments.map(comment => ({ item, comment })))
      .filter(({ comment }) => (who ? comment.authorId === who.id : comment.authorId !== work.me.id))
      .toSorted((one, other) => other.comment.at.localeCompare(one.comment.at))
    if (!found.length)
      return {
        text: `${who ? `${who.name} wrote no` : 'Nobody else wrote a'} comment on your open work items.`,
      }
    return {
      text: [
        `**${plural(found.length, 'comment')}** on your open work items, the newest first:`,
        ...pointsOf(
          found,
          ({ item, comment }) => `${itemLink(work, item)}: ${commentTold(comment)}`,
          work.link('My work', 'projects.mywork'),
        ),
      ].join('\n'),
      found: plural(found.length, 'comment'),
      isWritten: true,
    }
  },
})

const TASK = '(?:work(?: ?items?)?|tasks?|items?|jobs?)'
const KAJ =
  '(?:amar|আমার) (?:kaj|task|item|কাজ|টাস্ক|আইটেম) ?(?:gul[ao]|ta|গুল[োা]|টা)? ?(?:[ey]|te|তে|ে|এ|য়)?(?: (?:upor|niche|উপর|নিচে))?'
const WRITES =
  '(?:(?:comment|comments|note|কমেন্ট|মন্তব্য|নোট)(?: (?:kor|d|a[cs]|likh|কর|দ|আছ|লিখ)[\\p{L}\\p{M}]*)?|(?:likh|লিখ)[\\p{L}\\p{M}]*)'
const ASKS = '(?:(?:ki|ke|keu|kichh?u|kono|naki|কী|কি|কে|কেউ|কিছু|কোনো|কোন) )+'
/**
 * Up to three words. The lookahead keeps a bare “ke” or “ki” from passing as a name, while
 * “kevin”, which only begins so, still counts.
 */
const NAMED =
  '(?<who>(?!(?:ke|keu|ki|কে|কেউ|কি|কী)(?![\\p{L}\\p{M}]))[\\p{L}\\p{M}.]+(?: [\\p{L}\\p{M}.]+){0,2})'
/** "Did anybody comment on my tasks?", "what did Imran write on my task?", "imran bhai amar kaj e ki comment korse?" */
const OWN_COMMENTED = [
  `^(?:did|has) (?:any(?:one|body)|some(?:one|body)|${NAMED}) (?:comment(?:ed)?|wr[io]te|written|sa(?:y|id))(?: (?:anything|something))? (?:on|in|under|about) my ${TASK}[^\\p{L}]*$`,
  `^(?:what|who)(?: (?:did|has|have) (?:people|they|others|${NAMED}))? (?:comment(?:ed)?|wr[io]te|written)(?: what)? (?:on|in|under) my ${TASK}[^\\p{L}]*$`,
  `^(?:(?:what|which|any|new|are there|the|show|me) )*comments? (?:(?:are|is) )?(?:there )?(?:on|in|under) my ${TASK}[^\\p{L}]*$`,
  `^(?:${NAMED} )?${KAJ} ${ASKS}${WRITES}(?: (?:ki|naki|কি|নাকি))?[^\\p{L}\\p{M}]*$`,
].map(form => writtenSo(form))
