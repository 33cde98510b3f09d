// Asks the assistant of a running service, one thing after the other in one conversation:
//   npm run ask -- --as nusrat "who is late today?" "and yesterday?" "tell them to call me" "!yes"
// "!yes" and "!no" answer the cards that wait, "!pick Today" a question. --page and --params say what lies open beside it.
import { execFileSync } from 'node:child_process'
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { parseArgs } from 'node:util'
import './settings.mjs'

const { values, positionals: said } = parseArgs({
  allowPositionals: true,
  options: {
    as: { type: 'string', default: 'ayesha' },
    port: { type: 'string', default: process.env.PORT ?? '8080' },
    page: { type: 'string', default: 'home' },
    params: { type: 'string', default: '{}' },
  },
})
const origin = `http://localhost:${values.port}`
const page = { page: values.page, label: values.page, params: JSON.parse(values.params) }
/**
 * One token file for each port and person, so a run with another --as or --port doesn't pick up
 * somebody else's session.
 */
const KEPT = `dist/asking/${values.port}-${values.as}`

const t = (await keptToken()) ?? (await signIn())
let thread
/**
 * The ids of the cards that still wait for "!yes" or "!no"; like `thread` and `question`, filled
 * by `hear` and sent with a later line.
 */
let waiting = []
let question
for (const line of said) {
  console.log(`\n> ${line}`)
  await ask(line)
}

async function ask(line) {
  // Without a match `exec` gives null, and the empty list leaves `command` undefined, so the line
  // goes out as plain text. "!pick Today" gives "pick" and "Today".
  const [, command, rest] = /^!(yes|no|pick) ?(.*)$/.exec(line) ?? []
  const body =
    command === 'pick'
      ? { answer: { id: question, answers: [{ answer: rest }] } }
      : command
        ? { confirm: { ids: waiting, yes: command === 'yes' } }
        : { text: line }
  const response = await fetch(`${origin}/vexo/run`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ t, ...body, ...(thread && { thread }), page }),
  })
  const events = (await response.text()).split('\n').flatMap(eventIn)
  if (!events.length) console.log(`No answer: ${response.status}`)
  // What was written before the last redo or restart no longer counts, so only the text after it
  // is printed. With neither, the index is -1 and the slice starts at 0, which keeps everything.
  const restart = events.findLastIndex(({ t }) => t === 'redo' || t === 'restart')
  const text = events.slice(restart + 1).flatMap(event => (event.t === 'text' ? event.d : []))
  console.log(text.join('').trim())
  // Cleared before the events are heard: cards that come with this very answer must stay in the
  // list for the next line.
  if (command) waiting = []
  for (const event of events) hear(event)
}

function hear(event) {
  const show = (pairs = []) => pairs.map(({ k, v }) => `${k}: ${v}`).join(' · ')
  if (event.t === 'thread') thread = event.id
  else if (event.t === 'step' && event.state === 'run') console.log(`  [${event.label}]`)
  else if (event.t === 'act') console.log(`  did: ${event.label} (${show(event.changes)})`)
  else if (event.t === 'acted' && !event.ok) console.log(`  failed: ${event.error}`)
  else if (event.t === 'confirm') {
    waiting.push(event.id)
    console.log(`  card: ${event.title} (${show(event.args)})`)
  } else if (event.t === 'confirmed') {
    waiting = waiting.filter(id => id !== event.id)
    console.log(`  ${event.ok ? 'done' : event.declined ? 'declined' : `failed: ${event.error}`}`)
  } else if (event.t === 'ask') {
    question = event.id
    // The inner `question` is the text to print and hides the outer one, which by now holds the id
    // that "!pick" answers.
    for (const { question, options } of event.questions ?? [])
      console.log(`  asks: ${question} ${options.map(({ label }) => `(${label})`).join(' ')}`)
  } else if (event.t === 'error') console.log(`  error: ${event.text}`)
}

function eventIn(line) {
  // The empty list makes `flatMap` drop lines that carry no data, such as the blank ones between
  // events.
  return line.startsWith('data:') ? JSON.parse(line.slice('data:'.length)) : []
}

async function keptToken() {
  try {
    const token = readFileSync(KEPT, 'utf8')
    // The token is tried with a real call, as the file may hold one that the service no longer
    // takes. A missing file throws and ends in the same undefined, which leads to `signIn`.
    return (await call(token, 'vexo.boot', [])).ok ? token : undefined
  } catch {
    return undefined
  }
}

async function signIn() {
  const email = values.as.includes('@') ? values.as : `${values.as}@padma.example`
  const link = execFileSync('node', ['dist/service/cli.js', 'link', email], { encoding: 'utf8' }).trim()
  const { data, error } = await call('', 'auth.key', [new URL(link).searchParams.get('k')])
  if (!data) throw new Error(error)
  mkdirSync('dist/asking', { recursive: true })
  writeFileSync(KEPT, data.token)
  return data.token
}

/**
 * Gives back the whole answer and doesn't throw when the service refuses: `keptToken` looks at
 * `ok`, `signIn` at `data` and `error`.
 */
async function call(t, fn, args) {
  const response = await fetch(`${origin}/api`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ t, fn, args }),
  })
  return response.json()
}
