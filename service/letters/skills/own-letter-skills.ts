/*
 * Lets people ask the assistant in English, Bangla or Bangla in Latin letters about their own
 * letters: what they were sent, how to get one, asking for one, withdrawing that request and what
 * became of it. In each skill, hears turns a sentence into values or gives undefined if it isn't
 * meant, and run looks up the facts and answers. Where something would change, run returns an act
 * instead of making the change itself. next catches a short follow-up such as “when will it be
 * ready?”, which makes sense only after the answer before it. The skills about requests share
 * docs.request.mine, and names are matched through isCalled.
 */
import { shortDate } from '../../../model/dates'
import { CUSTOM_LETTER, type RequestableLetter } from '../../../model/letters/requests'
import { lowerFirst, normText, plural } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { tellingWords } from '../../documents'
import { seenIn } from '../../kernel/as-seen'
import { pointsOf } from '../../kernel/points'
import { quote } from '../../kernel/quote'
import { act, MADE, needed, skill, someForm, someText, Unclear, undoBy, type Work } from '../../kernel/skill'
import { peopleStaff } from '../../people'
import { saidRead, saidReadIt } from './said-read'

/** Letters that somebody waits for. */
export const LETTERS_CALLED = [
  'promotion letter',
  'increment letter',
  'confirmation letter',
  'appointment letter',
  'warning letter',
]

/**
 * The lookbehind keeps it from matching inside a longer word, and the open end lets “documents”
 * count. It is written with \p{L} because \b knows only Latin letters. The pattern is normalised
 * since some Bangla letters can be written in two ways, and a pattern in one form misses text in
 * the other.
 */
