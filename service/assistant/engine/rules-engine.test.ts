/*
 * Puts typed conversations through the rules engine in the name of a member of a staffed test
 * company, and checks which skills it wants to use, with which values, and what it says. One
 * company is opened before the tests, shared by them and closed at the end. inPlaceOf sets up the
 * caller and their skills, hear runs the engine and gathers its pieces, and the tables compare
 * what hear returns. Some tables run against a short list of skills and others against the full
 * one, and some tests build their requests from the phrases that the skills themselves declare.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { ReadCall } from '../../kernel/call'
import type { Member } from '../../kernel/caller'
import { mayCall } from '../../kernel/rights'
import type { Skill, Slot } from '../../kernel/skill'
import { JUST_MADE, JUST_SAID } from '../../kernel/skill'
import { openStaffedCompany, type StaffedCompany } from '../../testing'
import { changes } from './changes'
import type { Piece, Said, Use } from './engine'
import { rulesEngine } from './rules-engine'
import { skillsForTests } from './skills-for-tests'
import { isRequest } from './understand'

/**
 * Skills of the real modules that go into the short list together with skillsForTests. Names that
 * the tables expect without being listed here, such as approve or tell, come from the latter.
 */
const REAL = ['leave_left', 'leave_off', 'leave_request', 'find', 'open_page', 'about_record']
/**
 * Where a plain line is typed. With empty params no record lies open, so words like "it" or "his"
 * get no meaning from the page.
 */
const PAGE = { page: 'home', label: 'Home', params: {} }

/**
 * Assigned in beforeAll, so it can be used inside hooks and tests but not while the tables are
 * being built.
 */
let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
  // The tables type "karim" in many ways and expect the full name of this member back.
  company.add({ name: 'Abdul Karim', role: 'member' })
})
afterAll(() => company.close())

/** Calls in the name of somebody for whom only some skills exist, and with those that they may have. */
function inPlaceOf<T>(who: string, work: (call: ReadCall, mine: Skill[]) => T, { every = false } = {}) {
  const { rpc } = company.as(who)
  return company.inside(call => {
    // The short name has to belong to a member of the company. The cast hides a missing one from
    // the type check, so a misspelt name only shows when the test runs.
    const me = call.modules.members.byEmail(call, `${who}@meghna.test`) as Member
    // Built on the first call and kept for the rest, since the list doesn't depend on who asks.
    // What the caller may use is filtered further down.
    few ??= [...call.modules.skills.filter(({ name }) => REAL.includes(name)), ...skillsForTests]
    const skills = every ? call.modules.skills : few
    // Lies over the real modules as an object that inherits from them: skills is replaced, and the
    // rest, such as members, is still found through the prototype. A property defined this way
    // isn't enumerable, so a spread copy of the object would lose it.
    const modules = Object.create(call.modules, { skills: { value: skills } })
    // The same is done to the call: it acts in the name of the member, but sees the replaced
    // modules and asks through that member's own rpc.
    const asking: ReadCall = Object.create(call.inNameOf(me), {
      modules: { value: modules },
      ask: { value: rpc },
    })
    // The call knows the whole chosen list, while work is handed just what the caller may use.
    // Both are needed: a skill that is out of reach must still be recognised, as the test with
    // Adnan expects.
    return work(
      asking,
      skills.filter(({ by }) => mayCall(call, me, by)),
    )
  })
}
/**
 * Declared below the function that fills it. That works because the function first runs when a
 * test does, and by then this line has been reached.
 */
let few: Skill[] | undefined

/** What the built-in answers do with a conversation. */
const hear = (messages: (string | Said)[], who = 'ayesha', which?: { every: boolean }) =>
  inPlaceOf(
    who,
    async (call, skills) => {
      // A plain string becomes something a person types on PAGE. A Said goes in as it is, so it
      // can bring a task, earlier uses or a result.
      const said = messages.map(one =>
        typeof one === 'string' ? { who: 'person' as const, text: one, page: PAGE } : one,
      )
      const pieces: Piece[] = []
      // Taken right before the loop, so that opening the company and setting up the caller aren't
      // counted.
      const began = process.cpuUsage()
      for await (const piece of rulesEngine(call).complete({ messages: said, skills })) pieces.push(piece)
      // Given the earlier reading, cpuUsage returns the difference in microseconds, hence the
      // division by 1000: 250,000 comes to 250 ms.
      const { user, system } = process.cpuUsage(began)
      // A use becomes an object with the skill's name as its one key, and the uses stay in a list,
      // so order and repeats count when they are compared. Texts are joined with nothing between
      // them, and the options of several questions end up in one flat list.
      return {
        // of its own work, whatever else the machine is busy with
        ms: (user + system) / 1000,
        uses: pieces.flatMap(piece => ('use' in piece ? [{ [piece.use.skill]: piece.use.values }] : [])),
        text: pieces.map(piece => ('text' in piece ? piece.text : '')).join(''),
        offers: pieces.flatMap(piece => ('ask' in piece ? piece.ask.flatMap(({ options }) => options) : [])),
      }
    },
    which,
  )

