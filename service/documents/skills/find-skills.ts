/*
 * Answers questions about papers on file: where one is, what to know about it, which ones run out,
 * when somebody's contract ends; it also prepares the deletion of one. A sentence is turned into
 * values by the patterns of a skill, and its run asks the documents service with them and words
 * the answer. Finding and deleting share one path: tellingWords cuts the name down to words,
 * newestOf searches by them, and closeness judges how well each title fits. No state is kept
 * between calls. The forms handed to someForm are read while the module loads, so they must stand
 * above the skill that takes them.
 */
import { addDays, daysBetween, MONTH_NAMES, shortDate } from '../../../model/dates'
import type { DocumentItem } from '../../../model/documents/hub'
import { isSameName } from '../../../model/names'
import { LONGEST_PAGE } from '../../../model/page'
import { normText, plural } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { pointsOf } from '../../kernel/points'
import { refuse } from '../../kernel/refusal'
import {
  act,
  type Found,
  needed,
  oneOf,
  skill,
  somebody,
  someDays,
  someForm,
  someRecord,
  someText,
  Unclear,
  type Work,
  wordOf,
} from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { allOnProbation, colleagueByJob, peopleStaff } from '../../people'
import { stillKept } from '../hub/change-documents'
import { askedForIt } from './asked-for-it'
import { contractsOfJoiners } from './contracts-of-joiners'
import { asOneWord, isCalled, kindCalled, PAPER, PAPERS_CALLED, tellingWords } from './papers-called'
import { NOT_WHO_RENEWS } from './who-renews'

/**
 * Finds in steps, each tried only when the one before gave nothing better: papers called so, then
 * papers called nearly so, then papers that merely mention the words, and last newestInstead,
 * which says whom to ask.
 */
