import type { ServerResponse } from 'node:http'
import type { AreaVersions } from '../../model/kernel/live'
import type { LiveEvent } from '../../model/live-events'

/** One open page. */
export interface Stream {
  session: string
  person: string
  out: ServerResponse
  /** changed areas it hears of in a moment */
  changed?: AreaVersions | undefined
}

/** Longer than the pauses in which a page tries to come back. */
const KEPT_FOR = 300_000
const MOST_KEPT = 500
/** Letters, of all that one person was told. */
const MOST_LETTERS = 1_000_000

/** One person's open pages, and what they were told lately: a page whose line dropped asks for the rest. */
export class Listener {
  readonly streams = new Set<Stream>()
  private kept: { n: number; line: string }[] = []
  private letters = 0
  private leftAt = 0

  /** `since`: everything after this number is known here */
  constructor(private since: number) {}

  leave(stream: Stream) {
    this.streams.delete(stream)
    this.leftAt = Date.now()
  }

  hear(n: number, line: string) {
    this.kept.push({ n, line })
    this.letters += line.length
    while (this.kept.length > MOST_KEPT || this.letters > MOST_LETTERS) this.forgetFirst()
    for (const stream of this.streams) write(stream, line)
  }

  private forgetFirst() {
    const { n, line } = this.kept.shift() as { n: number; line: string }
    this.since = n
    this.letters -= line.length
  }

  /** What came after a number, unless that is too long ago or from before a restart. */
  missedSince(heard: number, last: number) {
    if (heard < this.since || heard > last) return undefined
    return this.kept.filter(({ n }) => n > heard).map(({ line }) => line)
  }

  /** Whether nobody has come back for so long that nothing needs keeping. */
  isGone() {
    return !this.streams.size && Date.now() - this.leftAt > KEPT_FOR
  }
}

/** What a page may leave unread: one that has stopped reading would fill the memory. */
const MOST_UNREAD = 1_000_000

export const lineOf = (event: LiveEvent) => `data: ${JSON.stringify(event)}\n\n`

export function write({ out }: Pick<Stream, 'out'>, line: string) {
  if (out.writableEnded) return
  if (out.writableLength > MOST_UNREAD) out.destroy()
  else out.write(line)
}
