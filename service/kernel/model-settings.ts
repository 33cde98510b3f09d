import { readFileSync } from 'node:fs'
import { z } from 'zod'
import { jsonIn } from './json-in'

const PRICE = z.number().min(0)

/** A model that the assistant can think with. It answers over HTTP, in the widespread form of chat completions. */
const MODEL = z.object({
  id: z.string().min(1).max(80),
  name: z.string().min(1).max(80),
  maker: z.string().max(80).default(''),
  about: z.string().max(300).default(''),
  /** what `/chat/completions` is added to */
  url: z.url(),
  key: z.string().default(''),
  /** US dollars for a million tokens */
  price: z.object({ input: PRICE, output: PRICE, cachedInput: PRICE.optional() }),
  /** who gets what people ask; they allow it by this name */
  provider: z.object({ id: z.string().min(1), name: z.string().min(1), what: z.string().min(1) }),
})

export type ModelSettings = z.infer<typeof MODEL>

/** The models of a file that lists them, the usual one first. What is wrong in it is named, never shown: it holds keys. */
export function readModels(file?: string): ModelSettings[] {
  if (!file) return []
  const { data, error } = z.array(MODEL).safeParse(jsonIn(readFileSync(file, 'utf8')))
  if (data) return data
  throw new Error(
    `VKX_MODELS isn't right at: ${error.issues.map(({ path }) => path.join('.') || 'its start')}`,
  )
}