const OF_PAPER = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:polic(?:y|ies)|letter|document|increment|promotion|handbook|agreement|rules?|পলিসি|নীতি|চিঠি|ডকুমেন্ট|ইনক্রিমেন্ট|প্রমোশন)'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "আমার কী কী কাগজ পড়া বাকি": to be read, and not to be handed in */
const LEFT_TO_READ = new RegExp(
  '^(?:(?:amar|আমার) )(?:(?:ar|ekhono|আর|এখনো|এখনও) )?(?:ki(?: ki)?|kon(?: kon)?|kono|koyta|কী(?: কী)?|কি(?: কি)?|কোন(?: কোন)?|কোনো|কয়টা) (?:kagoj(?:potro)?|document|policy|কাগজ(?:পত্র)?|ডকুমেন্ট|পলিসি)(?: ?(?:ta|gul[ao]|টা|গুল[োা]))? (?:(?:ekhono|এখনো|এখনও) )?(?:pora|পড়া) (?:baki|বাকি)(?: (?:ach?h?e|ase|আছে))?[^\\p{L}\\p{N}]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * Answers from the inbox first, then from the papers on file, and falls back to a general list of
 * what was sent.
 */
const ownLetters = skill({
  name: 'letters_mine',
  title: 'Look up what you were sent',
  module: 'documents',
  by: 'docs.inbox',
  asked: [
    'Which letters did the company send me?',
    'Do I have to confirm a document?',
    'আমার কাগজপত্র কোথায়?',
    'আমার কোনো চিঠি আছে?',
    'Which policies must I still read?',
    'What documents do I need to read?',
    'কোম্পানি আমাকে কী চিঠি দিয়েছে?',
    'Show my letters',
    'Do I have unread letters?',
    'Did HR send me a letter?',
    'HR কি আমাকে কোনো চিঠি দিয়েছে?',
    'Did I get a letter?',
    'Which letters did I get?',
    'আমাকে কি কোনো চিঠি দেওয়া হয়েছে?',
  ],
  hears(text) {
    // The sentence names no certain letter, so no value goes along and everything is listed.
    if (LEFT_TO_READ.test(text)) return {}
    // whoever says that they did wants it confirmed
    const { what = '', isAsked } = saidRead(text) ?? {}
    // Both must hold: it is a question about reading, and what is read is a paper. A statement
    // such as having read it is left for others.
    return isAsked && OF_PAPER.test(what) ? { what } : undefined
  },
  takes: {
    what: {
      ...someText('one letter that they look for; without it, all', LETTERS_CALLED),
      // Tries the English form before the Bangla one and takes the first that names a subject, so
      // “a letter about my raise” gives “raise”.
      aside: text => LETTER_ABOUT.map(form => form.exec(text)?.groups?.what).find(Boolean),
    },
  },
  // After a letter about pay, “how much and from when?” is passed on to the skill that knows the
  // raise. Wanting to confirm leads back here with the same letter, so the answer shows where to
  // do it. Anything else is no follow-up.
  next: (text, { what }) =>
    what && ABOUT_PAY.test(String(what)) && HOW_MUCH_MORE.test(text)
      ? { skill: 'own_raise', values: {} }
      : CONFIRMS.test(text) || saidReadIt(text)
        ? { skill: 'letters_mine', values: { what } }
        : undefined,
  async run(work, { what: typed = '' }) {
    // "did I get a letter?" looks for no certain one
    const what = NO_LETTER.test(typed) ? '' : typed
    // Reads one page of at most 100. If next says that there are more, the count at the end
    // becomes “more than …” instead of a wrong total.
    const { items, next } = await work.ask('docs.inbox', { limit: 100 })
    // Withdrawn letters stay in the inbox of their person, so they have to be dropped before
    // anything is matched or counted.
    const standing = items.filter(({ revoked }) => !revoked)
    const page = work.link('My documents', 'docs.inbox')
    if (!standing.length) return { text: `Nothing was sent to you so far. What comes stands in ${page}.` }
    const lineOf = ({ title, from, at }: (typeof items)[number]) =>
      `**${title}**, from ${from}, ${shortDate(at)}`
    const isToConfirm = ({ needsAck, acked }: (typeof items)[number]) => needsAck && !acked
    // The name is put into the words of titles first: “raise” becomes “increment” and so finds
    // “Salary increment”. Without a name nothing is matched, and the general list follows.
    const meant = what ? standing.filter(({ title }) => isCalled(title, inTitles(what))) : []
    if (meant.length)
      return {
        text: [
          'You got:',
          ...pointsOf(
            meant,
            one => `${lineOf(one)}${isToConfirm(one) ? ': waits for you to read and confirm it' : ''}`,
            page,
          ),
          `All that was sent to you is in ${page}.`,
        ].join('\n'),
        found: plural(meant.length, 'document'),
        isWritten: true,
      }
    // a promotion may be on file without a letter that was sent
    const onFile = what ? await filedOf(work, what) : []
    // Reached only when no title in the inbox fits, so a sent letter goes before a filed one.
    if (onFile.length) return { text: ['This is on file about you:', ...onFile].join('\n'), isWritten: true }
    // What waits to be confirmed is taken out first, and the latest five are then cut from the
    // rest. The other way round, an old document that still waits could drop out of the answer.
    const toConfirm = standing.filter(isToConfirm)
    const others = standing.filter(one => !toConfirm.includes(one)).slice(0, LATEST)
    // When a certain letter was asked for, the answer says first that it isn't there. “promotion
    // letter” gives “No promotion letter was sent”, while a plain “increment” gives “No letter
    // about “increment” was sent”.
    return {
      text: [
        ...(what
          ? [
              `No ${SAYS_LETTER.test(what) ? what : `letter about “${what}”`} was sent to you yet. This is what you got:`,
            ]
          : []),
        ...(toConfirm.length ? ['To read and confirm:', ...pointsOf(toConfirm, lineOf, page)] : []),
        ...(others.length ? [toConfirm.length ? 'Also sent to you:' : 'Sent to you, the latest first:'] : []),
        ...others.map(one => `- ${lineOf(one)}`),
        `All of them are in ${page}${toConfirm.length ? ', where you confirm what you have read' : ''}.`,
      ].join('\n'),
      found: next ? `more than ${items.length}` : plural(standing.length, 'document'),
      isWritten: true,
    }
  },
})

/** What their own papers hold that goes by such a name */
async function filedOf(work: Work, what: string) {
  // “promotion letter” is searched without “letter”, as a paper on file may not have that in its
  // title. If no word is left, the search is skipped, for it would bring up any paper.
  const words = tellingWords(what).filter(word => !SAYS_LETTER.test(word))
  if (!words.length) return []
  // Held to the person who asks, even if the assistant's user may see the papers of others.
  const { items } = await work.ask('documents.list', {
    q: words.join(' '),
    person: work.me.id,
    sort: 'added',
    limit: LATEST,
  })
  // The search may find a word elsewhere than in the title, so each title is checked again. With
  // the limit of five before this step, fewer than five can remain.
  return items
    .filter(({ title }) => isCalled(title, words.join(' ')))
    .map(({ id, title, at }) => `- ${work.link(title, 'documents.hub', { id })}, added ${shortDate(at)}`)
}

/**
 * Used for the list of what else was sent and for the search among filed papers.
 */
const LATEST = 5

/** What they got that goes by such a name, and whether it still waits for them to confirm it. */
export async function papersCalled(work: Work, what: string) {
  // Looks through the first 100 only. With an empty name, all that isn't withdrawn comes back.
  const { items } = await work.ask('docs.inbox', { limit: 100 })
  const standing = items.filter(({ revoked }) => !revoked)
  return what ? standing.filter(({ title }) => isCalled(title, inTitles(what))) : standing
}

/** "Confirm it for me", "kothay korbo?", "ঠিক আছে, সই করলাম", "ছুটিরটা পড়েছি": they do it themselves, where it stands. */
export const CONFIRMS = new RegExp(
  [
    '^(?:(?:ok(?:ay)?|yes|thik ache|done|ঠিক আছে|আচ্ছা)[\\s,]+)*(?:(?:please|pls|can you|i|ami|আমি) )*(?:',
    '(?:confirm(?:ed)?|sign(?:ed)?|accept(?:ed)?)(?: (?:it|that|this))?(?: for me)?',
    '|(?:(?:[eo]ta|এটা|ওটা) )?(?:confirm|sign|sh?oi|কনফার্ম|সাইন|সই) (?:kor|কর)[\\p{L}\\p{M}]*(?: (?:d|দ)[\\p{L}\\p{M}]+)?',
    "|(?:i(?:[’']ve| have)? )?read (?:it|that|this)(?: (?:now|already))?",
    '|(?:[\\p{L}\\p{M}]{2,20} ?(?:ta|টা) )?(?:por(?:ech?h?i|si|lam)|পড়(?:েছি|ছি|লাম))',
    '|where(?: do i)?(?: (?:confirm|sign|do))?(?: (?:it|that))?|(?:kothay|kivabe|কোথায়|কীভাবে) (?:kor|কর)[\\p{L}\\p{M}]+',
    ')[^\\p{L}\\p{M}]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "Did I get a letter about my raise?", "increment niye kono chithi ashche?" */
const LETTER_ABOUT = [
  '(?<!\\p{L})(?:letter|mail|paper|document)s? (?:about|on|regarding|concerning) (?:(?:my|the|a|an) )?(?<what>\\p{L}+(?: \\p{L}+)?)(?=[^\\p{L}\\p{N}]*$| (?:yet|from|already)(?!\\p{L}))',
  '(?:^|(?:amar|আমার) )(?!(?:amar|আমার) )(?<what>[\\p{L}\\p{M}]+)(?: e?r)? (?:ni[ye]?e|b[ay]+pare|নিয়ে|ব্যাপারে) (?:(?:ki|kono|কি|কোনো) )*(?:chithi|letter|চিঠি|লেটার)',
].map(form => new RegExp(form.normalize('NFKC'), 'iu'))
/**
 * Matches inside words as well, so “letters” and “certificates” count. Without the g flag, test
 * keeps no position from one call to the next.
 */
const SAYS_LETTER = /letter|certificate|চিঠি|লেটার/iu

/** A raise comes with a letter called “Salary increment”. */
const inTitles = (what: string) =>
  tellingWords(
    what.replace(/(?<!\p{L})(?:(?:salary|pay) )?(?:raise|rise|hike)(?!\p{L})/giu, 'increment'),
  ).join(' ')

/**
 * Looks at the name of the letter talked about, not at the new sentence, which often says no more
 * than “how much?”.
 */
const ABOUT_PAY = /increment|raise|rise|hike|promotion|ইনক্রিমেন্ট|প্রমোশন/iu
/** "How much and from when?", "koto barlo, kobe theke?" of a letter that tells it */
const HOW_MUCH_MORE = new RegExp(
  `^(?:(?:and|so|ar|আর) )?(?=.*(?:how much|(?:from|since) when|when|what|kot[ao]|kobe|কত|কবে))(?:(?:${[
    'how much|how many|(?:from|since) when|when|what|does|do|did|is|was|will|it|i|my|the|new|more|get|start|count|begin|from|say|says|and|be|raise|increment|salary|pay',
    'kot[ao]|kobe|theke|taka|bar(?:lo|be|s[ei]|ch?h?e)|ar|holo|beton|notun|amar|কত|কবে|থেকে|টাকা|বাড়(?:লো?|বে|ছে|েছে)|আর|হলো|বেতন|নতুন|আমার',
  ].join('|')})(?:(?![\\p{L}\\p{M}])[\\s,?.!।]*))+$`.normalize('NFKC'),
  'iu',
)

/** "Amar employment certificate ta lagbe": wherever it stands. */
const LETTER_NAMED =
  /\b(?:(?:employment|salary|income|experience|service|job) (?:certificate|letter)|(?:release|reference) letter|noc)\b/i

/** "Who signs my salary certificate?", "certificate ke dey", “who signs it?” right after it was asked for */
const WHO_WRITES = writtenSo(
  '^(?:(?:and|so) )?who (?:signs?|writes?|gives?|makes?|issues?|prepares?|(?:will|can|has to|must) (?:sign|write|give|make|issue)) (?:(?:it|that|this|one)|(?:(?:me|us|the|an?|my|our) )*(?:[\\p{L}]+ ){0,3}(?:certificate|letter|noc)s?)[^\\p{L}]*$',
  '|^(?:(?:amar|আমার) )?(?:[\\p{L}\\p{M}]+ ){0,2}(?:certificate|letter|noc|সার্টিফিকেট|চিঠি|সনদ)(?: ?(?:ta|টা))? (?:ke|কে) (?:de|di|likh|lekh|sign|sh?oi|দে|দি|লেখ|লিখ|সাইন|সই)[\\p{L}\\p{M}]*(?: [\\p{L}\\p{M}]+)?[^\\p{L}\\p{M}]*$',
)

/** "I need a letter" doesn't say which. */
const NO_LETTER =
  /^(?:(?:an?|the|any|my|new|unread|ekta|kono|একটা|কোনো) )*(?:letter|certificate|document|paper|chithi|চিঠি|কাগজ|সার্টিফিকেট)s?(?: ?(?:ta|টা))?[\s.!।]*$/iu

/**
 * Asks for one of the letters the company offers, or for a free one if none fits. The request
 * itself is an act, shown with its letter and purpose and joined to the call that withdraws it.
 */
const askForLetter = skill({
  name: 'letter_request',
  ofOther: 'person_change',
  title: 'Ask for a letter',
  module: 'documents',
  by: 'docs.request.ask',
  asked: [
    'I need an employment certificate',
    'I need a letter for {purpose}',
    'Ask for a salary certificate',
    'Request an employment certificate for {purpose}',
    'আমার একটা প্রত্যয়নপত্র লাগবে',
  ],
  hears(text) {
    // “Cancel my request for a salary certificate” also names a letter, so it has to be let go
    // before the wishes are read.
    if (CALLS_OFF_LETTER.test(text)) return undefined
    // Read from the whole sentence, because the purpose may stand in another part than the wish.
    // The patterns below see only the part that names the letter.
    const purpose = purposeIn(text)
    // "bank er jonno salary certificate lagbe" as well as "… lagbe bank er jonno"
    const wish = (partsOf(text).find(saysLetter) ?? text)
      .replace(PURPOSE_IN_BANGLA, ' ')
      .replace(TO_DO_WITH_IT, ' ')
      .trim()
    // Somebody who describes the letter instead of naming it gets the one that says this.
    if (THAT_THEY_WORK_HERE.test(wish))
      return { letter: 'employment certificate', ...(purpose && { purpose }) }
    // Only the English pattern has a second group, the use after “for”. After the Bangla one, use
    // is undefined.
    const [, letter, use] = LETTER_WANTED.exec(wish) ?? LETTER_WANTED_IN_BANGLA.exec(wish) ?? []
    // A purpose found in the whole sentence goes before the one in the pattern. A letter without
    // an English name in the table keeps the words as they were said.
    if (letter)
      return { letter: inEnglish(letter) ?? letter, ...((purpose ?? use) && { purpose: purpose ?? use }) }
    // A bare word for certificate in Bangla matches here but has no English name. The letter is
    // then undefined, yet the sentence counts as heard, so the question of which letter can
    // follow.
    const [, wanted] = LETTER_WANTED_IN_LETTERS.exec(wish) ?? []
    return wanted === undefined ? undefined : { letter: inEnglish(wanted), ...(purpose && { purpose }) }
  },
  takes: {
    letter: needed(
      {
        ...someText('which letter, such as "salary certificate"'),
        aside: text => LETTER_NAMED.exec(text)?.[0],
      },
      'Which letter do you need?',
    ),
    purpose: { ...someText('what it is for, such as a visa'), aside: purposeIn },
  },
  // Who writes it is answered by the skill that explains the way, and when it is ready by the list
  // of requests. Both read “it” as the letter just asked for.
  next: (text, { letter }) =>
    WHO_WRITES.test(text)
      ? { skill: 'letter_way', values: { letter, writer: text } }
      : WHEN_READY.test(text)
        ? { skill: 'letter_requests', values: {} }
        : undefined,
  async run(work, { letter, purpose = '' }) {
    const { can, requests } = await work.ask('docs.request.mine')
    // “a certificate” names no kind, so the answer is a choice of what is on offer. The free
    // letter is left out, as it is no kind either.
    if (NO_LETTER.test(letter))
      throw new Unclear('letter', {
        question: 'Which letter do you need?',
        options: can.filter(({ key }) => key !== CUSTOM_LETTER.key).map(({ name }) => ({ label: name })),
      })
    const called = can.filter(({ key, name }) => key !== CUSTOM_LETTER.key && isCalled(name, letter))
    // there is an NOC for travel, and one for a passport
    const forThat = ({ name }: RequestableLetter) =>
      tellingWords(purpose).some(word => normText(name).includes(word))
    // Several can have the name, and then the purpose decides. With “NOC for travel” and “NOC for
    // passport” on offer, a purpose of “passport” takes the second; if none fits, the first is
    // taken.
    const named = called.find(forThat) ?? called[0]
    const page = work.link('My documents', 'docs.inbox')
    // Answered requests don't count, so the same letter can be asked for again once it was issued
    // or declined.
    const waiting = requests.filter(({ status, template }) => status === 'pending' && template === named?.key)
    // The same letter for the same purpose isn't asked for twice. For another purpose the request
    // goes on, and the answer mentions the one that waits.
    const same = waiting.find(request => isForSame(purposeOf(request), purpose))
    if (same) return { text: `${askedBefore(same)} See ${page}.` }
    // A sentence can't carry the answers to a template's own questions, so the person is sent to
    // the page that asks them.
    if (named && asksForMore(named))
      return {
        text: `For the ${lowerFirst(named.name)}, the company needs some details from you. Ask for it in ${page}.`,
      }
    // A letter that the company doesn't offer goes out as a free request, with the words they used
    // as its description.
    const [key, details] = named ? [named.key, {}] : [CUSTOM_LETTER.key, { what: letter }]
    return {
      ...(waiting[0] && { text: `${askedBefore(waiting[0])} This asks for another one.` }),
      acts: [
        act('docs.request.ask', [key, details, purpose], {
          title: `Ask for a letter: ${named?.name ?? letter}`,
          details: [
            { k: 'Letter', v: named?.name ?? letter },
            { k: 'For', v: purpose || 'Not said' },
          ],
          show: { page: 'docs.inbox', params: {} },
          weight: 'danger',
          undo: {
            ...undoBy('docs.request.cancel', [MADE]),
            seen: seenIn('docs.request.mine', [], { requests: [{ id: MADE, status: 'pending' }] }),
          },
        }),
      ],
    }
  },
})

type Waiting = { templateName: string; at: string; details: Record<string, string>; note: string }

/**
 * A template that asks for the purpose has it among the details; for others it went along as the
 * note. A blank detail falls through to the note too.
 */
const purposeOf = ({ details, note }: Waiting) => details.purpose || note

/** A letter for the embassy doesn't help at the bank; one that was asked for without a purpose is for any. */
const isForSame = (asked: string, wanted: string) =>
  !asked || !wanted || tellingWords(wanted).some(word => normText(asked).includes(word))

const askedBefore = (request: Waiting) => {
  const use = purposeOf(request)
  return `You asked for “${request.templateName}” on ${shortDate(request.at)}${use && `, for ${quote(use, 100)}`}, and it still waits.`
}

/** "Salary certificate kivabe pabo?", "need an NOC for a visa, how do I get one" */
const letterWay = skill({
  name: 'letter_way',
  title: 'Say how you get a letter',
  module: 'documents',
  by: 'docs.request.mine',
  guides: true,
  hearsFirst: true,
  asked: [
    'How do I get a salary certificate?',
    'Where do I ask for an employment certificate?',
    'স্যালারি সার্টিফিকেট কীভাবে পাব?',
  ],
  // Needs a question about the way, or about who writes it, and something that tells which letter.
  // The Bangla question for a salary certificate has no English name in it, so the table turns its
  // first word into “salary certificate”.
  hears(text) {
    if (!HOW_TO_GET.test(text) && !WHO_WRITES.test(text)) return undefined
    const said = CERTIFICATES.find(([said]) => said.test(text))?.[1]
    const purpose = purposeIn(text)
    // With a purpose but no known kind, the plain word “letter” will do, if the sentence speaks of
    // one.
    const some = said ?? (purpose && 'letter')
    const letter = LETTER_NAMED.exec(text)?.[0] ?? (LETTER_SAID.test(text) ? some : undefined)
    return letter ? { letter, ...(purpose && { purpose }) } : undefined
  },
  takes: {
    letter: needed(someText('which letter, such as "salary certificate"'), 'Which letter?'),
    purpose: someText('what it is for, such as a visa'),
    writer: someForm('only where they ask who writes or signs it, in their words', WHO_WRITES),
  },
  // Takes the letter over from the answer before, so that “ok, ask for it” needs no name. What is
  // added joins the purpose: after “a bank loan”, “ask for it, for my visa” gives “a bank loan, my
  // visa”.
  next(text, { letter, purpose }) {
    const { more } = ASKS_FOR_IT.exec(text)?.groups ?? {}
    return ASKS_FOR_IT.test(text)
      ? {
          skill: 'letter_request',
          values: {
            letter,
            purpose: [purpose, more?.replace(/^for /i, '')].filter(Boolean).join(', ') || undefined,
          },
        }
      : undefined
  },
  async run(work, { letter, purpose, writer }) {
    const { can } = await work.ask('docs.request.mine')
    const named = can.find(({ key, name }) => key !== CUSTOM_LETTER.key && isCalled(name, letter))
    const name = named ? lowerFirst(named.name) : letter
    // Writer is set only by a question about who writes or signs it, and it chooses the first
    // answer. Otherwise the reply offers a sentence to say, with “an” before a vowel and before
    // NOC, which is spoken with one.
    return {
      text: writer
        ? `${await peopleStaff(work)} writes the ${name}, and chooses who signs it, once you ask for it: in ${work.link('My documents', 'docs.inbox')}, or here.`
        : `Tell me “Ask for ${/^(?:[aeiou]|noc)/i.test(name) ? 'an' : 'a'} ${name}${purpose ? ` for ${purpose}` : ''}”, or ask in ${work.link('My documents', 'docs.inbox')}. ${await peopleStaff(work)} writes it, and you find it there.`,
      found: name,
    }
  },
})

/**
 * Not tied to the start of the sentence, so the question may follow a wish. It doesn't look for a
 * letter itself; the skill that uses it does.
 */
const HOW_TO_GET = writtenSo(
  '(?<!\\p{L})(?:how|where|from whom) (?:do|can|could|would|should|to|must) ?(?:i |we )?(?:get|ask|apply|request|obtain|have|receive|order|take)(?!\\p{L})(?! (?:the|this|that|my|it) [^,;]*(?:for|to) \\p{Lu})',
  '|(?<![\\p{L}\\p{M}])(?:ki ?[vb]h?a?b[aeh]*|kemne|kothay|kothai|kar ka[cs]h?e|kar ka[cs]h? theke|কীভাবে|কিভাবে|কেমনে|কোথায়|কার কাছে|কার কাছ থেকে) (?:pa(?:bo?|wa|oa|ite|i)|ne(?:bo|wa)|ni(?:bo|te)|cha|tul|পাব|পাও|পেতে|নেব|নিব|নিত|চা|তুল)',
)

/** "Ok ask for it, addressed to BRAC Bank", "ota chai" */
const ASKS_FOR_IT = writtenSo(
  '^(?:(?:yes|ok|okay|then|please|pls|so|ha|hae|tahole|হ্যাঁ|তাহলে)[\\s,]+)*(?:(?:ask|apply|request|order)(?: for)?|get me|i (?:need|want)) (?:it|one|that|this)(?: for me)?(?: (?:then|please|pls|now))*(?:[,;.]? (?<more>(?:addressed|for|to|in|with|it|by)(?!\\p{L}).{3,120}?))?[\\s.!]*$',
  '|^(?:(?:ha|hae|ok|tahole|হ্যাঁ|ঠিক আছে|তাহলে)[\\s,]+)*(?:eta|ota|ekta|এটা|ওটা|একটা) (?:chai|lagbe|chaw|cheye d|abedon kor|request kor|চাই|লাগবে|চেয়ে দ|আবেদন কর|রিকোয়েস্ট কর)[\\p{L}\\p{M}]*[^\\p{L}\\p{M}]*$',
)

/** "When will it be ready?", "kobe pabo?" of the letter just asked for */
const WHEN_READY = writtenSo(
  '^(?:(?:and|so|ok|ar|আর)[\\s,]+)*(?:when (?:will|do|can|does|would) (?:it|that|this|i|you|they)(?: be| get| have| give| send| come| pick)*(?: (?:it|me|up|ready|done|written|that|this))*',
  '|(?:is it|will it be) ready(?: (?:yet|soon|by .{2,20}))?|how long (?:does|will) (?:it|that|this) take',
  '|(?:(?:[eo]ta|এটা|ওটা) )?(?:kobe|kokhon|koto ?din(?:e| lagbe)?|কবে|কখন|কত ?দিন(?:ে| লাগবে)?)(?: (?:pab|paib|d[ei]b|ready|hob|ho[iy]|পাব|পাইব|দ[েি]ব|রেডি|হব|হয়|হবে)[\\p{L}\\p{M}]*)*)[^\\p{L}\\p{M}]*$',
)

/** "Cancel my letter request, I don't need it any more", "certificate er request ta batil kore dao" */
const CALLS_OFF_LETTER = new RegExp(
  [
    '^(?:(?:please|pls|can you|can i)[\\s,]+)*(?:cancel|withdraw|take back|call off|delete) (?:(?:my|the|that|this) )?(?:[\\p{L}]+ )?(?:(?:letter|certificate|noc) requests?|requests? for (?:(?:an?|the|my) )?[\\p{L} ]{0,30}(?:letter|certificate|noc))(?: (?:please|pls|plz|now))?(?:[,.;] ?(?:i|it|no longer|not)(?![\\p{L}])[^?]{0,80})?[\\s.!]*$',
    '|^(?:(?:amar|আমার) )?(?:[\\p{L}\\p{M}]+ )?(?:certificate|letter|chithi|noc|sonod|সার্টিফিকেট|চিঠি|সনদ|লেটার)(?:ের|র)?(?: ?e?r| এর)? (?:request|abedon|আবেদন|রিকোয়েস্ট)(?: ?(?:ta|টা))? (?:batil|cancel|ferot|tule|বাতিল|ক্যান্সেল|ফেরত|তুলে)(?: (?:kor|d|n(?!a)|চ|কর|দ|ন(?!া))[\\p{L}\\p{M}]*){0,2}[\\s.!।]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/**
 * Withdraws one waiting request. It asks back when it can't tell which, and withdraws nothing if
 * the letter named isn't among those that wait.
 */
const callOffLetter = skill({
  name: 'letter_request_cancel',
  title: 'Withdraw your request for a letter',
  module: 'documents',
  by: 'docs.request.cancel',
  asked: [
    'Cancel my request for the certificate',
    'Withdraw my request for a letter',
    'আমার সার্টিফিকেটের আবেদন বাতিল করো',
  ],
  hears(text) {
    const [letter] = LETTER_NAMED.exec(text) ?? []
    return CALLS_OFF_LETTER.test(text) ? { ...(letter && { letter }) } : undefined
  },
  takes: {
    letter: {
      ...someText('which letter; without it, the one that waits'),
      aside: text => LETTER_NAMED.exec(text)?.[0],
    },
  },
  async run(work, { letter = '' }) {
    const { requests } = await work.ask('docs.request.mine')
    const waiting = requests.filter(({ status }) => status === 'pending')
    // With no letter named, isCalled matches nothing, and the choice below falls back to all that
    // wait.
    const named = waiting.filter(({ templateName }) => isCalled(templateName, letter))
    // Tells a wrong name from a vague one. “experience certificate” with only a salary certificate
    // waiting is another letter and stops here, while “certificate” alone may well mean the one
    // that waits.
    const isOther = waiting.length > 0 && !named.length && SOME_KIND.test(letter)
    // Taking two is enough to see whether the choice is clear: a second one means that the person
    // has to be asked.
    const [request, other] = named.length ? named : waiting
    const page = work.link('My documents', 'docs.inbox')
    if (isOther)
      return {
        text: `I withdrew nothing, as no request of yours is for a “${letter}”. ${plural(waiting.length, 'request')} of yours ${waiting.length === 1 ? 'waits' : 'wait'}: ${waiting.map(({ templateName }) => templateName).join(', ')}. See ${page}.`,
      }
    if (!request) return { text: `No letter that you asked for waits for an answer: see ${page}.` }
    if (other)
      throw new Unclear('letter', {
        question: 'Which one?',
        options: waiting.map(({ templateName }) => ({ label: templateName })),
      })
    return {
      acts: [
        act('docs.request.cancel', [request.id], {
          title: `Withdraw your request: ${request.templateName}`,
          details: [
            { k: 'Letter', v: request.templateName },
            { k: 'Asked for on', v: shortDate(request.at) },
          ],
          show: { page: 'docs.inbox', params: {} },
        }),
      ],
    }
  },
})

/** “Salary certificate”, and not just any “certificate” */
const SOME_KIND = /\S \S|^noc$/i

/** "Did Farhana answer about my certificate?", "farhana apa ki amar certificate er uttor dise" */
const ANSWERED_BY = new RegExp(
  [
    '^(?:did|has|have) (?:[\\p{L}]+ ){1,3}(?:answer|repl(?:y|ied)|respond|decide|approve|write|written|sign)\\p{L}*(?: (?:to|about|on|me|for))* my (?:[\\p{L}]+ ){0,3}(?:letter|certificate|noc)(?!\\p{L})',
    '|^(?:[\\p{L}\\p{M}]+ ){1,2}(?:ki|কি) (?:amar|আমার) (?:[\\p{L}\\p{M}]+ )?(?:certificate|letter|noc|সার্টিফিকেট|চিঠি|সনদ)[\\p{L}\\p{M}]*(?: [\\p{L}\\p{M}]+)? (?:uttor|answer|approve|উত্তর|অনুমোদন)',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/**
 * Lists the requests with their state, the newest first, and leaves out those that the person
 * withdrew.
 */
const askedLetters = skill({
  name: 'letter_requests',
  ofOther: 'letters_asked',
  title: 'Look what became of the letters you asked for',
  module: 'documents',
  by: 'docs.request.mine',
  asked: [
    'Is my certificate ready?',
    'What happened with my request for a letter?',
    'Did they write my salary certificate yet?',
    'Which letters have I asked for?',
    'আমার সনদের আবেদনের কী খবর?',
    'আমার সার্টিফিকেট কি হয়েছে?',
    'আমার চিঠিটা কবে পাব?',
  ],
  // The subject of the sentence is somebody else, but the answer lies in the person's own
  // requests, so no value is needed.
  hears: text => (ANSWERED_BY.test(text) ? {} : undefined),
  takes: {},
  async run(work) {
    const { requests } = await work.ask('docs.request.mine')
    const page = work.link('My documents', 'docs.inbox')
    const asked = requests.filter(({ status }) => status !== 'cancelled')
    if (!asked.length) return { text: `You asked for no letter. You can in ${page}.` }
    return {
      text: [
        'You asked for:',
        ...pointsOf(
          asked.toSorted((one, other) => other.at.localeCompare(one.at)),
          ({ templateName, at, status, reason }) => {
            // Each state that can get here needs a wording, as the cast keeps the compiler from
            // noticing one that is absent. A declined request without a reason says just
            // “declined”.
            const stands = {
              pending: 'waits for an answer',
              issued: 'it was written for you',
              declined: `declined${reason && `: ${reason}`}`,
            }[status as 'pending' | 'issued' | 'declined']
            return `**${templateName}**, on ${shortDate(at)}: ${stands}`
          },
          page,
        ),
        `What was written lies in ${page}.`,
      ].join('\n'),
      found: plural(asked.length, 'letter'),
      isWritten: true,
    }
  },
})

/** "I need a salary certificate for a visa" */
const LETTER_WANTED =
  /\b(?:need|want|ask for|request(?: for)?|apply for|get|give me) (?!(?:to|my|the|this|that|his|her|their) )(?:an? )?((?:[\w-]+ ){0,3}(?:letter|certificate|noc))\b(?: from (?:(?:the|my|our) )?(?:office|company|factory|hr))?(?:,? for (.+?))?[\s.?!]*$/i

/** "Salary certificate lagbe" */
const LETTER_WANTED_IN_BANGLA =
  /^(?:am(?:i|ar|ake) (?:jonn[eo] )?|[ea]kta )*((?:[\w-]+ ){0,2}(?:letter|certificate|noc)) (?:lagbe|dorkar|chai|den|din|dao)\b/i

/** "চাকরির সার্টিফিকেট লাগবে" */
const LETTER_WANTED_IN_LETTERS = new RegExp(
  '^(?:(?:আমার(?: জন্য)?|আমাকে|আমি|একটা) )*(.{0,20}?(?:সার্টিফিকেট|সনদপত্র|সনদ|প্রত্যয়নপত্র|ছাড়পত্র)) (?:লাগবে|দরকার|চাই|দিন|দেন|দাও)(?: (?:আমার|একটা))*[\\s,.।!]*$'.normalize(
    'NFKC',
  ),
  'u',
)
/**
 * Read from the top, and the first match wins: a sentence with the words for both salary and job
 * gives the salary certificate. The patterns match anywhere in the text, so endings on the Bangla
 * words don't matter.
 */
const CERTIFICATES = (
  [
    ['beton|বেতন|স্যালারি', 'salary certificate'],
    ['obhigg?[ao]ta|ovigg?[ao]ta|অভিজ্ঞতা', 'experience certificate'],
    ['chakri|চাকরি|এমপ্লয়মেন্ট', 'employment certificate'],
    ['chh?arp[ao]tro|ছাড়পত্র', 'release letter'],
    ['prott?[oa]y[oa]n|প্রত্যয়ন', 'employment certificate'],
  ] as const
).map(([said, letter]) => [new RegExp(said.normalize('NFKC'), 'iu'), letter] as const)
/**
 * Gives undefined for a name that is English already, as the table holds only the Bangla words;
 * callers have to keep the name themselves.
 */
const inEnglish = (letter: string) => CERTIFICATES.find(([said]) => said.test(letter))?.[1]

/** "I need a letter that says I work here", "certificate lagbe je ami ekhane kaj kori" */
const THAT_THEY_WORK_HERE = new RegExp(
  [
    "(?<!\\p{L})(?:need|want|give me|lagbe|dorkar|chai) .*(?:letter|certificate|paper) (?:that |which )?(?:(?:says?|saying|proves?|proving|shows?|showing|to (?:say|prove|show)) )?(?:that )?i(?: am|[’']m)? (?:work|employed)(?:ing)? (?:here|at|for|in)(?!\\p{L})",
    '(?:certificate|letter|সার্টিফিকেট|চিঠি) (?:lagbe|dorkar|chai|লাগবে|দরকার|চাই) (?:je|যে) (?:ami|আমি) (?:ekhane|এখানে) (?:kaj|chakri|কাজ|চাকরি) (?:kor|কর)',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/**
 * The purpose before “er jonno” may not run across these words. In “certificate lagbe bank er
 * jonno” that leaves “bank”, where it would otherwise take in the whole beginning.
 */
const LETTER_OR_WISH =
  'certificate|letter|noc|lagbe|dorkar|chai|den|din|dao|সার্টিফিকেট|সনদপত্র|সনদ|প্রত্যয়নপত্র|ছাড়পত্র|লাগবে|দরকার|চাই|দিন|দেন|দাও'

/** "Bank loan er jonno", "ভিসার জন্য", before what they want or behind it; "amar jonno" says no more than who asks */
const PURPOSE_IN_BANGLA = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:(?:amar|amake|eta|seta|আমার|আমাকে|এটা|সেটা) )*(?!(?:amar|nijer|আমার|নিজের) )((?:(?!(?<![\\p{L}\\p{M}])(?:${LETTER_OR_WISH})(?![\\p{L}\\p{M}]))[^,;.।]){2,40}?)(?: ?e?r jonn[eo]| ?(?:এর|ের|র) জন্যে?)(?![\\p{L}\\p{M}])`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Certificate lagbe bank e dite", "… লাগবে ব্যাংকে দেখাতে" */
const TO_DO_WITH_IT = new RegExp(
  [
    '(?<=(?<![\\p{L}\\p{M}])(?:lagbe|dorkar|chai|লাগবে|দরকার|চাই) )(?!(?:\\S+ )*(?:ki|kobe|kothay|kar|kivabe|kibhabe|কি|কী|কবে|কোথায়|কার|কিভাবে|কীভাবে) )',
    '((?:[^\\s,;.।]+ ){1,4}(?:[a-z]{2,}te|[\u0980-\u09ff]+তে)(?: (?:hobe|হবে))?)[^\\p{L}\\p{N}]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "…, for a visa"; "ask for an employment certificate" says only which letter */
const PURPOSE =
  /\b(?<!\b(?:ask|apply|request|look|asking|applying|requesting|looking|asked|applied|requested|application) )for ((?!(?:me|myself)\b)[^,;.?!]{2,60}?)(?= (?:please|pls|plz|lagbe|dorkar)\b|[,;.?!]|\s*$)/i

/**
 * "…, I have to give it to the bank", "…, basha bhara nite lagbe, english e": what else they say beside the letter is what it is for, and
 * whoever writes it reads that as they put it.
 */
function purposeIn(text: string) {
  // The form before “er jonno” goes first, then English “for …”, then what is to be done with the
  // letter. Only the first that matches is used.
  const named = (PURPOSE_IN_BANGLA.exec(text) ?? PURPOSE.exec(text) ?? TO_DO_WITH_IT.exec(text))?.[1]?.trim()
  const parts = partsOf(text)
  const told = parts.some(saysLetter)
    ? parts.filter(
        part => !(saysLetter(part) || SAYS_NO_PURPOSE.test(part) || (named && part.includes(named))),
      )
    : []
  // Undefined instead of an empty text, so callers can leave the value out.
  return [named, ...told].filter(Boolean).join(', ') || undefined
}

const partsOf = (text: string) =>
  text.split(/[,;।]|\.\s/).flatMap(part => part.trim().replace(/[.!?।]{1,3}$/u, '') || [])
const saysLetter = (part: string) => LETTER_SAID.test(part)

/**
 * A vowel sign may follow but no further letter, so a Bangla word with a case ending that starts
 * with such a sign still counts, while English “letters” doesn't.
 */
const LETTER_SAID =
  /(?<![\p{L}\p{M}])(?:letter|certificate|noc|সার্টিফিকেট|সনদপত্র|সনদ|প্রত্যয়নপত্র|ছাড়পত্র|চিঠি)(?![\p{L}])/iu
/** Thanks, greetings, and how to get it, which the card answers */
const SAYS_NO_PURPOSE = new RegExp(
  `^(?:${[
    '(?:please|pls|plz|thanks?(?: you)?|dhonn?obad|ধন্যবাদ|hi|hello|sir|madam|apa|bhai|vai|আপা|ভাই|স্যার)(?: .{1,12})?',
    '(?:(?:ami |eta )?(?:ki ?vabe|ki ?bhabe|kemne|kothay|kobe|kar kache)|(?:আমি |এটা )?(?:কীভাবে|কিভাবে|কোথায়|কবে|কার কাছে)|how|where|when|who|can|could) .*',
  ].join('|')})$`.normalize('NFKC'),
  'iu',
)

/** Each word of what was asked for, but for "letter". */
export function isCalled(name: string, asked: string) {
  // Small words and “letter” say nothing about the kind, so they are taken out before comparing.
  const words = normText(asked)
    .replace(/\b(an?|the|my|letter)\b/g, '')
    .split(/\s+/)
    .filter(Boolean)
  // Without the check on length, a name of which nothing is left would match every title, since
  // every() is true for an empty list. Words are found as parts of the name, so “increment” fits
  // “Salary increment”.
  return words.length > 0 && words.every(word => normText(name).includes(word))
}

/** What it is for goes along as a note. */
const asksForMore = ({ asks }: RequestableLetter) =>
  asks.some(({ key, optional, def }) => key !== 'purpose' && !optional && !def)

export const ownLetterSkills = [ownLetters, askForLetter, letterWay, callOffLetter, askedLetters]
