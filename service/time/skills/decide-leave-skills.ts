/*
 * Turns what somebody says about other people's leave into cards to confirm: to approve what
 * waits, to decline or withdraw it, or to enter leave for them. A skill reads some sentences by
 * their form in hears(), and its takes describe what else may be said. Then run() looks up the
 * leave as it is now and returns acts, a text or both; it changes nothing itself. Approving and
 * declining both start from waitingLeave() and end in nothingWaits() when there is none. Entering
 * leave hands over to approving where the days were already asked for.
 */
import { toReader } from '../../../model/chat/to-them'
import { withoutTelling } from '../../../model/chat/told-why'
import { rangeWithYear, shortDate } from '../../../model/dates'
import { givenName, joinNames } from '../../../model/names'
import { LONGEST_PAGE } from '../../../model/page'
import type { LeaveRequest } from '../../../model/time/leave-request'
import { daysText, lowerFirst, normText, plural } from '../../../model/words'
import {
  act,
  type Found,
  MADE,
  needed,
  notInPart,
  oneOf,
  type Proposal,
  skill,
  somebody,
  someForm,
  somePart,
  someText,
  undoBy,
  type Work,
} from '../../kernel/skill'
import {
  checkYear,
  daysNamed,
  daysOnCard,
  HOW_MUCH,
  howMuchIn,
  lastDay,
  leaveDays,
  leaveDaysOfOthers,
} from './days-off'
import { approvalOf, detailsOf, withTeammatesAway } from './leave-approval'
import { leaveOthersAnswer } from './leave-others-answer'
import { askForLeave, leaveTypeOf } from './leave-skills'
import { leaveAsLeft } from './move-leave-skill'
import { isOn, longerThan, oneLeave, onlyAsWhole, whenOfThose } from './one-leave'
import { FAMILY, ownLeave } from './own-leave-skills'
import { NAMES_DAYS, reasonBehind } from './reasons'
import { isOfKind, KINDS_IN_SHORT, kindIn, USUAL_KINDS } from './usual-kinds'
import { answersForLeave, whoAnswers } from './who-answers'

/**
 * Shared by approving and declining. Without a kind nothing is filtered by it.
 */
const KIND = oneOf('only leave of this kind, where they name one', USUAL_KINDS)

const EXCEPT = '(?:except|excluding|other than|apart from|but(?: not)?)(?: for)?'
const EXCEPT_IN_BANGLA = '(?:chh?ara|bad[ei]|bad diye|ছাড়া|বাদে|বাদ দিয়ে)'
/**
 * English needs “all” or “every…” somewhere before the “except”, Bangla has the names first and
 * “all” after them. So “approve all leave except Karim's” gives “except Karim's”, and “rubel er ta
 * bade sob chuti” gives “rubel er ta bade”. The first lookahead keeps the long look backwards to
 * places where such a word stands. NFKC brings the Bangla letters that can be written in two ways
 * into one form, and text has to be in that form to match.
 */
