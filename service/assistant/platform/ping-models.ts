/*
 * Puts one short question to the main model and the backup at the same time and reports how each
 * did. `ping` turns a failure into a note instead of throwing, so one dead model doesn't hide the
 * result of the other.
 */
import type { ModelPing, PingedModel } from '../../../model/operator/vexo'
import type { ModelSettings } from '../../kernel/model-settings'
import type { Office } from '../../kernel/office'
import { streamCompletion } from '../engine/model/model-stream'
import { vexoPlatform } from './platform'

const LONGEST = 20_000

/** Asks the main model and the backup for a word each. */
export async function pingModels(office: Pick<Office, 'accounts' | 'settings'>): Promise<ModelPing> {
  const { model, fallback } = vexoPlatform(office)
  const [main, backup] = [model, fallback].map(id => office.settings.models.find(one => one.id === id))
  if (!main) return { note: 'No AI model is connected, so there is nothing to test.' }
  const [first, second] = await Promise.all([ping(main), backup && ping(backup)])
  return { main: first, ...(second && { fallback: second }) }
}

async function ping(model: ModelSettings): Promise<PingedModel> {
  const heard = { text: '', written: '', uses: [], places: [] }
  const question = {
    messages: [{ role: 'user' as const, content: 'Answer with one word: ready' }],
    tools: [],
  }
  try {
    // The body is empty because the answer gathers in `heard`; the stream must still be read to
    // its end before the text is checked. After 20 seconds the signal aborts with a
    // `TimeoutError`, which the catch below tells from other failures.
    for await (const _ of streamCompletion(model, question, heard, AbortSignal.timeout(LONGEST)));
    if (!heard.text.trim()) throw new Error('It said nothing')
    return { model: model.id, ok: true, note: '' }
  } catch (error) {
    const isLate = error instanceof Error && error.name === 'TimeoutError'
    return { model: model.id, ok: false, note: isLate ? 'It kept silent' : noteOf(error) }
  }
}

const noteOf = (error: unknown) =>
  // of a line that couldn't be opened, it only says that it failed
  error instanceof TypeError ? 'It can’t be reached' : error instanceof Error ? error.message : String(error)