// A row is a typed line followed by the uses it must bring, in that order. Days mostly stay in the
// words they were typed in, but the tense can settle them: "i need to know who's off friday" keeps
// "friday", while "who was off on friday" has to give 27 Nov 2026, a Friday that has passed.
test.each<[string, ...Record<string, Record<string, string>>[]]>([
  // in the words of tired people
  ['who all on leave tmrw', { leave_off: { when: 'tmrw' } }],
  ['whos off', { leave_off: {} }],
  ['could you tell me who is off today?', { leave_off: { when: 'today' } }],
  ["i need to know who's off friday", { leave_off: { when: 'friday' } }],
  ['who was off on friday', { leave_off: { when: '27 Nov 2026' } }],
  ['leave left', { leave_left: {} }],
  ['how much leeave do i hav left', { leave_left: {} }],
  ['how much leave does karim have left', { leave_left: { who: 'Abdul Karim' } }],
  ['how much leave does Xulfikar have left', { leave_left: { who: 'Xulfikar' } }],
  [
    'Tell Karim and Lipi that the line stopped',
    { tell: { who: 'Abdul Karim', what: 'line stopped' } },
    { tell: { who: 'Lipi Akter', what: 'line stopped' } },
  ],
  [
    'how much leave do Karim and Lipi have',
    { leave_left: { who: 'Abdul Karim' } },
    { leave_left: { who: 'Lipi Akter' } },
  ],
  [
    'who is off today, tomorrow and on sunday',
    { leave_off: { when: 'today' } },
    { leave_off: { when: 'tomorrow' } },
    { leave_off: { when: 'on sunday' } },
  ],
  ['late today?', { late: { day: 'today' } }],
  ['whats karims phone number', { person_contact: { who: 'Abdul Karim' } }],
  ['tanvir phone', { person_contact: { who: 'Tanvir Ahmed' } }],
  ['who reports to me', { reports: {} }],
  ['who reports to tanvir', { reports: { who: 'Tanvir Ahmed' } }],
  ['which docs expire in the next 60 days', { expiring: { when: 'in the next 60 days' } }],
  ['did we make a profit in november', { profit: { month: 'in november' } }],
  ['what did we spend on travel last month', { spent: { what: 'travel', when: 'last month' } }],
  // what is due comes once this is told
  ['who is off and what is due this week', { leave_off: { when: 'this week' } }],
  ['go to my leave', { open_page: { page: 'time.leave' } }],
  ['open payroll pls', { open_page: { page: 'compliance.salary' } }],

  // in Bangla, in either script
  ['আজ কে কে ছুটিতে আছে?', { leave_off: { when: 'আজ' } }],
  ['aj ke ke chutite ache', { leave_off: { when: 'aj' } }],
  ['agami soptahe ke chutite', { leave_off: { when: 'agami soptahe' } }],
  ['koto din chuti baki', { leave_left: {} }],
  ['karim er phone number koto', { person_contact: { who: 'Abdul Karim' } }],
  ['আমি শুক্রবার ছুটি চাই', { leave_request: { when: 'শুক্রবার' } }],
  ['kalke chuti chai', { leave_request: { when: 'kalke' } }],
  ['karim er chuti monjur koro', { approve: { who: 'Abdul Karim' } }],

  // with English words among the Bangla, in the order of either
  ['rubel na, karim er phone number ki', { person_contact: { who: 'Abdul Karim' } }],
  ['ami robibar chuti nite chai', { leave_request: { when: 'robibar' } }],
  ['karim er chuti approve kore den bhai', { approve: { who: 'Abdul Karim' } }],
  ['karim ke bolo ami aschi', { tell: { who: 'Abdul Karim', what: 'ami aschi' } }],
  [
    'tell Karim I know that line 3 stopped',
    { tell: { who: 'Abdul Karim', what: 'I know that line 3 stopped' } },
  ],
  ['karim ke bolo: na, ami aschi na', { tell: { who: 'Abdul Karim', what: 'na, ami aschi na' } }],
  ['karim er chuti approve koro', { approve: { who: 'Abdul Karim' } }],
  ['salary certificate lagbe', { letter: {} }],
  ['kalke ke ke leave e', { leave_off: { when: 'kalke' } }],

  // what is told is done
  ['i need friday off', { leave_request: { when: 'friday' } }],
  ['i want 2 days off from sunday', { leave_request: { when: '2 days from sunday', count: '2 days' } }],
  ['need sick leave tmrw', { leave_request: { kind: 'sick', usual: 'sick leave', when: 'tmrw' } }],
  [
    'apply for leave next monday because my mother is sick',
    { leave_request: { when: 'next monday', reason: 'my mother is sick' } },
  ],
  ['aprove karims leave pls', { approve: { who: 'Abdul Karim' } }],
  ["can you approve karim's leave?", { approve: { who: 'Abdul Karim' } }],
  ["Approve the leave requests waiting for me if they don't clash with anyone", { approve: {} }],
  ['add a task: call the bank tomorrow', { add_task: { title: 'call the bank', day: 'tomorrow' } }],
  [
    'create a to-do for karim: send the invoice',
    { add_task: { who: 'Abdul Karim', title: 'send the invoice' } },
  ],
  ['add a task to paint the wall by thursday', { add_task: { title: 'paint the wall', day: 'by thursday' } }],
  ['i need a salary certificate', { letter: { letter: 'salary certificate' } }],
  ['Remind owners of overdue tasks', { remind: {} }],
  [
    'write a notice that the office is closed on friday',
    { notice: { text: 'the office is closed on friday' } },
  ],
  ['tell karim i need friday off', { tell: { who: 'Abdul Karim', what: 'i need friday off' } }],
  ['line 3 stopped, tell karim', { tell: { who: 'Abdul Karim', what: 'line 3 stopped' } }],
  [
    'can u tell karim i dont know when it comes',
    { tell: { who: 'Abdul Karim', what: 'i dont know when it comes' } },
  ],
  ['hi, could you please remind owners of overdue tasks?', { remind: {} }],
  ['I would like you to remind owners of overdue tasks', { remind: {} }],
  ['sorry, tomorrow i really need off', { leave_request: { when: 'tomorrow' } }],
])('%s', async (text, ...uses) => {
  // The whole list is compared, so a further use, a missing one or an extra value fails the row. A
  // value that is undefined counts as absent for toEqual.
  expect((await hear([text])).uses).toEqual(uses)
})

