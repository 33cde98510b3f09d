import { daysBetween, longDayText } from '../../../model/dates'
import { isOnStaff } from '../../../model/people/person'
import { monthsBetween } from '../../../model/periods'
import { plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { refuse } from '../../kernel/refusal'
import { needed, oneOf, skill, somebody, someGroup, someRecord, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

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
  takes: { who: somebody('whose number or address; without it, their own') },
  async run(work, { who = work.me }) {
    const { name, phone, whatsapp, email } = await work.ask('people.get', who.id)
    const profile = work.person(who.id, name)
    // colleagues aren't shown them, which is something else than there being none
    if (phone === undefined)
      return {
        text: `${profile}'s number and address aren't open to you. You can write to them in ${work.link('Chat', 'chat')}.`,
      }
    const ways = [
      phone ? `- Mobile: **${phone}**` : '- Mobile: none on file',
      whatsapp && whatsapp !== phone && `- WhatsApp: **${whatsapp}**`,
      email && `- Email: **${email}**`,
    ].filter(Boolean)
    return { text: [profile, ...ways].join('\n'), isWritten: true }
  },
})

const teamContacts = skill({
  name: 'team_contacts',
  title: "Look up a team's numbers",
  module: 'people',
  by: 'people.dir',
  asked: [
    'Phone numbers of my team',
    "Everybody's phone number",
    'Give me the email addresses of my team',
    'আমার টিমের সবার ফোন নম্বর',
    'সবার মোবাইল নম্বর দাও',
  ],
  takes: { group: someGroup },
  async run(work, { group }) {
    const people = (await work.ask('people.dir')).filter(
      one => isOnStaff(one) && !one.isGuest && (!group || group.has(one.id)),
    )
    const directory = `the ${work.link('directory', 'people.directory')}`
    if (people.length > MOST_CONTACTS)
      return {
        text: `These are ${people.length} people. Each one's number is on their profile: see ${directory}.`,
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
    const people = (await work.ask('people.dir')).filter(
      one => isOnStaff(one) && !one.isGuest && (!group || group.has(one.id)),
    )
    const directory = `the ${work.link('directory', 'people.directory')}`
    if (people.length > MOST_LOOKED_AT)
      return {
        text: `These are ${people.length} people, more than I look through at once. Name a team, or see ${directory}.`,
      }
    const profiles = await Promise.all(people.map(({ id }) => work.ask('people.get', id)))
    const found = profiles.filter(profile => profile[what]?.length === 0)
    const where = group ? ` ${group.label}` : ''
    if (!found.length) return { text: `Everybody${where} whose profile is open to you has that on file.` }
    const count = plural(found.length, 'person', 'people')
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
const DETAILS = {
  phone: 'a phone number',
  emergency: 'an emergency contact',
  bloodGroup: 'a blood group',
  presentAddress: 'an address',
}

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
  takes: { who: somebody('who it is about; without it, they themselves') },
  async run(work, { who = work.me }) {
    const { name, emergency, bloodGroup, presentAddress } = await work.ask('people.get', who.id)
    const profile = work.person(who.id, name)
    if (!emergency && bloodGroup === undefined && presentAddress === undefined)
      return { text: `You can't see that of ${profile}. Ask a People admin.` }
    const contacts = emergency?.map(
      ({ name, relation, phone }) => `${name}${relation && ` (${relation})`}, **${phone}**`,
    )
    const facts = [
      contacts && `- To call: ${contacts.join('; ') || 'nobody on file'}`,
      bloodGroup !== undefined && `- Blood group: ${bloodGroup || 'none on file'}`,
      presentAddress !== undefined &&
        `- Address: ${presentAddress.replaceAll(/\s*\n\s*/g, ', ') || 'none on file'}`,
    ].filter(Boolean)
    // people fill that in themselves
    return { text: [profile, ...facts].join('\n'), isWritten: true }
  },
})

const STARTED = [
  ...['since when', 'how long', 'join', 'joined', 'joining date', 'start', 'started', 'start date'],
  ...['জয়েন', 'যোগ', 'কবে থেকে', 'কত দিন', 'কত বছর', 'kobe theke', 'koto din', 'koto bochor', 'koy bochor'],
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
    about: oneOf('where they ask only since when', { start: STARTED }),
  },
  async run(work, { who = work.me, about }) {
    if (!about) return positionOf(work, who.id)
    const { name, startDate } = await work.ask('people.get', who.id)
    const isOwn = who.id === work.me.id
    const whom = isOwn ? 'You' : work.person(who.id, name)
    if (!startDate) return { text: `${isOwn ? 'Your' : `${whom}'s`} record names no first day.` }
    const on = `**${longDayText(startDate)}**`
    return {
      text:
        startDate > work.today
          ? `${whom} ${isOwn ? 'start' : 'starts'} on ${on}.`
          : `${whom} started on ${on}, ${timeSince(startDate, work.today)} ago.`,
    }
  },
})

/** "4 years", and months in the first of them */
export function timeSince(day: string, today: string) {
  const months = monthsBetween(day, today) - (today.slice(8) < day.slice(8) ? 1 : 0)
  if (months < 1) return plural(daysBetween(day, today), 'day')
  return months < 12 ? plural(months, 'month') : plural(Math.floor(months / 12), 'year')
}

/** For “Ask Vexo” on a profile. */
const aboutPerson = skill({
  name: 'person_about',
  title: 'Look up who somebody is',
  module: 'people',
  by: 'people.get',
  asked: ['What should I know or do about this person?'],
  hears: text => (/^what should i know or do about this person\b/i.test(text) ? {} : undefined),
  takes: { record: needed(someRecord('the person'), 'Who? Open their profile, and ask again.') },
  run: async (work, { record }) =>
    record.source === 'people'
      ? positionOf(work, record.id)
      : refuse('Open their profile first, and ask again.', 'notfound'),
})

async function positionOf(work: Work, id: string) {
  const person = await work.ask('people.get', id)
  const { name, status, jobTitle, department, reportsTo, alsoReportsTo, startDate } = person
  const facts = [
    jobTitle && `- Job title: ${jobTitle}`,
    department && `- Department: ${department}`,
    reportsTo && `- Reports to: **${reportsTo}**${alsoReportsTo ? `, also to ${alsoReportsTo}` : ''}`,
    startDate && `- ${startDate > work.today ? 'Starts' : 'Started'}: ${longDayText(startDate)}`,
    status === 'Left' && '- Has left the company',
  ].filter(Boolean)
  const profile = work.person(id, name)
  return {
    text: facts.length ? [profile, ...facts].join('\n') : `${profile} works here. Nothing more is on file.`,
  }
}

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
    '{who} এর বস কে?',
    '{who} কার অধীনে কাজ করে?',
    'Who leads {who}?',
    'Who do I answer to?',
    'আমার সুপারভাইজার কে?',
    'Whom do I report to?',
  ],
  takes: { who: somebody('whose manager; without it, their own') },
  async run(work, { who = work.me }) {
    const { name, reportsTo, alsoReportsTo } = await work.ask('people.get', who.id)
    const whose = who.id === work.me.id ? 'Your' : `${work.person(who.id, name)}'s`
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
    if (probationEnd === undefined) return { text: `${whose} probation is for People admins to see.` }
    if (!probationEnd) return { text: `${whose} record names no end of probation.` }
    const left = daysBetween(work.today, probationEnd)
    const day = `**${longDayText(probationEnd)}**`
    if (left < 0) return { text: `${whose} probation ended on ${day}.` }
    return { text: `${whose} probation ends on ${day}, ${left ? `in ${plural(left, 'day')}` : 'today'}.` }
  },
})