const findDocument = skill({
  name: 'document_find',
  title: 'Find a document',
  module: 'documents',
  by: 'documents.list',
  asked: [
    'Find our latest {what}',
    "Where is {who}'s {what}?",
    'Where is the {what} of {who}?',
    'Find my {what}',
    'Do we have a copy of the {what}?',
    'Open the document {what}',
    'Open the {what} of {who}',
    '{what} কাগজটা কোথায়?',
    "Show {who}'s contract",
    'Where did we keep the {what}?',
    '{what} এর কপি কোথায়?',
    "I'm looking for the {what}",
    "I can't find the {what}",
    'A copy of the {what}',
    '{what} কপি দাও',
    'Can I see the {what}?',
    'Send me the {what}',
  ],
  // The first pattern that fits wins, so the order counts: the fixed phrases for rules and rent
  // come before the general ones, which take whatever word stands where a name would.
  hears(text) {
    if (WHERE_RULES_ARE.test(text)) return { what: 'policy' }
    if (WHERE_RENTED.test(text)) return { what: 'rent agreement' }
    // Both patterns capture the other party and nothing else. “Do we have a signed contract with
    // Nordhem?” gives “Nordhem”, and so the search is for “Nordhem contract”.
    const [, party] = CONTRACT_WITH.exec(text) ?? SIGNED_WITH.exec(text) ?? []
    if (party) return { what: `${party} contract` }
    // “Where is my offer letter?” gives “offer letter”, and the person is set to whoever asks.
    // Without that, somebody who sees everybody's papers would get other people's offer letters
    // too.
    const [, own] = OWN_PAPER.exec(text) ?? []
    // those are for whoever knows the salaries
    if (own && !/pay ?slips?\b/i.test(own)) return { what: own, who: 'me' }
    // Both patterns capture the person first and the paper second, so they can share the lines
    // below. The empty list at the end leaves both undefined when neither fits.
    const [, who, what] = PAPER_OF.exec(text) ?? PAPER_IN_BANGLA.exec(text) ?? []
    // The ending goes before the name is looked up: “Moriom er contract dekhao” captures “Moriom
    // er” and hands on “Moriom”. Words such as “amader” or “all” are turned away by OF_ALL, as
    // they would otherwise be taken for a name.
    return who && what && !OF_ALL.test(who)
      ? { what, who: /^(?:amar|আমার)(?!\S)/i.test(who) ? 'me' : who.replace(/ er$|['’]s$/i, '') }
      : undefined
  },
  takes: {
    what: needed(
      someText('what it is called or says, such as "trade licence"', PAPERS_CALLED),
      'Which document?',
    ),
    who: somebody('the person it is about, if any'),
  },
  // A question such as “is it still valid” goes on to filing_day only when a paper is already
  // known and no person is. For a paper about somebody, and for any other sentence, askedForIt
  // decides.
  next: (text, before) =>
    before.what && !before.who && HOW_LONG_VALID.test(text)
      ? { skill: 'filing_day', values: { filing: before.what, about: 'expiry' } }
      : askedForIt(text, before),
  // The answer names the best match first and then up to four others. When nothing carries the
  // name, it says so before it shows a paper that only comes near or mentions it.
  async run(work, { what, who }) {
    // The leading word is cut here because tellingWords knows “new” and “latest” but not “notun”
    // or “নতুন”. “Latest trade license” ends up as “trade” and “licence”.
    const words = tellingWords(what.replace(/^(?:notun|new|latest|নতুন)\s+/i, ''))
    const all = await newestOf(work, words, who?.id)
    // A closeness of 0 means that the words turned up neither in the title nor in the type, so the
    // search found them elsewhere in the document. One better match is enough to skip the second
    // search.
    const isCalledSo = all.some(item => closeness(item, words))
    const alike = isCalledSo ? [] : await calledLike(work, words, who?.id)
    // Papers with a similar name replace those that only mention the words; the two lists are not
    // mixed.
    const found = alike.length ? alike : all
    const page = work.link('Documents', 'documents.hub', who ? { person: who.id } : {})
    // The similar ones must be ranked by the words that found them. “Factory lease” was found by
    // “lease” alone, and measured against “lease agreement” its title would not count as a match.
    const by = alike.length ? withoutKinds(words) : words
    // The sort is stable and newestOf gives the newest first, so among equally close papers the
    // newest one stays in front and becomes the answer.
    const [best, ...others] = found.toSorted((one, other) => closeness(other, by) - closeness(one, by))
    if (!best) return newestInstead(work, words.join(' '), who)
    return {
      text: [
        ...(isCalledSo
          ? []
          : [
              `None that you can see is called “${words.join(' ')}”. This one ${alike.length ? 'comes nearest' : 'mentions it'}:`,
            ]),
        lineOf(work, best),
        ...(others.length ? ['', 'Also found:'] : []),
        ...others.slice(0, OTHERS).map(item => `- ${lineOf(work, item)}`),
        ...(others.length > OTHERS ? [`There are more in ${page}.`] : []),
      ].join('\n'),
      found: found.length > OTHERS ? 'several documents' : plural(found.length, 'document'),
      isWritten: true,
    }
  },
})

/** "Where is our trade licence?", "meyad koto din ase": that of the paper */
const HOW_LONG_VALID = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:(?:how long|(?:un)?til+ when) (?:is|does) (?:it|that|this) (?:still )?(?:valid|last|run)(?: for)?|when does (?:it|that|this) (?:expire|run out|end)|is (?:it|that|this) still valid|(?:(?:[eo]i?tar|tar|এটার|ওটার) )?(?:meyad|মেয়াদ) ?(?:ta|টা)? (?:ar |আর )?(?:kobe|kot[ao] ?din|kobe porjonto|কবে|কত ?দিন|কবে পর্যন্ত)(?: (?:sh?esh|a[cs]h?h?e|ase|শেষ|আছে|porjonto|পর্যন্ত|hobe|হবে))*)[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "Office er niyom kanun kothay likha ache", but not the rules of something, such as the night shift */
const WHERE_RULES_ARE = new RegExp(
  [
    '^(?=.*(?:where|kothay|কোথায়))(?:(?:where|are|is|can|do|i|we|find|see|the|our|all|amader|sh?ob|kaj(?:er)?|(?:office|company|factory|karkhana)(?: ?e?r)?',
    '|আমাদের|সব|কাজের|অফিসের?|কোম্পানির?|কারখানার?|ফ্যাক্টরির?) )*(?:niyom|(?:company |office )?rules(?! (?:for|of|on|about) )|নিয়ম|নীতিমালা)',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "Office bharar chukti ta kothay" */
const WHERE_RENTED = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:[bv]h?ara|ভাড়া)[\\p{L}\\p{M}]*(?: e?r)? (?:chukti|agreement|চুক্তি)[\\p{L}\\p{M}]*(?: ta)? (?:kothay|koi|khuje|lagbe|dao|dekhao|কোথায়|কই|লাগবে|দাও|দেখাও)'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Buyer er sathe contract ta kothay" */
const CONTRACT_WITH =
  /^(?:amader |আমাদের )?([\p{L}\p{M}]+?)(?: ?er|র|ের) (?:s(?:h)?athe|সাথে)(?: \S+)? (?:chukti|contract|agreement|চুক্তি)/iu

/** "Do we have a signed contract with Nordhem?" */
const SIGNED_WITH =
  /^(?:do we have|have we got|is there|where(?:['’]?s| is)) (?:an?|the|our|any) (?:signed |written |valid )*(?:contract|agreement) with (?:the )?(\p{L}[\p{L}\d&. -]{1,40}?)[^\p{L}\d]*$/iu

/** Somebody's may be there under another name. */
async function newestInstead(work: Work, what: string, who?: { id: string; name: string }): Promise<Found> {
  const page = work.link('Documents', 'documents.hub', who ? { person: who.id } : {})
  // Whoever asks is addressed as “yours” instead of being linked by name.
  const whose = who ? ` of ${who.id === work.me.id ? 'yours' : work.person(who.id, who.name)}` : ''
  const none = `I can't find a document “${what}”${whose} that you can see in ${page}.`
  // the company's newest ones have nothing to do with it
  if (!who) {
    // The first row that fits decides, so the order of KEPT_BY matters. “Bank loan” passes the
    // first three rows and stops at the fourth, which looks for somebody in accounts or finance.
    const [, job] = KEPT_BY.find(([about]) => about.test(what)) ?? []
    // A paper that fits no row goes to the office. If no colleague is found for the job, the
    // sentence about whom to ask is dropped.
    const keeper = await colleagueByJob(work, job ?? OFFICE)
    return { text: `${none}${keeper ? ` By their job, ${keeper} may know where it is.` : ''}` }
  }
  // A contract still being prepared for a joiner is not yet among the documents. It has to be
  // looked for before the general answer, which would suggest that it is lost or closed.
  const joining = (await contractsOfJoiners(work, what.split(' '))).find(({ id }) => id === who.id)
  if (joining) return { text: `${joining.text}. It is filed once it is signed.`, isWritten: true }
  const { items } = await work.ask('documents.list', { sort: 'added', limit: OTHERS, person: who.id })
  const isOwn = who.id === work.me.id
  // The rights are asked for only when the paper is about somebody else. Whoever can manage
  // documents is not told that it may be closed to them.
  const isClosed = !isOwn && !(await work.ask('documents.boot')).me.canManage
  // The fallback “an owner” belongs inside the brackets: it applies only when the paper may be
  // closed to the one who asks. Otherwise keeper is false and no such sentence is written.
  const keeper = isClosed && ((await colleagueByJob(work, KEEPS_STAFF_PAPERS)) ?? 'an owner')
  return {
    text: [
      // "no" would be wrong where it is on file
      `${none}${keeper ? ` It may be on file and closed to you: ask ${keeper}.` : ''}${isOwn ? ` Ask ${await peopleStaff(work)} for it.` : ''}${items.length ? ' The newest there:' : ''}`,
      ...items.map(item => `- ${lineOf(work, item)}`),
    ].join('\n'),
    isWritten: true,
  }
}

/** Who deals with those whom a paper is about. */
const KEPT_BY = [
  // of the factory and its people, not of its books
  [
    /\b(?:social|compliance|inspection|safety|fire|buyer|bsci|sedex|wrap|accord)\b/i,
    /complian|safety|head of (?:people|hr|human resources)/i,
  ],
  [/supplier|suplier|vendor|yarn|fabric|purchase/i, /procure|purchas/i],
  [/buyer|customer|order/i, /merchandis|sales/i],
  [/\b(?:bank|loan|tax|vat|tin|bin|insurance|audit)\b/i, /accounts|finance/i],
] as const

const KEEPS_STAFF_PAPERS =
  /head of (?:people|hr|human resources)|(?:people|hr) (?:manager|officer|admin)|human resource/i

/**
 * The jobs to try for a company paper whose name fits no row of KEPT_BY.
 */
const OFFICE = /\boffice\b|administrat|people officer|human resource/i

/**
 * Narrows the name down to exactly one document, checks that it may go, and only then proposes the
 * deletion. The run itself deletes nothing; it returns an act that carries the id and the reason.
 */
const deleteDocument = skill({
  name: 'document_delete',
  title: 'Delete a document',
  module: 'documents',
  by: 'documents.delete',
  deletes: true,
  asked: [
    'Delete the document {what}',
    'Delete the document {what} because {reason}',
    'Delete the file {what}',
    '{what} কাগজটা মুছে দাও',
    'Throw away the document {what}',
    '{what} ফাইলটা ডিলিট করো',
  ],
  takes: {
    what: needed(someText('what it is called'), 'Which document?'),
    reason: someText('why it goes'),
  },
  async run(work, { what, reason }) {
    const words = tellingWords(what)
    // Unlike the search for reading, this drops whatever only mentions the words. A paper that was
    // not named must not be offered for deletion.
    const called = (await newestOf(work, words)).filter(item => closeness(item, words) > 0)
    // A title that is just what was said beats longer titles that contain it, so the exact one can
    // be deleted without a question about the rest.
    const named = called.filter(({ title }) => isSameName(title, what))
    const [document, ...others] = named.length ? named : called
    const page = work.link('Documents', 'documents.hub')
    if (!document)
      return { text: `I can't find “${what}” among the documents that you can see: look in ${page}.` }
    // Papers with the same title can't be told apart by a question whose options are titles, so
    // this sends people to the page instead.
    if (named.length > 1) return { text: `Several are called “${what}”. Delete the right one in ${page}.` }
    // Others can be left here only if no title was an exact match, as one exact match stands alone
    // and several have returned above. At most four are offered.
    if (others.length)
      throw new Unclear('what', {
        question: 'Which document?',
        options: called
          .slice(0, OTHERS)
          .map(({ title, typeLabel }) => ({ label: title, description: typeLabel })),
      })
    if (!document.canDelete)
      return {
        text: `You can't delete ${lineOf(work, document)}. Ask an owner if it has to go.`,
        isWritten: true,
      }
    const { issued, at, keepYears } = document
    // The time to keep it runs from the day it was issued or, where that is empty, from the date
    // part of the moment in “at”. Whatever stillKept returns stops the deletion and is shown as
    // the explanation.
    const kept = stillKept(issued || at.slice(0, 10), keepYears, work.today)
    if (kept) return { text: `I can’t delete ${lineOf(work, document)}. ${kept}`, isWritten: true }
    // The reason is asked for last, so that nobody has to give one for a document that can't be
    // deleted anyway.
    if (!reason) throw new Unclear('reason', { question: 'Why is it deleted?', options: [] })
    return {
      acts: [
        act('documents.delete', [document.id, reason], {
          title: `Delete “${document.title}”`,
          details: [
            { k: 'Deletes for good', v: `${document.title}, with all its versions` },
            { k: 'Reason', v: reason },
          ],
          show: { page: 'documents.hub', params: {} },
        }),
      ],
      isWritten: true,
    }
  },
})

/** "Where is my offer letter?" means theirs, also where they see everybody's. */
const OWN_PAPER = new RegExp(
  `(?:^|\\b(?:find|where|show|open|see|lost|copy of|(?:hr|you|office) (?:have|got|get))\\b.*)\\bmy (${PAPER})\\b`,
  'iu',
)

/** "Amar appointment letter koi", "Moriom er contract dekhao", "amar nid ki hr er kache ache" */
const PAPER_IN_BANGLA = new RegExp(
  `^(amar|আমার|[\\p{L}\\p{M} ]+?(?: ?er|র|['’]s))(?: chakrir| চাকরির)? (?!pay ?slip)(${PAPER})(?: (?:e?r|এর) (?:photo)?copy)?(?: ?(?:ta|টা))? (?:(?:koi|kothay)(?: pabo)?|dekhao|(?:khuje |ber kore )?dao|(?:ki )?(?:(?:hr|office|file)(?: ?e| ?er kache)? )?(?:joma )?a(?:ch|s)e|dekhte chai|(?:কই|কোথায়)(?: পাবো?)?|দেখাও|দেখান|দেখতে চাই|(?:খুঁজে |বের করে )?দাও|(?:কি )?(?:(?:ফাইলে|অফিসে|অফিসের কাছে|এইচআরের কাছে) )?(?:জমা )?আছে)[\\s?।]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Shob staff er nid ache?" and "amader vat certificate" name nobody */
const OF_ALL =
  /^(?:amader|company|office|buyer|supplier|আমাদের|কোম্পানি|অফিস|s(?:h)?ob(?:ar|ai)?|kar|all|every\S*|সব|সবার|কার)(?![\p{L}\p{M}])/iu

/** "Find Moriom's contract", "show me nadias increment letter"; but "sales tax certificate" names nobody */
const PAPER_OF = new RegExp(
  `^(?:(?:find|show|open|get|see|what is|where is|do (?:we|you) have|have (?:we|you) got|is there) (?:me )?)?(?!(?:where|what|who|when|how|there|that|it|here)['’]s |(?:upload|add|attach|scan) )([\\p{L}\\p{M} ]+)(?:['’]s|(?<! t?hi)s(?= (?:increment|promotion|appointment|joining|offer|confirmation) letter)) (${PAPER})s?[^\\p{L}\\p{N}]*$`,
  'iu',
)

/** Those of the kind that is named, and whatever holds every word. */
async function newestOf(work: Work, words: string[], person?: string) {
  const { kinds } = await work.ask('documents.boot')
  // The kind may be the whole name or one word of it. For “october payslip” with a kind labelled
  // “Payslip”, the rest below is “october”; for “payslip” alone it is empty.
  const kind = kindCalled(kinds, words)
  // "october payslip": titles say "Oct 2026"
  const rest =
    kind && !isCalled(kind, words)
      ? words.filter(word => word.replace(/s$/, '') !== asOneWord(kind.label))
      : []
  // “October payslip” makes two searches: “oct payslip” in any type, and “oct” within the type.
  // The second finds slips whose text lacks the word “payslip”. With no rest, the type alone is
  // the filter, since spreading 0 adds nothing.
  const wanted = [
    { q: words.map(asInTitles).join(' ') },
    ...(kind ? [{ type: kind.key, ...(rest.length && { q: rest.map(asInTitles).join(' ') }) }] : []),
  ]
  const pages = await Promise.all(
    wanted.map(filter =>
      work.ask('documents.list', { ...filter, sort: 'added', limit: COMPARED, ...(person && { person }) }),
    ),
  )
  // A paper found by both searches would appear twice; keyed by its id, it stays once.
  const items = new Map(pages.flatMap(({ items }) => items).map(item => [item.id, item]))
  // Each search comes sorted, but joined together they are not. The callers rely on the newest
  // being first: newestCalled takes the first that fits.
  return [...items.values()].sort((one, other) => other.at.localeCompare(one.at))
}

/** The newest one that is called so, and none that only mentions it */
export const newestCalled = async (work: Work, words: string[], person: string) =>
  (await newestOf(work, words, person)).find(item => closeness(item, words))

/** The "lease agreement" may be called "Factory lease". */
async function calledLike(work: Work, words: string[], person?: string) {
  const own = withoutKinds(words)
  // Two cases end here. With nothing left but words for kinds, an empty name would fit every
  // title, since each begins with the empty text. With nothing taken away, the search would only
  // repeat the one before.
  if (!own.length || own.length === words.length) return []
  return (await newestOf(work, own, person)).filter(item => closeness(item, own))
}
const withoutKinds = (words: string[]) => words.filter(word => !KINDS_OF_PAPER.includes(word))
/**
 * Only words general enough to be left out belong here. “Lease” and “licence” are not among them,
 * so “lease agreement” is searched again as “lease”.
 */
const KINDS_OF_PAPER = ['agreement', 'contract', 'certificate', 'letter', 'deed', 'policy', 'form']

/**
 * Changes a word only for the search, not for closeness, which compares whole words with the
 * title. “Licences” becomes “licen” and “october” becomes “oct”.
 */
const asInTitles = (word: string) => {
  if (/^licen[cs]es?$/.test(word)) return EITHER_SPELLING
  return MONTH_NAMES.some(month => month.toLowerCase() === word) ? word.slice(0, 3) : word
}

/** "Trade Licence", "Fire License": a search finds what begins so. */
const EITHER_SPELLING = 'licen'

/**
 * How many each search fetches, far more than are shown. The service sorts by date while closeness
 * is judged here, so with a small limit an older paper with the right name could be missed.
 */
const COMPARED = 100
/**
 * How many are listed beside the best match, so finding shows five at most, and from the sixth on
 * the answer points to the page. It also limits the options for a deletion and the newest papers
 * shown instead.
 */
const OTHERS = 4

/** What is called so comes before what only names it, and that before what mentions it somewhere. */
function closeness({ title: typed, typeLabel }: DocumentItem, words: string[]) {
  // The words come from tellingWords, which writes “licence”, so a title with “License” has to be
  // brought to the same spelling before it is compared.
  const title = typed.replace(/licens/i, 'licenc')
  const isIn = (text: string) => words.every(word => normText(text).includes(word))
  // “Trade License 2026” scores 3 for “trade licence”, because the title begins with the words in
  // that order.
  if (normText(title).startsWith(words.join(' '))) return 3
  // Joined without spaces, a type labelled “Pay slip” equals the single word “payslip”, which a
  // word by word comparison would miss.
  if (isIn(typeLabel) || asOneWord(typeLabel) === words.join('')) return 2
  // The words may be shared out between title and type: a paper titled “Nordhem” of the type
  // “Contract” scores 1 for “nordhem contract”. Callers use 0 as “not called so”.
  return isIn(`${title} ${typeLabel}`) ? 1 : 0
}

/** For “Ask Vexo” on a document, which hands over no more than its id and title. */
const aboutDocument = skill({
  name: 'document_about',
  title: 'Look at a document',
  module: 'documents',
  by: 'documents.get',
  asked: [
    'What should I know or do about this document?',
    'When does this document expire?',
    'When does this document run out?',
    'Does this document run out soon?',
    'এই ডকুমেন্টের মেয়াদ কবে শেষ?',
  ],
  hears: text => (/^what should i know or do about this document\b/i.test(text) ? {} : undefined),
  takes: {
    record: needed(someRecord('the document'), 'Which document? Open it, and ask again.'),
    about: oneOf('where they ask until when it is good', { expiry: ['expire', 'valid', 'মেয়াদ'] }),
  },
  async run(work, { record, about }) {
    // The open record may come from another part of the program, and its id would mean nothing to
    // the documents service.
    if (record.source !== 'documents') return refuse('Open the document first, and ask again.', 'notfound')
    const document = await work.ask('documents.get', record.id)
    const { type, validity, withdrawn, versions } = document
    // kept from every model, whichever way it is asked for
    const summary = type === 'bank_statement' ? '' : document.summary
    // Each part is false or empty when it doesn't apply, and the filter drops it, so no blank
    // paragraphs remain. A withdrawn paper gets no advice to renew it.
    return {
      text: [
        lineOf(work, document),
        about && !document.expires && 'No last day is noted for it.',
        summary,
        withdrawn && `**It was withdrawn on ${shortDate(withdrawn.at)}:** ${withdrawn.why}`,
        !withdrawn && validity && '**To do:** have it renewed, then add the new paper with “New version”.',
        versions.length > 1 && `It has ${versions.length} versions; the newest counts.`,
      ]
        .filter(Boolean)
        .join('\n\n'),
      found: '1 document',
      isWritten: true,
    }
  },
})

/** "Whose first aid certificate runs out?", "kar kar certificate er meyad shesh" */
const ASKS_WHOSE = /(?<![\p{L}\p{M}])(?:whose|kar|kader|কার|কাদের)(?![\p{L}\p{M}])/iu

/** "Whose probation or contract ends in January?", "kar contract ba probation sesh hobe" */
const [CONTRACT, PROBATION] = [
  wordOf('contracts?|chh?ukti|কন্ট্রাক্ট|চুক্তি'),
  wordOf('probations?|প্রবেশন|শিক্ষানবিশকাল'),
]
/**
 * The spaces at both ends are part of the pattern, so that the words on either side stay separate.
 * CONTRACT_OR_PROBATION uses it for both orders.
 */
const JOINS = ' (?:or|and|ba|ar|o|naki|/|বা|আর|ও|এবং) (?:the |their |kar |কার )?'
/**
 * Naming both is not enough: a word for ending must follow within 60 characters. “Whose probation
 * or contract ends in January?” fits, a mere mention of both does not.
 */
const CONTRACT_OR_PROBATION = new RegExp(
  `(?:${CONTRACT}${JOINS}${PROBATION}|${PROBATION}${JOINS}${CONTRACT})(?=.{0,60}${wordOf('ends?|ending|expires?|expiring|over|runs? out|sh?esh|শেষ')})`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Who is responsible for these?", "egulor dayitte ke" */
const LOOKS_AFTER_THEM = new RegExp(
  `^(?:(?:and|so|ar|আর) )?(?:${[
    "who(?:[’']s| is| has to| must| should| will)? (?:responsible for|in charge of|look(?:s|ing)? after|tak(?:es|ing) care of|handl(?:es|ing|e)|renew(?:s|ing)?) (?:it|them|these|those|this|that)(?: papers?| ones?)?",
    '(?:(?:e|o)gul[ao]?r?|(?:e|o)tar|(?:এ|ও|সে)গুল(?:ো|া|ি)র?|(?:এ|ও|সে)টার) (?:(?:dayitt?[ewo]+|দায়িত্বে) (?:ke|kara|kar|কে|কারা|আছে কে)|(?:ke|কে) (?:dekh|renew|দেখ|নবায়ন)[\\p{L}\\p{M}]*(?: [\\p{L}\\p{M}]+)?)',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)
/** "Which licences do we have?": also those that run out long after */
const LICENCES_THERE = new RegExp(
  [
    "^(?:(?:which|what) (?:licen[cs]es|permits) (?:do we|does the company) (?:have|hold)|(?:show|list)(?: me)?(?: all)?(?: of)? (?:our|the company[’']?s?|the) (?:licen[cs]es|permits)",
    '(?:(?:amader|company r|আমাদের|কোম্পানির) )?(?:(?:ki|kon|কী|কি|কোন) ){1,2}(?:licen[cs]e|লাইসেন্স)(?: ?(?:gul[ao]|গুলো))? (?:ach?h?e|ase|আছে))[^\\p{L}\\p{M}]*$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

async function licencesThere(work: Work): Promise<Found> {
  // Asks by shelf and not for the expiring view, so licences that are good for years are listed
  // too.
  const { items } = await work.ask('documents.list', {
    ...{ shelf: 'licences', sort: 'expiry' as const, limit: LONGEST_PAGE },
  })
  const page = work.link('Documents', 'documents.hub', { shelf: 'licences' })
  if (!items.length) return { text: `No licence that you can see is in ${page}.` }
  const count = plural(items.length, 'official paper')
  return {
    text: [
      `**${count}** ${items.length > 1 ? 'are' : 'is'} there, as far as you can see:`,
      ...pointsOf(items, item => lineOf(work, item), page),
    ].join('\n'),
    found: count,
    isWritten: true,
  }
}

/**
 * Lists what runs out within some days. The service narrows by time, and kind and person are
 * filtered here. Questions about contracts can bring in probations as well, and a question about
 * which licences exist takes a path of its own.
 */
const expiring = skill({
  name: 'documents_expiring',
  title: 'Look which documents expire',
  module: 'documents',
  by: 'documents.list',
  asked: [
    'Which documents expire in the next 60 days?',
    'Which documents expire {when}?',
    'Which licences run out {when}?',
    'Which licences expire soon?',
    'Which licences do we have to renew {when}?',
    'কোন কাগজের মেয়াদ শেষ হচ্ছে?',
    'কার চুক্তি শেষ হচ্ছে?',
    'Does any paper run out {when}?',
    'What has to be renewed {when}?',
    'কোন কোন লাইসেন্স নবায়ন করতে হবে?',
    'Which licences should I worry about?',
    'Which licences are about to expire?',
    'Do we have to renew anything {when}?',
    'কোন কোন লাইসেন্সের তারিখ শেষ?',
    'কোন কোন লাইসেন্সের মেয়াদ শেষ হয়ে যাচ্ছে?',
    'Whose contract ends soon?',
    'সামনে কার কার চুক্তি শেষ হবে?',
    'What documents are about to run out?',
    'What expires {when}?',
    'কোন কোন কাগজ নবায়ন করা লাগবে?',
    'Papers expiring {when}',
    '{when} কোন কাগজের মেয়াদ শেষ?',
  ],
  takes: {
    when: someDays('the days to look at; without it, the next 60'),
    kind: oneOf('only these; without it, all documents', {
      contract: ['agreement', 'চুক্তি'],
      insurance: ['bima', 'বীমা'],
      visa: ['work permit'],
      'NID or passport': ['nid', 'passport', 'national id', 'এনআইডি', 'পাসপোর্ট'],
      permit: ['clearance', 'পারমিট'],
      certificate: ['সার্টিফিকেট', 'সনদ', 'sonod'],
    }),
    of: oneOf("only people's papers, none of the company's", {
      staff: [
        'employee',
        'employees',
        'worker',
        'workers',
        'people',
        'কর্মী',
        'কর্মীদের',
        'কর্মচারী',
        'কর্মচারীদের',
      ],
    }),
    whose: someForm('only where they ask whose these are', ASKS_WHOSE),
    keeper: someForm('only where they ask who looks after these', LOOKS_AFTER_THEM),
    probation: someForm('where they ask whose contract or probation ends', CONTRACT_OR_PROBATION),
    all: someForm('where they ask which licences there are, whenever those run out', LICENCES_THERE),
  },
  // Sets the kind as well as the form: with “contract” the run lists contracts, and the probation
  // value makes it add the probations that end in the same days.
  hears: text =>
    CONTRACT_OR_PROBATION.test(text)
      ? { kind: 'contract', probation: text }
      : LICENCES_THERE.test(text)
        ? { all: text }
        : undefined,
  // “Who is responsible for these?” runs the same search again with the earlier values kept, so
  // that “these” stays the same list, now with who filed each paper.
  next: (text, before) =>
    LOOKS_AFTER_THEM.test(text)
      ? { skill: 'documents_expiring', values: { ...before, keeper: text } }
      : undefined,
  async run(work, { when: days, kind, of, whose, keeper, probation, all }) {
    if (all) return licencesThere(work)
    // Dates are compared as text from here on, which works as long as they are written year first.
    // A span that begins by tomorrow and hasn't ended counts as soon, so papers already expired
    // belong to it; one that begins next month leaves them out.
    const when = days ?? { from: work.today, to: addDays(work.today, 60), label: 'in the next 60 days' }
    // of days that only begin later, nobody asks what has expired by now
    const isSoon = when.from <= addDays(work.today, 1) && when.to >= work.today
    // The span sent is at least 1 day, even for days that end today or lie in the past. That can
    // bring in papers that run out too late, which the filter on when.to removes below.
    const { items } = await work.ask('documents.list', {
      view: 'expiring',
      within: Math.max(1, daysBetween(work.today, when.to)),
      // what ran out and wasn't renewed comes first
      ...(!isSoon && { validOn: when.from }),
      limit: LONGEST_PAGE,
    })
    // a factory's certificates are its clearances and licences
    const isOfficial = (kind === 'certificate' || kind === 'permit') && !of && !whose
    const { kinds } = await work.ask('documents.boot')
    // Collects the types on the licences shelf, and stays empty unless the question is about
    // official papers. A licence then counts as a certificate although its title doesn't say so.
    const official = kinds.flatMap(({ key, shelf }) => (isOfficial && shelf === 'licences' ? key : []))
    // Contracts and identity papers are told by their type alone. Other kinds fit by an official
    // type or by the word in the title, and without a kind everything fits.
    const isKind = ({ type, title }: DocumentItem) =>
      kind === 'contract'
        ? CONTRACTS.includes(type)
        : kind === 'NID or passport'
          ? type === 'nid' || type === 'passport'
          : !kind || official.includes(type) || normText(title).includes(kind)
    // Only a paper that is tied to a person counts as one of the staff.
    const isMeant = (item: DocumentItem) => isKind(item) && (!of || Boolean(item.personId))
    const found = items.filter(item => item.expires <= when.to && isMeant(item))
    const page = work.link('Documents', 'documents.hub', { view: 'expiring' })
    const what = isOfficial ? 'licence or certificate' : `${of ? 'staff ' : ''}${kind ?? 'document'}`
    // Also used when nothing is found, where the singular is right: “No document that you can see
    // … expires”. Days that are wholly past get “expired”.
    const expires = when.to < work.today ? 'expired' : found.length > 1 ? 'expire' : 'expires'
    // Must come before the general answer for an empty list, which would leave the probations out.
    if (!found.length && kind === 'contract') return { text: await probationInstead(work, when) }
    if (!found.length)
      return {
        text: `No ${what} that you can see ${isSoon ? 'has expired or ' : ''}${expires} ${when.label}: see ${page}.${kind === 'NID or passport' ? ' On many, no last day is noted.' : ''}${kind === 'certificate' ? ' One for a course that was passed here has no last day.' : ''}`,
      }
    const count = plural(found.length, isOfficial ? 'official paper' : what)
    return {
      text: [
        found.some(({ expires }) => expires < work.today) && isSoon
          ? `${count} ${found.length === 1 ? 'has' : 'have'} expired or ${expires} ${when.label}:`
          : `${count} ${expires} ${when.label}:`,
        ...pointsOf(
          found,
          item => `${lineOf(work, item)}${keeper && item.by ? `, filed by ${item.by}` : ''}`,
          page,
        ),
        ...(keeper ? [NOT_WHO_RENEWS] : []),
        ...(probation ? await probationThen(work, when) : []),
      ].join('\n'),
      found: count,
      isWritten: true,
    }
  },
})

/** Most contracts have no last day noted here, while a probation has one. */
async function probationInstead(work: Work, { from, to, label }: Record<'from' | 'to' | 'label', string>) {
  const unknown = `No contract that you can see is noted to end ${label}, though one may say so in its text.`
  // The first line of the probations joins the sentence about contracts, and the people follow on
  // lines of their own. If the probations can't be read, the list is empty and trim removes the
  // space left over.
  const [first = '', ...people] = await probationThen(work, { from, to })
  return [`${unknown} ${first}`.trim(), ...people].join('\n')
}

async function probationThen(work: Work, { from, to }: Record<'from' | 'to', string>) {
  const all = await whereOpen(allOnProbation(work))
  if (!all) return []
  // Both the first and the last day count. People without a known end are not in this list, which
  // is why the empty answer is worded more carefully when there are some: only what is entered can
  // be ruled out.
  const ending = all.known.filter(({ end }) => from <= end && end <= to)
  if (!ending.length)
    return [all.unknown.length ? 'No probation is entered that ends then.' : 'Nobody’s probation ends then.']
  return [
    'Probation ends then for:',
    ...pointsOf(
      ending,
      ({ id, name, end }) => `${work.person(id, name)}: ${shortDate(end)}`,
      work.link('People', 'people.directory'),
    ),
  ]
}

const contractEnd = skill({
  name: 'person_contract_end',
  title: 'Look when a contract ends',
  module: 'documents',
  by: 'documents.list',
  asked: [
    "When does {who}'s contract end?",
    'When does my contract end?',
    'Until when is the contract of {who}?',
    '{who} এর চুক্তি কবে শেষ?',
    'আমার চাকরির চুক্তি কবে শেষ?',
  ],
  takes: { who: somebody('whose; without it, their own') },
  async run(work, { who = work.me }) {
    const { items } = await work.ask('documents.list', { person: who.id, limit: LONGEST_PAGE })
    // Three outcomes follow from these two lists: no contract at all, contracts without a last
    // day, which are still listed with a note, or only those that have one.
    const contracts = items.filter(({ type }) => CONTRACTS.includes(type))
    const ending = contracts.filter(({ expires }) => expires)
    const whose = who.id === work.me.id ? 'yours' : work.person(who.id, who.name)
    const page = work.link('Documents', 'documents.hub', { person: who.id })
    if (!contracts.length) return { text: `There is no contract of ${whose} that you can see in ${page}.` }
    return {
      text: [
        ...(ending.length ? [] : [`No last day is noted for a contract of ${whose}:`]),
        ...pointsOf(ending.length ? ending : contracts, item => lineOf(work, item), page),
      ].join('\n'),
      found: plural(contracts.length, 'contract'),
      isWritten: true,
    }
  },
})

/**
 * The types that count as a contract, both for what expires and for when somebody's contract ends.
 * A type added here changes both answers.
 */
const CONTRACTS = ['contract', 'agreement']

/**
 * The one line by which a document is shown in the answers here. The type is left out when it is
 * “other” or the title already says it, so “Fire licence” isn't followed by “Licence”.
 */
function lineOf(work: Work, { id, title, type, typeLabel, personName, issued, expires, at }: DocumentItem) {
  const facts = [
    type === 'other' || normText(title).includes(normText(typeLabel)) ? '' : typeLabel,
    personName,
    expires && `${expires < work.today ? 'expired on' : 'valid until'} ${shortDate(expires)}`,
    !expires && (issued ? `of ${shortDate(issued)}` : `added ${shortDate(at)}`),
  ].filter(Boolean)
  // There is at least one fact after the colon, because a paper without a last day gets the day it
  // was issued or added. On its last day it still reads “valid until”, and “expired on” from the
  // day after.
  return `${work.link(title, 'documents.hub', { id })}: ${facts.join(', ')}`
}

/**
 * The skills are not exported one by one, so a new one has to be added here to be reached from
 * outside.
 */
export const findSkills = [findDocument, aboutDocument, expiring, contractEnd, deleteDocument]
