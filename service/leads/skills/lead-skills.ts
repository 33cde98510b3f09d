/*
 * Answers questions about sales leads and prepares changes to them, from sentences in English,
 * Bangla or Bangla in Latin letters. Word patterns turn a sentence into named values such as the
 * lead, a day or a note; the run of a skill then looks the lead up through work.ask and returns
 * text to read, or acts that propose a change. Where a lead was just spoken of, the next methods
 * carry it into the follow-up sentence. Dates are text that starts with year, month and day, so
 * they are cut by position and compared as text. Patterns named directly in a skill's takes must
 * be declared above that skill, while those used inside its methods may stand below, as they are
 * read when the method runs.
 */
import { shortDay } from '../../../model/dates'
import { meetingWords } from '../../../model/leads/journey'
import type { LeadHistoryEntry } from '../../../model/leads/lead'
import { type Lead, stageNumber } from '../../../model/leads/lead'
import { MEETS_THEM } from '../../../model/leads/meets-them'
import type { LeadsBoot } from '../../../model/leads/methods'
import { formatTaka } from '../../../model/money-text'
import { nameTold } from '../../../model/name-told'
import { timeText } from '../../../model/time/pattern-words'
import { normText, plural } from '../../../model/words'
import { clockOn, daysIn, withoutAddressing, writtenSo } from '../../assistant'
import { PHONE } from '../../kernel/arguments'
import { leftIn, seenIn } from '../../kernel/as-seen'
import { NOTE_ON_WORK } from '../../kernel/note-on-work'
import { pointsOf } from '../../kernel/points'
import { quote } from '../../kernel/quote'
import {
  act,
  dayAhead,
  type Found,
  fromWhom,
  JUST_MADE,
  needed,
  oneOf,
  type Proposal,
  skill,
  somebody,
  someCorrection,
  someDay,
  someForm,
  someName,
  someText,
  Unclear,
  undoBy,
  type Work,
} from '../../kernel/skill'
import { ANY_TIME_OF_DAY, timeOfDay } from '../../kernel/time-of-day'
import { whereOpen } from '../../kernel/where-open'
import { callPlanned, WHO_IS_NEXT, withoutCallAgain } from './call-again'
import { BUYS, callWithThem } from './call-told'
import { noMeetingWith } from './colleague-called'
import { leadsCalled, linkTo, oneLead, openLeads, withFirm } from './find-lead'
import { givenOnTo } from './given-on-to'
import { justAdded, leadCorrected } from './lead-corrected'
import { metThem } from './meeting-told'
import { noteBehindName } from './note-behind-name'
import { reopensIt } from './reopen-skill'
import { undoOfLead, undoOfNote } from './undo-of-lead'
import { whoRunsSales } from './who-runs-sales'

/**
 * Shared by both halves of the condition in LAST_TALKED, once looking ahead and once looking
 * behind, so that the word for the meeting may stand on either side of the verb.
 */
const THEN = '(?<![\\p{L}\\p{M}])(?:meeting|demo|last time|মিটিং|ডেমো)'
/**
 * Verbs such as “say” or “discussed” count only with a word of THEN somewhere in the same text.
 * “What did she say at the meeting?” matches, as “meeting” follows “say”; a bare “what did she
 * say?” doesn't, and goes to the notes by way of WHAT_THEY_SAID. Wordings with “last” of their
 * own, such as “last talked”, need no such neighbour. Of the literal at the end just the source is
 * taken, so its flags are lost and those set by writtenSo hold.
 */
const LAST_TALKED = writtenSo(
  // "what did she say at the meeting?", "মিটিংয়ে কী কথা হয়েছিল": the words alone, as a name may stand beside them
  `(?:(?<!\\p{L})(?:say|said|tell|told|discuss(?:ed)?|(?:talk(?:ed)?|spoke|speak) about|come of|how(?= did .* go(?!\\p{L})))(?!\\p{L})`,
  `|(?<![\\p{L}\\p{M}])(?:ki|কী|কি) (?:kotha|alap|bol[ls]|কথা|আলাপ|বল)[\\p{L}\\p{M}]*)(?:(?=.*${THEN})|(?<=${THEN}.*))`,
  '|',
  /^(?:who|has any(?:one|body)) (?:last )?(?:called|phoned|rang|talked|spoke|spoken) |(?<!\p{L})(?:last (?:talk|talked|spoke|speak|spoken|contact|contacted|in touch|heard?)|(?:talk|speak|spoke|contact) (?:to|with) .* last|(?:sh?esh|last) ?(?:bar )?(?:kobe |kokhon |ki )?kotha)(?!\p{L})|শেষ ?(?:বার )?(?:কবে |কখন |ক[িী] )?কথা/iu
    .source,
)