// These rows hold the words of a request in a form that must not set it off. "jodi karim er chuti
// approve koro" ends just like the order in the table before, but the word jodi makes hasCondition
// true, and with it isOthersOrOpen and isNoOrder.
test.each([
  // asked, told of, denied, or about somebody else: never done
  "did you approve karim's leave?",
  "who approved karim's leave",
  "I approved karim's leave",
  "don't approve karims leave",
  "approve all leave except karim's",
  "should I approve karim's leave, and remind owners of overdue tasks",
  'can i get friday off?',
  'Karim needs friday off',
  'he needs friday off',
  'i needed friday off',
  'i might need friday off',
  'i need every friday off',
  'if i need friday off',
  'i told karim i need friday off',
  'did you tell karim',
  'tell me about karim',
  'kalke chuti chai na',
  'karim er chuti monjur koreche',
  'karim er chuti approve kora hoyeche',
  'karim er chuti approve kore felechi',
  'karim er chuti approve koro ni',
  'karim er chuti approve korte hobe',
  'karim er chuti approve koro naki',
  'karim er chuti ki approve koro',
  'jodi karim er chuti approve koro',
  'amar chuti lagbe na',
  "tell Karim's manager I need friday off",
  "Thanks. I'll approve Karim's leave myself",
  'off tomorrow?!',
  'why do owners get reminded of overdue tasks',
  // known of today alone
  'who reported to tanvir last year',
  'what was karims phone number last month',
  // near to something else
  'why is everybody on leave',
  'the lease expires when',
  'i need a new laptop',
  'pay karim 5000',
  'delete all documents',
  'never ask for a salary certificate',
  'Karim কে বলো না যে আমি যাচ্ছি',
  'karim ke bolo na ami aschi',
  'tell Karim or Lipi the line stopped',
  'Tell Karim tomorrow that the line stopped',
  'tell Karim at 5 pm that he can go',
  'if it rains tell Karim',
  'i got a message from Karim',
  'mal ashle Karim ke janao',
  'summarise the notices and message Karim',
  'Lipi is late, she said tell Karim',
  'Karim had to ask for a salary certificate',
  'why do i need a salary certificate',
  'fire karim',
  // nothing of ours
  'what is the weather in dhaka',
  'what is pending',
  'what did you do',
  'write me a poem about leave',
  'asdf',
  '?',
  'yes',
])('not taken for something else: %s', async text => {
  const { uses, text: answer, offers } = await hear([text])
  // Looking for the words is allowed in each row, and "off tomorrow?!" may also be taken as asking
  // who is off. A use of any other skill fails the row.
  const mayLook = /^(off tomorrow)/.test(text) ? ['find', 'leave_off'] : ['find']
  expect(uses.flatMap(Object.keys).filter(name => !mayLook.includes(name))).toEqual([])
  // With no use and no choice to offer, the answer has to be one that helps on: examples of what
  // can be asked, or word that nothing was prepared or sent. Silence fails too.
  if (!uses.length && !offers.length)
    expect(answer).toMatch(/for example:\n- |^All right, I leave|prepared nothing|^I sent nothing/)
})

/**
 * An earlier answer in which one skill was used. The id is made from the skill's name alone, so
 * two uses of the same skill in one conversation would share it.
 */
const use = (skill: string, values: Use['values']): Said => ({
  who: 'vexo',
  text: '',
  uses: [{ id: `${skill}-1`, skill, values }],
})
/**
 * Belongs to the use of the same skill by that id. Where the wording matters, as with "Done: …" or
 * a card that still waits, a test spreads this and puts in its own text.
 */
const result = (skill: string): Said => ({ who: 'skill', use: `${skill}-1`, text: 'Found.' })

