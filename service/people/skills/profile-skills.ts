/*
 * Turns questions about staff into answers read from people.get, for one profile or, with a team,
 * for many at once. takes and hears supply the values, next can pass the question on to another
 * skill, and run words the answer; where who is left out, it is the asker. For contacts, missing
 * details, emergencies and probation, an undefined field is closed to the asker while an empty one
 * is open with nothing on file, and the answers keep the two apart.
 */
import { daysBetween, longDayText } from '../../../model/dates'
import { MEETS_THEM } from '../../../model/leads/meets-them'
import { isSameName, withoutTitle } from '../../../model/names'
import { monthsBetween } from '../../../model/periods'
import { plural, upperFirst } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { refuse } from '../../kernel/refusal'
import { needed, oneOf, skill, somebody, someGroup, someRecord, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { staffOf } from './staff'
import { peopleStaff } from './whom-to-ask-skill'

const STAFF_NUMBER = [
  ...['employee number', 'employee id', 'employee code', 'staff number', 'staff id', 'emp id', 'emp code'],
  ...['কর্মী নম্বর', 'কর্মী আইডি', 'এমপ্লয়ি আইডি'],
]

const contact = skill({
  name: 'person_contact',
  title: 'Look up how to reach somebody',
  module: 'people',
  by: 'people.get',
  asked: [
    "What is {who}'s phone number?",
    "{who}'s number",
    'How can I reach {who}?',
    'Call {who}',
    "What is {who}'s email address?",
    '{who} এর ফোন নম্বর কত?',
    "Give me {who}'s mobile number",
    'How do I get hold of {who}?',
    '{who} এর মোবাইল নম্বর দাও',
    '{who} এর ইমেইল কী?',
    'How can I call {who}?',
    '{who} কে ফোন করব কীভাবে?',
    "I need {who}'s phone number",
    '{who} এর নম্বর লাগবে',
  ],
  takes: {
    who: somebody('whose number or address; without it, their own'),
    about: oneOf('where they ask for the number of an employee, and not of a phone', { staff: STAFF_NUMBER }),
  },
  // A question on meeting somebody goes to lead_standing, with the person found here passed on as
  // the lead. Without who there is nobody to pass on, and the question stays here.
  next: (text, { who }) =>
    who && MEETS_THEM.test(text)
      ? { skill: 'lead_standing', values: { lead: who, about: 'meeting' } }
      : undefined,
  async run(work, { who = work.me, about }) {
    const { name, phone, whatsapp, email, reportsTo } = await work.ask('people.get', who.id)
    const profile = work.person(who.id, name)
    if (about)
      return {
        text: `${who.id === work.me.id ? 'Your' : `${profile}’s`} employee number isn’t on the profile: it is kept with the salaries, and printed on pay slips.`,
      }
    const leads = who.id === work.me.id ? [] : await leadsCalled(work, name)
    // colleagues aren't shown them, which is something else than there being none
    if (phone === undefined) {
      // Where the chat list isn't open to the asker, this is undefined and reads as not in chat,
      // so the answer names the manager. If reportsTo is missing as well, it names a People admin.
      const isInChat = (await whereOpen(work.ask('chat.people')))?.some(({ id }) => id === who.id)
      const instead = isInChat
        ? `You can write to them in ${work.link('Chat', 'chat')}.`
        : `They can't be reached in Chat yet either: ask ${reportsTo ? `**${reportsTo}**, their manager` : 'a People admin'}.`
      const text = `${profile}'s number and address aren't open to you. ${instead}`
      return leads.length
        ? { text: [...leads, `If you mean your colleague: ${text}`].join('\n'), isWritten: true }
        : { text }
    }
    // An empty phone is still told, as “none on file”. WhatsApp and email appear only if filled
    // in, and a WhatsApp number equal to the phone isn't repeated; filter drops the entries that
    // came out empty.
    const ways = [
      phone ? `- Mobile: **${phone}**` : '- Mobile: none on file',
      whatsapp && whatsapp !== phone && `- WhatsApp: **${whatsapp}**`,
      email && `- Email: **${email}**`,
    ].filter(Boolean)
    const alike = leads.length ? ['Also called so:', ...leads] : []
    return { text: [profile, ...ways, ...alike].join('\n'), isWritten: true }
  },
})

/** "Dr Mehedi's number" may be that of a lead who has the name of a colleague. */
async function leadsCalled(work: Work, name: string) {
  // Titles come off both names before they are compared, so a lead “Dr Mehedi” can match a
  // colleague “Mehedi”. Leads without a phone are dropped, having nothing to offer here, and a
  // list that isn't open counts as empty.
  const found = (await whereOpen(work.ask('leads.find.list', name))) ?? []
  return found
    .filter(lead => lead.phone && isSameName(withoutTitle(lead.name), withoutTitle(name)))
    .map(
      ({ id, name, biz, phone }) =>
        `- ${work.link(name, 'leads.lead', { id })}${biz && ` (${biz})`}, a lead: **${phone}**`,
    )
}

const teamContacts = skill({
  name: 'team_contacts',
  title: "Look up a team's numbers",
  module: 'people',
  by: 'people.dir',
  asked: [
    'Phone numbers of my team',
    "Everybody's phone number",
    'Give me the phone list',
    'Give me the email addresses of my team',
    'আমার টিমের সবার ফোন নম্বর',
    'সবার মোবাইল নম্বর দাও',
  ],
  takes: { group: someGroup },
  async run(work, { group }) {
    const people = (await staffOf(work)).filter(({ id }) => !group || group.has(id))
    const directory = `the ${work.link('directory', 'people.directory')}`
    // Checked before any profile is asked for, as each person costs a people.get of their own: 20
    // people are listed, 21 get this text.
    if (people.length > MOST_CONTACTS)
      return {
        text: `These are ${people.length} people, too many to list here. Ask me for one of them, or for a team. A number that is on file and open to you is also on their profile: see ${directory}.`,
      }
    const profiles = await Promise.all(people.map(({ id }) => work.ask('people.get', id)))
    const open = profiles.filter(({ phone }) => phone !== undefined)
    const closed = profiles.length - open.length
    // everybody sees their own, which nobody asks for
    if (closed && open.every(({ id }) => id === work.me.id))
      return {
        text: `Their numbers aren't open to you. You can write to them in ${work.link('Chat', 'chat')}.`,
      }
    return {
      text: [
        `Numbers and addresses${group ? ` ${group.label}` : ''}:`,
        ...open.map(({ id, name, phone, email }) => {
          const ways = [phone && `**${phone}**`, email].filter(Boolean).join(', ')
          return `- ${work.person(id, name)}: ${ways || 'none on file'}`
        }),
        ...(closed ? [`Those of ${plural(closed, 'other')} aren't open to you.`] : []),
      ].join('\n'),
      isWritten: true,
    }
  },
})
const MOST_CONTACTS = 20

const missingDetails = skill({
  name: 'people_missing',
  title: 'Look whose details are missing',
  module: 'people',
  by: 'people.joining',
  asked: [
    'Who has no phone number on file?',
    'Who has no emergency contact?',
    'Whose blood group is missing?',
    'কার কার ফোন নম্বর নেই?',
    'কার জরুরি নম্বর দেওয়া নেই?',
  ],
  takes: {
    what: needed(
      oneOf('which detail', {
        phone: ['phone', 'phone number', 'mobile', 'ফোন'],
        emergency: ['emergency', 'emergency contact', 'জরুরি'],
        bloodGroup: ['blood', 'blood group', 'রক্তের গ্রুপ'],
        presentAddress: ['address', 'ঠিকানা'],
      }),
      'Which detail: phone, emergency contact, blood group or address?',
    ),
    group: someGroup,
  },
  async run(work, { what, group }) {
    const people = (await staffOf(work)).filter(({ id }) => !group || group.has(id))
    const directory = `the ${work.link('directory', 'people.directory')}`
    if (people.length > MOST_LOOKED_AT)
      return {
        text: `These are ${people.length} people, more than I look through at once. Name a team, or see ${directory}.`,
      }
    const profiles = await Promise.all(people.map(({ id }) => work.ask('people.get', id)))
    // length works for the text fields and for the list of emergency contacts. A closed field
    // gives undefined, not 0, so nobody is named as lacking something that the asker merely can't
    // see.
    const found = profiles.filter(profile => profile[what]?.length === 0)
    const where = group ? ` ${group.label}` : ''
    if (!found.length) return { text: `Everybody${where} whose profile is open to you has that on file.` }
    const count = plural(found.length, 'person', 'people')
    // One closed field is enough to make the count a partial one, and the heading then says so: 3
    // found and 2 closed reads “3 people”, followed by “of those whose profile is open to you”.
    const isPart = profiles.some(profile => profile[what] === undefined)
    return {
      text: [
        `${count}${where} without ${DETAILS[what]} on file${isPart ? ', of those whose profile is open to you' : ''}:`,
        ...pointsOf(found, ({ id, name }) => work.person(id, name), directory),
      ].join('\n'),
      found: count,
    }
  },
})
const MOST_LOOKED_AT = 100
/**
 * Shares its keys with the choices of `what`, which are also the names of the profile fields. A
 * new detail needs the same key in all three.
 */
const DETAILS = {
  phone: 'a phone number',
  emergency: 'an emergency contact',
  bloodGroup: 'a blood group',
  presentAddress: 'an address',
}

/**
 * These words, like those of HOME, narrow the answer to one kind of fact. Without either, the
 * contacts, blood group and present address are given together.
 */
const BLOOD = ['blood group', 'rokter', 'রক্তের', 'ব্লাড']
const HOME = [
  ...['home address', 'live', 'stay', 'house', 'village', 'is from', 'thake', 'thikana', 'basha'],
  ...['bari', 'ঠিকানা', 'বাসা', 'বাড়ি', 'থাকে', 'এসেছে'],
]

const emergency = skill({
  name: 'person_emergency',
  title: 'Look up whom to call in an emergency',
  module: 'people',
  by: 'people.get',
  asked: [
    "Who is {who}'s emergency contact?",
    "What is {who}'s blood group?",
    "What is {who}'s address?",
    'Where does {who} live?',
    'Whom do I call if something happens to {who}?',
    '{who} এর রক্তের গ্রুপ কী?',
    '{who} এর বাসা কোথায়?',
    '{who} কোথায় থাকে?',
    'Emergency number of {who}',
    '{who} এর জরুরি নম্বর কত?',
    'Where does {who} live now?',
    'Home address of {who}',
    '{who} এর ঠিকানা কী?',
    '{who} এর বাড়ি কোথায়?',
    '{who} এর ব্লাড গ্রুপ কী?',
  ],
  takes: {
    who: somebody('who it is about; without it, they themselves'),
    about: oneOf('where they ask only for that', { blood: BLOOD, address: HOME }),
  },
  async run(work, { who = work.me, about }) {
    const { name, emergency, bloodGroup, presentAddress, permanentAddress } = await work.ask(
      'people.get',
      who.id,
    )
    const profile = work.person(who.id, name)
    // Closed contacts stay undefined and their line is dropped, whereas an empty list is kept and
    // told as “nobody on file”.
    const contacts = emergency?.map(
      ({ name, relation, phone }) => `${name}${relation && ` (${relation})`}, **${phone}**`,
    )
    const isAsked = (part: typeof about) => !about || about === part
    // The permanent address appears only where the address is asked for outright and differs from
    // the present one. The two are compared as written, before their line breaks are joined.
    const facts = [
      !about && contacts && `- To call: ${contacts.join('; ') || 'nobody on file'}`,
      isAsked('blood') && bloodGroup !== undefined && `- Blood group: ${bloodGroup || 'none on file'}`,
      isAsked('address') &&
        presentAddress !== undefined &&
        `- Address: ${inOneLine(presentAddress) || 'none on file'}`,
      about === 'address' &&
        permanentAddress &&
        permanentAddress !== presentAddress &&
        `- Permanent address: ${inOneLine(permanentAddress)}`,
    ].filter(Boolean)
    // An open field without content still yields a “none on file” line for contacts, blood group
    // and present address, so having no facts means that what was asked for is closed.
    if (!facts.length) return { text: `You can't see that of ${profile}. Ask a People admin.` }
    // people fill that in themselves
    return { text: [profile, ...facts].join('\n'), isWritten: true }
  },
})

/**
 * “A”, a line break and “B” become “A, B”: each fact is one line of a list, and a break inside an
 * address would split its item.
 */
const inOneLine = (address: string) => address.replaceAll(/\s*\n\s*/g, ', ')

const STARTED = [
  ...['since when', 'how long', 'join', 'joined', 'joining date', 'start', 'started', 'start date'],
  ...['জয়েন', 'যোগ', 'কবে থেকে', 'কত দিন', 'কত বছর', 'kobe theke', 'koto din', 'koto bochor', 'koy bochor'],
]

const ON_TEAM = [
  ...['which line', 'which team', 'kon line', 'kon team', 'কোন লাইনে', 'কোন টিমে'],
  ...['line', 'team', 'লাইন', 'লাইনে', 'টিম', 'টিমে'],
]

const position = skill({
  name: 'person_position',
  title: 'Look up what somebody does',
  module: 'people',
  by: 'people.get',
  asked: [
    'Who is {who}?',
    'What does {who} do here?',
    'How long has {who} been here?',
    'When did {who} join?',
    "What is {who}'s joining date?",
    '{who} কবে জয়েন করেছে?',
    '{who} কবে যোগ দিয়েছে?',
    '{who} কী কাজ করে?',
    "What is {who}'s job title?",
    'Which department is {who} in?',
    '{who} কোন বিভাগে কাজ করে?',
    '{who} এর পদ কী?',
    '{who} কত দিন ধরে এখানে আছে?',
    '{who} কত বছর ধরে কাজ করছে?',
    'Since when does {who} work here?',
    '{who} কবে থেকে কাজ করে?',
    'When did {who} start here?',
    'How long have I worked here?',
    'আমি কবে জয়েন করেছি?',
    'আমার চাকরি কত দিন হলো?',
    '{who} এর চাকরি কত বছর হলো?',
    'When did I join?',
    'What is my job title?',
    'আমার পদ কী?',
    'What is my department?',
  ],
  takes: {
    who: somebody('who it is about; without it, they themselves'),
    about: oneOf('where they ask only since when, or for the line or team', {
      // "on which line will she start?"
      team: ON_TEAM,
      start: STARTED,
    }),
  },
  // The contract is tried first, whatever about is. Words on what is left go to joiner_progress
  // only where about is `start`. Both need who, and otherwise the question stays here.
  next: (text, { who, about }) =>
    who && CONTRACT_ASKED.test(text)
      ? { skill: 'document_find', values: { who, what: 'contract' } }
      : who && about === 'start' && WHAT_IS_LEFT.test(text)
        ? { skill: 'joiner_progress', values: { who } }
        : undefined,
  async run(work, { who = work.me, about }) {
    if (!about) return { ...(await positionOf(work, who.id)), people: [who.id] }
    const { name, status, startDate, team, department, reportsTo } = await work.ask('people.get', who.id)
    const isOwn = who.id === work.me.id
    const whom = isOwn ? 'You' : work.person(who.id, name)
    if (about === 'team') {
      const whose = isOwn ? 'your' : `${whom}’s`
      return {
        text: [
          team ? `${upperFirst(whose)} team is **${team}**.` : `No line or team stands on ${whose} profile.`,
          department && `Department: ${department}.`,
          reportsTo && `Manager: **${reportsTo}**.`,
        ]
          .filter(Boolean)
          .join(' '),
      }
    }
    if (!startDate) return { text: `${isOwn ? 'Your' : `${whom}'s`} record names no first day.` }
    const on = `**${longDayText(startDate)}**`
    // Comparing as text works because days are written year first, with padded months and days. A
    // first day that is today isn't later than today and goes on to timeSince.
    if (startDate > work.today) return { text: `${whom} ${isOwn ? 'start' : 'starts'} on ${on}.` }
    // Somebody who has left gets no “ago”, as the time up to today would include the months after
    // they went.
    return {
      text:
        status === 'Left'
          ? `${whom} started on ${on}, and has left the company since.`
          : `${whom} started on ${on}, ${timeSince(startDate, work.today)} ago.`,
    }
  },
})

/** "Contract pathano hoise?", "do they have a contract yet?", right after when somebody joins */
export const CONTRACT_ASKED = new RegExp(
  [
    '^(?:(?:and|ar|আর) )?(?:(?:do|did|does|has|have|is|are|was|were)(?: (?:we|you))? (?:(?:they|s?he|her|him|them|their|his|the|both|all|sent?|give|gave|given|get|got|have|sign(?:ed)?|an?) )*(?:contracts?|appointment letters?)',
    '|(?:(?:tar|oder|or|unar|তার|ওদের|ওর|উনার) )?(?:contract|chukti|appointment letter|কন্ট্রাক্ট|চুক্তি(?:পত্র)?|নিয়োগপত্র)(?: ?(?:ta|e|টা|ে))? (?:(?:ki|কি) )?(?:pathan|patha|d[ei]|gese|sign|sh?oi|hoi|ready|পাঠা|দে|দি|গেছে|সই|সাইন|হয়ে))[^,;]{0,30}$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)
/** "Or ki ki baki ache ekhono?" before their first day */
const WHAT_IS_LEFT = new RegExp(
  [
    "^(?:(?:and|ar|আর) )?(?:what(?:['’]?s| is| else is)? (?:still )?(?:left|missing|open|to do|to be done)|(?:(?:or|tar|unar|ওর|তার|উনার) )?(?:(?:ar|ekhono|আর|এখনো) )?(?:ki(?: ki)?|কী(?: কী)?|কি(?: কি)?) (?:baki|বাকি))[^,;]{0,30}$",
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "4 years", and months in the first of them */
export function timeSince(day: string, today: string) {
  // Takes one month off while the day of the month hasn't come round yet. From the 20th of one
  // March to the 5th of the next, a monthsBetween of 12 becomes 11, as “05” sorts before “20”, and
  // the answer is “11 months” instead of “1 year”.
  const months = monthsBetween(day, today) - (today.slice(8) < day.slice(8) ? 1 : 0)
  // Less than a full month is told in days, so a newcomer isn't said to be here for “0 months”.
  if (months < 1) return plural(daysBetween(day, today), 'day')
  // Years are rounded down to full ones: 30 months are “2 years”.
  return months < 12 ? plural(months, 'month') : plural(Math.floor(months / 12), 'year')
}

/** For “Ask Vexo” on a profile. */
const aboutPerson = skill({
  name: 'person_about',
  title: 'Look up who somebody is',
  module: 'people',
  by: 'people.get',
  asked: ['What should I know or do about this person?'],
  // Matches the fixed sentence at the start of the text and returns no values, as the person comes
  // from record and not from the words.
  hears: text => (/^what should i know or do about this person\b/i.test(text) ? {} : undefined),
  takes: { record: needed(someRecord('the person'), 'Who? Open their profile, and ask again.') },
  // The id of a record from another source needn't be that of a person, so only those from people
  // reach positionOf.
  run: async (work, { record }) =>
    record.source === 'people'
      ? positionOf(work, record.id)
      : refuse('Open their profile first, and ask again.', 'notfound'),
})

/**
 * Shared by person_position and person_about, so a line added here appears in both answers. Each
 * fact stands only where the profile has it; a closed field and an empty one are both simply left
 * out.
 */
async function positionOf(work: Work, id: string) {
  const person = await work.ask('people.get', id)
  const { name, status, jobTitle, department, team, reportsTo, alsoReportsTo, startDate } = person
  const facts = [
    jobTitle && `- Job title: ${jobTitle}`,
    department && `- Department: ${department}`,
    team && `- Team: ${team}`,
    reportsTo && `- Reports to: **${reportsTo}**${alsoReportsTo ? `, also to ${alsoReportsTo}` : ''}`,
    startDate && `- ${startDate > work.today ? 'Starts' : 'Started'}: ${longDayText(startDate)}`,
    status === 'Left' && '- Has left the company',
  ].filter(Boolean)
  const profile = work.person(id, name)
  return {
    text: facts.length ? [profile, ...facts].join('\n') : `${profile} works here. Nothing more is on file.`,
  }
}

/**
 * Takes the name out of “Who is Rafi's manager?”: the capture is as short as it can be, 2 to 40
 * characters, up to the 's before the word for manager. The lookahead refuses a start with his,
 * her, my or the like, which names nobody, so such a question yields no value here.
 */
const WHOSE_MANAGER =
  /^(?:and )?who(?: is|['’]?s) (?!(?:h(?:is|er)|their|my|our|its?) )(.{2,40}?)['’]s (?:manager|boss|supervisor|team leader|line chief)[^\p{L}\p{N}]*$/iu

const manager = skill({
  name: 'person_manager',
  title: "Look up somebody's manager",
  module: 'people',
  by: 'people.get',
  asked: [
    'Who is my manager?',
    "Who is {who}'s manager?",
    "Who is {who}'s boss?",
    'Who does {who} report to?',
    'আমার ম্যানেজার কে?',
    'আমি কার under এ?',
    'আমি কার অধীনে?',
    'Who is my supervisor?',
    'Who is my line chief?',
    'Who is my team leader?',
    'আমার টিম লিডার কে?',
    'Who supervises {who}?',
    'Who manages {who}?',
    '{who} এর বস কে?',
    '{who} কার অধীনে কাজ করে?',
    'Who leads {who}?',
    'Who do I answer to?',
    'আমার সুপারভাইজার কে?',
    'Whom do I report to?',
  ],
  hears(text) {
    const [, who] = WHOSE_MANAGER.exec(text) ?? []
    return who ? { who } : undefined
  },
  takes: { who: somebody('whose manager; without it, their own') },
  async run(work, { who = work.me }) {
    const { name, reportsTo, alsoReportsTo } = await work.ask('people.get', who.id)
    const whose = who.id === work.me.id ? 'Your' : `${work.person(who.id, name)}'s`
    // An empty and a missing reportsTo get the same answer, and alsoReportsTo is told only beside
    // a first manager.
    if (!reportsTo) return { text: `${whose} record names no manager.` }
    return {
      text: `${whose} manager is **${reportsTo}**${alsoReportsTo ? `, and also ${alsoReportsTo}` : ''}.`,
    }
  },
})

const probation = skill({
  name: 'person_probation',
  title: 'Look up when probation ends',
  module: 'people',
  by: 'people.get',
  asked: [
    'When does my probation end?',
    "When does {who}'s probation end?",
    'Am I still on probation?',
    'আমার শিক্ষানবিশকাল কবে শেষ?',
    'When am I made permanent?',
    'আমি কবে স্থায়ী হব?',
    '{who} কবে স্থায়ী হবে?',
    'আমার প্রবেশন কবে শেষ?',
    'When does my provisional period end?',
    'আমার প্রভিশনাল পিরিয়ড কবে শেষ?',
  ],
  takes: { who: somebody('whose; without it, their own') },
  async run(work, { who = work.me }) {
    const { name, probationEnd } = await work.ask('people.get', who.id)
    const isOwn = who.id === work.me.id
    const whose = isOwn ? 'Your' : `${work.person(who.id, name)}'s`
    // Has to come before the test for an empty value, which undefined would pass as well: a closed
    // date would then be told as none on record.
    if (probationEnd === undefined) return { text: `${whose} probation is for People admins to see.` }
    // peopleStaff is looked up only where they ask for themselves; for others the answer points to
    // the papers on the profile.
    if (!probationEnd)
      return {
        text: `${whose} record names no end of probation. The appointment letter may: ${isOwn ? `ask ${await peopleStaff(work)}` : `see the papers on their profile`}.`,
      }
    // Counted from today to the end: negative once it has passed, and 0 on the last day itself,
    // which reads “today” and not as ended. An end 3 days ahead gives “in 3 days”.
    const left = daysBetween(work.today, probationEnd)
    const day = `**${longDayText(probationEnd)}**`
    if (left < 0) return { text: `${whose} probation ended on ${day}.` }
    return { text: `${whose} probation ends on ${day}, ${left ? `in ${plural(left, 'day')}` : 'today'}.` }
  },
})

export const profileSkills = [
  contact,
  teamContacts,
  missingDetails,
  emergency,
  position,
  aboutPerson,
  manager,
  probation,
]
