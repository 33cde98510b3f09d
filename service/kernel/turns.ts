import { nobodyWaits, refuse } from './refusal'

const MOST_WAITING = 200

interface Line {
  answering: number
  waiting: Set<() => void>
}

/** So many calls of one session are answered at once, and the others after them: a thousand would fill the memory. */
export class Turns {
  private readonly lines = new Map<string, Line>()

  constructor(private readonly atOnce: number) {}

  /** Waits for a turn, unless whoever asked has gone, and answers with what ends it. */
  async take(session: string, gone?: AbortSignal) {
    const line = this.lines.get(session) ?? { answering: 0, waiting: new Set() }
    if (line.waiting.size >= MOST_WAITING) refuse('This is too much at once. Try again in a minute.', 'wait')
    this.lines.set(session, line)
    if (line.answering < this.atOnce) line.answering++
    else
      await new Promise<void>((resolve, reject) => {
        line.waiting.add(resolve)
        gone?.addEventListener('abort', () => line.waiting.delete(resolve) && reject(nobodyWaits()))
      })
    return () => this.end(session, line)
  }

  private end(session: string, line: Line) {
    const [next] = line.waiting
    // whoever is next takes the place
    if (next) {
      line.waiting.delete(next)
      next()
    } else if (--line.answering === 0) this.lines.delete(session)
  }
}
