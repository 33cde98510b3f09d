/** Those who want to hear of something, each until they stop. */
export function listeners<News extends unknown[] = []>() {
  const all = new Set<(...news: News) => void>()
  return {
    /** Answers how to stop. */
    add(listener: (...news: News) => void) {
      all.add(listener)
      return () => void all.delete(listener)
    },
    tell(...news: News) {
      for (const listener of all) listener(...news)
    },
  }
}
