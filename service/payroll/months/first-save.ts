import { inShares } from '../../../model/in-shares'
import type { SheetSave } from '../../../model/payroll/salary-month'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { noteDown } from '../../kernel/perform'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import { writeAhead } from '../../kernel/write-ahead'
import { changedDays, daysKnownIn } from '../../time'
import { allProfiles } from '../profiles/all-profiles'
import { filledMonth } from './fill-month'
import { heldAnew, heldOfVoided } from './held-before'
import { factsOf } from './line-changes'
import { History, Lines, Runs, type StoredRun, UncountedSheets } from './month-records'
import { linesOf, linesOfThese, note, runsOf } from './runs'
import { linesAsSeen, type SeenLine } from './seen-lines'
import { hasNewTin, keepTin, lineAdder, type Numbered, newLine } from './sheet-lines'
import { suggestedTax } from './suggested-tax'
import { daysPutRight } from './unsettled-days'

/** The lines of a sheet that count once the run with this id is there. */
export interface WrittenSheet {
  id: string
  daysKnownIn: number
  /** how many there were: one that was begun since may have settled the same */
  sheetsKnown: number
  /** those with a TIN that their profile doesn't know yet */
  withNewTin: Numbered[]
  /** what people had of the sheet whose place it takes */
  held: Pick<StoredRun, 'wasPaid' | 'takenOff'>
}

/** Writes the lines of all who have a profile already: thousands take seconds, in which others save. */
export async function writeSheet(
  call: ReadCall,
  month: string,
  { lines, filledAt = '', daysKnownIn: seenIn }: SheetSave,
): Promise<WrittenSheet> {
  if (!lines.length) refuse('No one is on this sheet yet.')
  // a page from before sends only what was changed there: the new run would pay nobody else
  if (lines.some(({ rev }) => rev))
    refuse('This month was voided meanwhile. Open it again to begin anew.', 'conflict')
  // the next month counts what was missed since: years of it would be taken off people's pay once more
  if (filledAt && filledAt < new Date(call.now.getTime() - LONGEST_OPEN).toISOString())
    refuse('This page has been open for more than a month. Open it again to see what changed since.', 'stale')
  const known = new Map(lines.flatMap(line => (line.id ? [[line.id, line] as const] : [])))
  const twice = lines.find(line => line.id && known.get(line.id) !== line)
  if (twice) refuse(`${twice.name} stands on the sheet twice.`)

  const { db } = call.company
  const { id } = noteDown(call, FIRST_SAVE, noting => {
    const coming = noting.records(UncountedSheets).add({ month })
    const at = new Date(call.now.getTime() + LONGEST_SAVE)
    noting.later(forgetSheet, { id: coming.id, month }, { at, key: coming.id })
    return coming
  })
  const sheet = { id, month, status: 'draft' } as const
  const now = daysKnownIn(call)
  // of one moment: what is kept of everybody is asked for thousands of times
  const { written, held, sheetsKnown } = db.snapshot(() => {
    const profiles = allProfiles(call)
    const asSeen =
      seenIn !== undefined &&
      linesAsSeen(
        call,
        month,
        { filledAt, seq: seenIn },
        changedDays(call, { ...daysPutRight(call, month), at: filledAt, seq: seenIn }),
      )
    const filled = new Map(
      filledMonth(call, month, undefined, filledAt || undefined).map((line): [string, SeenLine] => {
        const draft = known.get(line.id)
        const { person = '' } = profiles.get(line.id) ?? {}
        return [line.id, draft && asSeen ? asSeen(line, draft, person) : { line }]
      }),
    )
    const voided = runsOf(call, month).at(-1)
    const { wasPaid, takenOff } = voided ? heldOfVoided(voided, linesOf(call, voided.id)) : {}
    const taxOf = suggestedTax(call, month)
    const heldBy = new Map(takenOff?.map(one => [one.profile, one]))
    const written = [...known.values()].map((draft, place) => {
      const seen = filled.get(draft.id)
      return {
        // one after the other: thousands of random ids lie all over their index, and as many pages of it are written
        id: `${id}.${place}`,
        ...newLine(call, sheet, profiles.get(draft.id) ?? refuseUnseen(), draft, taxOf, seen),
        ...(seen?.at && { addedAt: seen.at }),
        ...(wasPaid && { before: heldAnew(heldBy.get(draft.id)) }),
      }
    })
    const isOff = ({ profile }: { profile: string }) => !known.has(profile)
    return {
      written,
      held: wasPaid ? { wasPaid, takenOff: takenOff?.filter(isOff) ?? [] } : {},
      sheetsKnown: call.records(Runs).count(),
    }
  })
  await writeAhead(call, FIRST_SAVE, written, (writing, line) => writing.records(Lines).add(line))
  const changes = written.map(line => ({ name: line.name, after: factsOf(line) }))
  const run = nextRun(call, month)
  await writeAhead(call, FIRST_SAVE, inShares(changes, NOTED_AT_ONCE), (writing, share) =>
    note(writing, { month, run }, 'save', { changes: share, sheet: id, isPart: true }),
  )
  const withNewTin = db
    .snapshot(() => written.filter(line => hasNewTin(call, line, allProfiles(call).get(line.profile))))
    .map(({ profile, tin, tinShown }) => ({ profile, tin, tinShown }))
  return { id, daysKnownIn: Math.min(now, seenIn ?? now), sheetsKnown, withNewTin, held }
}

const FIRST_SAVE = 'legacy:apiPaySave'
const LONGEST_OPEN = 31 * 86_400_000
const LONGEST_SAVE = 3_600_000
const NOTED_AT_ONCE = 200

const nextRun = (call: ReadCall, month: string) => (runsOf(call, month).at(-1)?.run ?? 0) + 1

/** Makes a sheet count, with whoever was typed into it. */
export function beginRun(
  call: ChangeCall,
  month: string,
  { lines, filledAt = '' }: SheetSave,
  { id, daysKnownIn, withNewTin, held }: WrittenSheet,
) {
  const now = call.now.toISOString()
  const run = call.records(Runs).add({
    ...{ id, month, run: nextRun(call, month), status: 'draft', changedIn: call.seq(), version: 0 },
    ...{ preparedBy: [call.me.id], filledAt: filledAt && filledAt < now ? filledAt : now },
    ...{ savedAt: now, daysKnownIn },
    ...held,
  })
  call.records(UncountedSheets).remove(id)
  call.forget(forgetSheet, id)
  for (const line of withNewTin) keepTin(call, line)
  const addLine = lineAdder(call, run)
  const typedIn = lines
    .filter(draft => !draft.id)
    .map(draft => {
      const line = addLine(draft)
      if (linesOfThese(call, run, [{ id: line.profile }]).length > 1)
        refuse(`${line.name} stands on the sheet twice.`)
      keepTin(call, line)
      return { name: line.name, after: factsOf(line) }
    })
  note(call, run, 'save', { changes: typedIn, sheet: id })
  return run
}

/** One that was refused, or broke off, leaves lines that count nowhere. */
export const forgetSheet = job<{ id: string; month: string }>('payroll.forget_sheet', {
  async prepare(call, { id, month }) {
    const noted = call.records(History).find({ month })
    const parts = noted.filter(({ sheet }) => sheet === id)
    await writeAhead(call, FIRST_SAVE, linesOf(call, id), (writing, line) =>
      writing.records(Lines).remove(line.id),
    )
    await writeAhead(call, FIRST_SAVE, parts, (writing, part) => writing.records(History).remove(part.id))
  },
  run: (call, { id }) => call.records(UncountedSheets).remove(id),
})