/** "What is the number of Little Star School?", "and who talked to them last?" */
const WHO_TALKED = new RegExp(
  `^(?:(?:and|so|ar|আর) )?(?:${[
    // "who did I call" asks for others
    '(?=when(?!\\p{L})|.* (?:last|them|him|her|it)(?!\\p{L}))(?:who|when)(?: did (?:we|i|anybody|anyone|somebody))?(?: last)? (?:talk(?:ed)?|sp(?:ea|o)ke?|call(?:ed)?|contact(?:ed)?|phoned?)(?: (?:to|with))?(?: (?:them|him|her|it))?(?: last)?',
    '(?:(?:tader|or|oder|tar|তাদের|ওর|ওদের|তার) (?:sh?athe |সাথে )?)?(?:(?:ke|kobe|কে|কবে) )?(?:sh?esh|last|শেষ)(?: (?:ke|kobe|bar|কে|কবে|বার))* (?:kotha|call|phone|কথা|কল|ফোন) (?:bol|kor|ho|d|বল|কর|হ|দ)[\\p{L}\\p{M}]*',
  ].join('|')})[^\\p{L}\\p{M}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)

/** What they last said to the AI caller, or wrote back to what went out by itself: it is no call of a colleague. */
const toldOutreach = (history: LeadHistoryEntry[]) => {
  // History runs from the oldest entry to the newest, so findLast gives the latest answer. The
  // pattern takes “answered” alone or “answered: …”, but no other word that merely begins so.
  const said = history.findLast(({ who, detail }) => who === 'Outreach' && /^answered(?:: |$)/.test(detail))
  // Cutting ten characters leaves the words said: “answered: yes” gives “yes”, while a bare
  // “answered” is shorter than that and gives an empty text. Callers test the text for that before
  // they quote it.
  return said && { ...said, text: said.detail.slice('answered: '.length) }
}

/** Whichever was later: a call that reached them, or a meeting that took place. */
async function lastTalk(work: Work, lead: Lead): Promise<Found> {
  // Three kinds of talk are gathered below: a meeting marked Attended, a last call whose outcome
  // starts with ✓, and an answer to Outreach. One that didn't happen becomes an empty text and
  // drops out before sorting.
  const { demoAt, demoStatus, lastCall } = lead
  // A history that yields nothing counts as empty. The answer can still be built then from the
  // fields of the lead itself, just without who noted it and without the notes.
  const history = (await whereOpen(work.ask('legacy:apiHistory', lead.id))) ?? []
  // Names who logged an event by the exact title of its history entry. The latest entry with that
  // title wins, and without one the sentence simply goes on without “noted by”.
  const notedBy = (told: string) => {
    const who = history.findLast(({ what }) => what === told)?.who
    return who ? `, noted by ${who}` : ''
  }
  // Notes written from the moment of the meeting on are taken as what was heard there. Both sides
  // are timestamps as text, so the comparison follows time as long as they have the same form.
  // With an empty demoAt every note would pass, which does no harm, as the result is used only for
  // a meeting marked Attended.
  const notes = history.filter(({ what, at }) => /^Note/.test(what) && at >= demoAt)
  const heard =
    notes.map(({ detail }) => quote(detail)).join(' ') || 'What was said there isn’t written down.'
  const met =
    demoStatus === 'Attended'
      ? `at a meeting on ${momentText(demoAt)}${notedBy('Meeting logged')}. ${heard}`
      : ''
  const said = lastCall?.note ? ` ${quote(lastCall.note)}` : ''
  // The number of the call is part of the title looked up in the history, so the name belongs to
  // this very call. The outcome begins with a mark such as ✓, and slice(2) drops that mark with
  // the character behind it. This text is made for a call that reached nobody too, as it is needed
  // for the extra line at the end.
  const called = lastCall
    ? `${momentText(lastCall.when)}${notedBy(`Call ${lastCall.k} logged`)}: ${lastCall.outcome.slice(2)}.${said}`
    : ''
  // Only an outcome that starts with ✓ is a talk. Without it this stays empty, and the call can at
  // most be told as an attempt.
  const reached = lastCall?.outcome.startsWith('✓') ? `on the phone on ${called}` : ''
  const outreach = toldOutreach(history)
  // An empty “at” marks a talk that didn't take place, and the filter removes it. The rest is
  // sorted newest first: a call on 2026-03-12 comes before a meeting on 2026-03-10, as the larger
  // text is put in front.
  const talks = [
    { at: met && demoAt, text: met },
    { at: reached && (lastCall?.when ?? ''), text: reached },
    {
      at: outreach?.at ?? '',
      text: outreach
        ? `by ${outreach.what} on ${momentText(outreach.at)}.${outreach.text && ` ${quote(outreach.text)}`}`
        : '',
    },
  ]
    .filter(({ at }) => at)
    .sort((one, other) => other.at.localeCompare(one.at))
  // A third talk, where there is one, isn't told: the answer names the latest and the one before
  // it.
  const [latest, before] = talks
  // A call without an answer is worth a line only if it came after the latest talk. With no talk
  // at all the comparison is against an empty text, which any time exceeds, so the attempt is told
  // then too.
  const unreached =
    called && !reached && (lastCall?.when ?? '') > (latest?.at ?? '')
      ? [`The last call was on ${called}`]
      : []
  return {
    text: [
      latest
        ? `The last talk with ${linkTo(work, lead)} was ${latest.text}`
        : `No talk with ${linkTo(work, lead)} is noted yet.`,
      ...(before ? [`Before that: ${before.text}`] : []),
      ...unreached,
    ].join('\n'),
    isWritten: true,
  }
}

/**
 * Needs a full timestamp: of “2026-12-10T15:00:00” the first ten characters are the day and
 * characters 11 to 15 give “15:00”. Callers with a demoAt that may be empty have to test it first.
 */
const momentText = (at: string) => `${shortDay(at.slice(0, 10), true)} at ${timeText(at.slice(11, 16))}`

/**
 * Kept as a string in one closed group, since it is built into two patterns: REACH finds it
 * anywhere in a question, ONLY_REACH where little else is said.
 */
const REACHED =
  '(?:e-?mail|(?:phone|mobile|contact) (?:number|no)|number|ই-?মেইল|(?:ফোন |মোবাইল )?(?:নম্বর|নাম্বার))'
/**
 * The edges are spelled out with letter and mark classes because \b in JavaScript knows just Latin
 * letters, digits and the underscore. Marks are needed beside letters, as Bangla vowel signs are
 * marks: without them a match could end in the middle of a word.
 */
const REACH = new RegExp(`(?<![\\p{L}\\p{M}])${REACHED}(?:ta|টা)?(?![\\p{L}\\p{M}])`.normalize('NFKC'), 'iu')
/** "Email?", "tar number ta dao", "and their phone number" */
const ONLY_REACH = new RegExp(
  `^(?:(?:and|ar|আর|what(?:['’]?s| is)|give me|do we have|is there|the|an?|his|her|their|tar|[ou]r|unar|oder|তার|ওর|উনার|তাদের) )*(?:${REACHED}|phone|mobile|ফোন|মোবাইল)(?: ?(?:address|ta|টা))?(?: (?:please|pls|koto|ki|dao|den|din|bolo|ache|ase|কত|কী|কি|দাও|দেন|দিন|বলো|আছে))*[^\\p{L}\\p{N}]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * The first lookbehind keeps “email address” out, which asks for a way to reach them and not for a
 * place.
 */
const ADDRESS = writtenSo('(?<!mail )(?<![\\p{L}\\p{M}])(?:address|thikana|ঠিকানা)(?:ta|টা)?(?![\\p{L}\\p{M}])')
/** "City hospital er meeting kobe, kothay?", "where is the meeting with City Hospital?" */
const WHERE_THEY_MEET = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:meeting|demo|মিটিং|ডেমো)[^?]{0,30} (?:kothay|কোথায়)(?![\\p{L}\\p{M}])',
  '|(?<!\\p{L})where(?!\\p{L})[^?]{0,30} (?:meeting|demo|meet)(?!\\p{L})',
  '|(?<![\\p{L}\\p{M}])(?:kothay|কোথায়) (?:meeting|demo|মিটিং|ডেমো)(?![\\p{L}\\p{M}])',
)
/** "And where?", right after a lead */
const WHERE_ALONE = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:where(?: is (?:it|that|the (?:meeting|demo)))?|kothay|কোথায়)(?: (?:hobe|হবে))?[^\\p{L}\\p{M}]*$',
)
/**
 * One slot takes both questions, where they are and where the meeting is. The run of lead_standing
 * tests the captured words against WHERE_THEY_MEET again to tell the two apart, so what is put
 * into the slot has to keep that wording.
 */
const PLACE = writtenSo(ADDRESS.source, '|', WHERE_THEY_MEET.source)
/** "And the address?", "thikana ta ki", "where are they?", right after a lead */
const ADDRESS_ALONE = writtenSo(
  "^(?:(?:and|so|ar|আর|what(?:[’']?s| is)|give me|the|his|her|their|tar|[ou]r|unar|oder|তার|ওর|উনার|তাদের|ওদের) )*(?:address|thikana|ঠিকানা) ?(?:ta|টা)?(?: (?:please|pls|ki|koi|kothay|dao|den|din|bolo|ache|ase|কী|কি|কই|কোথায়|দাও|দেন|দিন|বলো|আছে))*[^\\p{L}\\p{M}]*$",
  '|^(?:and )?where (?:are|is) (?:they|he|she|it)(?: located)?[^\\p{L}]*$',
)

/** "When do we meet, and what is the number?" wants both */
const waysToReach = (work: Work, leads: Lead[], isToMeet: boolean): Found => ({
  text: pointsOf(
    leads,
    lead =>
      `${linkTo(work, lead)}${lead.biz && ` (${lead.biz})`}: phone ${lead.phone ? `**${lead.phone}**` : 'none on file'}, email ${lead.email ? `**${lead.email}**` : 'none on file'}${isToMeet ? `, ${lead.demoAt ? meetingOf(work, lead) : 'no meeting planned'}` : ''}`,
    work.link('All leads', 'leads.list'),
  ).join('\n'),
  found: plural(leads.length, 'lead'),
  isWritten: true,
})

const NOTES = writtenSo('(?<![\\p{L}\\p{M}])(?:notes?|নোট)(?:s|er|e|gul[ao]|এর|ে|গুলো|গুলা)?(?![\\p{L}\\p{M}])')

/** What people wrote about a lead by itself and with its calls, the newest first. */
async function notesOn(work: Work, lead: Lead): Promise<Found> {
  const history = (await whereOpen(work.ask('legacy:apiHistory', lead.id))) ?? []
  // toReversed makes a copy, so the history itself keeps its order. Returning an empty list from
  // flatMap drops an entry that holds no note.
  const notes = history.toReversed().flatMap(({ at, who, what, detail }) => {
    // The note of a call stands in the detail of its entry, behind the first “ · ”. For “Call 3
    // logged” with the detail “Interested · wants blue” this gives “wants blue”. The lazy start
    // makes the first separator count, so a later one stays in the note, and the s flag lets a
    // note run over several lines. A call without a separator gives an empty text and is left out.
    const [, onCall = ''] = /^Call \d+ logged$/.test(what) ? (/^.*? · (.+)$/s.exec(detail) ?? []) : []
    const text = what === 'Note' ? detail : onCall
    return text ? [`${shortDay(at.slice(0, 10), true)}, ${who}: ${quote(text)}`] : []
  })
  // The text kept on the lead itself has no time, so it is put last, behind the dated notes, and
  // is counted with them.
  const all = [...notes, ...(lead.notes ? [`From the beginning: ${quote(lead.notes)}`] : [])]
  const page = linkTo(work, lead)
  return {
    text: all.length
      ? [`**${plural(all.length, 'note')}** on ${page}:`, ...pointsOf(all, one => one, page)].join('\n')
      : `Nobody wrote a note on ${page} yet.`,
    found: plural(all.length, 'note'),
    isWritten: true,
  }
}

/** "Mehedi saheb ke ke call korse", "হারুন সাহেবকে কবে ফোন দেব": of whom that is asked is called, and calls nobody. */
const CALLED_THEM = writtenSo(
  '^(?!(?:kon|kake|kar|ami|amra|amake|কোন|কাকে|কার|আমি|আমরা|আমাকে)(?![\\p{L}\\p{M}]))(?<lead>[\\p{L}\\p{M}. ]{3,40}?) ?(?:ke|কে) (?:(?:last|sh?esh|aj(?:ke)?|abar|শেষ|আজ(?:কে)?|আবার) )?',
  '(?:(?<who>ke|কে)|kobe|kokhon|কবে|কখন) (?:(?:last|sh?esh|abar|শেষ|আবার) )?(?:call|ph?one?|fon|কল|ফোন) ',
)

/** "When is my meeting with Dr Mehedi?", "azad bhai er sathe meeting ta kobe jeno", "মেহেদীর সাথে মিটিংটা কবে" */
const MEETING_WITH = [
  "^(?:when|what time|which day|where|when and where|where and when)(?:['’]?s| is| was) (?:(?:my|our|the|next) )*(?:meeting|demo) with (?!(?:the|an?|my|our) )(?<lead>[\\p{L}. ]{2,40}?)(?: again)?[^\\p{L}]*$",
  '^when (?:(?:am i|are we) (?:next )?meeting|(?:do|will) (?:i|we) (?:next )?meet) (?:with )?(?!(?:the|an?|my|our|him|her|them|this|that|next|again|on|at|in|for|about|to?day|tomorrow) )(?<lead>(?!(?:him|her|them|next|again|to?day|tomorrow|\\p{L}+day)(?!\\p{L}))[\\p{L}. ]{2,40}?)(?: again| next)?[^\\p{L}]*$',
  '^(?:(?:amar|amader|আমার|আমাদের) )?(?<lead>(?!(?:ke|kar|kon|কে|কার|কোন) )[\\p{L}\\p{M}. ]{2,40}?) ?(?:er|r|এর|ের|র) (?:sh?athe|sh?onge|সাথে|সঙ্গে) (?:(?:amar|amader|আমার|আমাদের) )?(?:meeting|demo|মিটিং|ডেমো) ?(?:ta|টা)? (?:kobe|kokhon|koytay|কবে|কখন|কয়টায়)(?: (?:jeno|chilo|hobe|ase|ache|যেন|ছিল|হবে|আছে))*[^\\p{L}\\p{M}]*$',
  // "city hospital er follow up kobe r ke korbe"
  "^(?:when|who)(?:['’]?s| is| does| has)? (?:(?:doing|to do|my|our|the|next) )*(?:follow[- ]?up|call) (?:with|to|for|on) (?!(?:the|an?|my|our) )(?<lead>[\\p{L}. ]{2,40}?)(?:,? and (?:who|when)[^?]{0,30})?[^\\p{L}]*$",
  '^(?<lead>(?!(?:ke|kar|kon|amar|কে|কার|কোন|আমার) )[\\p{L}\\p{M}. ]{2,40}?) ?(?:er|r|এর|ের|র) (?:(?:next|porer|পরের) )?(?:follow[- ]?up|call|meeting|ফলোআপ|ফলো আপ|কল|মিটিং) ?(?:ta|টা)? (?:ke|kobe|kokhon|koytay|কে|কবে|কখন|কয়টায়)(?: (?:ar|r|and|o|ke|kobe|kokhon|kor\\p{L}+|jeno|hobe|ase|ache|আর|ও|কে|কবে|কখন|কর[\\p{L}\\p{M}]+|যেন|হবে|আছে))*[^\\p{L}\\p{M}]*$',
].map(form => writtenSo(form))
/** "Committee r meeting kobe": those meet inside the company */
const OWN_BODIES = writtenSo(
  '^(?:(?:the|our|next|amader|আমাদের) )*(?:board|directors?|shareholders?|(?:\\p{L}+ )?committee|company|management|office|factory|বোর্ড|পরিচালক|শেয়ারহোল্ডার|কমিটি|কোম্পানি|অফিস|ফ্যাক্টরি)(?:[ -]?(?:er|r|এর|ের|র))?$',
)

/** "When is the meeting?", "meeting ta kobe", right after a lead */
const WHEN_MET = writtenSo(
  "^(?:(?:and|so|ar|আর)[\\s,]+)*(?:(?:when|what time|which day)(?:['’]?s| is| was) (?:(?:the|h(?:is|er)|their|our|that|next) )+(?:meeting|demo|visit)",
  '|(?:meeting|demo|মিটিং|ডেমো) ?(?:ta|টা)? (?:kobe|kokhon|koytay|কবে|কখন|কয়টায়)(?: (?:hobe|a[cs]h?e|jeno|হবে|আছে|যেন))*)[^\\p{L}\\p{M}]*$',
)

/** "Who called Noor Fashion last?", "and what did they say?", "ki bolechilo": as it was noted */
const WHAT_THEY_SAID = writtenSo(
  '^(?:(?:and|so|ar|আর)[\\s,]+)*(?:what (?:did|does|do|has) (?:.{2,40}? )?(?:say|said|want|ask for|tell (?:us|you|me|him|her))(?: last(?: time)?| to (?:us|him|her))?',
  '|(?:(?:tara|ora|s?h?e|uni|o|তারা|ওরা|সে|ও|উনি) )?(?:ki|কী|কি) (?:bol[ie]?[\\p{L}]*|(?:chai|cha[iy])[\\p{L}]*|বল[\\p{L}\\p{M}]*|চা[\\p{L}\\p{M}]*))[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "What notes are on it now?", "any notes?", "note gula dekhao" */
const NOTES_ON_IT = writtenSo(
  '^(?:(?:and|so|ar|আর)[\\s,]+)*(?:(?:what|which|any|are there|show|read|see|all|me|the|other)(?![\\p{L}]) ?)+notes?(?: (?:are|do we have|have we|there|on|of|for|it|him|her|them|this|that|now|yet))*[^\\p{L}]*$',
  '|^(?:(?:tar|or|[eo]tar|তার|ওর|ওটার) )?(?:ki |কি |কী )?(?:note|নোট) ?(?:gul[ao]|ta|গুলো|গুলা|টা)? (?:dekh|ki|ach?h?e|ase|দেখ|কি|কী|আছে)[\\p{L}\\p{M}]*(?: [\\p{L}\\p{M}]+)?[^\\p{L}\\p{M}]*$',
)

/** "What did Rezaul Karim buy?", "for how much?" */
const HOW_MUCH_THEY_PAID = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:(?:for )?how much(?: money)?(?: (?:did|has|have|does|was|is) (?:.{1,40}? )?(?:pay|paid|buy|bought|spend|spent|cost|worth|it|that)(?: for)?(?: (?:it|that|us))?)?',
  '|(?:.{1,30}? )?(?:koto|কত) (?:taka|টাকা)(?:r|র)?(?: (?:dis|diy|kin|দি|কি)[\\p{L}\\p{M}]*)?)[^\\p{L}\\p{M}\\p{N}]*$',
)
/**
 * Goes with no extra value in ASKED_NEXT: the plain standing answers it, as stands tells whether
 * they are a customer, since when and what they bought.
 */
const HAVE_THEY_BOUGHT = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:(?:has|have|did|does|do) .{1,40}? (?:b[ou]*ght|buy|ordered|order)(?: (?:anything|something|it|from us|yet))*|is .{1,40}? (?:already )?a customer(?: yet| already)?|(?:.{1,30}? )?(?:ki |কি )?(?:kichh?u |কিছু )?(?:kin|কিনে?)(?:s|echh?|ছ)[\\p{L}\\p{M}]*(?: (?:ki|কি))?)[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "Has Banani Traders paid?", "how much did they buy for?", "new look er invoice er taka dise?" */
const PAYS = writtenSo(
  '(?<!\\p{L})(?:paid|pays?|payments?|invoices?|owes?|how much .*(?:buy|bought|spen[dt]))(?!\\p{L})|^how much$',
  '|(?<![\\p{L}\\p{M}])(?:(?:koto|কত) (?:taka|টাকা)|(?:taka|bill|টাকা|বিল) (?:ki |কি )?(?:di|baki|দি|বাকি)|(?:kichh?u|taka|কিছু|টাকা) (?:baki|bakeya|বাকি|বকেয়া)|invoice|ইনভয়েস)',
)
/** "Why did we lose Karim & Sons?", "শাপলা বেগমকে কেন হারালাম": the reason stands on that lead */
const WHY_LOST = [
  "^(?:(?:and|so) )?why (?:did|have) (?:we|i|you) (?:lose|lost|close|closed|drop|dropped) (?<lead>[\\p{L}\\p{M}. &’'-]{3,50})[^\\p{L}]*$",
  "^(?:(?:and|so) )?why (?:is|was|did) (?<lead>[\\p{L}\\p{M}. &’'-]{3,50}?) (?:lost|closed|dropped|(?:say|said) no)[^\\p{L}]*$",
  '^(?<lead>[\\p{L}\\p{M}. &’-]{3,50}?) ?(?:ke|কে) (?:(?:amra|ami|আমরা|আমি) )?(?:keno|কেন) (?:ba?ad|hara|lost|close|বাদ|হারা|লস্ট|ক্লোজ)[\\p{L}\\p{M}]*(?: [\\p{L}\\p{M}]+)?[^\\p{L}\\p{M}]*$',
].map(form => writtenSo(form))
/**
 * Guards the lost slot. In English “why” must open the sentence and a verb of losing or closing
 * must follow somewhere; in Bangla the verb stands right behind “keno”. Unlike WHY_LOST it picks
 * out no name.
 */
const ASKS_WHY_LOST = writtenSo(
  '^(?:(?:and|so) )?why (?=.*(?:lose|lost|close|drop|sa(?:id|y) no))|(?:keno|কেন) (?:ba?ad|hara|lost|close|বাদ|হারা|লস্ট|ক্লোজ)',
)
/**
 * Keeps questions on groups and bare pronouns from being read as the name of a lead. “Why did we
 * lose the last orders?” gives “the last orders” as the name, which matches here and is turned
 * away. The final lookahead wants the word to end, so “Peoples Store” isn't taken for “people”.
 */
const MANY_LOST =
  /^(?:(?:so|the|these|those|our|my|any|some|many|most|this|that|last|latest|amader|amar) )*(?:leads?|deals?|customers?|clients?|buyers?|orders?|people|staff|workers?|money|them|him|her|it|they|one|ones|that)(?!\p{L})/iu

/** What they bought for, as the commission of its seller has it */
async function pricePaid(work: Work, lead: Lead): Promise<Found> {
  // An empty paidOn gives an empty day, which means that nothing was bought. No commission is
  // asked for in that case.
  const on = lead.paidOn.slice(0, 10)
  // Asks for the one day of the payment, with the same date at both ends, so few lines have to be
  // searched.
  const report = on ? await whereOpen(work.ask('leads.commission', { from: on, to: on })) : undefined
  // The lines lie under people and then months, so both levels are flattened first. A line is
  // matched by kind, name and day, not by an id: two leads of the same name paid on the same day
  // both match. That is why the others are kept as well, since with them it is open whose price it
  // is.
  const [sale, ...others] = (report?.people ?? [])
    .flatMap(({ months }) => Object.values(months).flatMap(({ lines }) => lines))
    .filter(({ kind, name, paidOn }) => kind === 'earned' && name === lead.name && paidOn.slice(0, 10) === on)
  const page = withFirm(work, lead)
  // a lead is won with the first payment
  const paid = `It is marked as paid since then${work.whoMay('acc.owed.get').includes(work.me.id) ? '' : ': invoices and later payments are in the books, which aren’t open to you'}.`
  // Three answers are possible: nothing bought, bought for a known price, or bought with the price
  // left open. The last one covers a report that can't be opened, no matching line, a line without
  // a charge, and more than one match, so that no price of another sale is told.
  return {
    text: !on
      ? `${page} hasn’t bought anything yet.`
      : sale?.charge && !others.length
        ? `${page} bought ${lead.plan} for **${formatTaka(sale.charge)}** before VAT, on ${shortDay(on, true)}. ${paid}`
        : `${page} bought ${lead.plan} on ${shortDay(on, true)}. For how much, I can’t see. ${paid}`,
    isWritten: true,
  }
}

/** "Who gave me this lead?", "ke dise amake" */
const GIVEN_BY = writtenSo(
  '(?<!\\p{L})who (?:gave|assigned|handed|passed)(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:ke|কে) (?:(?:amake|amar kachh?e|আমাকে) )?(?:di(?:se|l[oe]|ye?chh?e)|assign|দি(?:য়েছে|ছে|ল)|অ্যাসাইন)',
)
/** "When did it come in?", "from where?", "kotha theke ashche" */
const CAME_WHEN = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:when did (?:it|s?he|they|that|the lead) (?:first )?(?:come|came)(?: in| to us)?|(?:from where|where from|where did (?:it|s?he|they|that|the lead) come from|(?:from )?(?:which|what) source)|(?:(?:lead ?ta|ota|লিডটা|ওটা) )?(?:kobe|kotha(?:y)? theke|কবে|কোথা থেকে) (?:(?:ash?|ai|e)[sc]\\p{L}*|এসে\\S*|আস\\S*))[^\\p{L}\\p{M}]*$',
)

