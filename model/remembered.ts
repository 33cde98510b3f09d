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

/** The same for a list of such objects. Of the lists that begin with the same one, the last is kept. */
export function rememberedOfAll<Key extends object, Answer>(work: (keys: readonly Key[]) => Answer) {
  const known = new WeakMap<Key, { keys: readonly Key[]; answer: Answer }>()
  return (keys: readonly Key[]) => {
    const [first] = keys
    const found = first && known.get(first)
    if (found?.keys.length === keys.length && found.keys.every((key, at) => key === keys[at]))
      return found.answer
    const answer = work(keys)
    if (first) known.set(first, { keys, answer })
    return answer
  }
}
