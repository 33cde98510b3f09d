import { getToken, getViewAs, onIdentityChange } from './identity'

/** A read that has begun, shared by everyone who asks the same soon after. */
interface Entry {
  at: number
  result: Promise<unknown>
  /** fetched before anyone asked: it may wait longer for its first reader */
  ahead: boolean
}

const FRESH = 2_500
const FRESH_AHEAD = 15_000

const entries = new Map<string, Entry>()

/** The answer of an identical read that began just now, else the one `ask` brings. */
export function shareRead(fn: string, args: unknown[], ask: () => Promise<unknown>) {
  const key = keyOf(fn, args)
  const entry = entries.get(key)
  if (!entry || ageOf(entry) >= (entry.ahead ? FRESH_AHEAD : FRESH)) return keep(key, ask(), false)
  entry.ahead = false
  return entry.result
}

/** Begins a read that somebody is about to ask for. */
export function readAhead(fn: string, args: unknown[], ask: () => Promise<unknown>) {
  const key = keyOf(fn, args)
  const entry = entries.get(key)
  if (!entry || ageOf(entry) >= FRESH_AHEAD) keep(key, ask(), true)
}

export function clearReadCache() {
  entries.clear()
}

onIdentityChange(clearReadCache)

function keep(key: string, result: Promise<unknown>, ahead: boolean) {
  const entry = { at: Date.now(), result, ahead }
  entries.set(key, entry)
  result.catch(() => entries.get(key) === entry && entries.delete(key))
  return result
}

const keyOf = (fn: string, args: unknown[]) => [getToken(), getViewAs(), fn, JSON.stringify(args)].join('|')

const ageOf = (entry: Entry) => Date.now() - entry.at