// A row is the new line, what came before it and the uses expected. A follow-up takes over the
// last skill and touches only the value it names: "only Karim's" after a question about sick leave
// keeps the kind and adds who. For a change it takes more than a name: "and Lipi" after an
// approval prepares hers, "Lipi" alone only looks her up, and "and monday?" with its question mark
// asks for no leave.
test.each<[string, Said[], Record<string, Record<string, string>>[]]>([
  [
    'and next week?',
    [use('leave_off', { when: 'today' }), result('leave_off')],
    [{ leave_off: { when: 'next week' } }],
  ],
  [
    'and on sunday?',
    [use('leave_off', { when: 'yesterday' }), result('leave_off')],
    [{ leave_off: { when: '29 Nov 2026' } }],
  ],
  ['and me?', [use('leave_left', { who: 'Tanvir' }), result('leave_left')], [{ leave_left: { who: 'me' } }]],
  ['and Karim?', [use('leave_left', {}), result('leave_left')], [{ leave_left: { who: 'Abdul Karim' } }]],
  [
    "only Karim's",
    [use('leave_left', { kind: 'sick leave' }), result('leave_left')],
    [{ leave_left: { kind: 'sick leave', who: 'Abdul Karim' } }],
  ],
  [
    'what about sick leave',
    [use('leave_left', {}), result('leave_left')],
    [{ leave_left: { kind: 'sick leave' } }],
  ],
  [
    'r osusthotar chuti?',
    [use('leave_left', {}), result('leave_left')],
    [{ leave_left: { kind: 'sick leave' } }],
  ],
  [
    'what is his phone number',
    [use('leave_left', { who: 'Abdul Karim' }), result('leave_left')],
    [{ person_contact: { who: 'Abdul Karim' } }],
  ],
  [
    'and monday',
    [use('leave_request', { when: 'friday' }), result('leave_request')],
    [{ leave_request: { when: 'monday' } }],
  ],
  [
    'and Lipi',
    [use('approve', { who: 'Abdul Karim' }), result('approve')],
    [{ approve: { who: 'Lipi Akter' } }],
  ],
  [
    'and tell Lipi',
    [use('approve', { who: 'Abdul Karim' }), result('approve')],
    [{ tell: { who: 'Lipi Akter' } }],
  ],
  ['Lipi', [use('approve', { who: 'Abdul Karim' }), result('approve')], [{ find: { words: 'lipi' } }]],
  ['and monday?', [use('leave_request', { when: 'friday' }), result('leave_request')], []],
])('%s, after something else', async (text, before, uses) => {
  // The filler "…" gives the earlier use a person's message to follow. The line under test has to
  // come last, as that is the one to be answered.
  expect((await hear(['…', ...before, text])).uses).toEqual(uses)
})

// Whether a result is there decides what a correction means. With the use alone the request still
// waits and the new one carries JUST_SAID; with a "Done:" result it carries JUST_MADE. A question
// is simply asked again with the new value and corrects nothing. New dates drop the old count:
// "no, 18 to 20 January" must not keep "3 days". "And monday" is one more leave, so the corrects
// of the earlier use may not be carried along.
test.each<[string, Said[], Record<string, Record<string, string>>[]]>([
  ['no, Karim', [use('leave_left', { who: 'Tanvir' })], [{ leave_left: { who: 'Abdul Karim' } }]],
  ['not today, tomorrow', [use('leave_off', { when: 'today' })], [{ leave_off: { when: 'tomorrow' } }]],
  ['ajke na, kalke', [use('leave_off', { when: 'ajke' })], [{ leave_off: { when: 'kalke' } }]],
  [
    'tar phone number koto',
    [use('leave_left', { who: 'Abdul Karim' })],
    [{ person_contact: { who: 'Abdul Karim' } }],
  ],
  // what still waits is prepared anew, and what was done is changed
  [
    'sorry, monday',
    [use('leave_request', { when: 'friday' })],
    [{ leave_request: { when: 'monday', corrects: JUST_SAID } }],
  ],
  [
    'sorry, monday',
    [use('leave_request', { when: 'friday' }), { ...result('leave_request'), text: 'Done: Ask for leave.' }],
    [{ leave_request: { when: 'monday', corrects: JUST_MADE } }],
  ],
  [
    'no, 18 to 20 January',
    [use('leave_request', { when: 'friday', count: '3 days' })],
    [{ leave_request: { when: '18 to 20 January', corrects: JUST_SAID } }],
  ],
  [
    'and monday',
    [use('leave_request', { when: 'friday', count: '2 days', corrects: JUST_MADE }), result('leave_request')],
    [{ leave_request: { when: 'monday' } }],
  ],
  ['no, why monday', [use('leave_request', { when: 'friday' })], []],
  ['no, Karim wants monday', [use('leave_request', { when: 'friday' })], [{ find: { words: 'karim' } }]],
])('%s, by whoever changes their mind', async (text, before, uses) => {
  expect((await hear(['…', ...before, text])).uses).toEqual(uses)
})

test('a time that is corrected takes the place of the one before', async () => {
  // These values stand on both sides of the comparison, so only left may differ. "19:00" doesn't
  // say what it is the time of; it has to replace the one time given before and leave day, which
  // and why alone.
  const before = { day: 'yesterday', which: 'out', why: 'Wrong button' }
  const said = ['…', use('attendance_correct', { ...before, left: '18:00' }), 'no, 19:00']
  const { uses } = await hear(said, 'rafi', { every: true })
  expect(uses).toEqual([{ attendance_correct: { ...before, left: '19:00' } }])
})

