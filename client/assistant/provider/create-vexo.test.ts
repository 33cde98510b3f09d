/*
 * Runs the whole store of the assistant against a faked service and checks what is sent, what is
 * shown and what comes back to the message box when something fails. Plain calls are answered from
 * a table by function name, while each run is a stream that the test feeds and closes by hand. A
 * typical test opens a vexo, asks, lets the run say some events, ends it and then reads the state.
 * Since nothing is awaited inside ask itself, settled has to pass before the effects of a request
 * can be seen.
 */
import { toast } from 'sonner'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { VexoConsent } from '../../../model/assistant/consent'
import type { VexoBoot, VexoReply, VexoTask, VexoThread } from '../../../model/assistant/conversation'
import type { VexoRunEvent, VexoRunRequest } from '../../../model/assistant/streams'
import { setToken } from '../../core/identity'
import { fakeScreen } from '../../core/testing'
import type { VexoLiveEvent } from '../../core/vexo'
import { createVexo } from './create-vexo'

const leave: VexoTask = { source: 'projects', id: '7', title: 'Order the cement', what: 'item' }
const google = { id: 'google', name: 'Google', what: 'Gemini' }
const none: VexoConsent = { status: 'none', providers: [google] }
const allowed: VexoConsent = { status: 'allowed', providers: [google] }
/**
 * A service that is ready and blocks nothing; open adds the consent a test needs.
 */
const boot: VexoBoot = {
  mode: 'act',
  ready: true,
  canSettings: false,
  blocked: '',
  allowance: { cap: 0, pct: 0 },
  threads: [],
}

/**
 * What the service answers, by function name. Tests change it midway, and an Error stands for a
 * refusal with that text.
 */
let answers: Record<string, unknown>
let calls: unknown[][]
let runs: ReturnType<typeof openRun>[]

