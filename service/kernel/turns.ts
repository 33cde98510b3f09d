import { refuse } from './refusal'

/** Each holds what it was sent with. */
const MOST_WAITING = 200

interface Line {
  answering: number
  waiting: (() => void)[]
}

/** So many calls of one session are answered at once, and the others after them: a thousand would fill the memory. */
export class Turns {
  private readonly lines = new Map<string, Line>()

  constructor(private readonly atOnce: number) {}

  /** Waits for a turn, and answers with what ends it. */
  async take(session: string) {
    const line = this.lines.get(session) ?? { answering: 0, waiting: [] }
    this.lines.set(session, line)
    if (line.waiting.length >= MOST_WAITING)
      refuse('This is too much at once. Try again in a minute.', 'wait')
    if (line.answering < this.atOnce) line.answering++
    else await new Promise<void>(resolve => line.waiting.push(resolve))
    return () => this.end(session, line)
  }

  private end(session: string, line: Line) {
    const next = line.waiting.shift()
    // whoever is next takes the place
    if (next) next()
    else if (--line.answering === 0) this.lines.delete(session)
  }
}