const changeSomebody = skill({
  name: 'person_change',
  title: 'Find where somebody is promoted or warned',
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
  takes: {
    who: needed(somebody('who it is about'), 'Who is it about?'),
    what: oneOf('what they want to do, where it is a letter', {
      letter: ['letter', 'certificate', 'noc', 'চিঠি', 'সার্টিফিকেট', 'সনদ'],
      pay: ['salary', 'raise', 'increment', 'beton', 'বেতন'],
    }),
    letter: oneOf('which letter, where they say that', {
      certified: ['salary certificate', 'বেতনের সার্টিফিকেট'],
      appointment: ['নিয়োগপত্র'],
      confirmation: ['কনফার্মেশন'],
      experience: ['অভিজ্ঞতা'],
    }),
  },
  async run(work, { who, what, letter }) {
    const { name, scope, reportsTo } = await work.ask('people.get', who.id)
    const person = work.person(who.id, name)
    const isSalary = what === 'pay' || letter === 'certified'
    const inSalary = isSalary ? await payProfile(work, who.id, name) : undefined
    if (inSalary && letter === 'certified')
      return { text: `Open ${inSalary}, and press “Salary certificate”.` }
    if (scope === 'all' || scope === 'manager') {
      const kept = letter && (await keptBack(work, letter))
      if (kept) return { text: `You can't issue that letter for ${person}. ${kept} Ask an owner.` }
      return {
        text:
          what === 'letter'
            ? `Open the profile of ${person}, and press “New letter” under Documents.`
            : `That is done on the profile of ${person}.`,
      }
    }
    if (inSalary) return { text: `You change what they are paid in ${inSalary}.` }
    return {
      text: `That is for ${reportsTo ? `**${reportsTo}**, ${who.id === work.me.id ? 'your' : 'their'} manager,` : 'managers'} or a People admin to do.`,
    }
  },
})

/** Whoever does the salaries changes what somebody is paid, and certifies it. */
async function payProfile(work: Work, id: string, name: string) {
  const salaries = await whereOpen(work.ask('legacy:apiPayLoad', work.today.slice(0, 7)))
  const profile = salaries?.emps.find(({ person }) => person === id)
  return (
    profile &&
    work.link(`Salary › People › ${name}`, 'compliance.salary', { view: 'people', person: profile.id })
  )
}

/** Why they can't issue a letter, such as one that shows salary. */
async function keptBack(work: Work, letter: string) {
  const library = await whereOpen(work.ask('docs.letters'))
  return library?.templates.find(({ name }) =>
    name.toLowerCase().includes(letter === 'certified' ? 'salary certificate' : letter),
  )?.keptBack
}

const ownDetails = skill({
  name: 'own_details',
  title: 'Find where you change your own details',
  module: 'people',
  by: 'people.get',
  guides: true,
  asked: [
    'How do I change my phone number?',
    'I changed my bank account',
    'I have a new bKash number',
    'Where do I change my address?',
    'আমার ফোন নম্বর বদলে গেছে',
    'আমার ফোন নম্বর বদলাতে চাই',
    'আমার ঠিকানা বদলাতে চাই',
    'আমার address কীভাবে বদলাব?',
    'আমার বিকাশ নম্বর change করব কীভাবে?',
    'I moved to a new address',
    'আমার ব্যাংক একাউন্ট বদলাতে চাই',
    'আমার বেতন বিকাশ নম্বরে নিতে চাই',
    'আমার বিকাশ নম্বর বদলাব',
  ],
  takes: {},
  run: async work => ({
    text: `You change your own details on ${work.link('My profile', 'people.me')}. A new account for your pay is checked before anything goes there. What you can't change yourself, such as your full name, a People admin corrects.`,
  }),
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
  changeSomebody,
  ownDetails,
]