/** "And who is the contact there?", "what is the owner called?" */
const WHO_IS_IT = writtenSo(
  "^(?:(?:and|so|ar|আর) )?(?:who(?:['’]?s| is| are)? (?:the |our )?(?:contact(?: person)?|owner|customer|person|lead)(?: (?:there|for (?:it|them|this|that)))?|(?:okhane|oikhane|ওখানে) (?:ke|কে)(?: (?:ache|ase|আছে))?)[^\\p{L}\\p{M}]*$",
)

/**
 * Who gave it and when come from the latest “Assigned” entry, while the receiver is the present
 * owner of the lead. Without such an entry the answer still says with whom it is, or that nobody
 * has taken it.
 */
async function givenBy(work: Work, lead: Lead): Promise<Found> {
  const { me } = await openLeads(work)
  const history = (await whereOpen(work.ask('legacy:apiHistory', lead.id))) ?? []
  const given = history.findLast(({ what }) => what === 'Assigned')
  const page = linkTo(work, lead)
  return {
    text: given
      ? `${given.who} gave ${page} to ${nameOf(me, lead.owner)} on ${momentText(given.at)}.`
      : `Nobody gave ${page} to anybody, as far as its history tells. ${lead.owner ? `It is with ${nameOf(me, lead.owner)}.` : 'Nobody has taken it yet.'}`,
    isWritten: true,
  }
}

/** "Close it, price too high", "tahole bondho koro", right after a lead was told: it closes with a call */
const CLOSE_IT = writtenSo(
  '^(?:(?:ok|so|then|please|and|just|tahole|তাহলে)[\\s,]+)*(?:(?:close|drop) (?:it|him|her|them|this|that|the lead)(?: then)?|(?:(?:[eo]i?ta|lead ?ta|ওটা|এটা|লিডটা) )?(?:bondho|close|বন্ধ|ক্লোজ) (?:kore |করে )?(?:kor|d|কর|দ)[\\p{L}\\p{M}]*)(?:[,;:–] ?(?<reason>.+?))?[\\s.!।]*$',
)

/**
 * The one skill for questions about a lead. Besides the lead, its slots are switches: whichever is
 * filled makes run give a special answer, and with none filled it tells the whole standing. hears
 * reads leads straight from a few sentence shapes, and next turns a follow-up into new values for
 * this skill or hands it to another one.
 */
