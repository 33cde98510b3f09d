/*
 * Tells people where something about somebody is changed, such as pay, job title, bank account or
 * a letter, and changes nothing itself. `hears` picks the person and the subject out of plain
 * sentences by patterns, `takes` describes the same values, and `run` turns them into directions.
 * What the caller may see of the person decides the answer: helpers return a text, or undefined
 * where the way is closed, and then `run` names who can decide.
 */
import { joinNames } from '../../../model/names'
import { needed, oneOf, skill, somebody, someText, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { doesSalaries } from './does-salaries'
import { preparedWarning, whyWarned } from './prepared-warning'

/** What is changed about somebody, and the letters that people name, by their keys among the company's own. */
const WANTED = {
  pay: [
    ...[
      'raise',
      'increment',
      'salary',
      'pay',
      'basic',
      'beton',
      'taka more',
      'more from',
      'promote',
      'promotion',
      'betan',
      'supervisor',
      'line chief',
      'line leader',
    ],
    ...['বেতন', 'ইনক্রিমেন্ট', 'প্রমোশন'],
  ],
  title: ['job title', 'designation', 'pod bodlate', 'পদবি'],
  account: [
    ...[
      'cash',
      'ক্যাশ',
      'ক্যাশে',
      'bank',
      'bank account',
      'account number',
      'bkash',
      'bkash number',
      'nagad',
      'nagad number',
    ],
    ...['ব্যাংক', 'একাউন্ট', 'একাউন্ট নম্বর', 'বিকাশ', 'বিকাশ নম্বর', 'নগদ নম্বর'],
  ],
  details: [
    ...['number', 'phone', 'address', 'photo', 'emergency contact', 'email', 'nid', 'blood group'],
    ...['name', 'last name', 'surname', 'nam', 'spelling', 'banan', 'thikana', 'marital status', 'married'],
    ...['date of birth', 'birthday', 'birth date', 'jonmo tarikh', 'moved'],
    ...['নম্বর', 'ফোন', 'ঠিকানা', 'নাম', 'নামের', 'বানান', 'জন্ম তারিখ', 'জন্মতারিখ', 'রক্তের গ্রুপ', 'ইমেইল'],
  ],
  letter: ['letter', 'certificate', 'চিঠি', 'লেটার', 'সার্টিফিকেট', 'সনদ'],
  appointment: [
    ...['appointment letter', 'joining letter', 'appointment', 'niyog potro', 'niyogpotro'],
    ...['নিয়োগপত্র', 'নিয়োগপত্রটা', 'নিয়োগ পত্র'],
  ],
  'salary-cert': ['salary certificate', 'বেতনের সনদ', 'স্যালারি সার্টিফিকেট'],
  employment: [
    ...['employment certificate', 'job certificate', 'chakrir certificate', 'প্রত্যয়নপত্র'],
    ...['চাকরির সার্টিফিকেট', 'চাকরির সনদ'],
  ],
  experience: ['experience certificate', 'experience letter', 'অভিজ্ঞতার সনদ'],
  release: ['release letter', 'relieving letter', 'ছাড়পত্র'],
  confirmation: ['permanent', 'স্থায়ী', 'confirmation letter', 'কনফার্মেশন লেটার', 'স্থায়ীকরণের চিঠি'],
  warning: ['warning letter', 'warning', 'warn', 'সতর্ক', 'ওয়ার্নিং'],
  'show-cause': ['show cause', 'showcause', 'shokoj', 'শোকজ'],
  noc: ['noc', 'এনওসি'],
  appreciation: ['appreciation letter', 'appreciation', 'thank you letter', 'প্রশংসাপত্র'],
  note: ['a note in the file'],
}

export const changeSomebody = skill({
  name: 'person_change',
  title: 'Find where something is changed about somebody',
  module: 'people',
  by: 'people.get',
  guides: true,
  asked: [
    'Promote {who}',
    'Give {who} a warning',
    'Write a letter for {who}',
    'Write a confirmation letter for {who}',
    'Write a salary certificate for {who}',
    "Change {who}'s job title",
    "Raise {who}'s salary",
    "Where do I change {who}'s bank account?",
    "Change {who}'s phone number",
    '{who} এর বিকাশ নম্বর কোথায় বদলাব?',
    '{who} কে প্রমোশন দিতে চাই',
    '{who} এর বেতন বাড়াতে চাই',
    'Write an experience certificate for {who}',
    'Make a letter for {who}',
    'Make a certificate for {who}',
    '{who} এর জন্য একটা চিঠি বানাও',
    '{who} কে একটা সার্টিফিকেট দিতে হবে',
    'Give {who} a raise',
    'Write an appointment letter for {who}',
    '{who} কে সতর্ক করতে চাই',
    '{who} এর বেতন বাড়াও',
  ],
  // The first form that fits wins: an amount of pay, a detail that has changed, a note, a letter
  // with its reason, then a bare warning. A warning is returned without `who`, and undefined means
  // that none of these forms was heard.
  hears(text) {
    // Each form of the pattern fills a group of its own, and the defaults hand the name on from
    // left to right, so their order matters. “Set Sumi's salary to 22,000” fills only `whose`, and
    // `who` becomes Sumi.
    const { raised, whose = raised, who = whose } = PAY_TO_SET.exec(text)?.groups ?? {}
    if (who) return { who, what: 'pay' }
    const changed = HAS_CHANGED.map(form => form.exec(text)?.groups).find(Boolean)
    // “bkash number” is an account, “phone number” is one of the details.
    if (changed?.who)
      return { who: changed.who, what: IS_ACCOUNT.test(changed.what ?? '') ? 'account' : 'details' }
    const noted = NOTED.map(form => form.exec(text)?.groups?.who).find(Boolean)
    if (noted) return { who: noted, what: 'note' }
    // The letter is handed on in the words that were used, such as “experience certificate”, and
    // not as a key of `WANTED`.
    const { letter, reader } = LETTER_AND_WHY.exec(text)?.groups ?? {}
    if (letter && reader) return { who: reader, what: letter }
    return WARNS.test(text) ? { what: 'warning' } : undefined
  },
  takes: {
    who: needed(somebody('who it is about'), 'Who is it about?'),
    what: oneOf('what they want to change, or which letter they want', WANTED),
    purpose: { ...someText('of a letter: what it is for, such as “a visa”'), aside: whatFor },
    why: { ...someText('of a warning: what they did, such as “he left the line alone”'), aside: whyWarned },
  },
  async run(work, { who, what: said, why, purpose }) {
    // Only a warning with a reason can be prepared. Where nothing comes back, the usual directions
    // for a letter follow.
    const warning = said === 'warning' && why && (await preparedWarning(work, who, why))
    if (warning) return warning
    if (said === 'account' || said === 'details') return { text: await whereTheirs(work, said, who) }
    if (said === 'note') {
      // Passed as theirs without a look at the scope; if the letters aren't open to the caller,
      // the answer just ends without a draft.
      const letter = await whereWritten(work, 'appreciation', who, true)
      return {
        text: `I wrote nothing, as profiles keep no notes. What is to stay on file is a letter or a warning.${letter ? ` ${letter}` : ''}`,
      }
    }
    const { scope, reportsTo } = await work.ask('people.get', who.id)
    const person = work.person(who.id, who.name)
    if (!said && scope === 'all')
      return {
        text: `I changed nothing. What is kept about somebody is changed on their profile: open that of ${person}. Their job and manager stand there under Work, promotions and increments under Grade.`,
      }
    // Reached without a subject only by those who don't see everything of the person: they get the
    // answer about pay.
    const what = said ?? 'pay'
    // A job title is changed directly by those with scope “all”; for others it goes the way of a
    // promotion. What is neither pay nor title is a letter here.
    const where =
      what === 'pay'
        ? await wherePayIsRaised(work, who.id, person)
        : what === 'title'
          ? scope === 'all'
            ? `“Job title” is changed on the profile of ${person}, under Work.`
            : await wherePayIsRaised(work, who.id, person)
          : await whereWritten(work, what, who, scope === 'all' || scope === 'manager', purpose)
    if (where) return { text: where }
    const whose = who.id === work.me.id ? 'your' : 'their'
    // The manager is named only to somebody else: whoever leads the person, or bears the name in
    // `reportsTo`, is sent to a People admin alone.
    return {
      text: `That is up to ${reportsTo && reportsTo !== work.me.name && scope !== 'manager' ? `**${reportsTo}**, ${whose} manager, or ` : ''}a People admin.`,
    }
  },
})

/** "Hasina r beton january theke 21500 taka korte chai", "sumir basic 500 taka barao january theke", "set Sumi's salary to 22,000" */
const SINCE = '(?:(?:\\S+ ){1,3}(?:theke|থেকে) )?'
/**
 * An amount in digits is required, so a mere question about pay doesn't fit. In “sumir basic 500
 * taka barao january theke” the name is taken as short as possible, which leaves “sumi” and the
 * ending “r”. Forms like “korche”, which tell what is being done, are kept out, and so is “give me
 * …”. The pattern is normalised because some Bangla letters can be written as one or two code
 * points.
 */
const PAY_TO_SET = new RegExp(
  [
    `^${SINCE}(?<who>[\\p{L}\\p{M} ]{2,40}?) ?(?:er|r|ের|র|এর) (?:beton|salary|pay|basic|বেতন|বেসিক|স্যালারি) ${SINCE}৳?[\\d০-৯][\\d০-৯,.]*(?: ?(?:taka|tk|hajar|hazar|k|টাকা|হাজার))*`,
    ' (?:(?:kor(?![a-z]*e?ch?h?)|কর(?!ছ|েছ))[\\p{L}\\p{M}]*',
    '|(?:bar(?:a[on]|a?be?|abo|ate|a[iy]e?|iye)|বাড়(?:াও|ান|াবেন?|াবো?|াতে|ায়ে|িয়ে|বে))(?![\\p{L}\\p{M}]))(?: \\S+){0,3}[\\s.!।]*$',
    "|^(?:please |pls )?(?:set|change|make|raise|increase) (?<whose>[\\p{L}\\p{M} ]{2,40}?)['’]?s (?:salary|pay|basic) to ৳?\\d[\\d,.]*",
    '|^(?:please |pls )?(?:give|pay) (?<raised>(?!me |us )[\\p{L}\\p{M} ]{2,40}?) ৳?\\d[\\d,.]*(?: ?(?:taka|tk|k))? (?:more|extra) (?:per|a|each|every) month[^\\p{L}\\p{N}]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "Mizanur changed his number, 01811…", "Hasina's emergency contact is her brother now", "Rokeya r thikana bodlaise" */
const DETAIL = [
  '(?<what>(?:(?:phone|mobile|bank|account|bkash|nagad|wallet|home) )*(?:number|phone|mobile|address|account|bkash|nagad|e-?mail|name|photo|emergency contact|marital status)',
  '|thikana|nam(?:ber)?|nombor|ঠিকানা|নাম|নম্বর|নাম্বার|(?:ব্যাংক )?একাউন্ট(?: নম্বর)?|বিকাশ(?: নম্বর)?)(?![\\p{L}\\p{M}])',
].join('')
/**
 * One to three words, as few as fit. The words ruled out at the start count only as whole words:
 * “ami” is no name, but “Amin” is.
 */
const PERSON =
  '(?<who>(?!(?:i|we|my|our|who|the|has|did|ami|amar|আমি|আমার)(?![\\p{L}\\p{M}]))[\\p{L}\\p{M}.]+(?: [\\p{L}\\p{M}.]+){0,2}?)'
/**
 * Sets the same normal form and flags for patterns glued from pieces. Without the `g` flag they
 * keep no position between calls, so they can be shared. It must stand above the lists that call
 * it while the module loads.
 */
const told = (form: string) => new RegExp(form.normalize('NFKC'), 'iu')
/**
 * `[^?]*$` at the end keeps out questions. “Rokeya r thikana bodlaise” gives “Rokeya” as `who` and
 * “thikana” as `what`.
 */
const HAS_CHANGED = [
  told(`^${PERSON} (?:has |just )*(?:changed (?:his|her|their)|(?:has|got) an? new) ${DETAIL}[^?]*$`),
  told(`^${PERSON}['’]?s (?:new )?${DETAIL} (?:has |just )*(?:changed|is (?=[^?]* now[^\\p{L}]))[^?]*$`),
  told(
    `^${PERSON} ?(?:er|r|ের|র|এর) (?:notun |নতুন )?${DETAIL}(?: ?(?:ta|টা))? (?:bodla(?:i|ye?)(?:s|chh?)e|(?:change|bodol) (?:hoi?(?:ye)?(?:s|chh?)e|kor(?:s|chh?|echh?)e)|বদলেছে|বদলাইছে|পাল্টেছে|বদল হয়েছে)[^?]*$`,
  ),
]
/**
 * Needs no word boundaries, since it is tested only on the few words that `DETAIL` has caught.
 */
const IS_ACCOUNT = told('bank|account|bkash|nagad|wallet|একাউন্ট|বিকাশ')

/** "I need an experience certificate for Rubel, he's applying for a visa" */
const LETTER_AND_WHY =
  /^(?:(?:please|pls) )?(?:i )?(?:need|want|make|write|prepare) (?:me )?an? (?<letter>(?:\p{L}+[ -]){0,2}(?:certificate|letter|noc)) for (?<reader>\p{L}+(?: \p{L}+)?),? (?:because |as |since )?(?:s?he|his|her)(?!\p{L})/iu

/** "Note in Mizanur's file that he handled it well", "add a note to Hasina's profile" */
const NOTED = [
  told(
    "^(?:(?:please|pls|can you)[\\s,]+)*(?:note|write|put|add|record|keep|make)(?: (?:it|down|a note|an entry|a remark))* (?:in|on|to|into) (?<who>(?!(?:my|the|our|his|her|their) )\\p{L}+(?: \\p{L}+)??)(?:['’]?s)? (?:file|profile|record|personnel file)(?!\\p{L})",
  ),
]

/** "…, it's for her visa, addressed to the High Commission", "bank loan er jonno": beside for whom it is */
function whatFor(text: string) {
  // Has to be a function declaration: `changeSomebody` above takes it while the module loads,
  // before a constant down here would be set.
  return FOR_WHAT.map(form => form.exec(text)?.[1]?.trim()).find(Boolean)
}
/**
 * The English form wants “his”, “her”, “their” or “a” after “for”, so “for Rubel” isn't taken as a
 * purpose. From “bank loan er jonno” the second form keeps “bank loan”.
 */
const FOR_WHAT = [
  told('(?<!\\p{L})for ((?:his|her|their|an?) [^;.?!]{2,100})'),
  told(
    '(?<![\\p{L}\\p{M}])((?:visa|bank|loan|passport|basha|ভিসা|ব্যাংক|লোন|পাসপোর্ট|বাসা)[^,;.।]{0,20}?) ?(?:er|r|এর|ের|র) (?:jonn?o|জন্য)',
  ),
]

/** "Warning dao", "give a warning": to whoever was just spoken of, and no question about who got one */
const WARNS = new RegExp(
  [
    '^(?:(?:ok(?:e|ay)?|then|now|please|pls|just)[\\s,]+)*(?:give|issue|send|write) (?:an? )?(?:written |verbal |formal )?warning(?: letter)?[\\s.!]*$',
    '^(?:(?:ok(?:e|ay)?|tah?ole|ekhon|তাহলে|এখন)[\\s,]+)*(?:(?:ekta|একটা) )?(?:warning|ওয়ার্নিং|সতর্কতা)(?: (?:letter|লেটার))? (?:(?:diye|দিয়ে) )?(?:d(?:ao|en|in|iyo|ibo|ite (?:chai|hobe))|দ(?:াও|েন|িন|িও|িবো?|েবো?|িতে (?:চাই|হবে)))[\\s.!।]*$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/** What people change about themselves, as it is for whoever asks */
export async function whereTheirs(
  work: Work,
  what: 'account' | 'details',
  { id, name }: { id: string; name: string },
) {
  const section =
    what === 'account' ? ', under Pay and payout: a new one is checked before anything goes there' : ''
  if (id === work.me.id) return `You change that in ${work.link('My profile', 'people.me')}${section}.`
  // Asked only about others, as the answer for oneself doesn't depend on the scope.
  const { scope } = await work.ask('people.get', id)
  if (scope === 'all') return `You change that on the profile of ${work.person(id, name)}${section}.`
  return `${work.person(id, name)} changes that in My profile${section}. A People admin can do it as well.`
}

/**
 * Goes from the most direct way to the least: a proposal that waits, the buttons under Grade, the
 * Salary page, and setting a first grade. Undefined means that the caller has none of these.
 */
async function wherePayIsRaised(work: Work, id: string, person: string) {
  const grade = await whereOpen(work.ask('grades.person.get', id))
  // Comes before the check for a current grade, or somebody would be told to propose a raise while
  // one is waiting.
  if (grade?.can.promote && grade.pending) {
    const { kindLabel, by } = grade.pending
    return `${kindLabel} of ${person} is proposed already by ${by === work.me.name ? 'you' : `**${by}**`}, and waits for approval: see Grade on that profile.`
  }
  if (grade?.can.promote && grade.current)
    return `Open the profile of ${person}, and press “Promote” or “Give an increment” under Grade.`
  if (await doesSalaries(work))
    return `Open ${person} in ${work.link('Salary', 'compliance.salary')}, under People: what they earn is changed there.`
  if (grade?.can.edit)
    return `Open the profile of ${person}, and press “Set grade” first: promotions and increments go from there.`
  return undefined
}

/**
 * `letter` is the beginning of a template's key, so it may fit several templates or none.
 */
async function whereWritten(
  work: Work,
  letter: string,
  { id, name }: { id: string; name: string },
  isTheirs: boolean,
  purpose = '',
) {
  const person = work.person(id, name)
  // Stands before the check of `isTheirs`, so whoever does the salaries gets this answer for
  // people they don't lead, too.
  if (letter === 'salary-cert' && (await doesSalaries(work)))
    return `Open ${person} in ${work.link('Salary', 'compliance.salary')}, under People, and press “Salary certificate”.`
  const library = isTheirs ? await whereOpen(work.ask('docs.letters')) : undefined
  if (!library) return undefined
  // there are several kinds of NOC
  const found = library.templates.filter(({ key, hidden }) => !hidden && key.startsWith(letter))
  const names = joinNames(
    found.map(({ name }) => `“${name}”`),
    'or',
  )
  const [first] = found
  // `every` is true of an empty list, hence the check for `first`. Only an explicit false bars the
  // letter; a template that says nothing about `canIssue` counts as open.
  if (first && found.every(({ canIssue }) => canIssue === false))
    return `You can’t issue the letter ${names}. ${first.keptBack || 'That is for owners and People admins.'}`
  const isOne = first && found.length === 1
  // With one template its key opens the draft; with several or none, “1” stands in its place and
  // the person chooses there. The purpose is added only if there is one.
  const draft = work.link(isOne ? `${first.name} for ${name}` : `New letter to ${name}`, 'docs.sent', {
    ...{ new: isOne ? first.key : '1', for: id },
    ...(purpose && { purpose }),
  })
  return isOne
    ? `${draft}: this opens it with what is on file${purpose && `, for ${purpose}`}. Look it over, and issue it there. Nothing was sent yet.`
    : `${draft}: choose ${names || 'which one it is'} there. Nothing was sent yet.`
}