const ALL_BUT = new RegExp(
  `(?=${EXCEPT} )(?<=(?:all|every\\p{L}*)(?!\\p{L}).*)${EXCEPT} [^.?!]+|^[^,.?!]{2,60}? ${EXCEPT_IN_BANGLA}(?=.*(?:sh?o[bk]|সব|সক))`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Approve Imran's leave", "what else is left?", "ar ki ki baki ache": what still waits for them, and nobody's days */
const whatElseWaits = (text: string) =>
  WHAT_ELSE.test(text) ? { skill: 'approvals_waiting', values: {} } : leaveButTheirs(text)

/** "Who has asked for leave?", "approve all but imran": of leave, though it doesn't say so again */
export function leaveButTheirs(text: string) {
  const but = allButIn(text, APPROVES_REST)
  // In “approve all but imran” the value is “but imran”, with the word in front; leaveOfNamed()
  // takes that off.
  return but ? { skill: 'leave_approve', values: { but } } : undefined
}

/**
 * Held at both ends, so that it is the whole message: “what else is left?” fits, “what else is
 * left in the store?” doesn't.
 */
const WHAT_ELSE = new RegExp(
  `^(?:(?:and|ok|so)[\\s,]+)*(?:${[
    "(?:what|who) else(?:['’]?s| is)?(?: (?:there|still))?(?: (?:left|waiting|pending|open|to (?:do|approve|decide|answer)))?(?: for me)?",
    '(?:is there )?any(?:thing|body|one) else(?: (?:left|waiting|pending|to approve))?',
    "what(?:['’]?s| is) (?:still )?(?:left|waiting|pending)",
    '(?:ar|aro|আর|আরও|আরো) (?:ki(?: ki)?|ke(?: ke)?|kar(?: kar)?|কি(?: কি)?|কী(?: কী)?|কে(?: কে)?|কার(?: কার)?) ?(?:ta|টা)?(?: (?:baki|pending|বাকি))?(?: (?:ach?h?e|ase|আছে))?',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)

/**
 * “My team” leaves nobody out, as what waits for them is their team's anyway. run() therefore
 * drops these words instead of refusing them as a part it can't do.
 */
const OWN_TEAM = new RegExp(
  '^(?:my|our|amar|amader|আমার|আমাদের) (?:whole )?(?:team|line|section|people|workers|operators|টিম|লাইন|সেকশন)$'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Approve all leave requests of my team": those are the ones that wait for whoever leads it. */
const ALL_OF_TEAM = new RegExp(
  [
    '^(?:(?:please|pls|ok) )*(?:approve|grant) all (?:(?:the|open|pending|waiting) )*leaves?(?: (?:requests?|applications?))? (?:of|from|in) (?:my|our) (?:whole )?(?:team|line|section|people|workers|operators)[^\\p{L}]*$',
    '^(?:amar|amader|আমার|আমাদের) (?:team|line|section|টিম|লাইন|সেকশন) ?(?:e?r|er|এর|ের)? (?:sh?ob(?:ar)?|সব(?:ার)?) (?:chh?uti|leave|ছুটি)(?:r|র)?(?: (?:abedon|request|আবেদন))?(?: ?(?:gul[ao]|গুল[োা]))? (?:approve|monjur|মঞ্জুর|এপ্রুভ) (?:kor|কর)[\\p{L}\\p{M}]*(?: (?:d|দ)[\\p{L}\\p{M}]+)?[^\\p{L}\\p{M}]*$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/**
 * "Approve the oldest leave request", "sobcheye purano chuti ta approve koro": whoever asked first, also where somebody else was asked;
 * "… of Sumi and Rubel" is for no others
 */
const APPROVES_FIRST = new RegExp(
  [
    '^(?:please |pls |ok )*approve the (?:oldest|earliest|first asked) leave(?: request)?(?: of (?<whose>[^.?!]+))?[\\s.!]*$',
    '^(?:sh?obch[ea]y?e |সবচেয়ে )?(?:purano?|পুরানো?|পুরনো) (?:chh?uti|leave|ছুটি)(?:r|র)?(?: (?:abedon|request|আবেদন))? ?(?:ta|টা)? (?:approve|monjur|onumodon|মঞ্জুর|অনুমোদন|এপ্রুভ|অ্যাপ্রুভ) (?:kor|কর)[\\p{L}\\p{M}]*(?: (?:d|দ)[\\p{L}\\p{M}]+)?[\\s.!।]*$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/** An owner may say yes to their own; others hear whom it waits for. */
const APPROVES_OWN = [
  '(?:approve|grant) my (?:own )?(?:(?<kind>\\p{L}+) )?leave(?: request)?(?:,? (?:(?:on|of|for) )?(?<when>[^,.?!]{3,40}))?',
  '(?:amar|আমার) (?:(?:nijer|নিজের) )?(?:chh?uti|leave|ছুটি)(?: ?ta|টা)? (?:approve|monjur|onumodon|মঞ্জুর|অনুমোদন|এপ্রুভ) (?:koro|koren|korun|kore d(?:ao|en|in)|করো|করেন|করুন|করে দ(?:াও|েন|িন))',
].map(said => new RegExp(`^(?:(?:please|pls|ok) )*${said}[\\s.!।]*$`.normalize('NFKC'), 'iu'))

/**
 * Narrows step by step: what waits, without those excepted, on the days named, not reaching beyond
 * them, and at most MOST of them. A step that leaves nothing has its own answer, so their order
 * decides what people are told. Move the check of the days before that of the exceptions, and “no
 * other leave waits” would be said of leave on other days.
 */
export const approveLeave = skill({
  name: 'leave_approve',
  title: 'Approve leave',
  module: 'time',
  by: 'time.leave.decide',
  asked: [
    "Approve the leave requests waiting for me if they don't clash with anyone",
    "Approve {who}'s leave",
    'Approve all leave requests',
    '{who} এর ছুটি মঞ্জুর করো',
    'Give {who} their leave',
    '{who} এর ছুটি পাশ করে দাও',
    '{who} কে ছুটি দিয়ে দাও',
    "Grant {who}'s leave",
  ],
  hears(text) {
    const own = APPROVES_OWN.map(said => said.exec(text)).find(Boolean)?.groups
    // In “approve my casual leave” the word before “leave” is a kind. In “approve my team leave”
    // it is none that kindIn() knows, and so the sentence isn't about their own.
    const kind = own?.kind && kindIn(`${own.kind} leave`)
    // "approve my team leave", "… my leave requests from the line"
    const isOfOthers = (own?.kind && !kind) || (own?.when && !NAMES_DAYS.test(own.when))
    if (own && !isOfOthers) return { who: 'me', ...(kind && { kind }), ...(own.when && { when: own.when }) }
    // An empty object means heard, with nothing to narrow it, so all that waits is taken.
    // Undefined at the end means that the sentence wasn't heard here.
    if (ALL_OF_TEAM.test(text)) return {}
    // The whole sentence is the value; run() puts it through the same pattern again to get at the
    // names after “of”.
    if (APPROVES_FIRST.test(text)) return { first: text }
    const but = allButIn(text, APPROVES_ALL_BUT) ?? allButIn(text, APPROVES_THAT_OF_ALL_BUT)
    return ALL_WITHOUT_CLASH.test(text) ? { only: 'without a clash' } : but ? { but } : undefined
  },
  takes: {
    who: somebody('whose leave; without it, all that waits'),
    when: leaveDays('only leave on these days'),
    kind: KIND,
    only: oneOf('to leave out whoever would be away along with a teammate', {
      free: ['without a clash', "don't clash", 'no overlap'],
    }),
    but: someForm('whose leave still waits, such as "except Karim\'s"', ALL_BUT),
    first: someForm('only where they want the one that was asked for first, in their words', APPROVES_FIRST),
    part: somePart,
  },
  next: whatElseWaits,
  async run(work, { who, when: named, kind, only, but, first, part: said }) {
    // The oldest request is looked for in another list, so none of the narrowing below applies to
    // it.
    if (first) return approveFirst(work, APPROVES_FIRST.exec(first)?.groups?.whose)
    // what waits for them is their team's
    const waits = await waitingLeave(work, { person: who?.id, kind })
    // "approve Salma's leave for the family event": why she wants it tells which one that is
    const forThat = said ? waits.filter(({ reason }) => normText(reason).includes(normText(said))) : []
    // If their words fit the reason of some requests, just those are meant. If they fit none, all
    // stay, and the words are dealt with as a part further down.
    const all = forThat.length ? forThat : waits
    // Dropped once it has done its work, by picking a reason or by meaning their own team. What is
    // left over is a limit that approving can't keep, and it is refused below.
    const part = said && (forThat.length || OWN_TEAM.test(said)) ? undefined : said
    const when = whenOfThose(all, named)
    const isOwn = who?.id === work.me.id
    // Nothing of their own is there for them to decide, so they get to see their own leave in
    // place of “nothing waits”.
    if (isOwn && !all.length) return ownLeave.run(work, { when })
    const out = but ? await leaveOfNamed(work, all, but) : []
    // Undefined means that a name wasn't recognised. Going on would approve the leave of the very
    // person they wanted left out, so it stops and asks for names. Someone named along with an
    // exception is refused as well.
    if (!out || (but && who)) return notInPart(but ?? '', 'name those whose leave you want approved.')
    // Compared by identity, so what leaveOfNamed() returns has to be the same objects as in this
    // list, and not copies.
    const asked = all.filter(leave => !out.includes(leave))
    if (all.length && !asked.length)
      return {
        text: `No other leave than that of ${joinNames(all.map(({ name }) => name))} waits for your answer.`,
      }
    const waiting = when ? asked.filter(isOn(when)) : asked
    // “Only Monday” can be kept where the requests lie within Monday. One for 7 to 8 December,
    // with Monday the 7th named, ends after it: approving would give more than they said, so the
    // refusal below explains that leave is approved as it was asked for.
    const isWithin = when && waiting.every(({ start, end }) => start >= when.from && end <= when.to)
    if (part && waiting.length && !(isWithin && ONLY.test(part)))
      return notInPart(
        ONLY.test(part) && when ? `${part} ${when.label}` : part,
        `leave is approved just as it was asked for. Name whose, or decline it and say what you would agree to: see ${work.link('Approvals', 'time.approvals')}.`,
      )
    if (when && asked.length && !waiting.length)
      return {
        text: `No ${kind ?? 'leave'}${who ? ` of ${who.name}` : ''} ${when.label} waits for your answer. For other days see ${work.link('Approvals', 'time.approvals')}.`,
      }
    const others = who ? [] : await othersToDecide(work, { waiting: all, when, kind })
    if (!waiting.length) return { text: [await nothingWaits(work, who, kind), ...others].join('\n') }
    // Requests that go beyond the named days get a line of text and no card, since a part of a
    // request can't be approved.
    const longer = await longerThan(work, waiting, when)
    const whole = waiting.filter(leave => !longer.includes(leave))
    // Cut before teammates are looked up, so that work is done for at most MOST requests. Of 25,
    // 20 are looked at and the text tells of 5 more.
    const weighed = await withTeammatesAway(work, whole.slice(0, MOST), only === 'free')
    // A clash holds a request back just where they asked for those without one. It is then listed
    // with the teammates who are away, and gets no card.
    const left = weighed.filter(({ away }) => only === 'free' && away.length)
    const acts = weighed.filter(one => !left.includes(one)).map(one => approvalOf(work, one))
    const more = whole.length - weighed.length
    const text = [
      ...longer.map(leave => onlyAsWhole(work, leave, 'approve')),
      ...(left.length ? ['These clash with a teammate, so they still wait for you:'] : []),
      ...left.map(
        ({ leave, away }) =>
          `- ${work.link(leave.name, 'time.leave', { id: leave.id })}, ${rangeWithYear(leave.start, leave.end, work.today)}: ${joinNames(away)} away too`,
      ),
      ...(more ? [`${plural(more, 'more request')} in ${work.link('Approvals', 'time.approvals')}.`] : []),
      ...others,
    ].join('\n')
    // There may be no card at all, when every request is too long or clashes. Then the text alone
    // answers; beside cards, an empty text is left out.
    return acts.length ? { acts, ...(text && { text }) } : { text }
  },
})

async function approveFirst(work: Work, whose?: string): Promise<Found | Proposal> {
  const query = { scope: 'team', status: 'pending', typeId: '', limit: LONGEST_PAGE } as const
  const { items } = await work.ask('time.leave.list', query)
  // canDecide lets in requests that were sent to somebody else too, as long as this person may
  // decide them.
  const open = items.filter(({ canDecide }) => canDecide)
  // An unknown name gives undefined, which becomes an empty list here and ends in “No leave of …”
  // below. Sorting makes a new list and puts the earliest createdAt in front.
  const [leave] = ((whose ? await leaveOfNamed(work, open, whose) : open) ?? []).toSorted((one, other) =>
    one.createdAt.localeCompare(other.createdAt),
  )
  if (!leave)
    return { text: whose ? `No leave of ${whose} waits for your answer.` : await nothingWaits(work) }
  const asked = await withTeammatesAway(work, [leave], false)
  return {
    acts: asked.map(one => approvalOf(work, one)),
    text: `${leave.name} asked first, on ${shortDate(leave.createdAt)}.`,
  }
}

/** Whoever approves “all” learns of those that wait for somebody else, though they may decide them too. */
const othersToDecide = (
  work: Work,
  {
    waiting,
    when,
    kind,
  }: { waiting: LeaveRequest[]; when?: { from: string; to: string } | undefined; kind?: string | undefined },
) =>
  leaveOthersAnswer(
    work,
    leave =>
      leave.canDecide &&
      waiting.every(({ id }) => id !== leave.id) &&
      (!when || isOn(when)(leave)) &&
      (!kind || isOfKind(leave.typeName, kind)),
  )

/** "All leave except Rubel's and Sumi's", "rubel er ta bade sob chuti"; somebody without any that waits is no reason to stop. */
async function leaveOfNamed(work: Work, waiting: LeaveRequest[], named: string) {
  // “except Rubel's and Sumi's” loses “except”, is split at “and”, and then loses the “'s”, which
  // leaves “Rubel” and “Sumi”. The joining words need a space or an end on both sides, or the “o”
  // in “Sumon” would part a name.
  const names = named
    .replace(BUT, '')
    .split(/\s*(?:,|&|(?<!\S)(?:and|or|ar|o|আর|ও|এবং)(?!\S))\s*/u)
    .map(one => one.replace(OWN, '').trim())
  const everybody = await work.ask('people.dir')
  // Looked up among everybody, not among those whose leave waits, so that a colleague without a
  // request still counts as known. An empty name, as after a comma at the end, doesn't.
  const isKnown = (name: string) => name && work.called(everybody, one => one.name, name).length > 0
  // One unknown name makes the whole answer undefined. An empty list says something else: all
  // names are known, and none of them has leave waiting.
  return names.every(isKnown) ? names.flatMap(name => work.called(waiting, one => one.name, name)) : undefined
}

/**
 * Takes the word for “except” off at the front in English and at the end in Bangla.
 */
const BUT = new RegExp(`^${EXCEPT} |\\s${EXCEPT_IN_BANGLA}$`.normalize('NFKC'), 'iu')
const OWN = new RegExp(
  "(?:['’]s?| ?(?:er|এর|ের))(?: ?(?:ta|টা|one|leave|chuti|ছুটি|requests?))*$".normalize('NFKC'),
  'iu',
)

/** "Only on Monday", where it is for no other day */
const ONLY = /^(?:only|just|shudhu|শুধু)$/i

/** Nothing but that: of a kind or of some days, their words tell the rest. */
const approvesAllBut = (isNamed: boolean) => {
  // Whether the word for leave must be said. In English the “?” is put right behind its group, and
  // makes it optional; in Bangla the group comes with or without it. “Approve all but imran” fits
  // only the form where it may be missing.
  const [of, leave] = isNamed ? ['', '(?:chh?uti|leave|ছুটি)'] : ['?', '(?:chh?uti|leave|ছুটি)?']
  return new RegExp(
    [
      `^(?:please |pls |ok )*approve (?:all|every(?:one|body)(?:['’]s)?|the rest)(?: (?:the|of|my|open|other|pending|waiting|them|these|those))*(?: leaves?)${of}(?: (?:requests?|applications?))?(?: (?:that )?(?:are )?(?:waiting|pending))?(?: for me)?,? (?<but>${EXCEPT} [^.?!]+?)[\\s.!]*$`,
      `^(?<behind>[^,.?!]{2,60}? ${EXCEPT_IN_BANGLA}) (?:(?:baki|বাকি|sh?obar|sh?ob|সবার|সব|sh?obai ?ke|সবাইকে) ?(?:gula|gulo|গুলা|গুলো)? )+${leave}(?: ?(?:gula|gulo|গুলা|গুলো))? ?(?:approve|onumodon|monjur|মঞ্জুর|অনুমোদন|এপ্রুভ) (?:koro|koren|korun|kore d(?:ao|en|in)|করো|করেন|করুন|করে দ(?:াও|েন|িন))[\\s.!।]*$`,
    ]
      .join('|')
      .normalize('NFKC'),
    'iu',
  )
}
/**
 * In the order of the list: first the form that needs the word for leave, then the one that
 * doesn't. hears() uses the strict one, as it gets any sentence; the loose one is for what is said
 * after something about leave.
 */
const [APPROVES_ALL_BUT, APPROVES_REST] = [true, false].map(approvesAllBut) as [RegExp, RegExp]

/** "Approve the leave of everyone except Imran" */
const APPROVES_THAT_OF_ALL_BUT = new RegExp(
  `^(?:please |pls |ok )*approve (?:the |all )*leaves?(?: (?:requests?|applications?))? (?:of|from|for) (?:all|every(?:one|body))(?: else)?,? (?<but>${EXCEPT} [^.?!]+?)[\\s.!]*$`,
  'iu',
)

function allButIn(text: string, form: RegExp) {
  // The English form catches the names as “but”, the Bangla one as “behind”. A group that took no
  // part is undefined, so the default fills in the other one; without a match both are undefined.
  const { behind, but = behind } = form.exec(text)?.groups ?? {}
  return but
}

/** Where somebody is named, it's about theirs alone. */
const ALL_WITHOUT_CLASH =
  /\bapprove (?:(?:all|the|every|waiting|open|leave) )*(?:leave|requests?)\b.*\b(?:clash|overlap)/is

/**
 * Deals with one leave at a time. A request that waits comes first; if none fits, approved leave
 * is looked for, to be withdrawn. The reason is required because it goes to the person on both
 * ways.
 */
const declineLeave = skill({
  name: 'leave_decline',
  title: 'Decline leave',
  module: 'time',
  by: 'time.leave.decide',
  asked: [
    "Decline {who}'s leave because {reason}",
    "Say no to {who}'s leave request",
    "Reject {who}'s days off",
    "Cancel {who}'s leave because {reason}",
    '{who} এর ছুটি নামঞ্জুর করো',
  ],
  hears(text) {
    // “Decline rafi's leave on 7 december, audit week” gives “rafi”, “7 december” and “audit
    // week”. What stands before the comma counts as days only with a digit, “day”, “tomorrow” or
    // “week” in it.
    const { who, when, reason } = DECLINED_FOR.exec(text)?.groups ?? {}
    return who && reason ? { who, reason, ...(when && { when }) } : undefined
  },
  takes: {
    who: needed(somebody('whose leave'), 'Whose leave?'),
    reason: needed(
      { ...someText('why; they read it'), aside: reasonBehind },
      'Why? They read it, so that they know what to change.',
    ),
    when: leaveDays('on which days it is, where they asked for several'),
    kind: KIND,
  },
  next: whatElseWaits,
  async run(work, { who, reason, when: named, kind }) {
    const waiting = await waitingLeave(work, { person: who.id, kind })
    const when = whenOfThose(waiting, named)
    const leave = oneLeave(work, waiting, when, `Which leave of ${who.name}?`)
    const { people } = await work.ask('people.faces')
    // The person themselves is left out of these names, since the text is addressed to them and
    // the others are whom it speaks about.
    const others = people.flatMap(({ id, name, g }) => (id === who.id ? [] : { name: givenName(name), g }))
    const { g } = people.find(({ id }) => id === who.id) ?? {}
    // DECLINED_FOR uses up the “because”, so “because of the audit” arrives as “of the audit”. Put
    // back here, it reads as a sentence again. This is also the wording on the card, so what they
    // confirm is what is sent.
    const told = toReader(withoutTelling(reason).replace(/^of (?=\S)/i, 'because of '), others, g)
    // Tried after the waiting requests, so an open one is declined before approved leave is
    // touched. If that finds nothing either, the answer names the days that do wait, which helps
    // when just the day was wrong.
    if (!leave)
      return (
        (await withdrawApproved(work, { who, told, when, kind })) ?? {
          text: waiting.length
            ? `No leave of ${who.name} ${when?.label} waits for your answer, only that of ${joinNames(waiting.map(one => waitingDays(work, one)))}.`
            : await nothingWaits(work, who, kind),
        }
      )
    // Declining one day would refuse the whole request, so with days that cover a part of it no
    // card is made.
    if ((await longerThan(work, [leave], when)).length) return { text: onlyAsWhole(work, leave, 'decline') }
    // The rev read just now goes along, which ties the decision to the request as the card shows
    // it.
    return {
      ...givenInWords(leave, told),
      acts: [
        act('time.leave.decide', [leave.id, 'reject', told, { seen: leave.rev }], {
          title: `Decline ${leave.name}'s leave`,
          details: [
            ...detailsOf(work, leave),
            { k: 'They are told', v: told },
            ...staysApproved(work, leave),
          ],
          show: { page: 'time.leave', params: { id: leave.id } },
          weight: 'danger',
        }),
      ],
    }
  },
})

/**
 * Of a request that moves approved leave it tells both: “6 Dec – 7 Dec (in place of Wed 2 Dec,
 * which stays approved until you answer)”.
 */
const waitingDays = ({ today }: Work, { start, end, wasApproved }: LeaveRequest) =>
  `${rangeWithYear(start, end, today)}${wasApproved ? ` (in place of ${rangeWithYear(wasApproved.start, wasApproved.end, today)}, which stays approved until you answer)` : ''}`

/** Of approved leave that somebody wants to move, only the move is declined: they are still away on the days before. */
function staysApproved(work: Work, { wasApproved }: LeaveRequest) {
  // An empty list adds no row to the card.
  if (!wasApproved) return []
  const days = rangeWithYear(wasApproved.start, wasApproved.end, work.today)
  return [{ k: 'Stays approved', v: `${days}, as it was before they changed it` }]
}

/** "Cancel Sumi's leave on Monday": what was approved, or entered for her, is taken back. */
async function withdrawApproved(
  work: Work,
  {
    who,
    told,
    when: named,
    kind,
  }: {
    who: { id: string; name: string }
    told: string
    when?: Parameters<typeof whenOfThose>[1]
    kind?: string | undefined
  },
): Promise<Proposal | Found | undefined> {
  // The earlier of today and the first day they named. On 3 December, “yesterday” searches from
  // the 2nd; 10 December searches from the 3rd, and the days narrow it below. With no days named,
  // leave that is over isn't searched for.
  const from = named && named.from < work.today ? named.from : work.today
  const query = { scope: 'team', status: 'approved', typeId: '', personId: who.id, from } as const
  const { items } = await work.ask('time.leave.list', query)
  const open = items.filter(leave => leave.canCancel && (!kind || isOfKind(leave.typeName, kind)))
  const when = whenOfThose(open, named)
  const leave = oneLeave(work, open, when, `Which leave of ${who.name}?`)
  // Undefined and not a text, so that declineLeave can go on to say what does wait.
  if (!leave) return undefined
  if ((await longerThan(work, [leave], when)).length) return { text: onlyAsWhole(work, leave, 'withdraw') }
  return {
    ...givenInWords(leave, told),
    acts: [
      act('time.leave.cancel', [leave.id, told, leave.rev], {
        title: `Withdraw ${leave.name}'s approved leave`,
        details: [...detailsOf(work, leave), { k: 'They are told', v: told }],
        show: { page: 'time.leave', params: { id: leave.id } },
        weight: 'danger',
      }),
    ],
  }
}

/** "Say no to Babul, but he can have the 4th": he reads so, and still has no leave on that day. */
const givenInWords = ({ name, typeName }: LeaveRequest, told: string) =>
  GIVES_DAYS.test(told) && {
    text: `This refuses all of it: what ${givenName(name)} can have instead is only written to them, and not entered as leave. To enter it, say “Put ${givenName(name)} on ${lowerFirst(typeName)}” once this is done.`,
  }
/**
 * Matched against the text as the person will read it, hence “you can have”. English wants a
 * number, a day or the like after it; in Bangla that comes before the verb, and a “na” behind the
 * verb makes it a refusal, which doesn't count.
 */
const GIVES_DAYS = new RegExp(
  [
    '(?<!\\p{L})(?:you|s?he|they) (?:can|may|could) (?:still |only |just )?(?:have|take|get) (?=.*(?:\\d|day|week|half|(?<!\\p{L})one(?!\\p{L})|tomorrow))',
    '|(?:\\d|[০-৯]|din|bar|দিন|বার).* (?:n[ie]te|pete|নিতে|পেতে) (?:par(?:be|en|ben)|পার(?:বে|েন|বেন))(?![\\p{L}\\p{M}]| (?:na|না))',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "Reject Ashraf's leave request, month end closing" */
const DECLINED_FOR =
  /^(?:please |pls )?(?:reject|decline|refuse|deny|turn down) (?<who>[\p{L}. ]{2,40}?)(?:['’]?s)? leave(?: request)?(?: (?:(?:of|on|for|from) )?(?<when>(?=[^,]*(?:\d|day|tomorrow|week))[^,]{2,30}?))?(?:,| -| because| as| since| cause) ?(?<reason>\S.+)$/iu

/** "Sumi is sick today", but not "her mother is sick"; "Rubel bhai" is he himself */
const ILL = new RegExp(
  `(?<!(?<![\\p{L}\\p{M}])(?:${FAMILY}) (?:(?:is|are|was|very|khub|onek|aj|ajke|খুব|অনেক|আজ|আজকে) ){0,2})(?<![\\p{L}\\p{M}])(?:sick|ill|unwell|[ao]sh?ustho|অসুস্থ)(?![\\p{L}\\p{M}])`.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * Used twice in the pattern below: to catch the kind, and to keep it out of the name. Without the
 * second, “give Sumi casual leave on monday” would look for somebody called “Sumi casual”.
 */
const KIND_GIVEN = '(?:casual|sick|earned|annual|medical|unpaid|maternity|paternity)'
/** "Give Sumi earned leave on 5 January"; "give Sumi her leave" is to approve what she asked for. */
const GIVES_LEAVE = new RegExp(
  `^(?:please |pls )?give (?<who>(?!(?:me|us|all|every\\p{L}*|the|my|him|her|them) )[\\p{L}.]+(?: (?!${KIND_GIVEN}|leave|off|her|his|their|an?|the|one|two|three)[\\p{L}.]+)?) (?:(?:an?|(?:\\d+|one|two|three) days?(?: of)?) )?(?:(?<kind>${KIND_GIVEN}) )?leave (?<when>(?:on|from|for|today|tomorrow|next|this)(?!\\p{L})[^,]*?)(?:, ?(?<reason>\\S.*?))?[\\s.!]*$`,
  'iu',
)

/**
 * Sorts out who and what is meant before any card: their own leave goes to askForLeave, people
 * they don't answer for end it, and days already asked for go to approveLeave. What is left is
 * entered anew. On the way, checkYear() and the functions for the days may throw Unclear, which
 * ends the run with a question.
 */
const recordLeave = skill({
  name: 'leave_record',
  title: "Enter somebody's leave",
  module: 'time',
  by: 'time.people',
  changes: true,
  asked: [
    'Put {who} on {kind} leave {when}',
    'Enter leave for {who} {when}',
    'Record {kind} leave for {who} {when}',
    'Mark {who} as on leave {when}',
    '{who} is sick {when}',
    '{who} এর {when} ছুটি লিখে রাখো',
    '{who} কে {when} ছুটিতে দেখাও',
  ],
  hears(text) {
    const given = GIVES_LEAVE.exec(text)?.groups
    // The pattern passes over how many days there are without catching them. In “give Sumi 2 days
    // of leave from monday” the “2 days” comes from howMuchIn(), which reads the whole sentence
    // again.
    return given && { ...given, ...howMuchIn(text) }
  },
  takes: {
    who: needed(somebody('whose leave; not their own'), 'Whose leave?'),
    when: needed(leaveDaysOfOthers('the days off'), 'Which days?'),
    ill: someForm('where they are ill themselves, such as "sick"', ILL),
    usual: oneOf('the kind, where it is one of these', KINDS_IN_SHORT),
    kind: someText('the kind of leave, as the company calls it'),
    reason: { ...someText('why'), aside: reasonBehind },
    ...HOW_MUCH,
  },
  // Being ill makes it sick leave, unless one of the usual kinds was named too.
  async run(work, { who, when, ill, usual = ill && 'sick leave', kind, reason = '', ...howMuch }) {
    if (who.id === work.me.id)
      return askForLeave.run(work, { when, usual, kind, reason, ...howMuch, corrects: undefined })
    // Checked before anything is worked out, so no card appears that they have no say over.
    if (!(await work.ask('time.people')).some(({ id }) => id === who.id))
      return { text: `You don't answer for ${who.name}'s leave. They ask for it themselves.` }
    // "Sumi ke 16 tarikh chuti dao": she asked for that day already
    const asked = kind || usual ? [] : (await waitingLeave(work, { person: who.id })).filter(isOn(when))
    // The length is checked first because every() is true of an empty list, and would send each
    // new entry off to be approved. All requests must lie within the named days: one for 6 to 8
    // December isn't approved when only the 7th was spoken of.
    if (asked.length && asked.every(({ start, end }) => start >= when.from && end <= when.to))
      return approveLeave.run(work, { who, when })
    // Asks which year is meant when the days ended more than 31 days ago. On 1 December that is
    // before 31 October, so 18 to 20 October brings the question, unless the kind tells of illness
    // or leave without pay, which are entered late.
    checkYear(work, when, [usual, kind])
    const named = daysNamed(work, { when, reason, whose: `${who.name}'s`, ...howMuch })
    const words = [kind, usual, reason]
    // Found before the last day is, because counting days of leave takes a typeId. It gets the
    // reason too, next to the kinds they named.
    const type = await leaveTypeOf(work, who.id, words, named.start)
    const first = { typeId: type.typeId, ...named, personId: who.id }
    // “2 days” from Friday 4 December, with Fridays closed: up to the 5th it takes one day, up to
    // the 6th two, so the end becomes the 6th. Without a count the end stays as named.
    const days = { ...first, end: await lastDay(work, first, howMuch.count) }
    // Asked again with the final days, since the number in the title and the warnings have to be
    // about those. If it isn't ok, the warnings are the answer and there is no card; otherwise
    // they stand on the card as notes.
    const preview = await work.ask('time.leave.preview', days)
    if (!preview.ok) return { text: joinNames(preview.warnings) }
    // In the undo, MADE stands where time.leave.cancel takes the id of a leave: the card is built
    // before the leave exists, so there is no id to write yet.
    return {
      acts: [
        act('time.leave.request', [{ ...days, reason }], {
          title: `Enter ${daysText(preview.days)} of leave for ${who.name}`,
          details: [
            { k: 'Days', v: daysOnCard(work, days) },
            { k: 'Kind', v: type.name },
            ...(reason ? [{ k: 'Reason', v: reason }] : []),
            ...preview.warnings.map(v => ({ k: 'Note', v })),
          ],
          show: { page: 'time.leave', params: {} },
          // it counts as approved, and they are told
          weight: 'danger',
          undo: {
            ...undoBy(
              'time.leave.cancel',
              [MADE, ENTERED_BY_MISTAKE],
              `The leave is withdrawn, and ${who.name} is told why: “${ENTERED_BY_MISTAKE}”`,
            ),
            asLeft: leaveAsLeft(MADE),
          },
        }),
      ],
    }
  },
})

/** Whose leave is taken back reads this, which the card says. */
const ENTERED_BY_MISTAKE = 'Entered by mistake'

/** So many are decided at a time: somebody reads each before they say yes. */
const MOST = 20

/**
 * What waits for the person who asks, of one person or kind if given. Both approving and declining
 * build their cards from this, and recordLeave uses it to notice that a day was already asked for.
 */
export async function waitingLeave(
  work: Work,
  { person, kind }: { person?: string | undefined; kind?: string | undefined },
) {
  const { leave } = await work.ask('time.approvals')
  const isMeant = ({ personId, typeName }: LeaveRequest) =>
    (!person || personId === person) && (!kind || isOfKind(typeName, kind))
  const asked = leave.filter(isMeant)
  // The second look is for a named person with nothing found. Without a name the first list is the
  // answer, even when it is empty.
  if (asked.length || !person) return asked
  // it waits for somebody else, and whoever answers for them may decide it as well
  const whose =
    person === work.me.id ? ({ scope: 'mine' } as const) : ({ scope: 'team', personId: person } as const)
  const { items } = await work.ask('time.leave.list', { ...whose, status: 'pending', typeId: '' })
  // This list holds requests whether or not they may decide them, so canDecide has to be checked,
  // and kind and person once more.
  return items.filter(request => request.canDecide && isMeant(request))
}

/** Of whoever asked somebody else, it is told whom. */
async function nothingWaits(work: Work, who?: { id: string; name: string }, kind = 'leave') {
  if (!who) return `No ${kind} request waits for your answer.`
  // Asked without a person, to tell whose leave does wait. That helps where they mixed up a name;
  // somebody with two requests is named once.
  const others = (await waitingLeave(work, {})).filter(({ personId }) => personId !== who.id)
  const names = joinNames([...new Set(others.map(({ name }) => name))])
  const none = `No ${kind} of ${who.name} waits for your answer.${names ? ` Leave of ${names} does.` : ''}`
  const isTheirs = await answersForLeave(work, who.id)
  // Comes before the look at declined leave: if it isn't theirs to decide, whom it is for matters
  // more.
  if (!isTheirs) return `${none} ${givenName(who.name)}’s is for ${await whoAnswers(work, who.id)}.`
  const query = { scope: 'team', status: 'rejected', typeId: '', personId: who.id, from: work.today } as const
  // Just the first that comes back is told of, and none that was over before today.
  const [declined] = (await work.ask('time.leave.list', query)).items
  if (!declined) return none
  const { typeName, start, end } = declined
  // Worded to fit twice: after “Their casual leave”, and in the sentence they are told to say,
  // which is one that recordLeave understands.
  const then = start === end ? `on ${shortDate(start)}` : `from ${shortDate(start)} to ${shortDate(end)}`
  return `${none} Their ${lowerFirst(typeName)} ${then} was declined. If they can have it after all, say “Put ${givenName(who.name)} on ${lowerFirst(typeName)} ${then}”.`
}

export const decideLeaveSkills = [approveLeave, declineLeave, recordLeave]