const standing = skill({
  name: 'lead_standing',
  title: 'Look how a lead stands',
  module: 'leads',
  by: 'leads.find.list',
  asked: [
    'How does the lead {lead} stand?',
    'What happened with the lead {lead}?',
    'Find the lead {lead}',
    'When did we last call the lead {lead}?',
    'Is the lead {lead} a customer?',
    '{lead} লিডের কী অবস্থা?',
    'What does the lead {lead} want?',
    'What did the lead {lead} say?',
    'Any news from the lead {lead}?',
    '{lead} লিডের খবর কী?',
    '{lead} লিডকে শেষ কবে কল করা হয়েছে?',
    'Who takes care of the lead {lead}?',
  ],
  takes: {
    lead: needed(someName('name, business or phone number of a lead', ['leads']), 'Which lead?'),
    talked: someForm('only where they ask when anybody last talked to them, or who', LAST_TALKED),
    reach: someForm('only where they ask for their phone number or email', REACH),
    noted: someForm('only where they ask for the notes on them: that word', NOTES),
    price: someForm(
      'only where they ask whether they paid, or for how much they bought, in their words',
      PAYS,
    ),
    given: someForm('only where they ask who gave it to its seller, in their words', GIVEN_BY),
    came: someForm('only where they ask when or from where it came: “came in”', /^came in$/),
    lost: someForm('only where they ask why it was lost or closed: the whole question', ASKS_WHY_LOST),
    address: someForm('only where they ask for their address, or where they meet, in their words', PLACE),
    about: oneOf('only where they ask when they meet', {
      meeting: ['meet', 'dekha', 'মিটিং', 'দেখা'],
    }),
  },
  // Three families of sentence are tried in turn: when a meeting is, why a lead was lost, and who
  // calls them or when. “When is my meeting with Noor Fashion?” gives the lead “Noor Fashion” and
  // about “meeting”. Undefined means that nothing was recognised here.
  hears: text => {
    const lead = MEETING_WITH.map(form => form.exec(text)?.groups?.lead).find(Boolean)
    // “Committee r meeting kobe” has the shape of a meeting with a lead, but the body meets inside
    // the company. Returning at once also keeps the later forms from trying the same sentence.
    if (lead && OWN_BODIES.test(lead)) return undefined
    // The matched piece itself is handed on as the address, not a mere yes, because run tests it
    // against WHERE_THEY_MEET once more.
    const [where] = WHERE_THEY_MEET.exec(text) ?? []
    if (lead) return { lead: withoutAddressing(lead), about: 'meeting', ...(where && { address: where }) }
    // The whole question is stored in lost, as the slot describes. The name is passed through
    // MANY_LOST first, so “why did we lose customers” names no lead.
    const lost = WHY_LOST.map(form => form.exec(text)?.groups?.lead).find(Boolean)
    if (lost && !MANY_LOST.test(lost)) return { lead: withoutAddressing(lost), lost: text }
    // Asking who called sets talked, which leads to lastTalk. Asking when, as in “কবে ফোন দেব”,
    // leaves it out, and the general answer then covers both the last call and the next due day.
    // The value “last talked” is a wording that LAST_TALKED matches itself.
    const called = CALLED_THEM.exec(text)?.groups
    return called?.lead
      ? { lead: withoutAddressing(called.lead), ...(called.who && { talked: 'last talked' }) }
      : undefined
  },
  hearsFirst: true,
  // The order decides where a sentence fits more than one reading. What is reported or ordered
  // comes first: a call, a reopening, a planned call, a new seller, a meeting held. After that
  // come the question who is next, closing the lead, and last the plain questions of ASKED_NEXT.
  // Moving a question further up could swallow a report.
  next(text, { lead }, whole = text) {
    const call = callWithThem(whole)
    if (call) return { skill: 'lead_call_log', values: { lead, ...call } }
    const again = reopensIt(whole)
    if (again) return { skill: 'lead_reopen', values: { lead, ...again } }
    const planned = callPlanned(whole)
    if (planned) return { skill: 'lead_call_later', values: { lead, ...planned } }
    const who = givenOnTo(whole)
    if (who) return { skill: 'lead_assign', values: { lead, who } }
    const met = metThem(whole)
    if (met) return { skill: 'lead_met', values: { lead, ...met } }
    // Leads away from this lead to the list of those due, so the values are empty and the lead
    // isn't carried on.
    if (WHO_IS_NEXT.test(text)) return { skill: 'leads_due', values: {} }
    // Closing is passed on as a logged call. “Close it, price too high” gives the outcome “not
    // interested” with the reason “price too high”; a bare “close it” has no reason and passes on
    // just the wish to close.
    const closes = CLOSE_IT.exec(whole)?.groups
    if (closes)
      return {
        skill: 'lead_call_log',
        values: {
          lead,
          ...(closes.reason ? { outcome: 'not interested', reason: closes.reason } : { close: 'close it' }),
        },
      }
    // The first matching form wins, so the order of that table matters. Its values are laid over
    // the same lead, and without a match the result is undefined.
    const asked = ASKED_NEXT.find(([form]) => form.test(text))
    return asked && { skill: 'lead_standing', values: { lead, ...asked[1] } }
  },
  // The special answers need exactly one lead, and the first filled slot wins: talked, noted,
  // address, price, given, came. Phone and email can be listed for several leads at once. Where a
  // special answer can't be given because several leads match, the flow falls through to the
  // general list.
  async run(work, { lead: typed, talked, reach, noted, price, given, came, lost, address, about }) {
    // A name asked about for a meeting may be that of a colleague. Only if no single open lead
    // with a meeting answers to it is noMeetingWith tried, and if that has nothing to say either,
    // the search among leads goes on.
    const none = about && !(await leadToMeet(work, typed)) && (await noMeetingWith(work, typed))
    if (none) return none
    const called = await leadsCalled(work, typed)
    // A question why somebody was lost prefers leads that are closed and have not paid. With two
    // leads of one name, one open and one closed, the closed one is meant. If none is closed, all
    // that were found stay in, so the answer can show how they really stand.
    const closed = lost ? called.filter(one => one.closed && !one.paidOn) : []
    const found = closed.length ? closed : called
    // The first lead with no others is the test for “exactly one” used below; with an empty result
    // the first is undefined.
    const [only, ...others] = found
    if (talked && only && !others.length) return lastTalk(work, only)
    if (noted && only && !others.length) return notesOn(work, only)
    // There is no field for an address, so the answer says so and shows the notes, where somebody
    // may have written it down. The planned meeting is put in front only when the words ask where
    // they meet and a meeting is on the lead.
    if (address && only && !others.length) {
      const notes = await notesOn(work, only)
      const meeting = WHERE_THEY_MEET.test(address) && only.demoAt && meetingOf(work, only)
      const none = 'No address of a lead is kept, unless somebody noted it.'
      const met = meeting ? `${withFirm(work, only)}: ${meeting}. ` : ''
      return { ...notes, text: `${met}${none}\n${notes.text}` }
    }
    if (price && only && !others.length) return pricePaid(work, only)
    if (given && only && !others.length) return givenBy(work, only)
    if (came && only && !others.length)
      return {
        text: `${withFirm(work, only)} came in on ${shortDay(only.cameIn.slice(0, 10), true)}${only.cameFrom && `, from: ${only.cameFrom}`}.`,
        isWritten: true,
      }
    // Comes before the test for an empty result, so it checks the length itself. With about
    // filled, the meeting is added to every line, for those who ask for the number and the time
    // together.
    if (reach && found.length) return waysToReach(work, found, about !== undefined)
    if (!found.length)
      return {
        text: `I can't find “${typed}” among the leads that you see: look in ${work.link('All leads', 'leads.list')}.`,
      }
    const { me } = await openLeads(work)
    // History is fetched for a single lead only. For several, outreach stays undefined, so the
    // answer of one lead can't appear beside another. The cast holds because the empty result has
    // returned above.
    const history = others.length
      ? []
      : ((await whereOpen(work.ask('legacy:apiHistory', (only as Lead).id))) ?? [])
    const outreach = toldOutreach(history)
    return {
      text: pointsOf(
        found,
        lead => {
          const { biz, phone, owner, heat, closed, doBy, callsMade, lastCall, demoAt, notes } = lead
          const from = lead.cameFrom && ` (${lead.cameFrom})`
          const meeting = demoAt && meetingOf(work, lead)
          // Left out for a closed lead, and also where the next step is the meeting itself, which
          // would otherwise be told twice.
          const next =
            !closed && doBy && doBy !== demoAt && `next due on ${shortDay(doBy.slice(0, 10), true)}`
          const last =
            lastCall && `the last on ${shortDay(lastCall.when.slice(0, 10))}: ${lastCall.outcome.slice(2)}`
          const calls = callsMade
            ? [plural(callsMade, 'call'), last].filter(Boolean).join(', ')
            : 'never called'
          // Values that don't apply are false or empty here and are filtered out when the line is
          // joined. stands may return an empty text as well, for a lead whose meeting was
          // cancelled.
          const facts = [
            stands(lead),
            !closed && heat.toLowerCase(),
            owner ? `with ${nameOf(me, owner)}` : 'nobody has taken it',
            `came in on ${shortDay(lead.cameIn.slice(0, 10))}${from}`,
          ]
          const told =
            outreach &&
            `${outreach.what} answered on ${shortDay(outreach.at.slice(0, 10))}${outreach.text && `: ${quote(outreach.text)}`}`
          const onCall = lastCall?.note ? ` Noted on the last call: ${quote(lastCall.note)}` : ''
          const said = `${onCall}${notes ? ` ${quote(notes)}` : ''}`
          // True only for a meeting that is today or later and has no outcome yet. It decides
          // whether the answer must add that no further meeting is booked.
          const isNext = meeting && isToCome(work, lead)
          // Who asks when they meet gets the meeting first and the facts behind it; otherwise the
          // facts lead. For a meeting that is over, “and none is booked after that” follows it, so
          // that the old date isn't taken for a coming one.
          const asked =
            about && meeting
              ? [meeting, !isNext && 'and none is booked after that', next, ...facts]
              : [...facts, meeting]
          // The next due day is already among the first words where a meeting was asked for and
          // exists, so it is dropped here in that case. Notes come behind the full stop, apart
          // from the facts joined by commas.
          return `${linkTo(work, lead)}${biz && ` (${biz})`}: ${[...asked, calls, told, !(about && meeting) && next, phone].filter(Boolean).join(', ')}.${said}`
        },
        work.link('All leads', 'leads.list'),
      ).join('\n'),
      found: plural(found.length, 'lead'),
      ...(only &&
        !others.length && {
          stands: { of: only.name, is: { won: Boolean(only.paidOn) }, ...(only.closed && { why: '' }) },
        }),
      isWritten: true,
    }
  },
})

/** "Did they answer?", "phone dhorse?", "ফোন ধরেছে?" */
const HAVE_THEY_ANSWERED = writtenSo(
  '^(?:(?:and|so|but|ar|আর) )?(?:(?:did|has|have) (?:he|she|they|anybody|anyone) (?:answer(?:ed)?|pick(?:ed)? (?:it )?up)(?: (?:it|the (?:phone|call)))?|(?:(?:she|se|uni|tara|ora|সে|উনি|তারা|ওরা) )?(?:ki |কি )?(?:phone|call|ফোন|কল) (?:ki |কি )?(?:dhor|ধর)[\\p{L}\\p{M}]*)[^\\p{L}\\p{M}]*$',
)
/** What is asked right after it, with what it goes on with */
const ASKED_NEXT: [form: RegExp, values: Record<string, string>][] = [
  [MEETS_THEM, { about: 'meeting' }],
  [WHEN_MET, { about: 'meeting' }],
  [WHO_TALKED, { talked: 'last talked' }],
  [HAVE_THEY_ANSWERED, { talked: 'last talked' }],
  [ONLY_REACH, { reach: 'email' }],
  [ADDRESS_ALONE, { address: 'address' }],
  [WHERE_ALONE, { address: 'where is the meeting' }],
  [WHAT_THEY_SAID, { noted: 'notes' }],
  [NOTES_ON_IT, { noted: 'notes' }],
  [HOW_MUCH_THEY_PAID, { price: 'how much' }],
  [HAVE_THEY_BOUGHT, {}],
  [GIVEN_BY, { given: 'who gave' }],
  [WHO_IS_IT, {}],
  [CAME_WHEN, { came: 'came in' }],
]

/**
 * Stands above the skill because takes uses it at once. It has no g flag, so repeated use starts
 * from the beginning of the text each time. Its source is also built into EMAIL_IN, and run uses
 * it to find an email that was given in place of a phone number. The part behind the @ must have a
 * dot.
 */
const EMAIL = /(?<![\w.+-])[\w.+-]+@[\w-]+(?:\.[\w-]+)+/

/** "Give to Tasnim", "Fahim ke dao", "Fahim dekhbe": who looks after a new lead, which is nothing known of it */
const GIVEN_ON =
  /^(?:(?:please )?(?:give|assign|hand|pass)(?: (?:it|this|him|her|them))?(?: over)? to (?<to>[\p{L}\p{M}]+(?: [\p{L}\p{M}]+)?)|(?<ke>[\p{L}\p{M}]+(?: [\p{L}\p{M}]+)?) ?(?:(?:ke|কে) (?:(?:diye|দিয়ে) )?(?:d|দ)[\p{L}\p{M}]+|(?:dekhbe|korbe|দেখবে|করবে)(?:n|ন)?|(?:should|will|can|must) (?:call|take|handle|ring|have|get)(?: (?:him|her|it|them))?(?: (?:today|tomorrow|now))?))[\s.!।]*$/iu
/**
 * Without words of handing over, a name in the sentence isn't taken as the seller. “For Tasnim”,
 * “give it to Tasnim” and “Fahim ke dao” pass; the lookahead wants a word behind “to” or “for”.
 */
const HANDED_ON =
  /(?<![\p{L}\p{M}])(?:(?:give|assign|hand|pass)(?!\p{L}).* to|for)(?= \p{L})|(?:ke|কে) (?:(?:diye|দিয়ে) )?(?:d|দ)/iu

/**
 * Takes a lead from a whole sentence by newLeadIn, or piece by piece as questions are answered.
 * The aside functions read a phone number or a wish that is told while something else is being
 * asked, so it isn't lost.
 */
