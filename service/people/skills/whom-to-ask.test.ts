/*
 * Runs whole messages, in English, Bangla and Bangla typed in Latin letters, against the skill
 * that says whom to ask. The first test calls only hears, on bare text; the others open a company,
 * add people whose job titles or managers decide the answer, and read the reply for a certain
 * rafi, habibur or other member. Who is on staff at the moment of asking matters, so people are
 * added before the question that needs them. Several tests gather their misfits in a list and
 * expect it to be empty, so that a failure shows the phrases themselves.
 */
import { expect, test } from 'vitest'
import { openStaffedCompany, runVexo, trySkill } from '../../testing'
import { whomToAsk } from './whom-to-ask-skill'

/**
 * Each must match IS_HURT and must not match WANTS_MORE, as hears looks at both before it answers
 * with the emergency topic.
 */
const HURT = [
  ...['I cut my hand', 'needle went through my finger', 'her finger got caught in the machine'],
  ...['amar haat keteche machine e, ki korbo', 'machine e haat kete geche', 'angul venge gese'],
  ...['ekjon operator er haat e sui dhukse', 'sui angul e dhuke geche', 'machine e hat atke geche'],
  ...['আঙুলে সুই ঢুকে গেছে', 'হাত পুড়ে গেছে', 'মেশিনে হাত কাটছে', 'রক্ত পড়ছে'],
  ...['accident hoise line 2 te', 'machine e current khaisi', 'siri theke pore gese', 'pa e betha paise'],
]
/**
 * Near misses. In “matha pichu” the lookahead after matha keeps it from counting as a limb, and
 * “পায়” fails as a letter follows পা. The last two do match IS_HURT, but “chuti” and a leading
 * “tell” match WANTS_MORE, so the injury is only the reason for a wish.
 */
const NOBODY_HURT = [
  ...['beton ki hate dhukse', 'hate kaj atke ache', 'matha pichu koto taka kete rakhe', 'matha betha'],
  ...['সে কত পায়, কত কেটে রাখে', 'machine e sui dhukche na', 'sales pore geche', 'hat kata shirt er order'],
  ...['haat keteche, chuti lagbe', 'tell Nusrat that Sumi cut her hand'],
]

test('whoever writes that somebody is hurt is told to get help, and nobody else', () => {
  // The patterns are built in NFKC, where Bangla letters such as য় have one fixed spelling, so
  // text handed straight to hears needs the same form. Topics other than emergency count as not
  // hurt, since hears may also answer equipment or papers.
  const isHurt = (text: string) => whomToAsk.hears?.(text.normalize('NFKC'))?.topic === 'emergency'
  expect(HURT.filter(text => !isHurt(text))).toEqual([])
  expect(NOBODY_HURT.filter(isHurt)).toEqual([])
})

test('an audit by a buyer is neither for those who sell nor for those who keep the books', async () => {
  const company = openStaffedCompany()
  company.add({ name: 'Mahmud Hasan', role: 'member', jobTitle: 'Sales manager' })
  company.add({ name: 'Sharmin Nahar', role: 'member', jobTitle: 'Accountant' })
  const whom = async (text: string) => (await runVexo(company, 'ayesha', text)).reply.text
  // Asked while nobody has a compliance job. Were “audit” taken for the money topic, the
  // Accountant would fit and be named instead of this sentence.
  expect(await whom('who handles the buyer audit')).toContain('No job title here tells me')
  company.add({ name: 'Mita Das', role: 'member', jobTitle: 'Compliance officer' })
  expect(await whom('buyer audit niye kake bolbo')).toContain('Mita Das')
  expect(await whom('who handles customer complaints')).toContain('Mahmud Hasan')
  company.close()
})

// Tahmina and Jamal are there as wrong answers: “paid” could lead to payroll and “stores” to the
// store keeper. For money a fitting title isn't enough, as whoseJobIs also drops those who may not
// call acc.invoices.list.
test('whoever may not see what customers owe is sent to those who can, and so is a reminder', async () => {
  const company = openStaffedCompany()
  company.add({ name: 'Tahmina Begum', role: 'member', jobTitle: 'Payroll officer' })
  company.add({ name: 'Jamal Uddin', role: 'member', jobTitle: 'Store keeper' })
  company.add({ name: 'Sharmin Nahar', role: 'owner', jobTitle: 'Accountant' })
  const answers = []
  for (const text of [
    'nakshi bazar still hasnt paid?? how much altogether',
    'nakshi bazar ki taka dise?',
    'jamuna stores er koto taka baki',
  ]) {
    const { reply, thread } = await runVexo(company, 'rafi', text)
    // Goes into the same thread, since “them” means the customer of the message before.
    const next = await runVexo(company, 'rafi', { text: 'send them a reminder', thread })
    answers.push(reply.text, next.reply.text)
  }
  company.close()
  // she is the owner who keeps the books
  const isToHer = (text: string) => /Sharmin Nahar|ask an owner/.test(text)
  // An answer is wrong if it leaves out both her name and “ask an owner”, or if it names one of
  // the other two.
  expect(answers.filter(text => !isToHer(text) || /Tahmina|Jamal/.test(text))).toEqual([])
})