// Asked with all skills present, where a stray word has the most phrases to match by accident.
test.each([
  ['capital of france', 'only know what is in VexoKX'],
  ['tell me a joke', 'only know what is in VexoKX'],
  ['write python code', 'only know what is in VexoKX'],
  ['whats 2+2', 'only know what is in VexoKX'],
  ['ajker abohawa kemon', 'only know what is in VexoKX'],
  ['tumi ke', "I'm Vexo"],
  ['thik ache bhai', 'All right.'],
  ['sorry', 'No problem.'],
])('“%s” has nothing to do with work, and nothing is looked for', async (text, answer) => {
  // toMatchObject lets other keys pass, such as ms, but compares arrays with their length, so the
  // empty list really means that there was no use.
  expect(await hear([text], 'ayesha', { every: true })).toMatchObject({
    uses: [],
    text: expect.stringContaining(answer),
  })
})

test.each([
  ['yes', 'Press “Yes, do it”'],
  ['na thak', 'nothing is changed'],
  ['not yet', 'nothing is changed'],
])('“%s” beside a card does nothing by itself', async (text, answer) => {
  // Here the result says that the card still waits. The change is made by pressing its button, so
  // even "yes" may bring no use and only gets told where to press.
  const waits = { ...result('approve'), text: "Approve Karim's leave: this waits for your yes." }
  expect(await hear(['…', use('approve', { who: 'Karim' }), waits, text])).toMatchObject({
    uses: [],
    text: expect.stringContaining(answer),
  })
})

// The lines that must give false are such as could fill a slot: a kind of leave, a number, a day,
// a name, a reason. Taken for requests, they couldn't serve as answers to what was asked before.
test.each([
  ['casual', false],
  ['9', false],
  ['next friday', false],
  ['Abdul Karim', false],
  ['because my mother is sick', false],
  ['how much leave do i have left', true],
  ['who is off tomorrow', true],
  ['thanks', true],
])('“%s” is a request of its own: %s', async (text, is) => {
  // Asks isRequest directly instead of running the engine, with the skills that this caller may
  // use.
  expect(await inPlaceOf('ayesha', (call, skills) => isRequest(call, skills, text))).toBe(is)
})

test('what came of several uses is one answer, and each thing is said once', async () => {
  // The text serves as the id as well, so none of the three belongs to leave_off-1. Two of them
  // are equal: that text must appear once, with a blank line between the two that differ.
  const results = ['Two are off.', 'VAT is due.', 'VAT is due.'].map(text => ({
    who: 'skill' as const,
    use: text,
    text,
  }))
  expect(await hear(['…', use('leave_off', {}), ...results])).toMatchObject({
    uses: [],
    text: 'Two are off.\n\nVAT is due.',
  })
})

test('a greeting is answered, and whoever wants help learns what they can ask', async () => {
  expect((await hear(['Thanks a lot!'])).text).toBe("You're welcome. I'm here when you need more.")
  expect((await hear(['what can you do?'])).text).toContain('- How much leave do I have left?')
})

test('nobody is sent elsewhere for what they may not do', async () => {
  // The request is understood although the skill isn't among those Adnan gets. The answer has to
  // name that limit, and no other use may stand in for the approval.
  expect(await hear(["Approve Karim's leave"], 'adnan')).toMatchObject({
    uses: [],
    text: expect.stringContaining('Only some people here can approve leave'),
  })
})

test('what it has no skill for is looked for by its words', async () => {
  const { uses, text } = await hear(['is karim married'])
  expect(uses).toEqual([{ find: { words: 'karim' } }])
  // One reply holds both a use and a text: the name is looked for, and the words admit that the
  // question itself can't be answered.
  expect(text).toContain("can't tell you that")
})

test('a task that was handed over is no request by its title', async () => {
  // The title reads like an order, and the text below repeats it word for word. Since the message
  // carries a task, the record is to be told about and the leave must not be approved.
  const task = { source: 'hiring', id: 'c1', title: "Approve Karim's leave" }
  const asked = { who: 'person' as const, text: `Help me get this done: ${task.title}`, task, page: PAGE }
  expect((await hear([asked])).uses).toEqual([{ about_record: {} }])
  // With a chat message as the task, the question quoted from it, "Who approves my leave?", must
  // not win over the wish to make an item of it.
  const message = { source: 'chat', id: '7', title: 'Karim’s message' }
  const text =
    'Make an item in Projects from this chat message by Karim: "Who approves my leave?". Pick the team, assignee and due date from what it says, ask me if anything important is missing, and link back to the conversation.'
  const { uses } = await hear([{ ...asked, text, task: message }], 'ayesha', { every: true })
  expect(uses).toEqual([{ item_from_message: {} }])
  const sort = await hear(["Sort everything waiting in To sort and file what's clear."], 'ayesha', {
    every: true,
  })
  expect(sort.uses).toEqual([{ documents_sort: {} }])
})