const addLead = skill({
  name: 'lead_add',
  title: 'Add a lead',
  module: 'leads',
  by: 'leads.add',
  asked: [
    'Add a new lead: {name}, phone {phone}',
    'Add {name} as a lead',
    'Create a lead for {name}',
    'Save {name} as a new lead',
    '{name} এর নামে নতুন লিড যোগ করো',
  ],
  hears: newLeadIn,
  takes: {
    name: needed(someText('their name, or that of their business'), 'What is their name?'),
    phone: { ...someText('their phone number'), aside: text => NUMBER_TOLD.exec(text)?.[1] },
    email: someForm('their email, which is enough without a phone number', EMAIL),
    business: someText('the business they work for, where that isn’t their name'),
    channel: someText('where they were found, as the company calls it'),
    note: {
      ...someText('what else is known of them, such as what they want'),
      // The whole sentence is kept, “she wants 50 school bags” and not just the bags, while the
      // phone's aside returns the digits alone.
      aside: text => WANT_TOLD.exec(text)?.[0],
    },
    who: { ...somebody('who looks after them; without it, they themselves'), form: HANDED_ON },
    corrects: someCorrection,
  },
  // The order of steps counts: a way to reach them, then duplicates, the seller, the channel and
  // the business, each taking its piece out of the loose text. What nobody claims stays as the
  // note. An email typed where the phone was asked for is picked up by the default of email.
  async run(
    work,
    {
      name: called,
      phone: said = '',
      email = EMAIL.exec(said)?.[0],
      business: firm,
      channel: typed,
      note: told = '',
      who,
      corrects,
    },
  ) {
    const name = nameTold(called)
    // A text that PHONE refuses becomes an empty phone instead of an error, so an email can still
    // carry the lead.
    const phone = PHONE.safeParse(said).data ?? ''
    if (!phone && !email) {
      // "I don't have his number"
      if (said)
        return { text: `I added nothing: a lead needs ${REACHED_BY}. Tell me again once you have one.` }
      throw new Unclear('phone', { question: `A lead needs ${REACHED_BY}. What is it?`, options: [] })
    }
    // Filled when the sentence corrects the lead that was just added. The steps below must then
    // spare that lead in the search for duplicates and end in leadCorrected instead of a new one.
    const added = corrects === JUST_MADE ? await justAdded(work) : undefined
    // Phone and email are looked up one after the other, and an empty one is skipped. A hit stops
    // the adding, unless it is the lead being corrected, which naturally has its own number.
    for (const reached of [phone, email]) {
      const [known] = reached ? await work.ask('leads.find.list', reached) : []
      if (known && known.id !== added?.id)
        return {
          text: `${reached} belongs to ${linkTo(work, known)}, who is in Leads already.`,
          isWritten: true,
        }
    }
    const channels = await work.ask('leads.channels')
    const { me } = await openLeads(work)
    // Loose pieces are told apart by commas: “referral, for Tasnim” becomes two of them. An empty
    // text would split into one empty piece, which the filter removes.
    const beside = told.split(/\s*,\s*/).filter(Boolean)
    // "…, referral, for Tasnim": but "for school uniforms" is what they want
    const whom = who ? undefined : beside.find(part => sellersIn(work, me, part).length === 1)
    // A seller named outright comes first, then a piece such as “for Tasnim” that fits exactly one
    // person of the team, and else whoever is speaking.
    const seller = who ?? (whom ? sellersIn(work, me, whom)[0] : undefined) ?? work.me
    const isForOther = seller.id !== work.me.id
    // Asked only where the lead goes to somebody else; one's own needs no right to hand out. A
    // refusal doesn't drop what was told: the question offers the speaker as the seller instead.
    const refused = isForOther && (await mayNotGive(work, me, seller))
    if (refused)
      throw new Unclear('who', {
        question: `${refused} ${name} isn’t added yet and waits: shall I add it for you?`,
        options: [{ label: work.me.name }],
      })
    // The piece that named the seller has done its work and would otherwise end up in the note.
    const parts = beside.filter(part => part !== whom)
    // Finds the channel that a piece of text means. “Through a friend” loses its opening by
    // FOUND_BY, the remaining “friend” becomes “referral” by BY_SOMEBODY, and that is compared
    // with the channels. The order of the two replacements matters, as BY_SOMEBODY matches only
    // the whole rest.
    const foundBy = (said: string) => {
      // "আনা" sounds like the “in” of “Walk-in”
      const [only, ...others] = work.called(
        channels,
        one => one.replace(/-in\b/i, ''),
        said.replace(FOUND_BY, '').replace(BY_SOMEBODY, 'referral'),
      )
      // A text that fits several channels gives none, so it leads to a question and not to a
      // guess.
      return others.length ? undefined : only
    }
    // "…, from facebook, wants 300 uniforms"
    const where = typed === undefined ? parts.find(foundBy) : undefined
    // An exact name of a channel, compared after normText, wins over the looser search. Without a
    // typed channel the piece found among the loose ones is used.
    const channel =
      channels.find(one => normText(one) === normText(typed ?? '')) ?? foundBy(typed ?? where ?? '')
    // What told the channel is taken out, so neither the business nor the note repeats it.
    const rest = parts.filter(part => part !== where)
    // "Shamim Reza, 01711223344, Reza Fashion, wants 200 polos"
    const [firmBeside] = firm === undefined && where !== parts[0] ? rest.filter(isFirm) : []
    const business = nameTold(firm ?? firmBeside ?? '')
    const note = rest.filter(part => part !== firmBeside).join(', ')
    // A correction leaves before the channel is demanded, as the lead exists and was given one
    // when it was added.
    if (added) return leadCorrected(work, added, { name, phone, email, business, note })
    // Looks for a wish to call again within the note. It isn't carried out here; the text of the
    // answer says so and gives the sentence to use once the lead exists.
    const { again } = withoutCallAgain(note)
    if (!channel)
      throw new Unclear('channel', {
        question: 'How did you find them?',
        options: channels.map(label => ({ label })),
      })
    // The owner is passed on only when it is somebody else, and the same condition gives the act
    // the weight “access”. Rows of the details whose value is empty are left out.
    return {
      ...(again && {
        text: `This plans no call yet. Once ${name} is added, say “call ${name} ${[again.day, again.time].filter(Boolean).join(' ')}” for that.`,
      }),
      acts: [
        act(
          'leads.add',
          [{ name, phone, email, business, channel, note, ...(isForOther && { owner: seller.id }) }],
          {
            title: `Add the lead ${name}`,
            details: [
              { k: 'Name', v: name },
              ...(business ? [{ k: 'Business', v: business }] : []),
              ...(phone ? [{ k: 'Phone', v: phone }] : []),
              ...(email ? [{ k: 'Email', v: email }] : []),
              { k: 'Found by', v: channel },
              ...(note ? [{ k: 'Note', v: note }] : []),
              { k: 'For', v: seller.name },
            ],
            show: { page: 'leads.list', params: {} },
            // who gets it is told, and sees it from then on
            ...(isForOther && { weight: 'access' as const }),
          },
        ),
      ],
    }
  },
})

/** "His number is 01711223355", "she wants 50 school bags": said while it is still asked how they were found */
const NUMBER_TOLD =
  /^(?:(?:her|his|their|the|tar|unar|তার) )?(?:(?:phone|mobile|number|no|ফোন|মোবাইল|নম্বর|নাম্বার)\.?:? ?)+(?:is |holo |হলো )?(\+?[\d০-৯][\d০-৯ -]{8,16}[\d০-৯])[\s.!।]*$/iu
/**
 * Anchored at the start, so it takes a sentence about them and no mention in passing. The s flag
 * lets the wish run over several lines.
 */
const WANT_TOLD =
  /^(?:s?he|they) (?:wants?|needs?|asked for|asks for|would like|is looking for|are looking for) .+$/is

/** "Came from …", "found through a …", "… theke" */
const FOUND_BY =
  /^(?:(?:came|come|found|got|met|heard of us|we met)(?: (?:in|us|them|him|her))? )?(?:from|by|through|via|on|at) (?:an? |the |our )?| ?(?:theke|থেকে)(?: [\p{L}\p{M}]+)?$/giu

/**
 * Must match the whole text, once FOUND_BY has cut the words in front. “An old customer” is meant
 * as the one who sent them, hence it stands for a referral.
 */
const BY_SOMEBODY =
  /^(?:(?:my|his|her|their|old|another|a) )*(?:friends?|relatives?|cousins?|neighbou?rs?|customers?|bondhu|বন্ধু)$/iu

/**
 * Returns all that fit, not one, because the caller accepts a name only if it is the single match.
 * Text without “for” and one or two words gives an empty list.
 */
const sellersIn = (work: Work, { team }: LeadsBoot['me'], part: string) => {
  const [, name] = /^for ([\p{L}\p{M}]+(?: [\p{L}\p{M}]+)?)[\s.!]*$/iu.exec(part) ?? []
  return name ? work.called(team, one => one.name, name) : []
}

/** Why somebody can't be given a lead; nothing where they can. */
async function mayNotGive(
  work: Work,
  { admin, assigner, team }: LeadsBoot['me'],
  { id, name }: { id: string; name: string },
) {
  // The right of the speaker is tested before the access of the receiver: who can't hand out leads
  // learns whom to ask, whoever the receiver is.
  if (!admin && !assigner)
    return `Leads are handed out by ${await whoRunsSales(work)}: ask them to give it on.`
  // The team is the list of those with access to Leads, so somebody outside it can't receive one.
  // People are compared by id, as names may repeat.
  return team.some(one => one.id === id)
    ? undefined
    : `${name} has no access to Leads: an owner gives it in Roles and access.`
}

/** "Reza Fashion", "Dhaka Traders Ltd": beside somebody's name, the business they work for */
const isFirm = (part: string) =>
  /^(?!from )(?:[\p{L}\p{M}&.'’-]+ ){1,4}(?:fashions?|stores?|traders?|trading|textiles?|school|college|hospital|clinic|ltd|limited|enterprises?|garments|boutique|academy|clubs?|associations?|society|institute|university|madrasah?|kindergarten|restaurants?|caf[eé]|lounge|resort|pharmacy|cent(?:er|re)|bank|corporation|logistics|solutions|services|builders|motors|electronics|bakery|sweets|salon|gym|knit(?:wear)?|wear|company|co|group|shop|bazar|mart|catering|hotel|tailors|apparels?|brothers|international|agency|foundation|industries|kindergarten|স্কুল|কলেজ|হাসপাতাল|স্টোর|ফ্যাশন|গার্মেন্টস|ট্রেডার্স|একাডেমি|ক্লাব|হোটেল|বুটিক|মার্ট)\.?$/iu.test(
    part,
  )

/** "Kabir Hossain, Dhanmondi Tutors, 01711223344": what stands between a name and its number, unless it is a place, a job or how they came */
const mayBeFirm = (part: string) =>
  /^\S+(?: \S+){1,4}$/u.test(part) && !/[\d:]/.test(part) && !NO_FIRM.test(part) && !ONLY_PLACES.test(part)
/**
 * Words of the first group rule a piece out wherever they stand, those of the second only at its
 * end. “Sales manager” is therefore a job, while “Master Tailors” may be a business.
 */
const NO_FIRM = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:from|via|through|by|of|for|in|on|who|is|was|very|wants?|needs?|asked|looking|interested|facebook|fb|whatsapp|website|referr\\p{L}*|walk-?in|event|cold|google|instagram|linkedin|youtube|lagbe|chay|chai|theke|niye|nibe|kinbe|lead|urgent|friend|লাগবে|চায়|চান|থেকে|নেবে|নিবে|কিনবে|ফেসবুক)(?![\\p{L}\\p{M}])',
  '|(?:manager|teacher|principal|owner|director|officer|buyer|merchandiser|head|master|proprietor|ceo|md|malik|agent|assistant|engineer|doctor|chairman)$',
)
/**
 * Every word must be one of these for the piece to be a place: “Mirpur Road” is, “Dhanmondi
 * Tutors” isn't, since its second word is no place.
 */
