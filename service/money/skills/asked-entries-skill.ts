/*
 * Tells whether entries sent for the books were approved, declined or still wait. `hears` sorts a
 * question into `own` or `said`, then `run` fetches the asked entries once and narrows them by
 * whose they are, by name, by amount and by a word of what they were for. Waiting entries come
 * before decided ones, and `standing` puts each into a sentence. A follow-up on who it waits for
 * runs the same skill again with the values of before. The patterns below the skill are read when
 * a message arrives, after the whole module has loaded.
 */
import { dayOfMoment, monthYear, shortDate } from '../../../model/dates'
import type { AskedEntry } from '../../../model/money/close'
import { joinNames, plainName } from '../../../model/names'
import { numbersSaid } from '../../../model/numbers-said'
import { lowerFirst } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { pointsOf } from '../../kernel/points'
import { quote } from '../../kernel/quote'
import { skill, someForm, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { bookkeepers } from '../../people'
import { taka } from './taka'

/**
 * These fragments are joined into the larger patterns below, so each is one closed group that
 * captures nothing: an open alternative would split the whole pattern in two.
 */
const FOR_BOOKS =
  '(?:entry|entries|vouchers?|journals?|accruals?|bills?|expenses?|এন্ট্রি|ভাউচার|বিল|খরচ)(?:র|ের|টা|r|er)?'
const ANSWERED = '(?:approved?|accept(?:ed)?|pass(?:ed)?|sign(?:ed)?|reject(?:ed)?|declined?)'
const WAS_APPROVED =
  '(?:approved?|pass|on[ou]modon|অনুমোদন|পাশ|পাস|অ্যাপ্রুভ|এপ্রুভ) (?:ki |কি )?(?:ho(?:i|y|ye)?(?:s|chh?)e|holo|ho[iy]?ni|ho[iy] nai|di(?:s|chh?|ye?chh?)e|kor(?:e?chh?|s)e|kore ?n[ia]i?|হয়েছে|হইছে|হলো|হয়নি|হয় নাই|দিয়েছে|দিছে|করেছে|করছে|করেনি)'
/** "Did Kamal approve my entry?", "amar bill ta ki pass hoise?": what they sent, and not what waits for them */
const OWN = writtenSo(
  `^(?:did|has|have) [^,?]{2,30}? ${ANSWERED} my (?:\\S+ ){0,3}?${FOR_BOOKS}(?![\\p{L}\\p{M}])`,
  `|^(?:was|were|is|are|has|have) my (?:\\S+ ){0,3}?${FOR_BOOKS} (?:\\S+ ){0,4}?${ANSWERED}(?!\\p{L})`,
  `|(?<![\\p{L}\\p{M}])(?:amar|আমার) (?!ka[cs]h?e |কাছে )(?:\\S+ ){0,4}?${FOR_BOOKS} (?:\\S+ ){0,4}?${WAS_APPROVED}`,
)
/** "The 25,000 sharmin wants to book", "je 25000 ta entry dite chay" */
const WANTED_IN_BOOKS =
  '(?:(?:wants?|asks?|asked|wanted) to (?:book|record|enter|post)|(?:dh[uo]ka|book|record|entry|ঢ[ুো]কা|বুক|রেকর্ড|এন্ট্রি)[\\p{L}\\p{M}]* (?:(?:korte|dite|করতে|দিতে) )?(?:cha|চা)[\\p{L}\\p{M}]*)'
const AN_ENTRY = `(?:${WANTED_IN_BOOKS}|(?:entry|entries|accrual|journal|voucher|এন্ট্রি|ভাউচার)(?:র|ের|টা|r|er)?)`
const BECAME_OF_IT = `(?:${ANSWERED}|done (?:any|some)thing|do(?:ne)? it|decided?|answered|looked at|happened|(?:wait(?:ing|s)?|open) for (?:my |an? )?(?:approval|answer))`
/** "Has Kamal done anything about the 25,000 Sharmin wants to book?", "accrual entry ta approve hoise?" */
const OF_SOMEBODY = writtenSo(
  '^(?!.*(?<![\\p{L}\\p{M}])(?:salar|wages|beton|leave|বেতন|ছুটি))',
  `(?=.*(?<![\\p{L}\\p{M}])${AN_ENTRY}(?![\\p{L}\\p{M}]))`,
  `(?:(?:did|has|have|was|were|is|are|what|which)(?!\\p{L}).*(?<!\\p{L})${BECAME_OF_IT}(?!\\p{L})|.*(?<![\\p{L}\\p{M}])(?:${WAS_APPROVED}|(?:approval|onumodon|অনুমোদন)(?:er|ের| er)? (?:jonn[oe]|opekk?ha\\p{L}*|জন্য|অপেক্ষায়?))(?![\\p{L}\\p{M}]))`,
)

/** "What did Sharmin want to book in December?", "who approves Sharmin's entry?" */
const WANTED = writtenSo(
  '^what (?:did|does|has) [\\p{L} ]{2,40} (?:want(?:ed)?|asked?) to (?:book|record|enter|post)(?!\\p{L})|^who (?:(?:has to|must|can|may|will) )?approves? .{0,40}(?<!\\p{L})(?:entry|entries|journal)(?!\\p{L})(?!.*closed)',
)

/**
 * Tests the wider pattern alone: a question that just `WANTED` knows, such as “who approves
 * Sharmin's entry?”, is not told of here.
 */
export const asksOfEntry = (text: string) => OF_SOMEBODY.test(text)

export const askedEntries = skill({
  name: 'money_asked',
  title: 'Look whether an entry was approved',
  module: 'money',
  by: 'boot',
  hearsFirst: true,
  asked: [
    'Was the entry that somebody else sent approved?',
    'Has anybody approved my entry for the books?',
    'Which bills are waiting for approval?',
    'Which bills are still to be approved?',
    'এন্ট্রিটা কি অনুমোদন হয়েছে?',
  ],
  // `OWN` goes first because “Did Kamal approve my entry?” fits `OF_SOMEBODY` as well, and would
  // then be passed on as a question about anybody's entry.
  hears: text =>
    OWN.test(text) ? { own: text } : OF_SOMEBODY.test(text) || WANTED.test(text) ? { said: text } : undefined,
  // The former values go along unchanged, so “who is it sitting with?” finds the same entries
  // again and the answer names who can approve them.
  next: (text, before) => (WITH_WHOM.test(text) ? { skill: 'money_asked', values: before } : undefined),
  takes: {
    own: someForm('where they ask for what they sent themselves, in their words', OWN),
    said: someForm('which one they mean, in their words, such as “the 25,000 of Sharmin”', OF_SOMEBODY),
  },
  // `said` falls back to `own`, so the filters below read one text whichever of the two was
  // filled; with neither, it is empty and narrows nothing.
  async run(work, { own, said = own ?? '' }) {
    // Nothing at all means that the list is closed to whoever asks. An empty list is something
    // else: it passes this check and ends at “No entry waits for approval”.
    const entries = await whereOpen(work.ask('acc.asked.list'))
    if (!entries)
      return {
        text: `What was sent for the books isn’t shown to you here, so I can’t tell whether it was approved. If yours is declined, you get a notification that says why. Ask ${await bookkeepers(work)}.`,
      }
    // Asking by `own` is enough, but “my” or “ami” inside `said` counts too, so that the entries
    // of others stay out.
    const isOwn = own !== undefined || SENT_BY_ME.test(said)
    // Entries hold poisha, so 25,000 taka becomes 2,500,000 before it is compared with `amount_p`.
    // With no amount said, `isOfAmount` lets all through; with one, the amount has to be equal to
    // the poisha.
    const amounts = numbersSaid(said).flatMap(({ value, isAmount }) =>
      isAmount && value && value >= SMALLEST ? value * 100 : [],
    )
    const isOfAmount = ({ amount_p }: AskedEntry) => !amounts.length || amounts.includes(amount_p)
    const isForMe = FOR_ME.test(said)
    // `isForMe` is looked at before `isOwn`: “waiting for my approval” holds “my” and so sets
    // both, yet it asks for what others sent and this person can approve.
    const theirs = entries.filter(({ by, able, state }) =>
      isForMe
        ? state === 'waiting' && able.some(({ id }) => id === work.me.id)
        : !isOwn || by.id === work.me.id,
    )
    // A name or a word narrows the list only if it hits something; otherwise the list before it
    // stays. An amount is strict: one that fits no entry leaves nothing, which gives “No such
    // entry”.
    const called = theirs.filter(({ by }) => named(said, by.name))
    const some = (called.length ? called : theirs).filter(isOfAmount)
    // "the entry for repairs" is “Repairs and upkeep”
    const forThat = some.filter(({ what }) => holdsWordOf(said, what))
    const meant = forThat.length ? forThat : some
    const open = meant.filter(({ state }) => state === 'waiting')
    const page = work.link('Money', 'money.home')
    // Waiting entries are all shown. If there are none, decided ones answer instead: up to five
    // where an amount picked them out, else just the first in the list.
    const shown = open.length ? open : meant.slice(0, amounts.length ? FEW : 1)
    if (!shown.length)
      return {
        text: `${amounts.length ? 'No such entry' : `No entry${isOwn ? ' of yours' : ''}`} waits for approval, and none was decided lately: see ${page}.`,
      }
    return {
      text: pointsOf(shown, asked => standing(work, asked), page).join('\n'),
      found: shown[0]?.state ?? '',
      ...(open.length && {
        stands: { is: {}, why: 'Nobody has answered yet, and no reason for that is written down.' },
      }),
      // “nudge them” is for whoever can approve it
      ...(open.length === 1 && {
        people: open.flatMap(({ able }) => able.flatMap(({ id }) => (id === work.me.id ? [] : id))),
      }),
      isWritten: true,
    }
  },
})

/** "Who is it sitting with?", "kar kache atke ache?" */
const WITH_WHOM = writtenSo(
  "^(?:(?:and|so|ar|আর) )*(?:who(?:m|se)?(?:[’'](?:s)| is| has| does)? (?:it |that )?(?:is )?(?:sitting|stuck|waiting|lying|with|got|wait(?:s)? for)(?!\\p{L})[^,;]*|(?:eta |এটা )?(?:kar|কার) (?:kachh?e|kase|কাছে)[^,;]*)$",
)

/**
 * “my” alone is enough here, so this matches “my approval” too; `run` has to ask `FOR_ME` before
 * it relies on this one.
 */
const SENT_BY_ME = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:i (?:asked|want(?:ed)?|sent|wrote)|my|amar|ami|আমার|আমি)(?![\\p{L}\\p{M}])',
)
const FOR_ME = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:for me|my (?:approval|answer|yes|ok)|amar (?:approval|onumodon)|আমার অনুমোদন)',
)
/** Less may be a day or a year. */
const SMALLEST = 100
const FEW = 5