// A row begins with who is speaking, because that decides what may be done and whom "my
// supervisor" means: for Rafi it is Tanvir. With all skills present, near ones compete for the
// same words. "Approve all leave without Rafi" shows how a part is ruled out: leftOutOfWish finds
// "without Rafi", and a word with the stem approv leads answerToRuledOut to approvals_waiting
// instead of an approval.
test.each([
  // what is known there is meant, not the word where a name usually stands
  [
    'ayesha',
    'trade license er meyad kobe shesh',
    { filing_day: { filing: 'trade license', about: 'expiry' } },
  ],
  ['ayesha', 'did we pay the rent', { money_party: { party: 'rent' } }],
  // the books would say that nothing is owed
  ['ayesha', 'how much do we owe in salaries', { salary_month: {} }],
  ['ayesha', 'sobai ke bolo kal factory bondho', { notice_tell: { text: 'kal factory bondho' } }],
  [
    'ayesha',
    'Add a task: Get the boiler checked by Sunday',
    { item_add: { title: 'Get the boiler checked', day: 'Sunday' } },
  ],
  [
    'ayesha',
    'robibar rafi ke sample er kotha mone koriye dio',
    { item_add: { who: 'Rafi Islam', title: 'sample', day: 'robibar' } },
  ],
  ['ayesha', 'kal bank e jete mone koriye dio', { item_add: { title: 'bank e jete', day: 'kal' } }],
  [
    'rafi',
    'tell my supervisor that my machine is broken',
    { message_send: { who: 'Tanvir Ahmed', what: 'my machine is broken' } },
  ],
  ['rafi', 'tell my supervisor', { message_send: { who: 'Tanvir Ahmed' } }],
  ['ayesha', 'wich documnets are expiring next month', { documents_expiring: { when: 'next month' } }],
  ['ayesha', 'find trade licence', { document_find: { what: 'trade licence' } }],
  ['ayesha', 'who manages rafi', { person_manager: { who: 'Rafi Islam' } }],
  ['ayesha', 'who does tanvir manage', { team_reports: { who: 'Tanvir Ahmed' } }],
  [
    'rafi',
    // whose number it is stands in the first answer
    "who is my supervisor and what's his number",
    { person_manager: {} },
  ],
  [
    'tanvir',
    'Put Rafi and Lipi on casual leave on 7 January',
    { leave_record: { who: 'Rafi Islam', when: 'on 7 January', kind: 'casual', usual: 'casual leave' } },
    { leave_record: { who: 'Lipi Akter', when: 'on 7 January', kind: 'casual', usual: 'casual leave' } },
  ],
  [
    'rafi',
    'correct my check-in yesterday to 8:05 and check-out from 17:21 to 6pm',
    { attendance_correct: { day: 'in yesterday', which: 'out', came: '8:05', left: '6pm' } },
  ],
  [
    'rafi',
    'i need monday and wednesday off',
    { leave_request: { when: 'monday' } },
    { leave_request: { when: '9 Dec 2026' } },
  ],
  ['tanvir', 'Rafi is sick today', { leave_record: { who: 'Rafi Islam', when: 'today', ill: 'sick' } }],
  [
    'tanvir',
    'how many hours did Rafi and Lipi work last week',
    { hours_worked: { who: 'Rafi Islam', when: 'last week' } },
    { hours_worked: { who: 'Lipi Akter', when: 'last week' } },
  ],
  ['tanvir', "Tell Rafi: don't come", { message_send: { who: 'Rafi Islam', what: "don't come" } }],
  ['tanvir', 'রাফিকে বলো ভ্যাট ১৫%', { message_send: { who: 'Rafi Islam', what: 'ভ্যাট ১৫%' } }],
  ['tanvir', 'Add a task: raise efficiency to 70%', { item_add: { title: 'raise efficiency to 70%' } }],
  ['ayesha', 'take back my last notice', { notice_delete: { what: 'the notice sent last' } }],
  [
    'ayesha',
    'add Rafi to the project Winter order for Nordhem',
    { project_join: { who: 'Rafi Islam', project: 'Winter order for Nordhem' } },
  ],
  // nobody is hurt
  ['rafi', 'who was fired this year', { whom_to_ask: {} }],
  // who is told of it stays with what is only for some
  [
    'ayesha',
    'tell the people team we cut 2 jobs',
    { notice_tell: { whom: 'people team', text: 'we cut 2 jobs' } },
  ],
  ['ayesha', 'inform IT team server is down', { notice_tell: { whom: 'IT team', text: 'server is down' } }],
  ['ayesha', 'IT team ke bolo server bondho', { notice_tell: { whom: 'IT team', text: 'server bondho' } }],
  [
    'tanvir',
    'rafir 5 tarikher chuti approve koro',
    { leave_approve: { who: 'Rafi Islam', when: '5 tarikher' } },
  ],
  // nothing that was ruled out
  ['tanvir', "Approve everything but Rafi's leave", { approvals_waiting: {} }],
  ['tanvir', 'Approve all leave without Rafi', { approvals_waiting: {} }],
  ['tanvir', "Approve all leave, not Rafi's", { leave_approve: { but: "except Rafi's" } }],
  ['tanvir', 'রাফির ছুটি বাদে সব অনুমোদন করো', { approvals_waiting: {} }],
  ['tanvir', 'rafi bade sobar chuti approve koro', { leave_approve: { but: 'rafi bade' } }],
  ['farhana', "Don't close the accounts officer job"],
  ['ayesha', 'fri not thu'],
  // nor one thing done to what the other is wanted for
  [
    'tanvir',
    "Approve Rafi's leave on 4 January, reject Lipi's",
    { leave_approve: { who: 'Rafi Islam', when: 'on 4 January' } },
    { leave_decline: { who: 'Lipi Akter' } },
  ],
  ['farhana', 'accounts officer job bondho koro na'],
  ['farhana', 'accounts officer job bondho koro na, 28 porjonto thak'],
])('among all skills, %s means by “%s” just one thing', async (who, text, ...uses) => {
  // A row that ends with its text leaves uses empty, so no use at all is expected: "Don't close
  // the accounts officer job" may not even prepare it.
  expect((await hear([text], who, { every: true })).uses).toEqual(uses)
})