const ONLY_PLACES =
  /^(?:(?:old|new|north|south|east|west|road|sector|town|city|area|bazar|sadar|bangladesh|dhaka|chattogram|chittagong|sylhet|khulna|rajshahi|barishal|barisal|rangpur|mymensingh|cumilla|comilla|gazipur|narayanganj|savar|tongi|mirpur|uttara|gulshan|banani|dhanmondi|mohammadpur|motijheel|farmgate|badda|cox['’]?s)(?: |$))+$/iu

const REACHED_BY = 'a phone number or an email'

/** "Notun ekta lead add koro, Nordic Knit, phone 01711223344", "… Nordic Wear, contact Erik Lund, erik@nordicwear.example" */
function newLeadIn(asked: string) {
  // Brings different wordings into one shape before anything is read. A found customer becomes
  // “new lead, ”, and a closing “write it down” is cut off. “New lead from facebook: Nordic Knit,
  // wants caps” turns into “New lead: Nordic Knit, wants caps, from facebook”, so the name stands
  // first. A business in brackets becomes a piece that starts with “company”, which FIRM_TOLD
  // knows.
  const text = asked
    .replace(FOUND_NEW, 'new lead, ')
    .replace(WRITE_IT_DOWN, '')
    // "new lead from facebook: Nordic Knit, …"
    .replace(/^(.{0,20}\blead) ((?:from|via|through) [^,:\d]{2,30}):\s*(.+)$/is, '$1: $3, $2')
    .replace(WANTS_BEHIND_NAME, '$1, ')
    // "Rafiq Ahmed (Mirpur Sports Club) 01711223344"
    .replace(/ ?\(([^()\d]{3,50})\)/, ', company $1,')
  // The whole match and the number within it are both kept: the first, with its commas and a word
  // like “phone”, is what must be cut from the text, the second is the value.
  const [typed = '', phone = ''] = PHONE_IN.exec(text) ?? []
  const [mail = '', email = ''] = (text.includes('@') && EMAIL_IN.exec(text)) || []
  // without a number only who is named as a new one: they are asked for it
  const isNamed = typed || NEW_LEAD.test(text) || isName(JUST_NAMED.exec(text)?.[1])
  // Phone and email are replaced by a comma, which keeps the pieces on both sides apart. ADDS_LEAD
  // runs only if there is a reason to think that a lead is named; otherwise the empty list leaves
  // wish undefined and the function ends without a result.
  const [wish, ...named] =
    (isNamed &&
      ADDS_LEAD.exec([typed, mail].reduce((rest, one) => (one ? rest.replace(one, ', ') : rest), text))) ||
    []
  // ADDS_LEAD has one group for each of its sentence shapes, and the one that is filled holds the
  // text. It is split at commas, and at a full stop behind three letters or more, so that “Mr. ”
  // stays with its name. Pieces that are empty after trimming vanish.
  const parts = (named.find(Boolean) ?? '')
    .split(/,|(?<=\p{L}{3})\. (?=\p{L})/u)
    .flatMap(part => part.replace(ENDS, '') || [])
  // Somebody called a contact counts at any place, somebody with a title only behind the first
  // piece: an index of 0 is false, and the first one is the lead itself.
  const contact = parts.find((part, place) => CONTACT.test(part) || (place && HAS_TITLE.test(part)))
  const given = parts.find((part, place) => place && GIVEN_ON.test(part))
  // Two wordings fill two different groups, “give to …” and “… ke dao”; the default makes one
  // variable of them. Without such a piece the empty text matches nothing and the name stays
  // undefined.
  const { to, ke = to } = GIVEN_ON.exec(given ?? '')?.groups ?? {}
  // True where the second piece stood right before the phone number, as in “name, business,
  // number”. Only at that place is a piece without any typical word of a business considered as
  // one.
  const beforePhone = typed && parts[1] && text.slice(0, text.indexOf(typed)).trimEnd().endsWith(parts[1])
  // With a contact the first piece is already the business, so none is looked for. Otherwise one
  // introduced by “company” is preferred over one guessed from its place.
  const firm = contact
    ? undefined
    : (parts.find((part, place) => place && FIRM_TOLD.test(part)) ??
      (beforePhone && mayBeFirm(parts[1] ?? '') ? parts[1] : undefined))
  // What has a role is taken out, the first of the rest is the name, and the others become the
  // note.
  const [first = '', ...more] = parts.filter(part => ![contact, given, firm].includes(part))
  // “Erik from Nordic Wear” holds a person and a business in one piece.
  const [, person = '', from = ''] = /^(.{2,}?) (?:from|of|at) (.+)$/i.exec(first) ?? []
  // The split is accepted only if the second half looks like a business, by a typical last word or
  // by a capital and more than one word. “Karim from Mirpur” fails both and stays whole as the
  // name.
  const [called, business] =
    isFirm(from) || (/^\p{Lu}/u.test(from) && mayBeFirm(from))
      ? [person, from]
      : [first, firm?.replace(FIRM_TOLD, '')]
  const note = more.join(', ')
  // Without a sentence that adds a lead, or without a name in it, nothing is claimed, and no
  // half-filled values go out.
  if (!wish || !called) return undefined
  // With a contact the roles change: the contact is the name, and what was named as the lead
  // becomes the business. Empty values are left out, so that run can tell an unsaid value from a
  // given one.
  return {
    ...(contact
      ? { name: contact.replace(CONTACT, ''), business: called }
      : { name: called, ...(business && { business }) }),
    ...(phone && { phone: phone.trim() }),
    ...(email && { email }),
    ...(note && { note }),
    ...(ke && { who: ke }),
  }
}

/** "Rahman Traders wants 500 polo shirts": a name, and what to note of it */
const WANTS_BEHIND_NAME =
  /^(.{0,20}\blead[ :][^,\d]{2,40}?),? (?:who |and )?(?=(?:wants?|needs?|asked for|asks for|(?:is )?looking for|(?:is )?interested in) )/is

/** "New lead Karim Store", but no "new lead today" */
const isName = (text = '') =>
  isFirm(text) || /^\p{Lu}[\p{L}\p{M}.'’-]+(?: \p{Lu}[\p{L}\p{M}.'’-]*){1,4}$/u.test(text)

/** Who is spoken to there: what stands before it is their business. */
const CONTACT =
  /^(?:(?:and|the|their|তাদের) )*(?:ask for|(?:contact(?: person| name)?|jogajog|যোগাযোগ|ক[নণ](?:্)?ট(?:্যা|া)ক্ট(?: পারসন)?)(?:['’]?s(?= )| is| holo| hochh?e| হলো| হচ্ছে)?)[\s:]+(?=\S)/iu

/** "Naam Anna, company Nordic Wear" */
const FIRM_TOLD =
  /^(?:company|firm|business|কোম্পানি|প্রতিষ্ঠান)(?:(?: ?e?r|র|ের)? (?:name?|naam|নাম))?[\s:]+(?=\S)/iu

/** "Sonali School, Mr Jahangir": only behind the business, as else they are the lead themselves */
const HAS_TITLE = /^(?:m(?:r|rs|s|d|st)|জনাব|মি|মিসেস|মোঃ)\.? \p{L}[\p{L}\p{M}.]*(?: [\p{L}\p{M}.]+){0,2}$/iu

/**
 * Takes along the commas and blanks in front and words like “her email:”, so cutting the match
 * leaves no remains in the text. The address alone is the first group.
 */
const EMAIL_IN = new RegExp(
  `(?<![\\s,])[\\s,]*(?:(?:her|his|their) )?(?:e-?mail:?\\s*)?(${EMAIL.source})`,
  'i',
)

const ADDED = '(?:add|jog|entry|create|save|অ্যাড|যোগ|এন্ট্রি)'
/**
 * Its alternatives lie open at the top level, so whoever builds it into a pattern has to put a
 * group around it. Without that, the first bar would split the whole pattern.
 */
const WRITTEN_DOWN =
  '(?:l[ei]kh|rakh|tol|tul)(?:o|un|en)|(?:likh|tul|tuk)e (?:d(?:ao|en|in)|rakh(?:o|un|en))|(?:ল[েি]খ|রাখ|ত[োু]ল)(?:ো|ুন|েন)?|(?:লিখ|তুল|টুক)ে (?:দ(?:াও|েন|িন)|রাখ(?:ো|ুন|েন)?)'
/**
 * Joins both ways to order an entry, “jog koro” and “likhe rakho”. The lookahead behind the second
 * wants the verb to end there.
 */
const ADDED_IN_BANGLA = `(?:${ADDED} (?:kor(?:o|un|en)|kore d(?:ao|en|in)|কর(?:ো|ুন|েন)|করে দ(?:াও|েন|িন))|(?:${WRITTEN_DOWN})(?![\\p{L}\\p{M}]))`

/** "New lead aise, ke dekhbe" asks, and names nobody. */
const ASKED_OF_LEADS =
  '(?:\\S+ )?(?:ase|ache|achhe|asche|ashche|aise|aisse|elo|came|come|comes|list|koyta|koto|আছে|আসছে|আইছে|এসেছে|এলো|কয়টা|কত)(?![\\p{L}\\p{M}])'

const WE_HAVE = "(?:(?:(?:i|we)(?:'ve)? )?(?:have |got )+an? )?"

/** "Add a new lead Nordic Wear, contact Erik", "notun lead add koro: …", "new lead: Nordic Wear", "new lead Nordic Wear, Erik" */
const NEW_LEAD = new RegExp(
  `^(?:please )?(?:(?:add|create|save) (?:an? )?(?:new )?lead|${WE_HAVE}(?:new|notun|নতুন) (?:lead|লিড)(?= ?:|,? (?!${ASKED_OF_LEADS})[^?,]{2,60},[^?]+$)|(?:(?:notun|নতুন|ekta|একটা) )*(?:lead|লিড) (?:${ADDED} \\S+|(?:${WRITTEN_DOWN})(?![\\p{L}\\p{M}])))(?! (?:from|to|for|in|on|with|about)\\b)[\\s,:]`,
  'iu',
)

/**
 * Its group is only a candidate, which isName has to confirm. “New lead Karim Store” passes for
 * its last word, while “new lead today” is neither a business nor a row of capitalised words.
 */
const JUST_NAMED = new RegExp(
  `^(?:please )?${WE_HAVE}(?:new|notun|নতুন) (?:lead|লিড) (?!${ASKED_OF_LEADS}|(?:from|to|for|in|on|with|about) )([^,?]{3,60}?)[\\s.!।]*$`,
  'iu',
)

/** "Notun ekta customer paisi, Nordic Traders, phone 01711223344, likhe rakho" */
const FOUND_NEW = writtenSo(
  "^(?:(?:i|we|ami|amra|আমি|আমরা)(?:[’']ve)? )?(?:(?:have|just|got|found) )*(?:(?:an?|ekta|ekjon|একটা|একজন) )?(?:new|notun|নতুন) (?:(?:ekta|ekjon|একটা|একজন) )?",
  '(?:customer|client|buyer|কাস্টমার|ক্লায়েন্ট|বায়ার|ক্রেতা)(?: (?:pai(?:s|chh?)i|pailam|pe(?:ye)?(?:chh?i|lam)|পাইছি|পেয়েছি|পেলাম|পাইলাম))?[\\s,:]+(?=.*(?:[\\d০-৯][ -]?){9})',
)
/**
 * Matches just at the end and behind a comma, semicolon or full stop, so words like these inside
 * the note stay.
 */
const WRITE_IT_DOWN = writtenSo(
  '[,;.] (?:(?:please|pls|eta|এটা) )*(?:(?:likhe|save|note|লিখে|সেভ|নোট) (?:rakh|kor|d|n|রাখ|কর|দ|ন)[\\p{L}\\p{M}]*|(?:note|write|save) (?:it|that|him|her|them)(?: down)?)[\\s.!।]*$',
)

/**
 * The g flag is what trims both ends in one replace. With test or exec it would make the pattern
 * remember its position, so it should stay with replace.
 */
const ENDS = /^[\s:.-]+|[\s:.-]+$/g

/** A mobile number ends with its eleventh digit: of “01711223344 500 shirts”, 500 isn't in it. */
const PHONE_IN =
  /(?<![\s,])[\s,]*(?:(?:her|his|their) )?(?:(?:phone|mobile|number|no|ফোন|মোবাইল|নম্বর)\.?:?\s*)*((?:\+?(?:88|৮৮)[ -]?)?[0০][1১](?:[ -]?[\d০-৯]){9}(?![\d০-৯])|\+?[\d০-৯][\d০-৯ -]{8,16}[\d০-৯])/iu

/** The last is “Nordic Wear name e ekta lead add koro”. */
const ADDS_LEAD = new RegExp(
  [
    `^(?:please )?${WE_HAVE}(?:(?:add|save|create) (.{2,80}?) as (?:an? )?(?:new )?lead`,
    `(?:(?:(?:add|create|save|new|notun|নতুন|ekta|একটা|an?|the) )+(?:[a-z]+ )?(?:lead|লিড)(?: ${ADDED_IN_BANGLA})?|(?:lead|লিড) ${ADDED_IN_BANGLA})(?: (?:called|named|for))?[\\s,:]+(.{2,200})`,
    `(.{2,80}?)(?: ?(?:er|এর|ের))? (?:name?|naam) ?e (?:(?:notun|ekta) )*lead ${ADDED_IN_BANGLA}`,
    `(.{2,80}?)(?: ?(?:এর|ের))? নামে (?:(?:নতুন|একটা) )*(?:লিড|lead) ${ADDED_IN_BANGLA})[\\s.,।]*$`,
  ].join('|'),
  'iu',
)

/**
 * The order is the rule: a customer who cancelled is a former one whatever the stage says, and a
 * paying one comes before the test for closed. For the rest the number in front of the stage is
 * cut, so “4 · Meeting booked” reads “Meeting booked”. An empty text is a valid result, and the
 * caller filters it out.
 */
function stands(lead: Lead) {
  const { plan, paidOn } = lead
  if (lead.cancelledOn) return 'a former customer'
  if (stageNumber(lead) === 7)
    return [
      'a customer',
      paidOn && `since ${shortDay(paidOn.slice(0, 10), true)}`,
      plan && `who bought ${plan}`,
    ]
      .filter(Boolean)
      .join(' ')
  if (lead.closed) return `closed: ${lead.lost}`
  // it stays at “Meeting booked” until they are met
  return stageNumber(lead) === 4 && lead.demoStatus === 'Cancelled' ? '' : lead.stage.replace(/^\d · /, '')
}

/**
 * Proposes a new owner for one lead. The sentence may name the lead, or next supplies it from what
 * was just spoken of.
 */
const giveLead = skill({
  name: 'lead_assign',
  title: 'Give a lead to a seller',
  module: 'leads',
  by: 'legacy:apiAssign',
  asked: [
    'Give the lead {lead} to {who}',
    'Assign the lead {lead} to {who}',
    'Give the {lead} lead to {who}',
    'Let {who} take care of the lead {lead}',
    '{lead} লিডটা {who} কে দাও',
    '{lead} এর লিড {who} কে দিয়ে দাও',
    '{lead} lead টা {who} কে দাও',
  ],
  hears(text) {
    const [, lead, who] = GIVEN_IN_BANGLA.exec(text) ?? []
    return lead && who ? { lead, who } : undefined
  },
  takes: {
    lead: needed(someName('name, business or phone number of a lead', ['leads']), 'Which lead?'),
    who: needed(somebody('who takes it'), 'Who takes it?'),
    from: fromWhom,
  },
  // Lets the same lead be handed on again with a short “give it to …”, without naming it twice.
  next(text, { lead }) {
    const who = givenOnTo(text)
    return who ? { skill: 'lead_assign', values: { lead, who } } : undefined
  },
  async run(work, { lead: typed, who }) {
    const { me } = await openLeads(work)
    // The refusal depends on the two people alone, so it is settled before the lead is searched
    // for.
    const refused = await mayNotGive(work, me, who)
    if (refused) return { text: refused }
    const lead = await oneLead(work, typed)
    // Without this test the proposal would change nothing and yet announce the lead to its seller
    // once more.
    if (lead.owner === who.id)
      return { text: `${linkTo(work, lead)} is with ${who.name} already.`, isWritten: true }
    const before = nameOf(me, lead.owner)
    // The change is a map from the lead's id to the id of its owner. “seen” holds the owner on
    // which the proposal rests. The undo writes that former owner back and in turn expects the new
    // one, so each direction names the state it starts from.
    return {
      acts: [
        act('legacy:apiAssign', [{ [lead.id]: who.id }, ''], {
          title: `Give ${lead.name} to ${who.name}`,
          details: [
            { k: 'Lead', v: [lead.name, lead.biz].filter(Boolean).join(', ') },
            { k: 'Who', v: `${before} → ${who.name}` },
          ],
          show: { page: 'leads.lead', params: { id: lead.id } },
          seen: seenIn('leads.lead.get', [lead.id], { owner: lead.owner }),
          undo: {
            ...undoBy('legacy:apiAssign', [{ [lead.id]: lead.owner }, '']),
            seen: seenIn('leads.lead.get', [lead.id], { owner: who.id }),
          },
          // who gets it is told, and sees it from then on
          weight: 'access',
        }),
      ],
      isWritten: true,
    }
  },
})

/** "Uttara Mart er lead ta Fahim ke diye dao": the business may have any name. */
const GIVEN_IN_BANGLA =
  /^([\w&.' -]{2,60}?) ?e?r lead ?(?:ta|ti)? (?!gul[aoi] )([a-z. ]{2,40}?) ?ke (?:diye )?d(?:ao|en|in|ei)[\s.!]*$/i

/**
 * Tells three cases apart: a member of the team by name, an id that isn't in the team as “Somebody
 * else”, and an empty id as “Nobody”.
 */
export const nameOf = ({ team }: LeadsBoot['me'], id: string) =>
  team.find(one => one.id === id)?.name ?? (id ? 'Somebody else' : 'Nobody')

/**
 * Several sentence shapes give the lead and the note apart, others can't say where the name ends.
 * Those pass the same text as both, and noteBehindName in run does the parting.
 */
export const noteOnLead = skill({
  name: 'lead_note',
  title: 'Write a note on a lead',
  module: 'leads',
  by: 'legacy:apiAddNote',
  asked: [
    'Add a note to the lead {lead}: {note}',
    'Note on {lead}: {note}',
    'Write down for the lead {lead}: {note}',
    '{lead} লিডে নোট লেখো: {note}',
  ],
  // Tries the shapes in which the two are clearly divided, by a colon, by “that” or by the Bangla
  // word order. A wish to buy that ends in “put it in” is taken as well, with one text as both
  // lead and note.
  hears(text) {
    const said = [NOTED, NOTED_THAT, NOTED_IN_BANGLA, WRITTEN_IN_BANGLA, TALK_NOTED].map(form =>
      form.exec(text),
    )
    // All five forms have the lead as first group and the note as second, which is what lets one
    // line read whichever matched. A new form must keep to that.
    const [, lead, note] = said.find(Boolean) ?? []
    // "Azad Textile wants 50 more polos, put it in"
    const [, wanted] = (BUYS.test(text) && NOTED_LAST.exec(text)) || []
    if (wanted && !NOTE_ON_WORK.test(text) && !OWN_WISH.test(text)) return { lead: wanted, note: wanted }
    // Notes to oneself, for a day, or on work are no notes on a lead: in “Note for tomorrow: order
    // needles” the supposed lead is entirely a day.
    return lead && note && !isForOneself(lead) && !NOTE_ON_WORK.test(text) ? { lead, note } : undefined
  },
  // Holds looser shapes than hears, tried from the more certain to the less. Results with one text
  // in both fields leave it to run to find the name.
  readsAll(text) {
    const [, both] = NOTED_TOGETHER.exec(text) ?? []
    // A sentence with “that” in it can be divided by NOTED_THAT, so it isn't claimed here as one
    // piece.
    if (both) return NOTED_THAT.test(text) ? undefined : { lead: both, note: both }
    const [, lead, note] = NOTED_AT_NAME.exec(text) ?? NOTED_IN_THEIRS.exec(text) ?? []
    if (lead && note) return { lead, note }
    // The default of the destructuring tries NOTED_FIRST only if NOTED_LAST found nothing. “Please
    // note: City Hospital wants uniforms” thus gives “City Hospital wants uniforms” as both lead
    // and note.
    const [, told = NOTED_FIRST.exec(text)?.[1]] = NOTED_LAST.exec(text) ?? []
    return told ? { lead: told, note: told } : undefined
  },
  takes: {
    lead: needed(someName('name, business or phone number of a lead', ['leads']), 'Which lead?'),
    note: needed(someText('the note'), 'What does it say?'),
  },
  async run(work, { lead: typed, note: said }) {
    // Has to come before the act: until then the lead may still be a whole sentence, and the note
    // may begin with the name.
    const [lead, note] = await noteBehindName(work, typed, said)
    return { acts: [noting(lead, note)], isWritten: true }
  },
})

/**
 * Also used when a meeting is booked with a place, which is written down as a note. The undo is
 * made from the same lead and the same text as the note itself.
 */
const noting = (lead: Lead, note: string) =>
  act('legacy:apiAddNote', [lead.id, note], {
    title: `Write a note on ${lead.name}`,
    details: [
      { k: 'Lead', v: lead.name },
      { k: 'Note', v: note },
    ],
    show: { page: 'leads.lead', params: { id: lead.id } },
    undo: undoOfNote(lead.id, note),
  })

/** "Note for tomorrow: order needles", "note to self: …" */
const isForOneself = (whom: string) =>
  /^(?:me|my ?self|self)$/i.test(whom) ||
  daysIn(whom, clockOn(ANY_DAY)).some(({ at, end }) => at === 0 && end === whom.length)
/** Only where days stand is asked, not which they are. */
const ANY_DAY = '2026-01-01'

/**
 * The colon ends the name, which therefore can't contain one: “Note on Noor Fashion: wants a
 * sample” gives “Noor Fashion” and “wants a sample”. Behind it the note may run over several
 * lines.
 */
const NOTED =
  /^(?:please )?(?:add|write|put|save)? ?(?:an? )?note (?:to|on|for) (?:the )?(?:lead )?([^:]{2,60}): ?(.+)$/is

/** "Note on Noor Fashion that she wants a sample" */
const NOTED_THAT =
  /^(?:please )?(?:add|write|put|save|make|leave)? ?(?:an? )?note (?:to|on|for|about) (?:the )?(?:lead )?([^:]{2,60}?) (?:that|saying)(?: that)? (.+)$/is

/** "Add note to Golam Mostafa he wants a discount", "note rakho Golam Mostafa sample chay": where the name ends, only the leads tell. */
const NOTED_TOGETHER = writtenSo(
  '^(?:(?:please )?(?:(?:add|write|put|save|make|leave) )?(?:an? )?note (?:to|on|for|about) (?:the )?(?:lead )?',
  `|(?:note|নোট)(?: (?:kore|করে))? (?:${WRITTEN_DOWN}) )([^\\s:]+ [^\\s:]+ [^:]+)$`,
)

/** "Noor Fashion e note rakho sample dekhte chay", "ওটাতে নোট রাখো …": only once a lead is known to be meant */
const NOTED_AT_NAME = writtenSo(
  `^([^:,;।]{2,60}?)(?:(?: ?(?:er|r|এর|ের|র))? (?:lead|লিড)(?: ?(?:ta|টা))?)?(?: ?(?:[ei]?te|e|[ei]?r|তে|এর?|ের?|য়|র))?(?: (?:ekta|akta|একটা))? (?:note|নোট)(?: (?:kore|করে))? (?:${WRITTEN_DOWN}|d(?:ao|en|in)|দ(?:াও|েন|িন))(?: (?:je|যে))?[:,]? (.+)$`,
)

/** "Add to Harun's notes that he pays cash" */
const NOTED_IN_THEIRS =
  /^(?:please )?(?:add|write|put|note|save)(?: down)? (?:to|in|on) (?:the )?([^:,]{2,60}?)['’]s (?:lead|notes?|page)(?: that|:)? (?!\d+ )(.{3,})$/isu

/** "Golam Mostafa wants blue, not red, note that on his lead", "Nur Jahan lal chay, likhe rakho" */
const NOTED_LAST = writtenSo(
  '^(\\S+ \\S.*?)[\\s,;.।]+(?:(?:and|please|pls) )*(?:(?:note|write|put|add|save|keep) (?:it|that|this)(?: down| in(?= *[.!]*$))?(?: (?:on|in|to|for|with) (?:his|her|their|the|this) (?:lead|notes?|page|record))?',
  `|(?:(?:eta|eita|এটা) )?(?:note|নোট)(?: (?:kore|করে))? (?:${WRITTEN_DOWN}|d(?:ao|en|in)|kor(?:o|en|un)|দ(?:াও|েন|িন)|কর(?:ো|েন|ুন))|(?:(?:eta|eita|এটা) )?(?:${WRITTEN_DOWN}))[\\s.!।]*$`,
)

/** "I need 50 needles, put it in" */
const OWN_WISH = /^(?:i|we|ami|amra|amar|amader|আমি|আমরা|আমার|আমাদের)(?![\p{L}\p{M}])/iu

/** "Write down that Nur Jahan wants red", "please note: City Hospital wants uniforms" */
const NOTED_FIRST =
  /^(?:please |pls )?(?:note|write|save|put)(?: (?:it|this))?(?: down)?(?:[:,]| that)+ (\S+ \S.*)$/isu

/**
 * The common front of two patterns, with the name as its only group, so the note is the second
 * group in both. The name is matched lazily, which leaves the ending outside: “Karim Store er lead
 * e” gives “Karim Store”.
 */
const ON_LEAD_IN_BANGLA =
  '^([^:]{2,60}?)(?: ?(?:er|r|এর|ের|র))? (?:lead|লিড)(?: ?(?:ta|টা))?(?: ?(?:e|te|er|এ|ে|টাতে|তে|ের))?(?: (?:ekta|akta|একটা))?'

/** "Nasrin Akter er lead e note likho: …", "নাসরিন আক্তারের লিডে একটা নোট লেখো: …" */
const NOTED_IN_BANGLA = new RegExp(
  `${ON_LEAD_IN_BANGLA} (?:note|নোট) (?:likh|lekh|rakh|add|dao|den|লিখ|লেখ|রাখ|দাও|দেন|যোগ)[^:]{0,20}: ?(.+)$`.normalize(
    'NFKC',
  ),
  'isu',
)

/** "Anando Kids er sathe kotha hoise, ora sample chay, note kore rakho" */
const TALK_NOTED = new RegExp(
  '^(?:(?:ami|aj(?:ke)?|আমি|আজ(?:কে)?) )*([^,:;।]{2,60}?) ?(?:er|r|এর|ের|র) (?:sh?athe|sh?ange|সাথে|সঙ্গে) ((?:kotha|কথা) [^,;।]{2,20}[,;।] .+?)[,;।.]? (?:note?|likhe|নোট|লিখে)(?: (?:kore|করে))? (?:rakh|রাখ)[\\p{L}\\p{M}]*[\\s.!।]*$'.normalize(
    'NFKC',
  ),
  'isu',
)

/** "Golam Mostafa r lead e likhe rakhen dam komate bolse" */
const WRITTEN_IN_BANGLA = new RegExp(
  `${ON_LEAD_IN_BANGLA}(?: (?:note|নোট)(?: ?(?:e|এ|ে))?)? (?:${WRITTEN_DOWN})(?: (?:je|যে))?[:,]? (.+)$`.normalize(
    'NFKC',
  ),
  'isu',
)

/**
 * Excludes “in the morning” and the like, which tell a time and no place. After the first word up
 * to three more may follow, but none that starts something new: of “at our showroom on Monday” it
 * takes “at our showroom”.
 */
const AT_PLACE =
  /(?<!\p{L})(?:at|in) (?:our|my|her|his|their|the) (?!(?:morning|afternoon|evening|end|same|latest|lead|meeting)(?!\p{L}))\p{L}+(?: (?!(?:on|at|to|and|tomorrow|today|next|for|with)(?!\p{L}))\p{L}+){0,3}(?: in \p{L}+)?/iu

/** "Move the meeting with City Hospital to 12" */
const TIME_OR_HOUR = new RegExp(
  `${ANY_TIME_OF_DAY.source}|(?<=^move .{5,60} to )(?:1[0-2]|[1-9])(?=[\\s.!]*$)`,
  'iu',
)

/**
 * Books a meeting and moves one, as both set a new time on the lead. That is why the day may be
 * left out and the time may not.
 */
const bookMeeting = skill({
  name: 'lead_meeting',
  title: 'Book a meeting with a lead',
  module: 'leads',
  by: 'legacy:apiFunnel',
  asked: [
    'Book a demo with the lead {lead} on {day} at {time}',
    'Book a meeting with the lead {lead} on {day} at {time}',
    'The lead {lead} wants to meet us on {day} at {time}',
    'Meet the lead {lead} on {day} at {time}',
    'Move the meeting with the lead {lead} to {day} at {time}',
    '{lead} লিডের সাথে {day} {time} মিটিং রাখো',
  ],
  // Reads a sentence that tells of one meeting and sets the next. All three parts must be there;
  // otherwise nothing is claimed.
  hears(text) {
    const { lead, day, time } = MET_AND_MEETS_AGAIN.exec(text)?.groups ?? {}
    return lead && day && time ? { lead, day, time } : undefined
  },
  takes: {
    lead: needed(someName('name, business or phone number of a lead', ['leads']), 'Which lead?'),
    day: dayAhead('the day; without it, that of the meeting which is booked'),
    time: needed(someForm('the time of day', TIME_OR_HOUR), 'At what time?'),
    place: someForm('where it is to be, in their words, such as “at our showroom”', AT_PLACE),
  },
  async run(work, { lead: typed, day, time: said, place }) {
    const lead = await oneLead(work, typed)
    // “Move the meeting with City Hospital to 12” names no day, so the day of the coming meeting
    // stays. A meeting that is over or cancelled lends no day.
    const on = day ?? (isToCome(work, lead) ? lead.demoAt.slice(0, 10) : undefined)
    // Days are ISO text, so the comparison follows the calendar. A day in the past leads to the
    // same question as none at all; today is allowed.
    if (!on || on < work.today) throw new Unclear('day', { question: 'On which day?', options: [] })
    const booked = await meetingBooked(work, lead, on, timeOfDay('time', said, '13:00'))
    // a meeting has a time alone
    return place
      ? { ...booked, acts: [...booked.acts, noting(lead, `The meeting on ${shortDay(on)} is ${place}`)] }
      : booked
  },
})

/** "Met Noor Fashion today, she wants a discount, meet again on 10 dec at 3" */
const MET_AND_MEETS_AGAIN =
  /^(?:(?:i|we|just|have) )*met (?:with )?(?<lead>[^,;:?]{2,60}?)(?: (?:today|yesterday|just now|this morning))?[,;.] [^?]*?(?:meet(?:ing)?|see) (?:(?:him|her|them) )?again (?:on )?(?<day>[^,;?]{3,25}?) (?<time>at \d[^,;?]{0,8}|\d{1,2}(?:[:.]\d\d)? ?[ap]m)[\s.!]*$/iu

/**
 * Proposes the meeting for a day such as 2026-12-10 and a time as hours and minutes, which join to
 * “2026-12-10T15:00:00”. It checks neither of them, so callers have to settle the day and the time
 * first.
 */
export async function meetingBooked(work: Work, lead: Lead, day: string, time: string): Promise<Proposal> {
  const { w } = meetingWords((await openLeads(work)).sales)
  const at = `${day}T${time}:00`
  // “Instead of” appears for any meeting without an outcome, even a past one, while the undo
  // restores the old time only if that meeting was still to come. In other cases undoing cancels
  // the new meeting. “seen” holds the time and status that the proposal was made from.
  return {
    acts: [
      act('legacy:apiFunnel', [lead.id, 'demo', { at }], {
        title: `Book a ${w} with ${lead.name}`,
        details: [
          { k: 'Lead', v: lead.name },
          { k: 'When', v: dayAndTime(at) },
          ...(isOpenMeeting(lead) ? [{ k: 'Instead of', v: dayAndTime(lead.demoAt) }] : []),
        ],
        show: { page: 'leads.lead', params: { id: lead.id } },
        seen: seenIn('leads.lead.get', [lead.id], { demoAt: lead.demoAt, demoStatus: lead.demoStatus }),
        undo: {
          ...(isToCome(work, lead)
            ? undoBy(
                'legacy:apiFunnel',
                [lead.id, 'demo', { at: lead.demoAt }],
                `The ${w} is on ${momentText(lead.demoAt)} again`,
              )
            : undoBy('legacy:apiDemoStatus', [lead.id, 'Cancelled'], `The ${w} is cancelled`)),
          asLeft: leftIn('leads.lead.get', [lead.id], ['demoAt', 'demoStatus']),
        },
      }),
    ],
    isWritten: true,
  }
}

/**
 * The parts of momentText with a comma between them, for the rows of a proposal rather than for a
 * sentence.
 */
const dayAndTime = (at: string) => `${shortDay(at.slice(0, 10), true)}, ${timeText(at.slice(11, 16))}`

/** Whoever reads of a day would go there, also where nobody comes any more. */
function meetingOf(work: Work, lead: Lead) {
  // Expects a lead with a demoAt, which the callers test. A cancelled or missed meeting is named
  // as such before the date is looked at, so a future day of a cancelled one isn't told as a plan.
  // What is left at the end is a past meeting, either attended or without any word on how it went.
  const at = momentText(lead.demoAt)
  if (lead.demoStatus === 'Cancelled') return `the meeting on ${at} was cancelled`
  if (lead.demoStatus === 'No-show') return `didn’t come to the meeting on ${at}`
  if (isToCome(work, lead)) return `to be met on ${at}`
  return `a meeting on ${at}${isOpenMeeting(lead) ? ', and nobody noted how it went' : ''}`
}

/**
 * Counts by the day, not the hour: a meeting at 10:00 today is still to come in the evening, until
 * its outcome is noted. An empty demoAt is smaller than any day and gives false.
 */
const isToCome = ({ today }: Work, lead: Lead) => lead.demoAt.slice(0, 10) >= today && isOpenMeeting(lead)
/** Nobody told yet how it went. */
const isOpenMeeting = ({ demoAt, demoStatus }: Lead) =>
  demoAt !== '' && !['Attended', 'Cancelled', 'No-show'].includes(demoStatus)

/**
 * The lead with whom a meeting is booked, also one that was missed: one may be called as a colleague is, whose meetings nobody keeps
 * here.
 */
export async function leadToMeet(work: Work, name: string) {
  const called = (await whereOpen(work.ask('leads.find.list', name))) ?? []
  // The date isn't tested, so a past meeting without an outcome counts too. Closed leads are left
  // out even if a meeting still stands on them.
  const [only, ...others] = called.filter(lead => !lead.closed && isOpenMeeting(lead))
  // Several candidates give the same result as none, so callers can't take one of them by chance.
  return others.length ? undefined : only
}

/**
 * Calls are accepted here just to explain why they can't be cancelled; for meetings the work is
 * done by meetingCancelled.
 */
const callOff = skill({
  name: 'lead_meeting_cancel',
  title: 'Cancel a meeting or a call with a lead',
  module: 'leads',
  by: 'legacy:apiDemoStatus',
  asked: [
    'Cancel the meeting with the lead {lead}',
    'Cancel the demo with the lead {lead} on {day}',
    'Cancel the call with the lead {lead}',
    '{lead} লিডের সাথে মিটিং বাতিল করো',
    '{lead} লিডের কল বাতিল করো',
  ],
  takes: {
    lead: needed(someName('name, business or phone number of a lead', ['leads']), 'Which lead?'),
    day: someDay('the day of the meeting'),
    time: someForm('its time of day', ANY_TIME_OF_DAY),
    what: oneOf('what is cancelled', {
      meeting: ['meeting', 'demo', 'মিটিং', 'ডেমো'],
      call: ['call', 'phone call', 'কল', 'ফোন'],
    }),
  },
  async run(work, { lead: typed, day, what }) {
    const lead = await oneLead(work, typed)
    // Answered before any meeting is looked at, so a wish to cancel a call can't cancel a meeting
    // of the same lead.
    if (what === 'call')
      return {
        text: `A call isn't cancelled, as every open lead has a next step. On the page of ${linkTo(work, lead)} you can move it or close the lead.`,
        isWritten: true,
      }
    return meetingCancelled(work, lead, day)
  },
})

/**
 * Gives a text where there is nothing to cancel, and otherwise a proposal. A day is optional and
 * serves as a check: it has to be that of the booked meeting.
 */
export async function meetingCancelled(work: Work, lead: Lead, day?: string): Promise<Found | Proposal> {
  const { w } = meetingWords((await openLeads(work)).sales)
  const booked = lead.demoAt.slice(0, 10)
  const isAhead = isToCome(work, lead)
  // A meeting still marked Scheduled whose day is over gets its own answer, as it is better
  // reported or booked anew. If another day was named, the next test answers.
  if (lead.demoStatus === 'Scheduled' && booked < work.today && (!day || day === booked))
    return {
      text: `The ${w} with ${linkTo(work, lead)} was to be on ${shortDay(booked, true)}, so there is nothing left to cancel. Tell me if it took place, or book another.`,
      isWritten: true,
    }
  // Covers no coming meeting as well as a wrong day. With a meeting on 2026-12-10 and a wish to
  // cancel on 2026-12-11, the text says that none is booked on the 11th and names the 10th. Past
  // this point a coming meeting is certain, so booked is a real day.
  if (!isAhead || (day && day !== booked))
    return {
      text: `No ${w} with ${linkTo(work, lead)} is booked${day ? ` on ${shortDay(day, true)}` : ''}${isAhead ? `: it is on ${shortDay(booked, true)}` : ''}.`,
      isWritten: true,
    }
  // Sets the status alone and leaves the time on the lead, which is why meetingOf can still tell
  // when the cancelled meeting was to be. The undo is given both fields.
  return {
    acts: [
      act('legacy:apiDemoStatus', [lead.id, 'Cancelled'], {
        title: `Cancel the ${w} with ${lead.name}`,
        details: [
          { k: 'Lead', v: lead.name },
          { k: 'Was on', v: shortDay(booked, true) },
        ],
        show: { page: 'leads.lead', params: { id: lead.id } },
        seen: seenIn('leads.lead.get', [lead.id], { demoAt: lead.demoAt, demoStatus: lead.demoStatus }),
        undo: undoOfLead(lead.id, ['demoAt', 'demoStatus']),
      }),
    ],
    isWritten: true,
  }
}

/**
 * Stands at the end because the skills are constants and must exist before they are listed.
 * noteOnLead isn't in the list and is exported on its own.
 */
export const leadSkills = [standing, addLead, giveLead, bookMeeting, callOff]