test('whoever asks for a letter hears who handles letters, and not their manager', async () => {
  const company = openStaffedCompany()
  company.add({ name: 'Mita Das', role: 'member', jobTitle: 'HR officer' })
  const whom = async (text: string) => (await runVexo(company, 'rafi', text)).reply.text
  // The message has words of three topics: salary for pay, bank and loan for money, certificate
  // for papers. An HR officer fits the jobs of papers and none of money.
  expect(await whom('I need a salary certificate for a bank loan, who do I ask')).toContain('Mita Das')
  expect(await whom('salary certificate lagbe, kake bolbo?')).toContain('Mita Das')
  company.close()
})

test('leave goes to a manager who can answer for it', async () => {
  const company = openStaffedCompany()
  company.add({ name: 'Sajid Karim', role: 'member', managerId: company.ids.lipi })
  // The skill is called with its topic already given, so no wording has to be understood.
  // Promise.all keeps the order of the names, which the expected list relies on.
  const answers = await Promise.all(
    ['rafi', 'sajid'].map(
      async who => (await trySkill(company, who, 'whom_to_ask', { topic: 'leave' }))?.text,
    ),
  )
  company.close()
  // Sajid has a manager on file, yet hears of a People admin: the reply names whom
  // answeringManager returns, and not simply whoever managerId points to.
  expect(answers).toEqual([
    'Your own leave and hours go to **Tanvir Ahmed**, your manager, or a People admin where your manager can’t.',
    'Your own leave and hours go to a People admin.',
  ])
})

test('whoever is complained of is never the one to ask', async () => {
  const company = openStaffedCompany()
  company.add({ name: 'Tahmina Begum', role: 'member', jobTitle: 'Payroll officer' })
  // Two parts of the reply that tell the cases apart. If rafi complains of Tanvir, run looks up
  // whom Tanvir reports to and writes “who leads Tanvir Ahmed”; otherwise it names Tanvir as the
  // manager.
  const [manager, above] = ['**Tanvir Ahmed**, your manager', 'who leads Tanvir Ahmed']
  const said: [string, string][] = [
    ['tanvir is not giving me leave who can help', above],
    ['my boss is not paying my overtime, who do i ask', above],
    ['tanvir bhai overtime er taka dey na, kothay janabo', above],
    ['তানভীর ভাই ওভারটাইমের টাকা দেয় না, কাকে বলব', above],
    ['who do i ask about leave', manager],
    ['should i tell my supervisor about a broken machine', manager],
    ['তানভীর ভাইকে কি মেশিনের কথা বলব', manager],
  ]
  const wrong = []
  for (const [text, whom] of said) {
    const { reply } = await runVexo(company, 'rafi', text)
    if (!reply.text.includes(whom)) wrong.push([text, reply.text])
  }
  // She is the payroll officer, whom a question about salary would lead to, but whoever is
  // complained of is left out before job titles are compared.
  const { reply } = await runVexo(company, 'rafi', 'tahmina is not fixing my salary who can help')
  company.close()
  expect(wrong).toEqual([])
  expect(reply.text).not.toContain('Tahmina')
})

test('whoever asks may be the one, and a bill is for those who keep the books', async () => {
  const company = openStaffedCompany()
  company.add({ name: 'Mizanur Rahman', role: 'member', jobTitle: 'Maintenance engineer' })
  company.add({ name: 'Habibur Rahman', role: 'member', jobTitle: 'Store manager' })
  company.add({ name: 'Mita Das', role: 'member', jobTitle: 'HR officer' })
  company.add({ name: 'Sharmin Nahar', role: 'owner', jobTitle: 'Accountant' })
  const wrong = []
  // The asker counts as much as the text: the same generator question tells mizanur it may be his
  // own job, and sends rafi to him. A question about when servicing is due isn't one of whom to
  // ask. Bills go to the Accountant even where the goods are zippers or thread, and a laptop's
  // holder is answered with where equipment is recorded.
  for (const [who, text, said] of [
    ['mizanur', 'generator servicing ke kore', 'By your own job, Maintenance engineer, that may be you'],
    ['mizanur', 'generator er servicing er due kobe', "I can't tell you that."],
    ['mizanur', 'জেনারেটরের সার্ভিসিং কবে করার কথা', "I can't tell you that."],
    ['habibur', 'স্টোরের ল্যাপটপটা কার নামে', 'Equipment issued'],
    ['rafi', 'generator servicing ke kore', 'Mizanur Rahman'],
    ['habibur', 'zipper er bil ta kar kase atkay ase', 'Sharmin Nahar'],
    ['habibur', 'সুতার বিলটা কোথায় আটকে আছে', 'Sharmin Nahar'],
    ['rafi', 'who has the store laptop', 'Equipment issued'],
    ['rafi', 'কার কাছে কয়টা ল্যাপটপ দেওয়া আছে', 'Equipment issued'],
    ['rafi', 'স্টোরের ল্যাপটপটা এখন কার কাছে', 'Mita Das'],
  ] as const) {
    const { reply } = await runVexo(company, who, text)
    if (!reply.text.includes(said)) wrong.push([who, text, reply.text])
  }
  company.close()
  expect(wrong).toEqual([])
})
