/** Keeps what a pure function answered, for one that is asked the same few things a million times. */
export function remembered<Key, Answer>(work: (key: Key) => Answer, most = 20_000) {
  const known = new Map<Key, Answer>()
  return (key: Key) => {
    const found = known.get(key)
    if (found !== undefined) return found
    const answer = work(key)
    if (known.size >= most) known.clear()
    known.set(key, answer)
    return answer
  }
}

/** The same for objects that nobody changes: kept for as long as the object itself. */
export function rememberedOf<Key extends object, Answer>(work: (key: Key) => Answer) {
  const known = new WeakMap<Key, Answer>()
  return (key: Key) => {
    const found = known.get(key)
    if (found !== undefined) return found
    const answer = work(key)
    known.set(key, answer)
    return answer
  }
}

/** The same where what is asked of is told by a text. */
export function rememberedBy<Asked, Answer>(keyOf: (asked: Asked) => string, work: (asked: Asked) => Answer) {
  const known = remembered((_key: string): { answer?: Answer } => ({}))
  return (asked: Asked) => {
    const found = known(keyOf(asked))
    found.answer ??= work(asked)
    return found.answer
  }
}