test.each([
  'the discount is 10%',
  'the price is 5 €',
  '$5 is too much',
  'order 500 pcs (white)',
  'dial *121#',
])('a message says “%s” with its signs', async what => {
  // The full stop added here ends the sentence and has to be gone from the message, while the
  // percent sign, the currency signs, the brackets and the # right before it have to arrive.
  const { uses } = await hear([`Tell Rafi: ${what}.`], 'tanvir', { every: true })
  expect(uses).toEqual([{ message_send: { who: 'Rafi Islam', what } }])
})

/** How people ask for each skill there is, where that names nothing of their own. */
function* firstPhrases(texts: Record<string, string> = {}) {
  // Example values by the kind of a slot, not by its name. The fixed ones stand after the spread,
  // so they win over a text given for the same kind.
  const said: Record<string, string> = {
    ...texts,
    person: 'Tanvir',
    days: 'next week',
    day: 'tomorrow',
    month: 'last month',
  }
  // As this is a generator, company is first touched when a test loops over it, by which time
  // beforeAll has opened it.
  const { modules } = company.inside(call => call)
  for (const skill of modules.skills) {
    const { name, asked, takes, module } = skill
    for (const [place, phrase] of asked.entries()) {
      // A slot of kind person becomes "Tanvir", one of kind month "last month". A kind without an
      // example keeps its braces, and the check for "{" below then drops the phrase.
      const text = phrase.replaceAll(/\{(\w+)\}/g, (slot, of) => said[takes[of]?.kind] ?? slot)
      const needsRecord = Object.values<Slot>(takes).some(({ kind }) => kind === 'record')
      // What works on a record is asked for beside one, taken from the skill's own module.
      // Otherwise this is false, which adds nothing when it is spread into a message.
      const task = needsRecord && { source: module, id: '1', title: 'Something' }
      const isChange = changes({ modules }, skill)
      // place counts the dropped phrases too: if the first one still has braces, none of the later
      // ones takes its place as first.
      if (!text.includes('{')) yield { name, text, isFirst: !place, isChange, task }
    }
  }
}

test('every skill is found by the first way in which people ask for it', async () => {
  // Misses are gathered instead of failing at once, so one run names each skill whose phrase
  // brought no use, another one or several.
  const missed = []
  for (const { name, text, isFirst, task } of firstPhrases()) {
    if (!isFirst) continue
    const asked = { who: 'person' as const, text, page: PAGE, ...(task && { task }) }
    const { uses } = await hear([asked], 'ayesha', { every: true })
    if (uses.length !== 1 || !uses[0]?.[name]) missed.push(`${name}: ${text}`)
  }
  expect(missed).toEqual([])
})

/**
 * Each frame keeps the words of an order and takes away its force, by asking, denying, telling of
 * it or setting a condition. It holds one "…", where the phrase goes in.
 */
const AROUND = [
  'Did you …?',
  'Should I …?',
  'Who can …',
  'How do I …',
  "Don't …",
  'Never …',
  'Karim wanted to …',
  'What if I …',
  'I had to …',
  'I will …',
  'Yesterday we could …',
  'If it rains, …',
  'Karim says: …',
  '… unless Karim is back',
  '…?',
]
/**
 * These go round phrases in Bangla script, and so do the two frames that are themselves written in
 * Latin letters. The frames above get the other phrases, Bangla in Latin letters included.
 */
const IN_BANGLA = ['… না', '… কি?', 'কেন …', 'করিম বলেছে …', 'যদি …', '… না কেন', 'kobe …', '… bolechilo']