beforeEach(() => {
  fakeScreen()
  // Someone has to be signed in before a vexo is made; afterEach signs them out again.
  setToken('ayesha')
  localStorage.clear()
  answers = { 'vexo.boot': boot }
  calls = []
  runs = []
  vi.stubGlobal('fetch', async (url: string, { body, signal }: RequestInit) => {
    const sent = JSON.parse(String(body))
    // A run is answered with a stream that stays open, so a test can look at the state while it is
    // going on.
    if (url.endsWith('/vexo/run')) {
      const run = openRun(sent, signal as AbortSignal)
      runs.push(run)
      return run.response
    }
    // Runs don't appear in this list, which is why tests can compare it with the plain calls
    // alone.
    calls.push([sent.fn, ...sent.args])
    // A function without an entry still succeeds, just without data, so a test names only the
    // answers it cares about.
    const answer = answers[sent.fn]
    return Response.json(
      answer instanceof Error ? { ok: false, error: answer.message } : { ok: true, data: answer },
    )
  })
})
afterEach(() => {
  setToken('')
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

/** The service's end of one run. */
function openRun(request: VexoRunRequest, signal: AbortSignal) {
  // Filled while the ReadableStream is being constructed, as start runs at once, so say can be
  // used right away.
  let stream: ReadableStreamDefaultController | undefined
  const body = new ReadableStream({
    start(controller) {
      stream = controller
    },
  })
  // A stubbed fetch doesn't react to the signal by itself; this makes the reader fail as an
  // aborted request would.
  signal.addEventListener('abort', () => stream?.error(signal.reason))
  return {
    request,
    response: new Response(body),
    async say(...events: VexoRunEvent[]) {
      // Each event is a data line followed by a blank one, which is how the stream tells where an
      // event ends.
      for (const event of events)
        stream?.enqueue(new TextEncoder().encode(`data: ${JSON.stringify(event)}\n\n`))
      await settled()
    },
    async end() {
      stream?.close()
      await settled()
    },
  }
}

/**
 * A short real wait that lets the chain of promises behind fetch and the stream run dry.
 */
const settled = () => new Promise(resolve => setTimeout(resolve, 5))

async function open(consent?: VexoConsent) {
  // Without a consent in boot none is needed, so most tests can ask straight away.
  answers['vexo.boot'] = { ...boot, consent }
  const vexo = createVexo(() => ({ page: 'time', label: 'Attendance', params: {} }))
  vexo.actions.refreshBoot()
  await settled()
  // Lays the actions beside the store and the gate, so tests call them directly; now reads the
  // state at that moment, not a copy from the start.
  return { ...vexo, ...vexo.actions, now: vexo.store.now }
}

const said = (vexo: Awaited<ReturnType<typeof open>>) =>
  vexo.now().msgs.map(message => [message.who, message.text])

test('one question at a time, in one conversation', async () => {
  const vexo = await open()
  vexo.setDraft(' Who is off? ')
  // The draft goes because it was what was asked, and the question is sent without the spaces
  // around it.
  vexo.ask(' Who is off? ', { open: false })
  // Nothing is awaited before these calls, so the first question has to mark the run as going on
  // at once, or a second one would start.
  vexo.ask('And tomorrow?')
  vexo.newChat()
  vexo.ask('   ')
  await settled()
  expect(runs).toHaveLength(1)
  expect(vexo.now()).toMatchObject({ open: false, running: true, draft: '' })
  expect(runs[0]?.request).toMatchObject({ text: 'Who is off?', page: { page: 'time', screen: '' } })
  // A new conversation has no id until the service gives it one in the thread event; the next
  // question then carries that id.
  expect(runs[0]?.request).not.toHaveProperty('thread')

  await runs[0]?.say(
    { t: 'thread', id: '4', title: 'Who is off' },
    { t: 'text', d: 'Kar' },
    { t: 'text', d: 'im.' },
  )
  // Pieces of text are joined as they come, "Kar" and "im." to "Karim.", and the reply stays
  // unfinished until the stream ends.
  expect(vexo.now().msgs.at(-1)).toMatchObject({ text: 'Karim.', done: false })
  // Leaves out the calls made on opening, so what follows shows that the end of a run fetches boot
  // once.
  calls = []
  await runs[0]?.end()
  expect(vexo.now().msgs.at(-1)).toMatchObject({ done: true, ms: expect.any(Number) })
  expect(calls).toEqual([['vexo.boot']])

  vexo.ask('And tomorrow?')
  await settled()
  expect(runs[1]?.request.thread).toBe('4')
  // This question didn't say open: false, so the panel opened for it.
  expect(vexo.now()).toMatchObject({ open: true, title: 'Who is off' })
})

// The last column is how often the focus is asked for per question.
test.each([
  ['on a computer', false, 1],
  ['but not on a phone, where that brings up the keyboard', true, 0],
])('who asked with a button of a page can write on, %s', async (_, isTouch, times) => {
  vi.stubGlobal('matchMedia', () => ({ matches: isTouch }))
  const focus = vi.fn()
  addEventListener('vkx:vexo-focus', focus)
  const vexo = await open()
  vexo.ask('Who is off?', { open: false })
  await settled()
  // There is one run at a time, so the first has to end before the next question is taken.
  vexo.stop()
  await settled()
  expect(focus).not.toHaveBeenCalled()
  vexo.ask('Who is off?')
  expect(focus).toHaveBeenCalledTimes(times)
  // the button of a card goes once it was pressed, and what they type next is for nobody else
  await settled()
  vexo.stop()
  await settled()
  vexo.answer(['1'], true)
  // Answering a card counts like asking: once more on a computer, still not at all on a phone.
  expect(focus).toHaveBeenCalledTimes(times * 2)
  removeEventListener('vkx:vexo-focus', focus)
})

test('a task is handed over in a conversation of its own; what is attached waits for a question', async () => {
  const vexo = await open()
  vexo.ask('Who is off?')
  await settled()
  await runs[0]?.say({ t: 'thread', id: '4', title: 'Who is off' })
  await runs[0]?.end()
  vexo.attach(leave)
  // Attaching marks the task as something to ask about and starts no run.
  expect(vexo.now().attached).toEqual({ ...leave, about: true })
  expect(runs).toHaveLength(1)

  vexo.handover(leave)
  await settled()
  expect(runs[1]?.request).toMatchObject({ text: 'Help me get this done: Order the cement', task: leave })
  // The open conversation had the id 4, so its absence shows that the handover began a new one.
  expect(runs[1]?.request).not.toHaveProperty('thread')
  expect(vexo.now().msgs).toMatchObject([{ who: 'person', att: 'Order the cement' }, { who: 'vexo' }])
})

test('who stops a run keeps what is there, without an error, or else their question', async () => {
  const vexo = await open()
  const live: VexoLiveEvent[] = []
  vexo.onLive(event => live.push(event))
  vexo.ask('Move my leave')
  await settled()
  // The refresh event is meant for listeners outside the conversation, while the text goes into
  // the reply.
  await runs[0]?.say({ t: 'text', d: 'Moving' }, { t: 'refresh' })
  vexo.stop()
  await settled()
  expect(vexo.now()).toMatchObject({ running: false, msgs: [{}, { text: 'Moving', done: true }] })
  expect(vexo.now().msgs.at(-1)).not.toHaveProperty('error')
  // Listeners hear of the end after a stop too, but not of the text.
  expect(live.map(({ t }) => t)).toEqual(['refresh', 'end'])
  expect(vexo.now().draft).toBe('')

  vexo.ask('Mvoe my leave to Sunday')
  await settled()
  vexo.stop()
  await settled()
  // Nothing had come yet, so the reply would be empty and the question is worth more in the
  // message box, ready to be corrected.
  expect(vexo.now()).toMatchObject({ running: false, draft: 'Mvoe my leave to Sunday' })
})

const THREAD: VexoRunEvent = { t: 'thread', id: 't1', title: 'Cement' }

// The columns are what the service said before the error, what was typed meanwhile, and the draft
// expected at the end. Having been given a thread doesn't count as an answer, but a piece of text
// does.
test.each<[string, VexoRunEvent[], string, string]>([
  ['nobody heard comes back to be sent again', [], '', 'When is it due?'],
  ['nobody heard leaves alone what was typed since', [], 'Something else', 'Something else'],
  ['was heard, but not answered, comes back too', [THREAD], '', 'When is it due?'],
  ['was answered in part stays where it is', [THREAD, { t: 'text', d: 'On ' }], '', ''],
])('a question that %s', async (_, heard, typed, draft) => {
  const vexo = await open()
  vexo.ask('When is it due?', { task: leave })
  await settled()
  await runs[0]?.say(...heard, { t: 'error', text: "Can't reach VexoKX." })
  // Typed after the error but before the stream ends, because the question is put back at the end
  // and must not replace this.
  vexo.setDraft(typed)
  await runs[0]?.end()
  expect(vexo.now()).toMatchObject({ running: false, draft })
  // The task comes back together with its question, or not at all.
  expect(vexo.now().attached).toEqual(draft === 'When is it due?' ? leave : undefined)
})

test('without consent a question waits for it, and nothing is sent', async () => {
  const vexo = await open(none)
  vexo.ask('Who is off?', { task: leave })
  await settled()
  expect(runs).toEqual([])
  // The question is neither in the conversation nor in the draft now; the gate alone holds it.
  expect(vexo.now()).toMatchObject({ consentDialog: 'open', msgs: [], draft: '' })

  vexo.gate.notNow()
  // A no returns both the question and its task, since the message box was empty.
  expect(vexo.now()).toMatchObject({ draft: 'Who is off?', attached: leave, consentDeclined: true })

  vexo.ask('Who is off?')
  const told = vi.spyOn(toast, 'error')
  // The call fails first. The question must stay with the gate, as the dialog opens again for
  // another try.
  answers['vexo.consent.allow'] = new Error('The line is busy.')
  await vexo.gate.allow(['google'])
  expect(told).toHaveBeenCalledWith('The line is busy.')
  // The list of providers changed meanwhile, so the yes was for an older one. The new list goes
  // into boot and the dialog asks again.
  answers['vexo.consent.allow'] = { status: 'changed', providers: [google, { ...google, id: 'deepinfra' }] }
  await vexo.gate.allow(['google'])
  expect(vexo.now()).toMatchObject({
    consentDialog: 'open',
    boot: { consent: { providers: [{}, { id: 'deepinfra' }] } },
  })
  expect(runs).toEqual([])

  answers['vexo.consent.allow'] = allowed
  await vexo.gate.allow(['google', 'deepinfra'])
  await settled()
  expect(calls.at(-1)).toEqual(['vexo.consent.allow', ['google', 'deepinfra'], 'ios'])
  expect(vexo.now().consentDialog).toBe('closed')
  // After a failure and a changed list the question is sent once, not once per attempt.
  expect(runs.map(({ request }) => request.text)).toEqual(['Who is off?'])

  const refused = vi.fn()
  // A caller with its own answer to a no gets that called in place of the way back to the message
  // box.
  vexo.askConsent(undefined, refused)
  vexo.gate.notNow()
  expect(refused).toHaveBeenCalledOnce()
})

test('a refusal for want of consent leaves no trace before anything came, and is asked again', async () => {
  const vexo = await open(allowed)
  vexo.ask('Who is off?')
  await settled()
  const refusal: VexoRunEvent = { t: 'error', text: 'Allow it first.', code: 'consent', consent: none }
  // The end of a run fetches boot anew, so it has to agree with the refusal or it would undo the
  // consent just heard.
  answers['vexo.boot'] = { ...boot, consent: none }
  await runs[0]?.say(refusal)
  await runs[0]?.end()
  // Nothing had been answered, so question and reply are both taken out again and wait for the
  // yes.
  expect(vexo.now()).toMatchObject({ msgs: [], consentDialog: 'open', boot: { consent: none } })

  answers['vexo.consent.allow'] = allowed
  answers['vexo.boot'] = { ...boot, consent: allowed }
  await vexo.gate.allow(['google'])
  await settled()
  expect(runs[1]?.request.text).toBe('Who is off?')
  // This time a piece of the answer comes before the refusal. The reply stays and carries the
  // error, and no dialog opens.
  await runs[1]?.say({ t: 'text', d: 'Karim' }, refusal)
  await runs[1]?.end()
  expect(vexo.now().consentDialog).toBe('closed')
  expect(vexo.now().msgs.at(-1)).toMatchObject({ text: 'Karim', error: 'Allow it first.' })
})

/**
 * A card that asks for a yes; the cards share a group and differ in their id.
 */
const card = (id: string): VexoRunEvent => ({
  t: 'confirm',
  id,
  group: 'g',
  action: 'time.leave.decide',
  title: 'Approve the leave',
  why: '',
  kind: 'change',
})

test('a yes waits for what comes of it; a no shows at once, unless nobody heard it', async () => {
  const vexo = await open()
  const states = () => Object.values(vexo.now().confirms).map(({ state }) => state)
  vexo.ask('Approve all leave')
  await settled()
  // No card has the id 9, so this event must not add one; two states are expected below.
  await runs[0]?.say(card('1'), card('2'), { t: 'confirmed', id: '9', ok: true })
  await runs[0]?.end()

  // An answer for no cards starts no run, which is why the no after it is still taken and becomes
  // runs[1].
  vexo.answer([], true)
  vexo.answer(['1', '2'], false)
  expect(states()).toEqual(['declined', 'declined'])
  await settled()
  expect(runs[1]?.request).toMatchObject({ confirm: { ids: ['1', '2'], yes: false } })
  // An answer to cards tells which page is open but leaves out its text.
  expect(runs[1]?.request.page).not.toHaveProperty('screen')
  await runs[1]?.say({ t: 'error', text: "That didn't work." })
  await runs[1]?.end()
  // The service never took the no, so the cards that already showed it have to ask again.
  expect(states()).toEqual(['waiting', 'waiting'])

  vexo.answer(['1', '2'], true)
  await settled()
  // A yes changes nothing on the cards until the service tells the result of each.
  expect(states()).toEqual(['waiting', 'waiting'])
  await runs[2]?.say(
    { t: 'confirmed', id: '1', ok: true },
    { t: 'confirmed', id: '2', ok: false, error: 'Gone' },
  )
  expect(states()).toEqual(['done', 'failed'])
  // One question and three runs: answering cards adds a reply but no message of the person.
  expect(said(vexo).map(([who]) => who)).toEqual(['person', 'vexo', 'vexo', 'vexo'])
})

test('a yes whose answer got lost shows what came of it', async () => {
  const vexo = await open()
  vexo.ask('Approve the leave')
  await settled()
  await runs[0]?.say({ t: 'thread', id: '4', title: 'Leave' }, card('1'), card('2'))
  await runs[0]?.end()
  const kept = { group: 'g', action: 'time.leave.decide', title: 'Approve the leave', summary: '', view: [] }
  // What the service has kept is the truth here: the first card went through although the answer
  // to the yes was lost, the second did not.
  answers['vexo.thread'] = {
    ...{ id: '4', title: 'Leave', messages: [] },
    confirms: [
      { ...kept, id: '1', state: 'done' },
      { ...kept, id: '2', state: 'waiting' },
    ],
  }
  vexo.answer(['1', '2'], true)
  await settled()
  await runs[1]?.say({ t: 'error', text: 'The connection to Vexo dropped.' })
  await runs[1]?.end()
  // The conversation is fetched once more after the run has ended, which takes another moment.
  await settled()
  expect(vexo.now().confirms).toMatchObject({ 1: { state: 'done' }, 2: { state: 'waiting' } })
})

test('what a lost line said goes once the cards tell what came of it', async () => {
  const vexo = await open()
  vexo.ask('Approve the leave')
  await settled()
  await runs[0]?.say({ t: 'thread', id: '4', title: 'Leave' }, card('1'))
  await runs[0]?.end()
  const kept = { group: 'g', action: 'time.leave.decide', title: 'Approve the leave', summary: '', view: [] }
  // Question and reply make two messages. In the first round the card still waits, so the failed
  // reply stays as a third. In the second round a fourth would come, but the card tells the result
  // and that reply goes, which leaves three.
  for (const [state, shown] of [
    ['waiting', 3],
    ['done', 3],
  ] as const) {
    answers['vexo.thread'] = {
      id: '4',
      title: 'Leave',
      messages: [],
      confirms: [{ ...kept, id: '1', state }],
    }
    vexo.answer(['1'], true)
    await settled()
    await runs.at(-1)?.say({ t: 'error', text: "Can't reach VexoKX." })
    await runs.at(-1)?.end()
    await settled()
    expect(vexo.now().msgs).toHaveLength(shown)
  }
})

test('a card that comes while the panel is closed counts until it is opened', async () => {
  const vexo = await open()
  vexo.ask('Approve the leave')
  vexo.setOpen(false)
  await settled()
  await runs[0]?.say(card('1'), card('2'), { t: 'confirmed', id: '2', ok: true })
  await runs[0]?.end()
  // Two cards came, but one was settled within the same run, so one still needs somebody.
  expect(vexo.now().unseen).toBe(1)
  vexo.setOpen(true)
  // Closing again must not bring the count back, although the card still waits.
  vexo.setOpen(false)
  expect(vexo.now().unseen).toBe(0)
})

test('what it asked is answered once; an empty answer leaves the choice to it', async () => {
  const vexo = await open()
  const answered = () => (vexo.now().msgs[1] as VexoReply).ask?.answered
  vexo.ask('Plan a meeting')
  await settled()
  // Without options the answers are free text, and their order follows the questions.
  const questions = ['Which day?', 'Which room?'].map(question => ({ question, options: [] }))
  await runs[0]?.say({ t: 'ask', id: 'q', questions })
  await runs[0]?.end()

  vexo.reply('q', ['Monday', ''])
  await settled()
  // The empty answer is sent as it is; the words for it are made for the people who read the
  // conversation.
  expect(runs[1]?.request.answer).toEqual({ id: 'q', answers: [{ answer: 'Monday' }, { answer: '' }] })
  expect(said(vexo)[2]).toEqual(['person', 'Monday · Your recommendation'])
  expect(answered()).toEqual([
    { question: 'Which day?', answer: 'Monday' },
    { question: 'Which room?', answer: 'Your recommendation' },
  ])

  // what nobody heard can be sent again
  await runs[1]?.say({ t: 'error', text: "Can't reach VexoKX." })
  await runs[1]?.end()
  // The message with the answers is gone and the error moved to the reply that had asked, so the
  // question is open again in its place.
  expect(vexo.now().msgs).toHaveLength(2)
  expect(vexo.now().msgs[1]).toMatchObject({ ask: { id: 'q' }, error: "Can't reach VexoKX." })
  expect(answered()).toBeUndefined()
  vexo.reply('q', ['Monday', 'Roof'])
  await settled()
  // Answering again clears the old error at once, before the service has said anything.
  expect(vexo.now().msgs[1]).toMatchObject({ error: undefined })
  expect(answered()).toHaveLength(2)
})

test('a kept conversation opens as it was, the one asked for last', async () => {
  const reply = { text: 'Karim.', plan: [], steps: [], acts: [], confirms: ['1'] }
  // A conversation as the service keeps it, with three things to put right: a card without a
  // title, one still marked as running, and a message without text.
  const thread: VexoThread = {
    id: '4',
    title: 'Who is off',
    confirms: [
      {
        id: '1',
        group: 'g',
        action: 'a',
        title: '',
        state: 'running',
        summary: 'as asked',
        view: [],
        result: 'Gone',
      },
    ],
    messages: [
      { id: '1', who: 'person', body: { text: 'Who is off?', page: { label: 'Home' } } },
      { id: '2', who: 'person', body: { text: '' } },
      { id: '3', who: 'vexo', body: reply },
    ],
  }
  answers['vexo.thread'] = thread
  const vexo = await open()
  await vexo.loadThread('4')
  expect(vexo.now()).toMatchObject({
    thread: '4',
    confirms: { 1: { title: 'a', why: 'as asked', state: 'failed', error: 'Gone' } },
    msgs: [
      { text: 'Who is off?', page: 'Home' },
      { text: 'Karim.', done: true, phase: 'done' },
    ],
  })
  // The message without text is left out, so three become two.
  expect(vexo.now().msgs).toHaveLength(2)

  const asked = vexo.loadThread('4')
  // Comes while the conversation is still loading. What was asked for last wins, so the late
  // answer must not replace the new chat.
  vexo.newChat()
  await asked
  expect(vexo.now().thread).toBe('')

  answers['vexo.thread'] = new Error('It is gone.')
  // The failure goes on to the caller, so the list it was chosen from can show it.
  await expect(vexo.loadThread('5')).rejects.toThrow('It is gone.')

  answers['vexo.thread'] = thread
  await vexo.loadThread('4')
  await vexo.removeThread('5')
  // Removing another conversation leaves the open one alone; removing the open one empties the
  // panel.
  expect(vexo.now().thread).toBe('4')
  await vexo.removeThread('4')
  expect(vexo.now()).toMatchObject({ thread: '', msgs: [] })
})