/**
 * “Repairs and upkeep” gives the words “repairs” and “upkeep”, as “and” is too short. The last “s”
 * is cut, so that “repair” is found in both “the repair entry” and “the entry for repairs”.
 */
const holdsWordOf = (said: string, what: string) =>
  plainName(what)
    .split(' ')
    .some(word => word.length > 4 && plainName(said).includes(word.replace(/s$/, '')))

/**
 * The first word of the name has to stand in the text as a whole word: “Kamal” is found in “did
 * Kamal send it”, while “Kam” alone is not enough.
 */
const named = (said: string, name: string) =>
  plainName(said)
    .split(/[^\p{L}\p{M}]+/u)
    .includes(plainName(name).split(' ')[0] ?? '')

function standing(
  work: Work,
  { journal_id, what, date, amount_p, state, by, at, able, decided }: AskedEntry,
) {
  // The name of the entry is itself the link to it, so every one of the three sentences below
  // leads there.
  const entry = work.link(`${what}, ${taka(amount_p)}`, 'money.entry', { id: journal_id })
  const whose = `${entry} in ${monthYear(date)}, which ${by.id === work.me.id ? 'you' : by.name} asked for on ${shortDate(dayOfMoment(at))}`
  const canI = able.some(({ id }) => id === work.me.id)
  const nameOf = ({ id, name }: AskedEntry['able'][number]) => (id === work.me.id ? 'you' : name)
  // An entry without `decided` is told as waiting whatever its state, since the lines below read
  // the day and the name from it. When nobody is listed as able, “an owner” is named, and the link
  // to Approvals is added only for somebody who can approve it.
  if (state === 'waiting' || !decided)
    return `Not approved yet: ${whose}. It waits for ${able.length ? joinNames(able.map(nameOf), 'or') : 'an owner'}${canI ? `: see ${work.link('Approvals', 'time.approvals')}` : ''}.`
  const day = shortDate(dayOfMoment(decided.at))
  return state === 'approved'
    ? `Approved by ${decided.by_name} on ${day}: ${whose}.`
    : `Declined by ${decided.by_name} on ${day}: ${whose}.${decided.why ? ` Why: ${quote(lowerFirst(decided.why), 200)}` : ''}`
}