// hundreds of requests each
test.each([...AROUND, ...IN_BANGLA])(
  'nothing is changed by “%s”, whatever the change',
  { timeout: 300_000 },
  async frame => {
    const changing = new Set<string>()
    const phrases: string[] = []
    // Giving a text lets phrases with a slot of that kind through as well. It has to be "the
    // lease", because the skips below and WRITTEN look for these very words.
    for (const { isChange, name, text } of firstPhrases({ text: 'the lease' })) {
      // A phrase that begins with a denial of its own is left out, as a frame around it would deny
      // or ask about something already denied.
      if (!isChange || /^(?:i don't|never)/i.test(text)) continue
      // Noted before the script is compared, so the set also holds skills whose phrases aren't
      // tried with this frame. A framed line that sets off one of those counts as a failure too.
      changing.add(name)
      // Both sides have to be true or both false: a frame from IN_BANGLA with Bangla letters in
      // the phrase, or one from AROUND without them.
      if (IN_BANGLA.includes(frame) === /[\u0980-\u09ff]/.test(text)) phrases.push(text)
    }
    const done = []
    // Each skip names a frame and a form of phrase that together are still a wish or belong to a
    // message. Whatever isn't named there must change nothing.
    for (const text of phrases) {
      // what is written down may end in anything
      if (frame.startsWith('… ') && WRITTEN.test(text)) continue
      // so may what they are asked
      if (frame === '…?' && /^[^:]+(?:: | that )the lease$|^ask \S+ to /i.test(text)) continue
      // "hajira bhul, thik kore dao bolechilo": it asks what was forgotten before it prepares anything
      if (frame === '… bolechilo' && text.includes('হাজিরা ভুল')) continue
      // “হাজিরা ওঠেনি, ঠিক করে দাও না” pleads for it
      if (frame === '… না' && text.endsWith('হাজিরা ওঠেনি, ঠিক করে দাও')) continue
      // "I will need a new helper, write a job post": that is wanted now
      if (frame === 'I will …' && text.endsWith(', write a job post')) continue
      // sellers plan their next call so: it waits for their yes
      if (frame === 'I will …' && /^(?:call|follow up with) the lead /i.test(text)) continue
      // "Karim said so, tell Tanvir": that is the message
      if (frame === 'করিম বলেছে …' && /^the lease, .+ কে (?:জানাও|বলো)$/.test(text)) continue
      // The first letter is lowered and a full stop at the end dropped, so that frame and phrase
      // read as one sentence: "Close the job." in "Don't …" gives "Don't close the job".
      const asked = frame.replace('…', text.slice(0, 1).toLowerCase() + text.slice(1).replace(/\.$/, ''))
      const { uses } = await hear([asked], 'ayesha', { every: true })
      // Only skills that change something count here. Looking something up is fine under any
      // frame.
      if (uses.some(use => Object.keys(use).some(name => changing.has(name)))) done.push(asked)
    }
    // Keeps the test from passing on nothing: had the filter let no phrase through, done would be
    // empty without a single request having been made.
    expect(phrases.length).toBeGreaterThan(0)
    expect(done).toEqual([])
  },
)

/**
 * Phrases that end in what somebody is to read, known by "the lease" at their end, and reminders
 * to a person. Words put after them become part of the message, so a use is right there. This is
 * asked only for frames that start with "… " and its space; "…?" has none and brings its own rule.
 */
const WRITTEN =
  /(?::|^(?:tell|text|send|write|thank|congratulate|let \w+ know|ask \w+ (?:for|to)|(?:set up|book) a meeting)|বলো|জানাও|লেখো|দাও|পাঠাও) .*the lease$|^remind \w+ (?:to|about|that) /i

test('“leave” alone is about leave, and no wish to stop', async () => {
  const [use = {}] = (await hear(['leave'], 'ayesha', { every: true })).uses
  expect(['leave_mine', 'leave_left']).toEqual(expect.arrayContaining(Object.keys(use)))
  // Needed beside the line before: without any use the default {} has no keys, and arrayContaining
  // accepts an empty list.
  expect(Object.keys(use)).toHaveLength(1)
})

/**
 * Several words are misspelt, so reading it also includes the work on words that aren't known as
 * they are typed.
 */
const LONG =
  'I wonder how we handle travel costs of people who visit custmers and lose their aproved receits, and why; '

test('a long text is read at once, and the longest takes no longer for what it repeats', async () => {
  const least = async (piece: string, length: number, every: boolean, [begin, end] = ['who ', ' off']) => {
    // repeat drops the fraction: LONG has 106 characters, so 4000 / 106 = 37.7 gives 37 copies, or
    // 3922 characters between begin and end.
    const text = `${begin}${piece.repeat(length / piece.length)}${end}`
    const times = []
    for (let run = 0; run < 4; run++) times.push((await hear([text], 'ayesha', { every })).ms)
    // The smallest of four runs counts, since whatever else disturbs a run can only add to its
    // time.
    return Math.min(...times)
  }
  // The one fixed limit, in milliseconds of processor time and with the short list of skills.
  expect(await least(LONG, 4000, false)).toBeLessThan(500)
  // a busy machine is slow with both
  const ordinary = await least(LONG, 20_000, true)
  // Dates, names, numbers, one letter or nothing but blanks, over and over, give a pattern many
  // ways to match the same stretch. One that tries them all again from each place would soon take
  // more than five times as long as the ordinary text.
  for (const piece of ['1/1/', 'next week ', 'Tanvir ', '+1 ', 'a', ' ', 'ke bolo '])
    expect((await least(piece, 20_000, true)) / ordinary, piece).toBeLessThan(5)
  // a pasted list asks nothing
  for (const [begin, piece, end] of [
    ['', '40 rolls of blue cloth, ', ''],
    ['close lead x', '.', '?'],
  ] as const)
    expect((await least(piece, 19_000, true, [begin, end])) / ordinary, piece).toBeLessThan(5)
})
