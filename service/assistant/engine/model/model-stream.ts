import type { ModelSettings } from '../../../kernel/model-settings'
import type { Spent } from '../engine'

export interface ModelQuestion {
  messages: ModelMessage[]
  tools: { type: 'function'; function: { name: string; description: string; parameters: object } }[]
}

export type ModelMessage =
  | { role: 'system' | 'user'; content: string | ModelPart[] }
  | { role: 'assistant'; content: string | null; tool_calls?: ToolCall[] }
  | { role: 'tool'; tool_call_id: string; content: string }

/** Words, or a picture as a data address. */
export type ModelPart = { type: 'text'; text: string } | { type: 'image_url'; image_url: { url: string } }

export interface ToolCall {
  id: string
  type: 'function'
  /** `arguments` is JSON, as the model wrote it */
  function: { name: string; arguments: string }
}

/** What a model said so far. */
export interface Completion {
  text: string
  /** with what it thought aloud before */
  written: string
  uses: ToolCall[]
  /** where it put each of them */
  places: number[]
  /** it tells at the end */
  tokens?: Spent
  /** why it stopped: without this, or for want of room, it was cut off */
  end?: string
}

/** Without a word for this long, it is given up. */
const LONGEST_SILENCE = 45_000

/** Asks a model and yields its words as they come; `heard` gathers all that it says. */
export async function* streamCompletion(
  { id, url, key }: ModelSettings,
  question: ModelQuestion,
  heard: Completion,
  gone?: AbortSignal,
) {
  const silence = new AbortController()
  const patience = setTimeout(() => silence.abort(new Error('It kept silent')), LONGEST_SILENCE)
  try {
    const response = await fetch(`${url.replace(/\/$/, '')}/chat/completions`, {
      method: 'POST',
      headers: { 'content-type': 'application/json', ...(key && { authorization: `Bearer ${key}` }) },
      body: JSON.stringify({
        model: id,
        messages: question.messages,
        ...(question.tools.length && { tools: question.tools }),
        stream: true,
        stream_options: { include_usage: true },
      }),
      signal: AbortSignal.any([silence.signal, ...(gone ? [gone] : [])]),
    })
    // its own words stay out of the log: some repeat the key
    if (!response.ok || !response.body) throw new Error(`It answered with status ${response.status}`)
    for await (const line of linesOf(response.body)) {
      patience.refresh()
      gone?.throwIfAborted()
      if (/^data:\s*\[DONE\]/.test(line)) heard.end ??= 'stop'
      const text = take(heard, chunkIn(line))
      if (text) yield text
    }
    if (!heard.end || heard.end === 'length') throw new Error('It was cut off')
  } finally {
    clearTimeout(patience)
  }
}

/** Nothing for the lines between, and for the one that says it is over. */
function chunkIn(line: string): Chunk {
  const data = /^data:\s*(\{.*)$/.exec(line)?.[1]
  try {
    return data ? JSON.parse(data) : {}
  } catch {
    // the fault itself would repeat its words
    throw new Error('It answered with broken JSON')
  }
}

interface Chunk {
  choices?: {
    delta?: {
      content?: string | null
      tool_calls?: CallPart[] | null
    }
    finish_reason?: string | null
  }[]
  usage?: {
    prompt_tokens?: number
    completion_tokens?: number
    prompt_tokens_details?: { cached_tokens?: number } | null
  } | null
  error?: unknown
}

interface CallPart {
  index?: number
  id?: string | null
  function?: { name?: string | null; arguments?: string | null }
}

/** Adds a piece to what was heard, and answers with its words. */
function take(heard: Completion, { choices, usage, error }: Chunk) {
  if (error) throw new Error('It failed in the middle')
  if (usage)
    heard.tokens = {
      input: usage.prompt_tokens ?? 0,
      output: usage.completion_tokens ?? 0,
      cached: usage.prompt_tokens_details?.cached_tokens ?? 0,
    }
  const { delta, finish_reason } = choices?.[0] ?? {}
  const { content, tool_calls } = delta ?? {}
  for (const part of tool_calls ?? []) addPart(heard, part)
  if (finish_reason) heard.end = finish_reason
  heard.written += content ?? ''
  const before = heard.text.length
  heard.text = spokenIn(heard.written)
  return heard.text.slice(before)
}

const THOUGHT = '<think>'

/** Some think aloud before they answer: that is for nobody to read. */
function spokenIn(written: string) {
  const text = written.trimStart()
  if (text.startsWith(THOUGHT)) return text.split('</think>').slice(1).join('').trimStart()
  return text && THOUGHT.startsWith(text) ? '' : written
}

/** What it uses comes in parts, told apart by their place; some give all the same place, and each an id of its own. */
function addPart({ uses, places }: Completion, { index = 0, id, function: part }: CallPart) {
  let use = uses[places.lastIndexOf(index)]
  if (!use || (id && id !== use.id)) {
    use = { id: id || `call_${uses.length + 1}`, type: 'function', function: { name: '', arguments: '' } }
    uses.push(use)
    places.push(index)
  }
  use.function.name += part?.name ?? ''
  use.function.arguments += part?.arguments ?? ''
}

async function* linesOf(body: ReadableStream<Uint8Array>) {
  let rest = ''
  for await (const part of body.pipeThrough(
    new TextDecoderStream() as never,
  ) as unknown as AsyncIterable<string>) {
    const lines = (rest + part).split(/\r?\n/)
    rest = lines.pop() ?? ''
    yield* lines
  }
  if (rest) yield rest
}
