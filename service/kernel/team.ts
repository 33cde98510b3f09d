import type { Audience } from './answer-in-parts'
import { Hand } from './hand'
import { nobodyWaits } from './refusal'
import type { TaskData, TaskName, TaskResult } from './tasks'

interface Asked {
  name: TaskName
  data: unknown
  who: number | string | undefined
  audience?: Partial<Audience> | undefined
  line?: string
  inTalk?: boolean
  much?: boolean
  behind?: boolean
  atHome?: boolean
  hasRoom?(isBegun: boolean): boolean
  once?: boolean
  silent?: boolean
  longest?: number
}

/** A piece of work, with whoever waits for it. */
export interface Piece extends Asked {
  longest: number
  /** a process ended while it was there, which may have been its fault */
  hasEnded?: boolean
  resolve(value: never): void
  reject(error: Error): void
}

export interface Options {
  size: number
  /** how many of them one company may keep busy */
  share: number
  /** milliseconds after which a process that gives no sign is taken for stuck */
  silence: number
  /** and after which any piece of work is ended, unless it says how long it may take */
  longest: number
  /** megabytes for what was just made, where that is to be less than long answers need */
  mostNew?: number
  /** where the machine has too little for all, the others go on first */
  last?: boolean
}

/** Milliseconds. Most reads take less: what goes on for longer may hold its process for seconds. */
const LONG = 20
/** A company's short jobs take no longer in one turn, also on a busy machine. */
const TURN = 50
/**
 * Milliseconds that whoever asks for little stays within, in a minute. Ten thousand people who check in take more, but hold
 * nobody up, as each is done in a moment.
 */
const LITTLE = 2000
const MOMENT = 100
const MINUTE = 60_000
/** Of one company's papers of a kind in a process: many that are drawn beside each other fill its memory, and all end late. */
const MOST_ALIKE = 4
const NOTHING = { time: 0, pieces: 0 }

/**
 * Processes for one kind of work. Each company has a line of its own, and they take turns: whoever asks for a thousand
 * things waits for theirs, not others. One process is left to those who ask for little, however many ask for much.
 */
export class Team {
  private readonly hands: Hand[]
  private readonly lines = new Map<string, Piece[]>()
  /** how long each kept processes busy, in this minute */
  private readonly spent = new Map<Asked['who'], { time: number; pieces: number }>()
  private spentSince = Date.now()
  private again: NodeJS.Timeout | undefined

  constructor(
    script: string,
    private readonly options: Options,
  ) {
    const goOn = (pieces: Piece[]) => {
      for (const piece of pieces) this.lineOf(piece).unshift(piece)
      this.share()
    }
    const note = (piece: Piece, took: number) => this.note(piece, took)
    this.hands = Array.from({ length: options.size }, () => new Hand(script, options, goOn, note))
  }

  ask<Name extends TaskName>(asked: Asked & { name: Name; data: TaskData<Name> }) {
    if (asked.audience?.gone) this.letGoWith(asked.audience.gone, nameOf(asked))
    return new Promise<TaskResult<Name>>((resolve, reject) => {
      this.lineOf(asked).push({ longest: this.options.longest, ...asked, resolve, reject })
      this.share()
    })
  }

  close() {
    clearTimeout(this.again)
    return Promise.all(this.hands.map(hand => hand.close()))
  }

  /** What is asked in talk has a line beside that of the pages, as it may keep fewer busy; so has what waits behind them. */
  private lineOf(asked: Asked) {
    const name = nameOf(asked)
    const line = this.lines.get(name) ?? []
    this.lines.set(name, line)
    return line
  }

  /** Whoever hangs up waits for nothing any more. What listens here knows no more of the piece than its line: it outlives it. */
  private letGoWith(gone: AbortSignal, name: string) {
    gone.addEventListener('abort', () => {
      const line = this.lines.get(name) ?? []
      const at = line.findIndex(({ audience }) => audience?.gone === gone)
      if (at !== -1) line.splice(at, 1)[0]?.reject(nobodyWaits())
    })
  }

