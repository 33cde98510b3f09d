import { gunzipSync, gzipSync } from 'node:zlib'
import { inShares } from '../../../model/in-shares'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Member } from '../../kernel/caller'
import { randomText } from '../../kernel/ids'
import { job } from '../../kernel/job'
import { noteDown } from '../../kernel/perform'
import { writeAhead } from '../../kernel/write-ahead'
import { GradeEntries, lastEntry } from '../history/entries'
import { orderLetters } from './change-letters'
import { giveAtOnce } from './decide'
import { type Change, GradeChanges } from './grade-changes'

export interface Raise {
  /** the entry on top of which it comes */
  from: string
  change: Change
}

/** Raises that were decided on together. */
interface Round {
  id: string
  by: string
  count: number
}

/**
 * Gives thousands of raises before a change is saved, while others save. Once they are noted down all of them come, also
 * where the service stops on the way; until then none does.
 */
export async function giveRaises(call: ReadCall, raises: Raise[]) {
  const round: Round = { id: randomText(), by: call.me.id, count: raises.length }
  // in full they are ten megabytes, for which others would wait
  const packed = gzipSync(JSON.stringify(raises), { level: 1 }).toString('base64')
  const at = new Date(call.now.getTime() + LONGEST)
  noteDown(call, SUBMIT, noting =>
    noting.later(giveTheRest, { round, giver: call.me, packed }, { at, key: round.id }),
  )
  return { round, ...(await writeRaises(call, round, raises)) }
}

const SUBMIT = 'grades.increments.submit'

/** Milliseconds: to give ten thousand takes seconds. On a machine on which it takes longer, two at work do no harm. */
const LONGEST = 120_000

/** Answers who has another grade or pay by now, and gets none. */
async function writeRaises(call: ReadCall, round: Round, raises: Raise[]) {
  const overtaken: string[] = []
  const numbered = raises.map((raise, place) => ({ ...raise, id: idIn(round, place) }))
  // what is found by person lies side by side then: far fewer pages are written, for which others wait
  numbered.sort((one, other) => (one.change.personId < other.change.personId ? -1 : 1))
  const areas = await writeAhead(call, SUBMIT, numbered, (writing, { id, from, change }) => {
    const last = lastEntry(writing, change.personId)?.id
    if (last === from) giveAtOnce(writing, change, id)
    else if (last !== id) overtaken.push(change.personId)
  })
  return { areas, overtaken }
}

const idIn = ({ id }: Round, place: number) => `${id}.${place}`

/** Once all are given. */
export function closeRound(call: ChangeCall, round: Round) {
  // else the job was faster, and has ordered them
  if (call.forget(giveTheRest, round.id)) orderTheirLetters(call, round)
}

interface Decided {
  round: Round
  /** as they were then: it stands, also once they have left */
  giver: Member
  packed: string
}

export const giveTheRest = job<Decided, string[]>('grades.increments.rest', {
  async prepare(call, { round, giver, packed }) {
    const raises = JSON.parse(gunzipSync(Buffer.from(packed, 'base64')).toString())
    return (await writeRaises(call.inNameOf(giver), round, raises)).areas
  },
  run(call, { round }) {
    for (const area of call.prepared) call.touch(area)
    orderTheirLetters(call, round)
  },
})

function orderTheirLetters(call: ChangeCall, round: Round) {
  const { by, count } = round
  const all = Array.from({ length: count }, (_, place) => idIn(round, place))
  for (const raises of inShares(all, LETTERS_AT_ONCE))
    call.later(incrementLetters, { by, raises }, { key: raises[0] ?? '' })
}

/** Others' saves wait while so many are numbered and their orders written. */
const LETTERS_AT_ONCE = 20

/** Orders the letters of those raises that were given. */
export const incrementLetters = job<{ by: string; raises: string[] }>('grades.increments.letters', {
  run(call, { by, raises }) {
    const giver = call.member(by)
    if (!giver) return
    const given = raises.flatMap(id => {
      const change = call.records(GradeChanges).get(id)
      return change && call.records(GradeEntries).get(id) ? { change, entry: id } : []
    })
    orderLetters(call.inNameOf(giver), given)
  },
})