  /** Gives out what can begin. Whoever got something stands behind all others. */
  private share() {
    for (const [name, line] of this.lines) {
      if (!this.hands.some(hand => hand.isFree)) break
      // they hung up while a process ended over it, or before it came here
      while (line[0]?.audience?.gone?.aborted) line.shift()?.reject(nobodyWaits())
      const isBehind = line[0]?.behind && this.lines.has(nameOf({ who: line[0].who }))
      const mayBegin = line[0] && !isBehind && line[0].hasRoom?.(this.isBegun(line[0])) !== false
      const hand = mayBegin && this.handFor(line[0] as Piece)
      if (!line.length) this.lines.delete(name)
      if (!hand) continue
      const piece = line.shift() as Piece
      hand.begin({ ...piece, much: this.asksForMuch(piece) || line.length > 0 })
      this.lines.delete(name)
      if (line.length) this.lines.set(name, line)
    }
    clearTimeout(this.again)
    if (this.lines.size) this.again = setTimeout(() => this.share(), LONG).unref()
  }

  private isBegun({ who, line }: Piece) {
    return this.hands.some(hand => hand.does(piece => piece.who === who && piece.line === line))
  }

  private handFor(piece: Piece) {
    const { who, inTalk, hasEnded, line, atHome } = piece
    const { share } = this.options
    const { length } = this.hands
    const home = Number(who) % length || 0
    if (atHome) return this.hands.find((hand, at) => at === home && hand.isFree)
    const theirs = this.within(share, piece => piece.who === who)
    const open = inTalk
      ? theirs.filter(hand =>
          this.within(share - 1, piece => piece.who === who && piece.inTalk).includes(hand),
        )
      : theirs
    // To wait a moment for one of these is better than to stand behind somebody's report.
    const quick = open.filter(hand => !hand.does((piece, since) => piece.who !== who && since > LONG))
    const leavesOne = this.leavesOne(piece)
    const free = (quick.length ? quick : open).filter(
      hand =>
        hand.isFree &&
        !(leavesOne && !hand.does(({ much }) => much)) &&
        !(hasEnded && hand.does(piece => piece.hasEnded)) &&
        !(line && hand.count(piece => piece.who === who && piece.line === line) >= MOST_ALIKE),
    )
    // The least busy; among those the first from where a company always begins, as it is still open there.
    const wayTo = (hand: Hand) => (this.hands.indexOf(hand) + length - home) % length
    return free.sort((one, other) => one.load - other.load || wayTo(one) - wayTo(other))[0]
  }

  /**
   * Whether all processes but one are busy for those who ask for much, and this is much as well. Many small things count as
   * that as long as all of them are done in a moment: behind a report they would wait for long.
   */
  private leavesOne(piece: Piece) {
    const taken = this.hands.filter(hand => hand.does(({ much }) => much))
    if (taken.length < this.hands.length - 1) return false
    const areQuick = !taken.some(hand => hand.does((_, since) => since > TURN))
    return this.asksForMuch(piece) || (areQuick && this.lineOf(piece).length > 1)
  }

  private asksForMuch({ who, much }: Piece) {
    const { time, pieces } = this.spent.get(who) ?? NOTHING
    return (
      much ||
      (time > LITTLE && time > MOMENT * pieces) ||
      this.hands.some(hand => hand.does(piece => piece.who === who))
    )
  }

  private note({ who }: Piece, took: number) {
    if (Date.now() - this.spentSince > MINUTE) {
      this.spent.clear()
      this.spentSince = Date.now()
    }
    const { time, pieces } = this.spent.get(who) ?? NOTHING
    this.spent.set(who, { time: time + took, pieces: pieces + 1 })
  }

  /** Those that do such work, once there are so many; before that, any. */
  private within(share: number, isIt: (piece: Piece) => boolean | undefined) {
    const doing = this.hands.filter(hand => hand.does(isIt))
    return doing.length < share ? this.hands : doing
  }
}

const nameOf = ({ who, inTalk, behind, line = '' }: Pick<Asked, 'who' | 'inTalk' | 'behind' | 'line'>) =>
  `${who} ${behind ? 'behind' : inTalk ? 'in talk' : line}`
